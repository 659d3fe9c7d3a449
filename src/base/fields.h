// Field tables. A record lists its fields once; JSON, the wire, assets and copies all work from that list, at run
// time, so a further record costs the compiler next to nothing.
//
//     struct BagRow {                                        // bag_row.h
//         int Code = 0;
//         std::vector<ItemRow> Items;
//         static const Fields fields;
//     };
//     const Fields BagRow::fields{{"code", &BagRow::Code},   // bag_row.cpp
//                                 {"Items", &BagRow::Items}};
//
// Use std::optional where "not given" differs from 0, "" or an empty list.
#pragma once
#include "base/date_time.h"

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

struct Fields;
using Bytes = std::vector<std::uint8_t>;

// A list that travels as a plain array.
template <class T> struct Array : std::vector<T> {
    using std::vector<T>::vector;
};

enum class Kind : std::uint8_t {
    Bool, Int, Long, Float, Double, Text, Date, Bytes, Enum, Record, Optional, List, Array,
    Floats,   // a few floats in a row, such as a position: [1, 2.5]
    Written,  // has a written form of its own, such as a colour or the name of an object
};

struct Elements {
    char* first;
    std::size_t count;
};

// What is known of a type at run time. Lists and optionals hold elements; everything else is one value.
struct Type {
    Kind kind;
    std::size_t size;
    void (*assign)(void* to, const void* from) = nullptr;
    const Fields* fields = nullptr;                       // of a record
    std::string_view name = {};                           // of an enumeration, on the wire
    std::span<const std::string_view> values = {};        // of an enumeration, where texts may name them
    const Type* element = nullptr;                        // of a list or optional, with the three operations on it
    void (*clear)(void* holder) = nullptr;
    void* (*add)(void* holder) = nullptr;                 // a fresh element at the end
    Elements (*elements)(const void* holder) = nullptr;
    bool (*parse)(void* value, std::string_view text) = nullptr;  // of a written kind
    std::string (*print)(const void* value) = nullptr;
    void (*relink)(void* value) = nullptr;                // after a copy, where the value points into what was copied
};

template <class T> inline constexpr auto assignAs = [](void* to, const void* from) {
    *static_cast<T*>(to) = *static_cast<const T*>(from);
};
template <class T> constexpr Type plain(Kind kind) { return {.kind = kind, .size = sizeof(T), .assign = assignAs<T>}; }

template <class T> inline constexpr Type typeOf{
    .kind = Kind::Record, .size = sizeof(T), .assign = assignAs<T>, .fields = &T::fields};

template <> inline constexpr Type typeOf<bool> = plain<bool>(Kind::Bool);
template <> inline constexpr Type typeOf<std::int32_t> = plain<std::int32_t>(Kind::Int);
template <> inline constexpr Type typeOf<std::int64_t> = plain<std::int64_t>(Kind::Long);
template <> inline constexpr Type typeOf<float> = plain<float>(Kind::Float);
template <> inline constexpr Type typeOf<double> = plain<double>(Kind::Double);
template <> inline constexpr Type typeOf<std::string> = plain<std::string>(Kind::Text);
template <> inline constexpr Type typeOf<DateTime> = plain<DateTime>(Kind::Date);
template <> inline constexpr Type typeOf<Bytes> = plain<Bytes>(Kind::Bytes);

// The name that an enumeration has on the wire, and the names that its values have in files, from 0 on.
template <class E> inline constexpr std::string_view wireName = {};
template <class E> inline constexpr std::span<const std::string_view> enumValues = {};
template <class E> requires std::is_enum_v<E>
inline constexpr Type typeOf<E>{
    .kind = Kind::Enum,
    .size = sizeof(std::int32_t),
    .assign = assignAs<E>,
    .name = wireName<E>,
    .values = enumValues<E>};

template <class List, class T> constexpr Type listType(Kind kind) {
    return {.kind = kind,
            .size = sizeof(List),
            .assign = assignAs<List>,
            .element = &typeOf<T>,
            .clear = [](void* list) { static_cast<List*>(list)->clear(); },
            .add = [](void* list) -> void* { return &static_cast<List*>(list)->emplace_back(); },
            .elements = [](const void* list) {
                auto& items = *static_cast<List*>(const_cast<void*>(list));
                return Elements{reinterpret_cast<char*>(items.data()), items.size()};
            }};
}
template <class T> inline constexpr Type typeOf<std::vector<T>> = listType<std::vector<T>, T>(Kind::List);
template <class T> inline constexpr Type typeOf<Array<T>> = listType<Array<T>, T>(Kind::Array);

template <class T> inline constexpr Type typeOf<std::optional<T>>{
    .kind = Kind::Optional,
    .size = sizeof(std::optional<T>),
    .assign = assignAs<std::optional<T>>,
    .element = &typeOf<T>,
    .clear = [](void* holder) { static_cast<std::optional<T>*>(holder)->reset(); },
    .add = [](void* holder) -> void* { return &static_cast<std::optional<T>*>(holder)->emplace(); },
    .elements = [](const void* holder) {
        auto& value = *static_cast<std::optional<T>*>(const_cast<void*>(holder));
        return Elements{reinterpret_cast<char*>(value ? &*value : nullptr), value.has_value()};
    }};

struct Field {
    std::string_view name;
    const Type* type;
    std::ptrdiff_t offset;
    std::string_view base = {};  // name of the base record that it comes from, if any

    template <class Record, class Member>
    Field(std::string_view name, Member Record::*member) : name(name), type(&typeOf<Member>) {
        static_assert(sizeof member == sizeof offset);  // a member pointer is the member's offset
        std::memcpy(&offset, &member, sizeof offset);
    }

    void* in(void* record) const { return static_cast<char*>(record) + offset; }
    const void* in(const void* record) const { return static_cast<const char*>(record) + offset; }
};

struct Fields : std::vector<Field> {
    std::string_view name = {};  // of the record on the wire

    Fields(std::initializer_list<Field> fields) : vector(fields) {}
    Fields(std::string_view name, std::initializer_list<Field> fields) : vector(fields), name(name) {}

    // A derived record's own fields come first. Its table stands below its base's, in the same file.
    Fields(std::string_view name, std::initializer_list<Field> fields, const Fields& base) : Fields(name, fields) {
        for (Field field : base) {
            if (field.base.empty()) field.base = base.name.substr(base.name.rfind('.') + 1);
            push_back(field);
        }
    }
};

}  // namespace pelagor

// {"ID", &EntityVo::ID}, {"Attrs", &EntityVo::Attrs} … for records whose fields are called as their members are:
// FIELDS(EntityVo, ID, Attrs), up to 16 of them.
#define FIELDS(Record, ...) PG_SCAN4(PG_SCAN4(PG_FIELD(Record, __VA_ARGS__)))
#define PG_FIELD(Record, Member, ...) {#Member, &Record::Member} __VA_OPT__(, PG_AGAIN PG_NOTHING (Record, __VA_ARGS__))
#define PG_AGAIN() PG_FIELD
#define PG_NOTHING ()
#define PG_SCAN4(...) PG_SCAN2(PG_SCAN2(PG_SCAN2(PG_SCAN2(__VA_ARGS__))))
#define PG_SCAN2(...) PG_SCAN(PG_SCAN(__VA_ARGS__))
#define PG_SCAN(...) __VA_ARGS__
