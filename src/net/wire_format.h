// The codes of MS-NRBF that both directions use, and what the game's types are called in it.
#pragma once
#include "base/fields.h"

namespace pelagor::wire {

enum class Tag : std::uint8_t {
    Start, Instance, SystemClass = 4, Class, Text, Array, Boxed, Reference, Null, End, Library,
    Nulls256, Nulls, Primitives, Objects, Texts
};
enum class Member : std::uint8_t {
    Primitive, Text, Object, SystemClass, Class, ObjectArray, TextArray, PrimitiveArray
};
enum class Primitive : std::uint8_t { None, Bool, Byte, Double = 6, Int = 8, Long, Single = 11, Date = 13 };

inline constexpr std::string_view Library =
    "ViDovuvuzo, Version=1.0.0.0, Culture=neutral, PublicKeyToken=0011223344556677";
inline constexpr std::string_view CoreLibrary =
    "mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089";

// In bytes. Also knows kinds that only other programs send, so that their numbers can be passed over. 0 for characters
// and decimals, whose size varies.
constexpr std::size_t SizeOf(Primitive primitive) {
    constexpr std::uint8_t sizes[] = {0, 1, 1, 0, 0, 0, 8, 2, 4, 8, 1, 4, 8, 8, 2, 4, 8};
    return std::size_t(primitive) < std::size(sizes) ? sizes[std::size_t(primitive)] : 0;
}

constexpr Primitive PrimitiveOf(Kind kind) {
    switch (kind) {
        case Kind::Bool: return Primitive::Bool;
        case Kind::Int: return Primitive::Int;
        case Kind::Long: return Primitive::Long;
        case Kind::Float: return Primitive::Single;
        case Kind::Double: return Primitive::Double;
        case Kind::Date: return Primitive::Date;
        default: return Primitive::None;
    }
}

// "ViDovuvuzo.VO.property.EntityVo", or the list of it. Empty for a type that doesn't travel.
inline std::string ClassName(const Type& type) {
    switch (type.kind) {
        case Kind::Record: return std::string(type.fields->name);
        case Kind::Enum: return std::string(type.name);
        case Kind::Optional: return ClassName(*type.element);
        case Kind::Array: return ClassName(*type.element) + "[]";
        case Kind::Int: return "System.Int32";
        case Kind::Text: return "System.String";
        case Kind::List: {
            std::string element = ClassName(*type.element);
            if (element.empty()) return "";

            std::string library(element.starts_with("System.") ? CoreLibrary : Library);
            return "System.Collections.Generic.List`1[[" + element + ", " + library + "]]";
        }
        default: return "";
    }
}

}  // namespace pelagor::wire
