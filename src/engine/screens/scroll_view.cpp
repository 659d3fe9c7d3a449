/*
 * Lays out content in a view that may be smaller than it, and moves it, in coordinates that run
 * upwards from the view's lower left corner. Arranging fixes the view's size, which the content's
 * bounds are measured against, so it has to come before the moving. Drag, wheel and coasting ask
 * offsetAfter how far the content would overshoot, and correct their move by it. Once a frame
 * lateUpdate measures the speed of a drag or lets the content coast, then reports a changed
 * position once, whatever moved it.
 */
#include "engine/screens/scroll_view.h"

#include "engine/objects/object_files.h"
#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"
#include "engine/screens/controls.h"

namespace pelagor {

constexpr std::string_view movements[] = {"free", "elastic", "clamped"};
template <> inline constexpr std::span<const std::string_view> enumValues<ScrollView::Movement> = movements;
const Fields ScrollView::fields{
    {"content", &ScrollView::content}, {"horizontal", &ScrollView::horizontal}, {"vertical", &ScrollView::vertical},
    {"movement", &ScrollView::movement}, {"elasticity", &ScrollView::elasticity},
};

// ---- where the content stands ----

Vec2 ScrollView::roomForContent(Vec2 view) const {
    return {horizontal ? unbounded : view.x, vertical ? unbounded : view.y};
}

Vec2 ScrollView::preferred(Vec2 room) {
    if (!content) return {};

    constexpr Vec2 least{320, 240};
    Vec2 size = preferredSize(*content, roomForContent(room));
    size.x = std::clamp(size.x, least.x, std::max(room.x, least.x));
    if (vertical) size.y = std::clamp(size.y, least.y, std::max(room.y, least.y));
    return size;
}

Vec2 ScrollView::grows() const {
    auto& held = content->children();
    auto isToggle = [](auto& child) { return bool(child->template get<Toggle>()); };
    // all_of is true for an empty list, so emptiness is asked first. Content made of toggles alone
    // takes no share of spare width.
    bool isMenu = !held.empty() && std::ranges::all_of(held, isToggle);
    return {isMenu ? 0.0f : 1, vertical ? 1.0f : 0};
}

void ScrollView::arrange(Vec2 size) {
    if (!content) return;

    Vec2 own = preferredSize(*content, roomForContent(size));
    own = {horizontal ? own.x : size.x, vertical ? own.y : size.y};
    setView(size, own);
    arrangeIn(*content, own);
}

void ScrollView::setView(Vec2 size, Vec2 own) {
    viewSize_ = size;
    auto& rect = content->rect;
    // Vertical content hangs from the view's top, so cells added later extend it downwards and
    // what is in view stays put.
    rect.anchorMin = rect.anchorMax = rect.pivot = {0, vertical ? 1 : 0.5f};
    rect.sizeDelta = rect.laid.size = own;
    // Dragged content may be beyond its ends; pulling it back here would fight the finger.
    if (!dragging_) setContentPosition(rect.position + offsetAfter({}));
}

Box ScrollView::contentBounds() const {
    Box box = content->rect.in(view());
    // Content shorter than the view counts as filling it. With 300 units in a view of 400 and the
    // pivot at the top, the missing 100 go below, so it stays at the top.
    Vec2 missing{std::max(0.0f, viewSize_.x - box.size.x), std::max(0.0f, viewSize_.y - box.size.y)};
    return {box.corner - missing * content->rect.pivot, box.size + missing};
}

Vec2 ScrollView::offsetAfter(Vec2 move) const {
    if (movement == Movement::Free || !content) return {};
    Box box = contentBounds();
    Vec2 low = box.corner + move, high = low + box.size, offset;
    if (horizontal) offset.x = low.x > 0 ? -low.x : std::max(0.0f, viewSize_.x - high.x);
    // In a view of 400, content of 1000 at its top end spans -600 to 400. Moved up by 700 it spans
    // 100 to 1100, and the answer is -100.
    if (vertical) offset.y = high.y < viewSize_.y ? viewSize_.y - high.y : std::min(0.0f, -low.y);
    return offset;
}

void ScrollView::setContentPosition(Vec2 position) {
    Vec2& now = content->rect.position;
    if (horizontal) now.x = position.x;
    if (vertical) now.y = position.y;
}

Vec2 ScrollView::position() const {
    if (!content) return {};
    Box box = contentBounds();
    Vec2 hidden = box.size - viewSize_;
    return {hidden.x > 0 ? -box.corner.x / hidden.x : 0, hidden.y > 0 ? -box.corner.y / hidden.y : 1};
}

void ScrollView::setPosition(Vec2 position) {
    if (!content) return;
    stop();
    Box box = contentBounds();
    setContentPosition(content->rect.position - box.corner - (box.size - viewSize_) * position);
}

// ---- how it moves ----

void ScrollView::OnBeginDrag(PointerData& data) {
    if (!content) return;

    dragging_ = true;
    contentStart_ = content->rect.position;

    // The few pixels before it became a drag don't count: the content would jump.
    float way = length(data.movement);
    pointerStart_ = data.position - data.movement * std::max(0.0f, 1 - dragStart() / way);
}

// Beyond the end it resists more the further it is pulled.
static float resistance(float beyond, float view) {
    if (beyond == 0) return 0;
    float part = 1 - 1 / (std::abs(beyond) * 0.55f / view + 1);
    return std::copysign(part * view, beyond);
}

void ScrollView::OnDrag(PointerData& data) {
    if (!dragging_ || !content) return;
    auto element = elementOf(*object());
    if (!element) return;

    Vec2 way = element->toOwn(data.position) - element->toOwn(pointerStart_);
    Vec2 to = contentStart_ + way;
    Vec2 back = offsetAfter(to - content->rect.position);
    // The whole way back would stop the content at its end; taking the resistance off leaves some
    // overshoot. In a view of 400, a pull of 100 too far shows as about 48.
    if (movement == Movement::Elastic) back -= {resistance(back.x, viewSize_.x), resistance(back.y, viewSize_.y)};
    setContentPosition(to + back);
}

void ScrollView::OnPointerWheel(PointerData& data) {
    if (!content) return;
    stop();
    float way = data.wheel * 120;
    Vec2 move = vertical ? Vec2{0, -way} : Vec2{way, 0};
    setContentPosition(content->rect.position + move + offsetAfter(move));
}

void ScrollView::lateUpdate() {
    float dt = stage().unscaledFrameTime();
    if (!content || dt <= 0) return;

    bool isTouched = !stage().input.touches.empty();
    if (!isTouched) dragging_ = false;  // the drag's end gets lost when the cell that passed it on has left the view
    // Blending evens out jerky frames: at 60 a second each one takes over a sixth of the new
    // speed. Coasting starts from this when the finger lifts.
    if (dragging_) velocity = blend(velocity, (content->rect.position - last_) / dt, dt * 10);
    else coast(dt);

    bool isMoved = content->rect.position != last_;
    last_ = content->rect.position;
    if (isMoved) OnChange(position());
}

void ScrollView::coast(float dt) {
    Vec2 back = offsetAfter({});
    if (back == Vec2{} && velocity == Vec2{}) return;

    Vec2 to = content->rect.position;
    coastAlong(to.x, velocity.x, back.x, dt);
    coastAlong(to.y, velocity.y, back.y, dt);
    if (movement == Movement::Clamped) to += offsetAfter(to - content->rect.position);
    setContentPosition(to);
}

void ScrollView::coastAlong(float& place, float& speed, float back, float dt) const {
    constexpr float leftAfterSecond = 0.135f;  // of its speed
    float end = place + back;
    if (back != 0 && movement == Movement::Elastic) {
        place = damped(place, end, speed, elasticity, dt);
    } else {
        speed *= std::pow(leftAfterSecond, dt);
        place += speed * dt;
    }

    if (std::abs(speed) < 1) speed = 0;
    // Spring and friction only come near to rest. With the speed at exactly 0 and the place on the
    // end, coast can return early from then on.
    if (speed == 0 && std::abs(back) < 0.5f) place = end;
}

}  // namespace pelagor
