#include "engine/screens/finding.h"

#include "engine/objects/collider.h"
#include "engine/objects/pointer.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/pictures/camera.h"
#include "engine/screens/controls.h"

namespace pelagor {

static bool isCalled(const Object& o, std::string_view name) {
    if (name.starts_with('"')) {
        auto text = o.get<Text>();
        return text && text->running() && *text->text == name.substr(1, name.size() - 2);
    }
    return std::string_view(o.name()).substr(0, o.name().find("(copy)")) == name;
}

static bool fits(const Object* o, std::string_view path) {
    auto slash = path.starts_with('"') ? path.npos : path.rfind('/');
    if (!isCalled(*o, slash == path.npos ? path : path.substr(slash + 1))) return false;
    if (slash == path.npos) return true;
    for (const Object* above = o->parent(); above; above = above->parent())
        if (fits(above, path.substr(0, slash))) return true;
    return false;
}

std::optional<Element> elementCalled(std::string_view name) {
    auto all = elementsOnScreen();
    for (auto e = all.rbegin(); e != all.rend(); ++e)
        if (e->alpha > 0 && fits(e->object, name)) return *e;
    return {};
}

Ref<Object> thingCalled(std::string_view name) {
    if (auto element = elementCalled(name)) return element->object;
    auto thing = stage().findAnywhere(name);
    return thing ? thing : stage().findAnywhere(std::string(name) + "(copy)");
}

std::optional<Box> pixelsOf(const Object& thing) {
    if (transformOf(thing).element) {
        auto element = elementOf(thing);
        return element ? std::optional(element->bounds()) : std::nullopt;
    }
    Bounds seen;
    for (auto& collider : allBelow<Collider>(const_cast<Object*>(&thing))) {
        Transform place = transformOf(*collider->object());
        for (Vec3 corner : cornersOf(collider->bounds()))
            if (auto pixel = pixelOf(place.at(corner))) seen.add(*pixel);
    }
    return seen.empty() ? std::nullopt : std::optional(Box{seen.low.xy(), seen.size().xy()});
}

// Whether a press there is one on the thing. What lies behind a button gets the press while the button takes none.
static bool meets(Vec2 pixel, Object& thing) {
    auto hits = castAll(pixel);
    bool isCovered = !hits.empty() && std::isinf(hits.front().depth);
    if (!isCovered && transformOf(thing).element) return allAbove<Control>(&thing).empty();  // it only shows something
    if (hits.empty()) return false;
    Object* front = hits.front().object;
    auto whom = [](Object* o) { return handlerOf(o, PointerKind::Click); };
    return isBelow(front, &thing) || (isBelow(&thing, front) && whom(front) == whom(&thing));
}

std::optional<Vec2> whereToPress(Object& thing) {
    constexpr Vec2 parts[] = {{0.8f, 0.4f}, {0.5f, 0.5f}, {0.3f, 0.3f}, {0.3f, 0.7f}, {0.7f, 0.7f}};
    auto place = pixelsOf(thing);
    if (!place) return {};
    Vec2 finger{0, stage().input.screen.y / 60};  // so wide is its tip: just above should be good, too
    std::optional<Vec2> narrow;
    for (Vec2 part : parts) {
        Vec2 pixel = place->corner + place->size * part;
        if (!meets(pixel, thing)) continue;
        if (meets(pixel + finger, thing)) return pixel;
        if (!narrow) narrow = pixel;
    }
    return narrow;
}

bool isBelow(const Object* object, const Object* above) {
    while (object && object != above) object = object->parent();
    return object;
}

}  // namespace pelagor
