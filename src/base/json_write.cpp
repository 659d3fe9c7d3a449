#include "base/json.h"
#include "base/numbers.h"

#include <rapidjson/prettywriter.h>

namespace pelagor {
namespace {

template <class Writer> void write(Writer& out, const Type& type, const void* value) {
    auto text = [&](std::string_view s) { out.String(s.data(), rapidjson::SizeType(s.size())); };
    auto number = [&](auto n) {
        auto written = numberText(n);
        out.RawValue(written.data(), written.size(), rapidjson::kNumberType);
    };
    switch (type.kind) {
        case Kind::Record:
            out.StartObject();
            for (auto& field : *type.fields) {
                out.Key(field.name.data(), rapidjson::SizeType(field.name.size()));
                write(out, *field.type, field.in(value));
            }
            out.EndObject();
            return;
        case Kind::List:
        case Kind::Array: {
            out.StartArray();
            auto [first, count] = type.elements(value);
            for (std::size_t i = 0; i < count; ++i) write(out, *type.element, first + i * type.element->size);
            out.EndArray();
            return;
        }
        case Kind::Floats:
            out.StartArray();
            for (std::size_t i = 0; i < type.size / sizeof(float); ++i) number(static_cast<const float*>(value)[i]);
            out.EndArray();
            return;
        case Kind::Optional: {
            auto [first, count] = type.elements(value);
            if (count) write(out, *type.element, first);
            else out.Null();
            return;
        }
        case Kind::Text: return text(*static_cast<const std::string*>(value));
        case Kind::Written: return text(type.print(value));
        case Kind::Enum:
            if (auto at = std::size_t(*static_cast<const std::int32_t*>(value)); at < type.values.size()) return text(type.values[at]);
            [[fallthrough]];
        case Kind::Int: return number(*static_cast<const std::int32_t*>(value));
        case Kind::Long: return number(*static_cast<const std::int64_t*>(value));
        case Kind::Float: return number(*static_cast<const float*>(value));
        case Kind::Double: return number(*static_cast<const double*>(value));
        case Kind::Date: return number(static_cast<const DateTime*>(value)->ticks());
        case Kind::Bool: out.Bool(*static_cast<const bool*>(value)); return;
        case Kind::Bytes: out.Null(); return;  // has no JSON form
    }
}

}  // namespace

std::string writeJson(const Type& type, const void* value, bool indented) {
    rapidjson::StringBuffer buffer;
    if (indented) {
        rapidjson::PrettyWriter out(buffer);
        out.SetIndent(' ', 2);
        write(out, type, value);
    } else {
        rapidjson::Writer out(buffer);
        write(out, type, value);
    }
    return {buffer.GetString(), buffer.GetSize()};
}

}  // namespace pelagor
