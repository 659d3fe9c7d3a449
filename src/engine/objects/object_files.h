// Trees of objects: as files write them, and as copies of each other.
//
//   { "uiToolbar_GiveName": { "txt_Title": "New name", "txtInput_Name": {}, "btn_Confirm": {} } }
//
// A member whose name is a word of the format (see screen_words.h) says something about its object; every other one
// is a child. The prefix of a child's name gives its kind. "like" takes over a look (see looks.h). "with" adds
// components and sets their fields by name; "enabled": false switches one off.
//
//   "btn_Next": { "with": { "Button": { "onClick": [{ "target": "Opening", "call": "Next" }] } } }
#pragma once
#include "engine/objects/object.h"

namespace pelagor {

struct Json;

// Makes the tree that a file describes. It stands in no scene, so nothing in it lives yet. What can't be understood is
// left out, with a line in the log that names the file and the place.
std::unique_ptr<Object> makeTree(const Json& tree, const std::string& file);

// A copy has the registered components of its source with their present values; references into the source lead into
// the copy. What code has added (listeners, screens) stays behind.
std::unique_ptr<Object> copyTree(const Object& source);

std::string dump(const Object& top);  // what is there and what it shows, a line for each object: for tests and the log

// Components by the names that files use. Each layer lists its own, in one function called at start-up.
void registerKind(std::string_view name, ComponentKind& kind);
template <class T> void registerComponent(std::string_view name) {
    auto& kind = kindOf<T>;
    kind.attach = [](Object& o) -> Ref<Component> { return o.add<T>(); };
    if constexpr (requires { T::fields; }) kind.fields = &T::fields;
    if constexpr (requires { T::operations; }) kind.operations = &T::operations;
    registerKind(name, kind);
}

// The name that code has for a type.
template <class T> constexpr std::string_view nameOf() {
    std::string_view text = __PRETTY_FUNCTION__;  // "… [with T = pelagor::Text; …" or "… [T = pelagor::Text]"
    text.remove_prefix(text.find("T = ") + 4);
    text = text.substr(0, text.find_first_of(";]"));
    return text.substr(text.rfind(':') + 1);
}

// REGISTER(Text, Image): files call them as code does.
#define REGISTER(...) registerComponents<__VA_ARGS__>(#__VA_ARGS__)
std::string_view takeName(std::string_view& list);  // off its front
template <class... T> void registerComponents(std::string_view names) { (registerComponent<T>(takeName(names)), ...); }

// A field that refers to an object, or to a component, is written as the object's name.
Object* named(std::string_view name);      // in the tree that is being made, or else an asset
Living* copyWithin(const Living* source);  // of what stands in the tree that is being copied; none for others

template <class T> inline constexpr Type typeOf<Ref<T>>{
    .kind = Kind::Written, .size = sizeof(Ref<T>), .assign = assignAs<Ref<T>>,
    .parse = [](void* ref, std::string_view name) {
        auto* object = named(name);
        if constexpr (std::is_same_v<T, Object>) *static_cast<Ref<T>*>(ref) = object;
        else if (object) *static_cast<Ref<T>*>(ref) = object->get<T>();
        return name.empty() || *static_cast<Ref<T>*>(ref);
    },
    .print = [](const void* ref) -> std::string {
        if constexpr (std::is_same_v<T, Object>) return (*static_cast<const Ref<T>*>(ref))->name();
        else return (*static_cast<const Ref<T>*>(ref))->object()->name();
    },
    .relink = [](void* ref) {
        auto& target = *static_cast<Ref<T>*>(ref);
        auto* copy = copyWithin(dynamic_cast<const Living*>(target.get()));
        if (copy) target = {dynamic_cast<T*>(copy), copy->life()};
    }};

}  // namespace pelagor
