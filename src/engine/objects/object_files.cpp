/*
 * Builds object trees from parsed files or from other trees, and writes them out as text. Maker
 * and Copier both work in two passes: first they create all objects and components, then they fill
 * in the components' fields, because a field may refer to something that comes later in the tree.
 * While one of them lives, its static current lets named() or copyWithin() reach the tree in
 * progress; the outer_ links let one run start inside another and restore the former when it ends.
 */
#include "engine/objects/object_files.h"

#include "base/json.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/objects/stage.h"
#include "engine/screens/controls.h"
#include "engine/screens/looks.h"
#include "engine/screens/screen_words.h"

#include <algorithm>
#include <map>
#include <unordered_map>

namespace pelagor {

static std::map<std::string, ComponentKind*, std::less<>>& kinds() {
    static std::map<std::string, ComponentKind*, std::less<>> kinds;
    return kinds;
}

// The kind takes its name from the map's key, which stays in place, and not from the caller's
// text. Registering a name again replaces the kind it stood for.
void registerKind(std::string_view name, ComponentKind& kind) {
    kind.name = kinds().insert_or_assign(std::string(name), &kind).first->first;
}

// Takes the first name off the list: "a, b" gives "a" and leaves " b", whose blank is trimmed next
// time. Without a comma the whole rest is the name and the list ends up empty.
std::string_view takeName(std::string_view& list) {
    auto end = std::min(list.find(','), list.size());
    auto name = trim(list.substr(0, end));
    list.remove_prefix(std::min(end + 1, list.size()));
    return name;
}

// ---- from a file ----

namespace {

class Maker {
public:
    // outer_ has already saved the former current when this body runs. The file name is kept by
    // reference, so it must outlive the Maker.
    Maker(const std::string& file, std::string name) : file_(file), top_(std::make_unique<Object>(std::move(name))) {
        current = this;
    }
    ~Maker() { current = outer_; }

    std::unique_ptr<Object> make(const Json& tree) {
        make(*top_, tree);
        // By now each object of the tree exists, so a field can name any of them. The entries
        // point into the JSON tree, which must last until this loop is done.
        for (auto& [component, json] : later_)
            for (auto& field : json->items) set(*component, field);
        return std::move(top_);
    }

    static Object* find(std::string_view name) {
        if (!current) return nullptr;
        if (auto found = findChild(current->top_.get(), name, Among::All)) return found;

        // Of the outer trees only the top's name counts. If A names B and B names A, then A is
        // found here while B is being made, and needn't be loaded again.
        for (auto* maker = current->outer_; maker; maker = maker->outer_)  // trees may name each other
            if (maker->top_->name() == name) return maker->top_.get();
        return nullptr;
    }

private:
    void make(Object& o, const Json& tree) {
        furnishByName(o, tree);
        fill(o, tree);
    }

    void fill(Object& o, const Json& tree) {
        for (auto& item : tree.items)
            if (isWord(item)) attempt(o, item, [&] { applyWord(o, item); });

        // Listed after the words were applied, so children that those added count too. New
        // children don't join the list: two items with the same new name make two children.
        std::vector<Object*> brought;  // by the object's name, such as the parts of a drop-down
        for (auto& child : o.children()) brought.push_back(child.get());
        for (auto& item : tree.items)
            if (!isWord(item)) attempt(o, item, [&] { fillChild(o, item, brought); });

        auto* with = tree.find("with");  // last: components may look up children
        if (with) guarded(placeOf(o).c_str(), [&] { attach(o, *with); });
    }

    void fillChild(Object& o, const Json& item, const std::vector<Object*>& brought) {
        if (!isChild(item)) throw DataError("neither a word of the format nor a child");
        auto given = std::ranges::find(brought, item.name, &Object::name);
        // A child that was brought along has its furnishing already and is only filled; a new one
        // goes through make() to get both.
        if (given != brought.end()) fill(**given, item);
        else make(*childrenOf(o).addChild(item.name), item);
    }

    // The first mention of a kind means the component that the object's name has brought along, if there is one.
    void attach(Object& o, const Json& with) {
        std::vector<Component*> brought;
        for (auto& component : o.components()) brought.push_back(component.get());

        for (auto& item : with.items) {
            auto known = kinds().find(item.name);
            if (known == kinds().end()) {
                logError(placeOf(o) + ": no component is called \"" + item.name + "\"");
                continue;
            }

            auto* kind = known->second;
            auto given = std::ranges::find(brought, kind, [](auto* component) { return &component->kind(); });
            if (given == brought.end()) {
                later_.push_back({kind->attach(o), &item});
            } else {
                later_.push_back({*given, &item});
                // Used up, so a second mention of this kind attaches another component.
                brought.erase(given);
            }
        }
    }

    void set(Component& component, const Json& field) {
        if (field.name == "enabled") return component.setOn(field.flag());
        if (!component.kind().fields) return;

        // Each field is read as a tree of its own, so an error in one is logged and the others are
        // still set.
        const Json alone{Json::Kind::Tree, {}, {}, {field}};
        const Type record{.kind = Kind::Record, .size = 0, .fields = component.kind().fields};
        try {
            auto* target = dynamic_cast<void*>(&component);  // the whole component: offsets count from there
            readJson(alone, record, target);
        } catch (const DataError& error) {
            auto place = placeOf(*component.object()) + ": " + std::string(component.kind().name);
            logError(place + ": " + error.what());
        }
    }

    std::string placeOf(const Object& o) const { return file_ + ": " + o.name(); }

    template <class F> void attempt(const Object& o, const Json& item, const F& operation) const {
        auto place = placeOf(o) + ": " + item.name;
        guarded(place.c_str(), operation);
    }

    static inline Maker* current = nullptr;
    Maker* outer_ = current;
    const std::string& file_;
    std::unique_ptr<Object> top_;
    struct Later { Ref<Component> component; const Json* fields; };
    std::vector<Later> later_;  // fields wait until every name of the tree exists
};

}  // namespace

std::unique_ptr<Object> makeTree(const Json& tree, const std::string& file) {
    return Maker(file, tree.name).make(looks().dress(tree, file));
}

// A name in the tree being made wins over an asset of the same name.
Object* named(std::string_view name) {
    if (name.empty()) return nullptr;
    auto found = Maker::find(name);
    return found ? found : stage().assets.load<Object>(name).get();
}

// ---- from another tree ----

namespace {

class Copier {
public:
    Copier() { current = this; }
    ~Copier() { current = outer_; }

    std::unique_ptr<Object> copy(const Object& source) {
        auto top = std::make_unique<Object>(source.name() + "(copy)");
        fill(*top, source);
        // Only now does everything have its copy, so a reference can be turned to its counterpart
        // wherever that stands in the tree.
        for (auto [from, to] : components_) copyFields(*from, *to);
        return top;
    }

    // Needs a living Copier, as current isn't tested. Null means that the source has no copy, for
    // instance because it lies outside the copied tree.
    static Living* find(const Living* source) {
        auto found = current->copies_.find(source);
        return found == current->copies_.end() ? nullptr : found->second;
    }

private:
    void fill(Object& copy, const Object& source) {
        copies_.emplace(&source, &copy);
        copy.rect = source.rect;
        copy.position = source.position;
        copy.rotation = source.rotation;
        copy.scale = source.scale;
        copy.layer = source.layer;
        copy.tag = source.tag;

        for (auto& child : source.children()) fill(*copy.addChild(child->name()), *child);
        for (auto& component : source.components()) attach(copy, *component);
        copy.setOn(source.isOn());
    }

    void attach(Object& copy, const Component& from) {
        // A kind that can't be attached is left out, and find() then gives null for its component.
        if (!from.kind().attach) return;
        Component* to = from.kind().attach(copy);
        copies_.emplace(&from, to);
        components_.emplace_back(&from, to);
    }

    static void copyFields(const Component& from, Component& to) {
        to.setOn(from.isOn());
        if (!from.kind().fields) return;

        auto* source = dynamic_cast<const void*>(&from);  // the whole component: offsets count from there
        auto* target = dynamic_cast<void*>(&to);
        for (auto& field : *from.kind().fields) {
            // The plain copy still refers to the source's objects; relink() then works on the
            // copied value in place.
            field.type->assign(field.in(target), field.in(source));
            relink(*field.type, field.in(target));
        }
    }

    // Goes down through records and lists, so a reference inside a list of records is reached as
    // well. Elements lie one after another, each as far from the last as the element type's size.
    static void relink(const Type& type, void* value) {
        if (type.relink) type.relink(value);
        if (type.kind == Kind::Record)
            for (auto& field : *type.fields) relink(*field.type, field.in(value));

        if (!type.elements) return;
        auto [first, count] = type.elements(value);
        for (size_t i = 0; i < count; ++i) relink(*type.element, first + i * type.element->size);
    }

    static inline Copier* current = nullptr;
    Copier* outer_ = current;
    std::unordered_map<const Living*, Living*> copies_;
    std::vector<std::pair<const Component*, Component*>> components_;
};

}  // namespace

// The temporary Copier lives until the end of this statement, so current is valid throughout the
// copy.
std::unique_ptr<Object> copyTree(const Object& source) { return Copier().copy(source); }

Living* copyWithin(const Living* source) { return Copier::find(source); }

// ---- as text ----

static void dump(const Object& o, const std::string& indent, std::string& lines) {
    // One line for each object, two blanks deeper per level, such as: icon (off) [star] 0.5
    // "text". The fill appears only beside a sprite and when it isn't 1.
    lines += indent + o.name();
    if (!o.isOn()) lines += " (off)";

    auto image = o.get<Image>();
    if (image && !image->sprite->empty()) {
        lines += " [" + *image->sprite + ']';
        if (*image->fill != 1) lines += ' ' + numberText(*image->fill);
    }
    if (auto text = o.get<Text>()) lines += " \"" + *text->text + '"';

    lines += '\n';
    for (auto& child : o.children()) dump(*child, indent + "  ", lines);
}

std::string dump(const Object& top) {
    std::string lines;
    dump(top, "", lines);
    return lines;
}

}  // namespace pelagor
