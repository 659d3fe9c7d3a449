// The attributes of one configured or owned thing, by number. A schema says what each of them is:
//
//     const AttrSchema StuffAttrs{.Thing = "stuff", .Attrs = {{20000, 20006, Int}, {20007, Text}, …}};
//
// A thing that the player owns is made from a configured one, and shares with it what the tables set up. Only numbers
// from FirstStateAttr on are its own.
#pragma once
#include "base/date_time.h"
#include "config/reading/rows.h"
#include "net/records.h"

#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

namespace pelagor {

inline constexpr int FirstStateAttr = 30000;

enum class AttrKind : std::uint8_t {
    Int,
    Float,
    Code,         // a number that is also wanted as written
    Date,
    Text,
    Message,      // its marks are replaced by messages when it is read
    Description,  // the same; marks that name attributes are replaced whenever it is shown
    Pairs         // codes and quantities
};

struct AttrRange {
    int First, Last;
    AttrKind Kind;

    AttrRange(int attr, AttrKind kind) : AttrRange(attr, attr, kind) {}
    AttrRange(int first, int last, AttrKind kind) : First(first), Last(last), Kind(kind) {}
};

enum class AttrReports : std::uint8_t { Nothing, BadCodes, UnknownToo };

struct AttrSchema {
    std::string_view Thing;
    std::vector<AttrRange> Attrs;
    AttrReports Reports = AttrReports::Nothing;
    // What a description shows:
    bool OfOrigin = false;               // the numbers of the thing that it was written for, also when others share it
    bool NamesTexts = false;             // the texts that it marks, such as a name; otherwise nothing stands there
    std::string_view WhenMissing = "0";  // in place of a number that was not given
};

struct CodeValuePair {
    int Code = 0, Value = 0;
};

class AttrStore {
public:
    explicit AttrStore(const AttrSchema& schema);
    AttrStore(const AttrStore&) = delete;  // Share() says what a copy has in common
    AttrStore& operator=(const AttrStore&) = delete;

    void Read(const std::vector<Attribute_XML>& rows);
    void Read(const std::vector<AttrVo>& attrs);
    void Set(int attr, std::string_view text);  // an empty text changes nothing
    void Set(int attr, int value);
    void Set(int attr, float value);
    void Set(int attr, DateTime value);

    bool Has(int attr) const { return value(attr) != nullptr; }
    // Missing attributes are 0, empty, or an empty list.
    int Whole(int attr) const;
    float Real(int attr) const;
    bool IsOn(int attr) const { return Whole(attr) == 1; }
    DateTime Date(int attr) const;
    std::string Text(int attr) const;
    std::vector<CodeValuePair> Pairs(int attr) const;

    std::string Unresolved(int attr) const;  // a description with its marks
    std::string AttrText(int attr) const { return textIn(attr, *state_); }  // what a description shows for a mark

    void Share(const AttrStore& other);      // what the tables set up
    void CopyState(const AttrStore& other);  // what the other has of its own

private:
    // There are a great many values, and few of them are texts or lists. To stay small, a value only holds the place of
    // its text or list in Basic.
    enum class TextIndex : std::uint16_t {};
    enum class ListIndex : std::uint16_t {};
    using Value = std::variant<std::monostate, int, float, DateTime, TextIndex, ListIndex>;
    using Values = std::vector<Value>;  // in the order of the schema; none until the first is set
    struct Basic {
        Values values;
        std::vector<std::string> texts;
        std::vector<std::vector<CodeValuePair>> lists;
        std::shared_ptr<const Values> origin;  // the state of the store that made this
    };
    struct Place {
        AttrKind kind = AttrKind::Int;
        bool isState = false;
        std::size_t index = 0;
    };

    std::optional<Place> find(int attr) const;
    const Value* value(int attr) const;
    static const Value* at(const Values& values, std::size_t index);
    const std::string* textOf(int attr) const;
    void put(const Place& place, Value value);
    void putText(int attr, std::string text);
    std::string textIn(int attr, const Values& state) const;
    void complain(AttrReports about, std::string what) const;

    const AttrSchema* schema_;
    std::shared_ptr<Values> state_ = std::make_shared<Values>();
    std::shared_ptr<Basic> basic_ = std::make_shared<Basic>(Basic{{}, {}, {}, state_});
};

}  // namespace pelagor
