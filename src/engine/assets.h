// Screens and scenes as JSON trees of named objects.
//
//   { "uiToolbar_GiveName": { "txt_Title": "New name", "txtInput_Name": {}, "btn_Confirm": {} } }
//
// A member whose name is written like a word of the format (see assets.cpp) says something about its object; every
// other member is a child. The prefix of a child's name gives its kind.
#pragma once
#include "base/json.h"
#include "engine/object.h"

#include <string>
#include <string_view>

namespace pelagor {

const Json* asset(const std::string& path);  // read once; none when missing or malformed, with a line in the log
void furnish(Object& object, const Json& tree);

// Components by the names that assets use. Each layer lists its own, in one function called at start-up.
struct ComponentKind {
    std::string name;
    Ref<Component> (*attach)(Object&);
    const Fields* fields;  // what assets may set and copies take over; none without a table
};
void addKind(const std::type_info& type, ComponentKind kind);
template <class T> void registerComponent(const char* name) {
    const Fields* fields = nullptr;
    if constexpr (requires { T::fields; }) fields = &T::fields;
    addKind(typeid(T), {name, [](Object& o) -> Ref<Component> { return o.add<T>(); }, fields});
}

// A copy of a live object: its registered components with their fields. What code added (listeners, screens) stays behind.
Ref<Object> copyOf(const Object& source, Object* parent);

// A field that refers to an object, or to a component, is written as the object's name.
Object* named(std::string_view name);   // in the tree that is being built
Object* copyWithin(Object* target);     // of a reference into the subtree being copied; others stay

template <class T> inline constexpr Type typeOf<Ref<T>>{
    .kind = Kind::Written, .size = sizeof(Ref<T>), .assign = assignAs<Ref<T>>,
    .parse = [](void* ref, std::string_view name) {
        auto* object = named(name);
        if constexpr (std::is_same_v<T, Object>) *static_cast<Ref<T>*>(ref) = object;
        else if (object) *static_cast<Ref<T>*>(ref) = object->get<T>();
        return object != nullptr || name.empty();
    },
    .print = [](const void* ref) -> std::string {
        if constexpr (std::is_same_v<T, Object>) return (*static_cast<const Ref<T>*>(ref))->name();
        else return (*static_cast<const Ref<T>*>(ref))->object()->name();
    },
    .relink = [](void* ref) {
        auto& target = *static_cast<Ref<T>*>(ref);
        if constexpr (std::is_same_v<T, Object>) target = copyWithin(target);
        else if (Object* from = target->object(); from && copyWithin(from) != from) target = copyWithin(from)->template get<T>();
    }};

}  // namespace pelagor
