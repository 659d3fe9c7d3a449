/*
 * Builds object trees from JSON and copies live ones, both in two passes. The first pass makes the
 * objects and their components, the second fills the fields, because a field may refer to an
 * object that comes later in the tree. Static pointers hold the state of the running build or
 * copy, and the functions that resolve references depend on them. Component kinds must be
 * registered before a tree names them or a copy can include them.
 */
#include "engine/assets.h"

#include "base/log.h"
#include "engine/controls.h"
#include "engine/screen_words.h"
#include "engine/stage.h"

#include <algorithm>
#include <map>
#include <memory>
#include <typeindex>
#include <unordered_map>

namespace pelagor {

const Json* asset(const std::string& path) {
    static std::map<std::string, Json> read;
    auto [at, isNew] = read.try_emplace(path);
    // A failed read leaves its empty entry in the map, so the path isn't tried again. Map nodes
    // don't move, so pointers handed out earlier stay valid.
    if (isNew) at->second = Json::read(path);
    return at->second ? &at->second : nullptr;
}

// ---- kinds of components ----

static std::unordered_map<std::type_index, ComponentKind>& kinds() {
    static std::unordered_map<std::type_index, ComponentKind> kinds;
    return kinds;
}
static std::map<std::string, std::type_index, std::less<>>& kindNames() {
    static std::map<std::string, std::type_index, std::less<>> names;
    return names;
}

void addKind(const std::type_info& type, ComponentKind kind) {
    // This must come first, as the next line moves the name away with the kind.
    kindNames().insert_or_assign(kind.name, type);
    kinds().insert_or_assign(type, std::move(kind));
}

// ---- copies ----

using Copies = std::unordered_map<const Object*, Object*>;
// Set only while copyOf runs; copyWithin and relink need it.
static Copies* copies = nullptr;

Object* copyWithin(Object* target) {
    auto found = copies->find(target);
    return found == copies->end() ? target : found->second;
}

// After a plain assignment, references still point into the source. This walks through records and
// the elements of lists to turn them towards the copy.
static void relink(const Type& type, void* value) {
    if (type.relink) type.relink(value);
    if (type.kind == Kind::Record) for (auto& field : *type.fields) relink(*field.type, field.in(value));
    if (!type.elements) return;
    auto [first, count] = type.elements(value);
    for (std::size_t i = 0; i < count; ++i) relink(*type.element, first + i * type.element->size);
}

static void copyFields(const Fields& fields, const Component& from, Component& to) {
    auto* source = dynamic_cast<const void*>(&from);  // the whole component: offsets count from there
    auto* target = dynamic_cast<void*>(&to);
    for (auto& field : fields) {
        field.type->assign(field.in(target), field.in(source));
        relink(*field.type, field.in(target));
    }
}

struct Pair { const Component* from; Component* to; const Fields* fields; };

static void copyInto(const Object& source, Object& copy, std::vector<Pair>& pairs) {
    (*copies)[&source] = &copy;
    copy.rect = source.rect, copy.position = source.position, copy.rotation = source.rotation, copy.scale = source.scale;
    copy.layer = source.layer, copy.tag = source.tag;
    // Children come before the components, so a component can find them when it is attached.
    for (auto& child : source.children()) copyInto(*child, *copy.addChild(child->name()), pairs);
    for (auto& component : source.components())
        if (auto kind = kinds().find(typeid(*component)); kind != kinds().end())
            pairs.push_back({component.get(), kind->second.attach(copy).get(), kind->second.fields});
    copy.setOn(source.isOn());
}

Ref<Object> copyOf(const Object& source, Object* parent) {
    Copies made;
    // The outer map is put back at the end, so a copy made during another one doesn't disturb it.
    auto* outer = std::exchange(copies, &made);
    auto copy = stage().makeWhole(source.name() + "(copy)", parent, [&](Object& top) {
        std::vector<Pair> pairs;
        copyInto(source, top, pairs);
        // Only now does every object have its counterpart. A field that names a later sibling
        // would otherwise keep pointing at the source's one.
        for (auto& pair : pairs) if (pair.fields) copyFields(*pair.fields, *pair.from, *pair.to);
    });
    copies = outer;
    return copy;
}

// ---- the words of the format ----

struct Later { Ref<Component> component; const Fields* fields; const Json* json; };
static std::vector<Later>* later = nullptr;  // fields wait until every name of the tree exists
// Names are looked up from here, so references are resolved within the tree being furnished.
static Object* treeTop = nullptr;

Object* named(std::string_view name) { return findEvenInactive(treeTop, name); }

static void attach(Object& o, const Json& with) {
    for (auto& item : with.items) {
        auto type = kindNames().find(item.name);
        if (type == kindNames().end()) {
            logError(o.name() + ": no component is called \"" + item.name + "\"");
            continue;
        }
        auto& kind = kinds().at(type->second);
        // Keeps a pointer into the JSON, which must therefore outlive the build.
        later->push_back({kind.attach(o), kind.fields, &item});
    }
}

static void furnishOne(Object& o, const Json& tree) {
    furnishByName(o);
    if (!tree.isTree()) {  // "txt_Title": "Settings" is short for { "text": "Settings" }
        if (tree.kind == Json::Kind::Text) o.getOrAdd<Text>()->text = tree.text;
        return;
    }
    // Words of the format act on this object, and other members become children. "with" waits
    // until the end, wherever it stands.
    for (auto& item : tree.items)
        if (item.name != "with" && !applyWord(o, item)) furnishOne(*childrenOf(o).addChild(item.name), item);
    if (auto* with = tree.find("with")) attach(o, *with);  // components may look up children as they are made
}

static void readFields(const Fields& fields, Component& component, const Json& json) {
    // Presents the component as a record, so that the general JSON reader can fill it.
    const Type record{.kind = Kind::Record, .size = 0, .fields = &fields};
    readJson(json, record, dynamic_cast<void*>(&component));
}

void furnish(Object& object, const Json& tree) {
    std::vector<Later> waiting;
    // Both pointers are saved and put back, so that one tree can be furnished while another is
    // under way.
    auto* outer = std::exchange(later, &waiting);
    auto* outerTop = std::exchange(treeTop, &object);
    guarded(object.name().c_str(), [&] {
        furnishOne(object, tree);
        for (auto& w : waiting) if (w.fields) readFields(*w.fields, *w.component, *w.json);
    });
    later = outer;
    treeTop = outerTop;
}

}  // namespace pelagor
