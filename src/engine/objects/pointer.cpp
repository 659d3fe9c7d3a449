#include "engine/objects/pointer.h"

#include "base/log.h"
#include "engine/objects/click_watcher.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"
#include "engine/screens/controls.h"
#include "engine/screens/finding.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace pelagor {

// ---- who hears of an event ----

// Tells the component when there are data; says in any case whether it listens.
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

static bool catches(const Element& element, Vec2 pixel) {
    if (!element.catchesPointers || !element.clip.has(pixel) || !element.rect.has(element.toOwn(pixel))) return false;
    bool any = std::ranges::any_of(element.object->components(), [](auto& component) {
        auto* graphic = as<Graphic>(*component);
        return graphic && graphic->running() && graphic->catchesPointers;
    });
    if (!any) return false;
    for (const Object* o = element.object; o; o = o->parent())
        for (auto& component : o->components()) {
            auto* filter = as<IHitFilter>(*component);
            if (filter && component->running() && !filter->catches(pixel)) return false;
        }
    return true;
}

std::vector<Hit> castOnto(const Canvas* canvas, Vec2 position) {
    std::vector<Hit> hits;
    auto elements = elementsOnScreen();
    for (auto i = elements.size(); i-- > 0;)
        if ((!canvas || elements[i].canvas == canvas) && catches(elements[i], position))
            hits.push_back({elements[i].object, position, 0, std::numeric_limits<float>::infinity(), {}});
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

bool Finger::isOverControl() const { return std::isinf(data_.hit.depth); }

// Finds the hit of this moment, and tells whom the pointer left and whom it came to.
void Finger::look(bool gone) {
    auto hits = gone ? std::vector<Hit>() : castAll(data_.position);
    data_.hit = hits.empty() ? Hit() : hits.front();
    std::vector<Ref<Object>> now;
    for (Object* o = data_.hit.object; o; o = o->parent()) now.push_back(o);
    auto before = std::exchange(over_, now);
    auto has = [](auto& list, Object* o) { return std::ranges::any_of(list, [o](auto& other) { return other.get() == o; }); };
    for (auto& o : before)
        if (!has(now, o)) send(o, PointerKind::Exit, data_);
    for (auto& o : now)
        if (!has(before, o)) send(o, PointerKind::Enter, data_);
}

void Finger::moveTo(Vec2 position) {
    data_.movement = position - data_.position;
    data_.position = position;
    look();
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
    if (!dragging_ && dragTo_ && length(way) > dragStart()) {
        dragging_ = true;
        auto movement = std::exchange(data_.movement, way);
        send(dragTo_, PointerKind::BeginDrag, data_);
        data_.movement = movement;
        if (data_.dragged != data_.pressed) send(std::exchange(data_.pressed, {}), PointerKind::Up, data_);  // scrolling selects nothing
    }
    if (dragging_) send(dragTo_, PointerKind::Drag, data_);
}

// Listeners refuse a click while a drag lasts, so its end comes last.
void Finger::release(bool clicks) {
    look();
    send(data_.pressed, PointerKind::Up, data_);
    bool isOverIt = data_.pressed && handlerOf(data_.hit.object, PointerKind::Click) == data_.pressed;
    if (clicks && isOverIt) click(data_);
    if (std::exchange(dragging_, false)) send(dragTo_, PointerKind::EndDrag, data_);
    data_.pressed = data_.dragged = dragTo_ = {};
}

void Finger::leave() { look(true); }

void Finger::wheel(float notches) {
    data_.wheel = notches;
    sendUp(data_.hit.object, PointerKind::Wheel, data_);
}

Finger& Pointers::finger(int id) {
    auto known = std::ranges::find(fingers_, id, &Finger::id);
    return known == fingers_.end() ? fingers_.emplace_back(id) : *known;
}

// Behind an open list or beside an open page lies a clear sheet, and a press there puts them away. It was meant for what is seen.
// Not so with lessons: their shade lies beside what takes the press, on a canvas of their own.
static bool isClearSheet(const Hit& hit, Vec2 pixel) {
    if (!std::isinf(hit.depth) || handlerOf(hit.object, PointerKind::Click) != hit.object) return false;
    auto canvases = allAbove<Canvas>(hit.object);  // the last one bears all windows
    Object* window = canvases.size() > 1 ? canvases.front()->object() : hit.object;
    return std::ranges::none_of(elementsOnScreen(), [&](auto& element) {
        auto image = element.object->template get<Image>();
        bool shows = image && image->running() && !image->sprite->empty() && image->color->a * element.alpha > 0;
        return shows && isBelow(element.object, window) && element.rect.has(element.toOwn(pixel));
    });
}

static int clickableAt(Vec2 pixel, bool behindSheets = false) {
    auto hits = castAll(pixel);
    auto hit = behindSheets ? std::ranges::find_if_not(hits, [&](auto& h) { return isClearSheet(h, pixel); }) : hits.begin();
    return hit == hits.end() ? 0 : handlerOf(hit->object, PointerKind::Click)->id();
}

// The second press of a double click is meant for what the first one met, or for what was seen there. It clicks nothing if something
// else has come up, which nobody can have read yet. Two quick presses on one thing are two, and so are a miss and the hit beside it.
bool Pointers::mayClick(Vec2 position) {
    constexpr float slip = 40;  // of a thumb, in units: less than from button to button
    int target = clickableAt(position);
    bool isSecond = stage().seenTime() < secondTill_ && length(position - pressedAt_) < slip * unitOf(stage().input.screen);
    if (isSecond && target != pressed_ && target != seen_ && clickableAt(pressedAt_) != pressed_) return false;
    pressed_ = target;
    seen_ = clickableAt(position, true);
    pressedAt_ = position;
    secondTill_ = INFINITY;  // however long this one takes: what it opens comes up at its end
    return true;
}

void Pointers::send(Input& input) {
    constexpr double doubleClick = 0.4;  // from the end of the first press to the second one
    for (auto& touch : input.touches) {
        if (touch.phase == Touch::Still) continue;
        auto& finger = this->finger(touch.finger);
        bool isFirst = &touch == &input.touches.front();
        finger.moveTo(touch.position);
        if (touch.phase == Touch::Began) {
            bool clicks = mayClick(touch.position);
            if (isFirst) input.down = clicks;  // for those who look for themselves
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
    bool hasLeft = std::ranges::any_of(input.touches, &Touch::over);
    if (hasLeft && input.touches.front().phase == Touch::Still) {  // what another one has opened may lie over it now
        auto& first = finger(input.touches.front().finger);
        first.moveTo(first.position());
        input.isOverControl = first.isOverControl();
    }
    if (!input.touches.empty()) return;
    input.isOverControl = false;
    if (!input.hovers) return;
    auto& mouse = finger(Input::mouse);
    if (mouse.position() != input.position) mouse.moveTo(input.position);
    if (input.wheel != 0) mouse.wheel(input.wheel);
    input.isOverControl = mouse.isOverControl();
}

}  // namespace pelagor
