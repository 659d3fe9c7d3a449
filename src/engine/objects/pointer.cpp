#include "engine/objects/pointer.h"

#include "base/log.h"
#include "engine/objects/click_watcher.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"
#include "engine/screens/controls.h"
#include "engine/screens/finding.h"

#include <algorithm>
#include <ranges>

namespace pelagor {

// ---- who hears of an event ----

// Says whether the component listens to this kind of event. If there are data, it also gets the event.
template <class I, void (I::*handler)(PointerData&)> static bool tell(Component& component, PointerData* data) {
    auto* listener = dynamic_cast<I*>(&component);
    if (listener && data) guarded("pointer event", [&] { (listener->*handler)(*data); });
    return listener;
}
constexpr bool (*tellKind[])(Component&, PointerData*) = {  // in the order of PointerKind
    tell<IPointerEnter, &IPointerEnter::OnPointerEnter>, tell<IPointerExit, &IPointerExit::OnPointerExit>,
    tell<IPointerDown, &IPointerDown::OnPointerDown>,    tell<IPointerUp, &IPointerUp::OnPointerUp>,
    tell<IPointerClick, &IPointerClick::OnPointerClick>, tell<IBeginDrag, &IBeginDrag::OnBeginDrag>,
    tell<IDrag, &IDrag::OnDrag>,                         tell<IEndDrag, &IEndDrag::OnEndDrag>,
    tell<IPointerWheel, &IPointerWheel::OnPointerWheel>};

static std::vector<Ref<Component>> listenersOf(const Object& object, PointerKind kind) {
    std::vector<Ref<Component>> listeners;
    for (auto& component : object.components())
        if (component->running() && tellKind[size_t(kind)](*component, nullptr)) listeners.push_back(component.get());
    return listeners;
}

Ref<Object> handlerOf(Object* object, PointerKind kind) {
    for (; object; object = object->parent())
        if (!listenersOf(*object, kind).empty()) return object;
    return {};
}

static void send(Object* object, PointerKind kind, PointerData& data) {
    if (!object) return;
    if (kind == PointerKind::BeginDrag) data.dragged = object;
    for (auto& listener : listenersOf(*object, kind))
        if (listener) tellKind[size_t(kind)](*listener, &data);
}

Ref<Object> sendUp(Object* object, PointerKind kind, PointerData& data) {
    auto handler = handlerOf(object, kind);
    send(handler, kind, data);
    return handler;
}

void Object::catchPointers() {
    for (auto& component : components_)
        if (auto* graphic = dynamic_cast<Graphic*>(component.get())) graphic->catchesPointers = true;
}

// ---- what lies under a pixel ----

static std::vector<const Caster*>& casters() {
    static std::vector<const Caster*> all;
    return all;
}
void Caster::enabled() { casters().push_back(this); }
void Caster::disabled() { std::erase(casters(), this); }

bool isInFront(const Hit& a, const Hit& b) { return a.depth != b.depth ? a.depth > b.depth : a.distance < b.distance; }

static bool canBeHit(const Object& object) {
    return std::ranges::any_of(object.components(), [](auto& component) {
        auto* graphic = as<Graphic>(*component);
        return graphic && graphic->running() && graphic->catchesPointers;
    });
}

static bool passesFilters(const Object* object, Vec2 pixel) {
    for (; object; object = object->parent())
        for (auto& component : object->components()) {
            auto* filter = as<IHitFilter>(*component);
            if (filter && component->running() && !filter->catches(pixel)) return false;
        }
    return true;
}

static bool catches(const Element& element, Vec2 pixel) {
    if (!element.catchesPointers || !element.clip.has(pixel) || !element.rect.has(element.toOwn(pixel))) return false;
    return canBeHit(*element.object) && passesFilters(element.object, pixel);
}

std::vector<Hit> castOnto(const Canvas* canvas, Vec2 position) {
    std::vector<Hit> hits;
    auto elements = elementsOnScreen();
    for (auto& element : elements | std::views::reverse) {  // what is in front comes first
        bool isOnIt = !canvas || element.canvas == canvas;
        if (isOnIt && catches(element, position))
            hits.push_back({.object = element.object, .point = position, .depth = INFINITY});
    }
    return hits;
}

std::vector<Hit> castAll(Vec2 position) {
    auto hits = castOnto(nullptr, position);
    for (auto* caster : casters()) caster->cast(position, hits);
    std::ranges::stable_sort(hits, isInFront);
    return hits;
}

// ---- from fingers to events ----

// Fine screens have more pixels, not steadier fingers.
float dragStart() { return 10 * std::max(1.0f, unitOf(stage().input.screen)); }

static std::vector<Ref<ClickWatcher>>& watchers() {
    static std::vector<Ref<ClickWatcher>> all;
    return all;
}
void ClickWatcher::enabled() { watchers().push_back(this); }
void ClickWatcher::disabled() { std::erase_if(watchers(), [this](auto& watcher) { return watcher.get() == this; }); }

static void click(PointerData& data) {
    for (auto& watcher : std::vector(watchers()))
        if (watcher) guarded("click watcher", [&] { watcher->seeClick(data); });
    send(data.pressed, PointerKind::Click, data);
}

static Hit hitAt(Vec2 pixel) {
    auto hits = castAll(pixel);
    return hits.empty() ? Hit() : hits.front();
}

bool Finger::isOverControl() const { return data_.hit.isOnCanvas(); }

// Tells the objects that the pointer has left, and those that it has come to.
void Finger::comeTo(const Hit& hit) {
    data_.hit = hit;
    std::vector<Ref<Object>> now;
    for (Object* o = hit.object; o; o = o->parent()) now.push_back(o);
    auto before = std::exchange(over_, now);

    auto has = [](auto& list, Object* o) { return std::ranges::count(list, o, &Ref<Object>::get) > 0; };
    for (auto& o : before)
        if (!has(now, o)) send(o, PointerKind::Exit, data_);
    for (auto& o : now)
        if (!has(before, o)) send(o, PointerKind::Enter, data_);
}

void Finger::leave() { comeTo({}); }

void Finger::moveTo(Vec2 position) {
    data_.movement = position - data_.position;
    data_.position = position;
    comeTo(hitAt(position));
}

void Finger::press(bool mayClick) {
    pressedAt_ = data_.position;
    data_.camera = data_.hit.camera;

    if (mayClick) {
        data_.pressed = sendUp(data_.hit.object, PointerKind::Down, data_);
        if (!data_.pressed) data_.pressed = handlerOf(data_.hit.object, PointerKind::Click);
    }
    dragTo_ = handlerOf(data_.hit.object, PointerKind::Drag);
}

void Finger::drag() {
    Vec2 way = data_.position - pressedAt_;
    if (!dragging_ && dragTo_ && length(way) > dragStart()) beginDrag(way);
    if (dragging_) send(dragTo_, PointerKind::Drag, data_);
}

void Finger::beginDrag(Vec2 way) {
    dragging_ = true;
    auto movement = std::exchange(data_.movement, way);  // it hears of the whole way since the press
    send(dragTo_, PointerKind::BeginDrag, data_);
    data_.movement = movement;

    if (data_.dragged == data_.pressed) return;
    auto pressed = std::exchange(data_.pressed, {});  // scrolling selects nothing
    send(pressed, PointerKind::Up, data_);
}

// Listeners refuse a click while a drag lasts, so its end comes last.
void Finger::release(bool clicks) {
    comeTo(hitAt(data_.position));
    send(data_.pressed, PointerKind::Up, data_);
    bool isOverIt = data_.pressed && handlerOf(data_.hit.object, PointerKind::Click) == data_.pressed;
    if (clicks && isOverIt) click(data_);
    if (std::exchange(dragging_, false)) send(dragTo_, PointerKind::EndDrag, data_);
    data_.pressed = data_.dragged = dragTo_ = {};
}

void Finger::wheel(float notches) {
    data_.wheel = notches;
    sendUp(data_.hit.object, PointerKind::Wheel, data_);
}

// ---- what a press is meant for ----

static bool showsPicture(const Element& element, Vec2 pixel) {
    auto image = element.object->get<Image>();
    if (!image || !image->running() || image->sprite->empty()) return false;

    bool isClear = image->color->a * element.alpha <= 0;
    return !isClear && element.rect.has(element.toOwn(pixel));
}

// An open list lies on a clear sheet: a press beside the list puts it away, but was meant for what shows through. Where
// a picture covers the place, nothing shows through: a page on the sheet, or the shade of a lesson, which lies next to
// its sheet on a canvas of their own.
static bool isClearSheet(const Hit& hit, Vec2 pixel) {
    bool takesClicks = handlerOf(hit.object, PointerKind::Click) == hit.object;
    if (!takesClicks || !hit.isOnCanvas()) return false;

    auto canvases = allAbove<Canvas>(hit.object);
    bool hasOwnCanvas = canvases.size() > 1;  // the last one bears all windows
    Object* window = hasOwnCanvas ? canvases.front()->object() : hit.object;

    return std::ranges::none_of(elementsOnScreen(), [&](auto& element) {
        return isBelow(element.object, window) && showsPicture(element, pixel);
    });
}

static Hit seenAt(Vec2 pixel) {
    for (auto& hit : castAll(pixel))
        if (!isClearSheet(hit, pixel)) return hit;
    return {};
}

static int clickableId(const Hit& hit) { return handlerOf(hit.object, PointerKind::Click)->id(); }  // 0 for none

// The second press of a double click is meant for what the first one met, or for what was seen there. It clicks nothing
// if something else has come up, which nobody can have read yet. Two quick presses on one thing count as two, and so do
// a miss and the hit beside it.
bool Pointers::mayClick(Vec2 position) {
    constexpr float slip = 40;  // of a thumb, in units: less than from button to button
    bool isNear = length(position - pressedAt_) < slip * unitOf(stage().input.screen);
    bool isSecond = isNear && stage().seenTime() < secondTill_;

    auto isStillAt = [this](Vec2 place) {
        int target = clickableId(hitAt(place));
        return target == pressed_ || target == seen_;
    };
    bool hasComeUp = isSecond && !isStillAt(position) && !isStillAt(pressedAt_);
    if (hasComeUp) return false;

    pressed_ = clickableId(hitAt(position));
    seen_ = clickableId(seenAt(position));
    pressedAt_ = position;
    secondTill_ = INFINITY;  // however long this one takes: what it opens comes up at its end
    return true;
}

// ---- all fingers ----

Finger& Pointers::fingerWith(int id) {
    auto known = std::ranges::find(fingers_, id, &Finger::id);
    return known == fingers_.end() ? fingers_.emplace_back(id) : *known;
}

void Pointers::send(Input& input) {
    if (input.touches.empty()) {
        hover(input);
        return;
    }

    for (auto& touch : input.touches)
        if (touch.phase != Touch::Still) follow(touch, input);

    auto& first = input.touches.front();
    bool anotherLifts = std::ranges::any_of(input.touches, &Touch::over);
    if (first.phase != Touch::Still || !anotherLifts) return;

    auto& finger = fingerWith(first.finger);
    finger.moveTo(first.position);  // what the other one has opened may lie over it now
    input.isOverControl = finger.isOverControl();
}

void Pointers::follow(const Touch& touch, Input& input) {
    bool isFirst = touch.finger == input.touches.front().finger;
    auto& finger = fingerWith(touch.finger);
    finger.moveTo(touch.position);

    if (touch.phase == Touch::Began) {
        bool clicks = mayClick(touch.position);
        if (isFirst) input.down = clicks;  // for code that reads the input itself
        finger.press(clicks);
    } else if (touch.movement != Vec2()) {
        finger.drag();
    }
    if (finger.drags()) secondTill_ = 0;  // who scrolls on and on meets something else each time

    if (touch.over()) {
        finger.release(touch.phase == Touch::Ended);
        secondTill_ = std::min(secondTill_, stage().seenTime() + doubleClick);
    }
    if (isFirst) input.isOverControl = finger.isOverControl();

    if (touch.over() && touch.finger != Input::mouse) {
        finger.leave();
        std::erase_if(fingers_, [&](auto& f) { return f.id() == touch.finger; });
    }
}

void Pointers::hover(Input& input) {
    input.isOverControl = false;
    if (!input.hovers) return;

    auto& mouse = fingerWith(Input::mouse);
    if (mouse.position() != input.position) mouse.moveTo(input.position);
    if (input.wheel != 0) mouse.wheel(input.wheel);
    input.isOverControl = mouse.isOverControl();
}

}  // namespace pelagor
