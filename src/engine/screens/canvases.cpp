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
    Vec2 low{std::max(a.corner.x, b.corner.x), std::max(a.corner.y, b.corner.y)};
    Vec2 high{std::min(a.corner.x + a.size.x, b.corner.x + b.size.x), std::min(a.corner.y + a.size.y, b.corner.y + b.size.y)};
    return {low, {std::max(high.x - low.x, 0.0f), std::max(high.y - low.y, 0.0f)}};
}

Vec2 Element::toOwn(Vec2 pixel) const {
    Vec2 way = pixel - at;
    float area = right.x * up.y - right.y * up.x;
    return area ? Vec2{way.x * up.y - way.y * up.x, way.y * right.x - way.x * right.y} / area : rect.corner - Vec2{1, 1};
}

Box Element::bounds() const {
    Vec2 a = toPixels(rect.corner), across = right * rect.size.x, along = up * rect.size.y;
    Vec2 low{std::min(across.x, 0.0f) + std::min(along.x, 0.0f), std::min(across.y, 0.0f) + std::min(along.y, 0.0f)};
    return {a + low, {std::abs(across.x) + std::abs(along.x), std::abs(across.y) + std::abs(along.y)}};
}

// Those that can be seen. A scene may have thousands of objects and few canvases.
static std::vector<Canvas*>& canvases() {
    static std::vector<Canvas*> all;
    return all;
}
void Canvas::enabled() { canvases().push_back(this); }
void Canvas::disabled() { std::erase(canvases(), this); }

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

// Where a canvas that stands in the world can be seen, what is on it counts as flat: near enough for signs and bars.
static bool project(const Transform& transform, bool world, Element& element) {
    element.rect = transform.rect();
    Vec3 right = transform.rotation * Vec3(transform.scale.x, 0, 0), up = transform.rotation * Vec3(0, transform.scale.y, 0);
    element.at = transform.position.xy();
    element.right = right.xy();
    element.up = up.xy();
    if (!world) return true;
    auto camera = currentCamera();
    if (!camera) return false;
    View view = camera->view();
    Vec3 at = view.own(transform.position), beside = view.own(transform.position + right), above = view.own(transform.position + up);
    if (std::min({at.z, beside.z, above.z}) <= 0) return false;
    element.at = view.project(at).xy();
    element.right = view.project(beside).xy() - element.at;
    element.up = view.project(above).xy() - element.at;
    return true;
}

std::optional<Element> elementOf(const Object& object) {
    Element element{.object = const_cast<Object*>(&object)};
    auto canvases = allAbove<Canvas>(const_cast<Object*>(&object));
    bool world = !canvases.empty() && canvases.back()->mode == Canvas::Mode::World;
    return project(transformOf(object), world, element) ? std::optional(element) : std::nullopt;
}

namespace {

struct Sheet {
    const Canvas* canvas;
    bool front;  // over everything that cameras show
    std::vector<Element> elements;
};

class Collector {
public:
    void add(const Object& o, const Transform& above, const Element& below, Sheet* sheet) {
        Transform transform = transformBelow(above, o);
        Element element = below;
        if (transform.element) {
            element.object = const_cast<Object*>(&o);
            if (!above.element) {
                auto mode = o.get<Canvas>()->mode;
                world_ = mode == Canvas::Mode::World;
                front_ = mode == Canvas::Mode::Overlay;
            }
            if (!project(transform, world_, element)) return;
            for (auto& component : o.components())
                if (component->running()) component->shape(element);
            if (element.canvas && element.canvas != below.canvas && (!below.canvas || element.canvas->sortsItself))
                sheet = &sheets_.emplace_back(Sheet{element.canvas, front_, {}});
            sheet->elements.push_back(element);
        }
        for (auto& child : o.children())
            if (child->isOn()) add(*child, transform, element, sheet);
    }

    std::vector<Element> fromBackToFront() {
        std::ranges::stable_sort(sheets_, {}, [](const Sheet& s) { return std::tuple(s.front, s.canvas->sortingLayer, s.canvas->order); });
        std::vector<Element> all;
        for (auto& sheet : sheets_) all.insert(all.end(), sheet.elements.begin(), sheet.elements.end());
        return all;
    }

private:
    bool world_ = false, front_ = true;  // of the outermost canvas
    std::deque<Sheet> sheets_;           // they stay where they are while more are found
};

}  // namespace

std::vector<Element> elementsOnScreen() {
    layOutScreens();
    Collector collector;
    Element whole;
    whole.clip = {{}, stage().input.screen};
    std::vector<Object*> outermost;
    for (auto* canvas : canvases())
        if (auto object = canvas->object(); allAbove<Canvas>(object->parent()).empty()) outermost.push_back(object);
    std::ranges::sort(outermost, {}, &Object::id);  // of equal ones the newer is in front
    for (auto* object : outermost) collector.add(*object, object->parent() ? transformOf(*object->parent()) : Transform(), whole, nullptr);
    return collector.fromBackToFront();
}

}  // namespace pelagor
