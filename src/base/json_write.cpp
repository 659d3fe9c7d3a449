/*
 * Writes a record as JSON by walking its type tables over untyped memory. writeJson() picks the
 * library's compact or indented writer, and Teller, one template for both, descends through
 * tell(), which sends a value on by its kind. The kind is all that says what a pointer leads to,
 * so table and record must agree.
 */
#include "base/json.h"
#include "base/numbers.h"

#include <rapidjson/prettywriter.h>

namespace pelagor {
namespace {

template <class T> const T& as(const void* value) { return *static_cast<const T*>(value); }

// Tells the library's writer what a value holds, by its field tables.
template <class Writer> class Teller {
public:
    explicit Teller(Writer& out) : out_(out) {}

    void tell(const Type& type, const void* value) {
        switch (type.kind) {
            case Kind::Record: return tellRecord(*type.fields, value);
            case Kind::List:
            case Kind::Array: return tellList(type, value);
            case Kind::Optional: return tellOptional(type, value);
            case Kind::Floats: return tellFloats(type, value);
            case Kind::Text: return tellText(as<std::string>(value));
            case Kind::Written: return tellText(type.print(value));
            case Kind::Enum: return tellEnum(type, as<std::int32_t>(value));
            case Kind::Int: return tellNumber(as<std::int32_t>(value));
            case Kind::Long: return tellNumber(as<std::int64_t>(value));
            case Kind::Float: return tellNumber(as<float>(value));
            case Kind::Double: return tellNumber(as<double>(value));
            case Kind::Date: return tellNumber(as<DateTime>(value).ticks());
            case Kind::Bool: out_.Bool(as<bool>(value)); return;
            // In a record the key is already out by then, and the object would be malformed
            // without a value.
            case Kind::Bytes: out_.Null(); return;  // has no JSON form
        }
    }

private:
    void tellRecord(const Fields& fields, const void* record) {
        out_.StartObject();
        for (auto& field : fields) {
            out_.Key(field.name.data(), rapidjson::SizeType(field.name.size()));
            tell(*field.type, field.in(record));
        }
        out_.EndObject();
    }

    void tellList(const Type& type, const void* list) {
        out_.StartArray();
        auto [first, count] = type.elements(list);
        // Elements lie side by side, and the step is in bytes: with elements of 8 bytes the third
        // starts at 16.
        for (std::size_t i = 0; i < count; ++i) tell(*type.element, first + i * type.element->size);
        out_.EndArray();
    }

    void tellOptional(const Type& type, const void* holder) {
        // An optional shows itself as a list of none or one. Null is also what Binder takes
        // without filling an optional.
        auto [held, count] = type.elements(holder);
        if (count) tell(*type.element, held);
        else out_.Null();
    }

    void tellFloats(const Type& type, const void* first) {
        out_.StartArray();
        for (std::size_t i = 0; i < type.size / sizeof(float); ++i) tellNumber(static_cast<const float*>(first)[i]);
        out_.EndArray();
    }

    void tellEnum(const Type& type, std::int32_t number) {
        // With two names, 1 is written as the second name. A 2 stays a number, and so does -1,
        // which is huge as a size_t.
        auto at = std::size_t(number);
        if (at < type.values.size()) tellText(type.values[at]);
        else tellNumber(number);
    }

    void tellText(std::string_view text) { out_.String(text.data(), rapidjson::SizeType(text.size())); }
    void tellNumber(auto number) {
        auto text = numberText(number);
        // RawValue() writes the text without quotes and without a check, so numberText() has to
        // give a valid JSON number.
        out_.RawValue(text.data(), text.size(), rapidjson::kNumberType);
    }

    Writer& out_;
};

}  // namespace

std::string writeJson(const Type& type, const void* value, bool indented) {
    rapidjson::StringBuffer buffer;
    if (indented) {
        rapidjson::PrettyWriter out(buffer);
        out.SetIndent(' ', 2);
        Teller(out).tell(type, value);
    } else {
        rapidjson::Writer out(buffer);
        Teller(out).tell(type, value);
    }
    return {buffer.GetString(), buffer.GetSize()};
}

}  // namespace pelagor
