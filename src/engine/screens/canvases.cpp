#include "engine/screens/canvases.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/pictures/camera.h"
#include "engine/screens/controls.h"
#include "engine/screens/layout.h"

#include <algorithm>
#include <deque>
#include <tuple>

namespace pelagor {

static Box overlap(const Box& a, const Box& b) {
    Vec2 endOfA = a.corner + a.size, endOfB = b.corner + b.size;
    Vec2 low{std::max(a.corner.x, b.corner.x), std::max(a.corner.y, b.corner.y)};
    Vec2 high{std::min(endOfA.x, endOfB.x), std::min(endOfA.y, endOfB.y)};
    return {low, {std::max(high.x - low.x, 0.0f), std::max(high.y - low.y, 0.0f)}};
}

// Nothing meets an element without an area: the answer then lies outside it.
Vec2 Element::toOwn(Vec2 pixel) const {
    float area = right.x * up.y - right.y * up.x;
    if (area == 0) return rect.corner - Vec2{1, 1};

    Vec2 way = pixel - at;
    return Vec2{way.x * up.y - way.y * up.x, way.y * right.x - way.x * right.y} / area;
}

Box Element::bounds() const {
    Vec2 across = right * rect.size.x, along = up * rect.size.y;
    Vec2 low{std::min(across.x, 0.0f) + std::min(along.x, 0.0f), std::min(across.y, 0.0f) + std::min(along.y, 0.0f)};
    Vec2 size{std::abs(across.x) + std::abs(along.x), std::abs(across.y) + std::abs(along.y)};
    return {toPixels(rect.corner) + low, size};
}

// The canvases that can be seen. They have a list of their own, because a scene may have thousands of objects.
static std::vector<Canvas*>& canvases() {
    static std::vector<Canvas*> all;
    return all;
}
void Canvas::enabled() { canvases().push_back(this); }
void Canvas::disabled() { std::erase(canvases(), this); }

// ---- what a component means for its element and all below ----

void Canvas::shape(Element& element) const {
    element.canvas = this;
    element.catchesPointers &= catchesPointers;
    if (sortsItself) element.clip = {{}, stage().input.screen};  // it lies over what would cut it off
}

void CanvasGroup::shape(Element& element) const {
    element.alpha *= std::clamp(alpha, 0.0f, 1.0f);
    element.interactable &= interactable;
    element.catchesPointers &= blocksPointers;
}

void Mask::shape(Element& element) const { element.clip = overlap(element.clip, element.bounds()); }

// ---- where an element can be seen ----

// What is on a canvas that stands in the world counts as flat: near enough for signs and bars. False where no camera
// sees it.
static bool project(const Transform& transform, bool isInWorld, Element& element) {
    Vec3 right = transform.rotation * Vec3(transform.scale.x, 0, 0);
    Vec3 up = transform.rotation * Vec3(0, transform.scale.y, 0);
    element.rect = transform.rect();
    element.at = transform.position.xy();
    element.right = right.xy();
    element.up = up.xy();
    if (!isInWorld) return true;

    auto camera = currentCamera();
    if (!camera) return false;

    View view = camera->view();
    Vec3 at = view.own(transform.position);
    Vec3 beside = view.own(transform.position + right);
    Vec3 above = view.own(transform.position + up);
    bool isBehindCamera = std::min({at.z, beside.z, above.z}) <= 0;
    if (isBehindCamera) return false;

    element.at = view.project(at).xy();
    element.right = view.project(beside).xy() - element.at;
    element.up = view.project(above).xy() - element.at;
    return true;
}

std::optional<Element> elementOf(const Object& object) {
    Element element{.object = const_cast<Object*>(&object)};
    auto canvases = allAbove<Canvas>(element.object);
    bool isInWorld = !canvases.empty() && canvases.back()->mode == Canvas::Mode::World;

    if (!project(transformOf(object), isInWorld, element)) return {};
    return element;
}

// ---- all of them, from back to front ----

namespace {

struct Sheet {
    const Canvas* canvas;
    bool isInFront;  // of everything that cameras show
    std::vector<Element> elements;
};

class Collector {
public:
    // Adds an object and all below it. What holds for the parent holds for the object, too; `sheet` is the parent's.
    void add(const Object& o, const Transform& above, const Element& parent, Sheet* sheet) {
        Transform transform = transformBelow(above, o);
        Element element = parent;
        if (transform.element) {
            bool isOutermost = !above.element;
            if (isOutermost) enter(*o.get<Canvas>());

            element.object = const_cast<Object*>(&o);
            if (!project(transform, isInWorld_, element)) return;

            for (auto& component : o.components())
                if (component->running()) component->shape(element);

            if (beginsSheet(element, parent)) sheet = &sheets_.emplace_back(Sheet{element.canvas, isInFront_, {}});
            sheet->elements.push_back(element);
        }

        for (auto& child : o.children())
            if (child->isOn()) add(*child, transform, element, sheet);
    }

    std::vector<Element> fromBackToFront() {
        auto place = [](const Sheet& s) { return std::tuple(s.isInFront, s.canvas->sortingLayer, s.canvas->order); };
        std::ranges::stable_sort(sheets_, {}, place);

        std::vector<Element> all;
        for (auto& sheet : sheets_) all.insert(all.end(), sheet.elements.begin(), sheet.elements.end());
        return all;
    }

private:
    void enter(const Canvas& outermost) {
        isInWorld_ = outermost.mode == Canvas::Mode::World;
        isInFront_ = outermost.mode == Canvas::Mode::Overlay;
    }

    static bool beginsSheet(const Element& element, const Element& parent) {
        bool isOnOtherCanvas = element.canvas && element.canvas != parent.canvas;
        return isOnOtherCanvas && (!parent.canvas || element.canvas->sortsItself);
    }

    bool isInWorld_ = false, isInFront_ = true;  // the outermost canvas
    std::deque<Sheet> sheets_;                   // they stay where they are while more are found
};

}  // namespace

static std::vector<Object*> outermostCanvases() {
    std::vector<Object*> outermost;
    for (auto* canvas : canvases()) {
        auto object = canvas->object();
        bool isNested = !allAbove<Canvas>(object->parent()).empty();
        if (!isNested) outermost.push_back(object);
    }

    std::ranges::sort(outermost, {}, &Object::id);  // of equal ones the newer is in front
    return outermost;
}

std::vector<Element> elementsOnScreen() {
    layOutScreens();

    Element whole;
    whole.clip = {{}, stage().input.screen};

    Collector collector;
    for (auto* object : outermostCanvases()) {
        auto parent = object->parent();
        Transform above = parent ? transformOf(*parent) : Transform();
        collector.add(*object, above, whole, nullptr);
    }
    return collector.fromBackToFront();
}

}  // namespace pelagor
