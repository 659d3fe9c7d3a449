// Reads and writes records as JSON by their field tables, and keeps whole documents as trees.
//
// Reading follows the game's tables: keys match exactly or else ignoring case, unknown members are skipped, missing
// and null ones leave the field as a fresh record has it, and a number given for a text keeps its written form.
// Anything else that does not fit throws a DataError that names the place.
#pragma once
#include "base/fields.h"

#include <exception>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

// Data from outside that is not what it should be: "types[3].attrs[0].value: not a text".
class DataError : public std::exception {
public:
    explicit DataError(std::string problem) : what_(std::move(problem)) {}
    const char* what() const noexcept override { return what_.c_str(); }

private:
    std::string what_;
};

// Servers may send more than the game knows, so it passes over what it can't use. Tests of the content, and the tool
// that makes bundles, set this to hear of it, and then read on one thread only.
inline std::function<void(const std::string& what)> tellAuthor;
inline void tellMisfit(std::string_view value) {
    if (tellAuthor) tellAuthor("does not fit: " + std::string(value));
}

// A JSON value as it was written: members keep their order, numbers their text.
struct Json {
    enum class Kind : std::uint8_t { None, Bool, Number, Text, List, Tree };
    Kind kind = Kind::None;
    std::string name;         // the member's name, when this is a member
    std::string text;         // of a text, a number or a bool
    std::vector<Json> items;  // of a list or a tree

    static Json parse(const std::string& source);  // throws a DataError
    static Json read(const std::string& path);     // none when missing or malformed; the log then says what and where

    std::string print() const;

    const Json* find(std::string_view member) const;
    explicit operator bool() const { return kind != Kind::None; }
    bool isTree() const { return kind == Kind::Tree; }
    double number() const;  // 0 when it isn't a number
    bool flag() const { return text == "true"; }
};

void readJson(const std::string& text, const Type& type, void* target);
void readJson(const Json& json, const Type& type, void* target);
// Reads the one list of a file row by row, so that only one row is held at a time. False without the list.
bool readJsonRows(const std::string& text, std::string_view list, const Type& type, void* row,
                  const std::function<void()>& use);
std::string writeJson(const Type& type, const void* value, bool indented);

template <class T> T fromJson(const std::string& text) {
    T value{};
    readJson(text, typeOf<T>, &value);
    return value;
}
template <class Row, class F> bool eachRow(const std::string& text, std::string_view list, F use) {
    Row row;
    return readJsonRows(text, list, typeOf<Row>, &row, [&] {
        use(row);
        row = Row();
    });
}
template <class T> std::string toJson(const T& value, bool indented = false) {
    return writeJson(typeOf<T>, &value, indented);
}

}  // namespace pelagor
