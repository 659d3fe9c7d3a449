/*
 * Looks things up by name and picks a pixel where a press would reach them. A lookup tries the
 * elements on screen first and then the whole scene, so it may return a thing that can't be seen.
 * To choose a pixel, the box that a thing covers is worked out, and a few spots in it are tested
 * against what a press there would hit. Nothing is kept between calls, so an answer holds only
 * until something moves.
 */
#include "engine/screens/finding.h"

#include "engine/objects/collider.h"
#include "engine/objects/pointer.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/pictures/camera.h"
#include "engine/screens/controls.h"

namespace pelagor {

constexpr const char* markOfCopies = "(copy)";

static bool isCalled(const Object& o, std::string_view name) {
    if (name.starts_with('"')) {
        auto text = o.get<Text>();
        auto words = name.substr(1, name.size() - 2);
        return text && text->running() && *text->text == words;
    }

    std::string_view own = o.name();
    // Without the mark, find gives npos and the whole name is compared.
    return own.substr(0, own.find(markOfCopies)) == name;
}

static bool fits(const Object* o, std::string_view path) {
    bool isText = path.starts_with('"');  // which may hold a slash
    auto slash = isText ? path.npos : path.rfind('/');
    if (slash == path.npos) return isCalled(*o, path);
    if (!isCalled(*o, path.substr(slash + 1))) return false;

    auto pathAbove = path.substr(0, slash);
    // Any ancestor will do, not just the parent: "a/c" fits a c that lies in a b in an a. If one
    // ancestor fails, those further up are still tried.
    for (const Object* above = o->parent(); above; above = above->parent())
        if (fits(above, pathAbove)) return true;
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
    return thing ? thing : stage().findAnywhere(std::string(name) + markOfCopies);
}

// A thing of the scene is as large as what can be touched of it.
static Bounds pixelsOfColliders(Object* thing) {
    Bounds seen;
    for (auto& collider : allBelow<Collider>(thing)) {
        Transform place = transformOf(*collider->object());
        for (Vec3 corner : cornersOf(collider->bounds())) {
            // A corner without a pixel is left out, so the box spans only the others.
            auto pixel = pixelOf(place.at(corner));
            if (pixel) seen.add(*pixel);
        }
    }
    return seen;
}

std::optional<Box> pixelsOf(const Object& thing) {
    if (transformOf(thing).element) {
        auto element = elementOf(thing);
        return element ? std::optional(element->bounds()) : std::nullopt;
    }

    Bounds seen = pixelsOfColliders(const_cast<Object*>(&thing));
    if (seen.empty()) return {};
    return Box{seen.low.xy(), seen.size().xy()};
}

// Whether a press on this pixel reaches the thing. What lies behind a button gets the press while the button takes
// none.
static bool meets(Vec2 pixel, Object& thing) {
    auto hits = castAll(pixel);
    bool meetsScreen = !hits.empty() && hits.front().isOnCanvas();
    bool isOnScreen = transformOf(thing).element;
    if (isOnScreen && !meetsScreen) return allAbove<Control>(&thing).empty();  // it only shows something
    if (hits.empty()) return false;

    Object* front = hits.front().object;
    if (isBelow(front, &thing)) return true;

    auto listener = [](Object* o) { return handlerOf(o, PointerKind::Click); };
    // The hit may be a button and the thing a label in it: that counts only if a click on either
    // goes to the same handler.
    return isBelow(&thing, front) && listener(front) == listener(&thing);
}

std::optional<Vec2> whereToPress(Object& thing) {
    auto place = pixelsOf(thing);
    if (!place) return {};

    constexpr Vec2 spots[] = {{0.8f, 0.4f}, {0.5f, 0.5f}, {0.3f, 0.3f}, {0.3f, 0.7f}, {0.7f, 0.7f}};
    Vec2 fingertip{0, stage().input.screen.y / 60};  // so wide: just above should be good, too
    std::optional<Vec2> narrow;
    for (Vec2 spot : spots) {
        Vec2 pixel = place->corner + place->size * spot;
        if (!meets(pixel, thing)) continue;
        // On a screen 1080 high, the pixel 18 above must meet the thing as well. The first spot
        // that fails only this is kept in case no other does better.
        if (meets(pixel + fingertip, thing)) return pixel;
        if (!narrow) narrow = pixel;
    }
    return narrow;
}

bool isBelow(const Object* object, const Object* above) {
    while (object && object != above) object = object->parent();
    // Null if the top was passed without meeting it, so a null object is below nothing.
    return object;
}

}  // namespace pelagor
