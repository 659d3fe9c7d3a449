/*
 * Covers the screen with a shade that leaves a hole at one object, and keeps light, glove and
 * words lined up with it. lateUpdate() calls place(), which turns the object's pixels into screen
 * units, stores them as the Hole in listen_ and arranges the rest around it; the words follow when
 * the hole has moved noticeably. OpenMask() comes first, since it clears the focus; ShowFocus()
 * comes before ShowPull(), since it drops the pull, and SetClick() before ShowDescription(), which
 * reads what it has switched on.
 */
#include "presentation/lessons/focus.h"

#include "engine/objects/space.h"
#include "engine/screens/finding.h"
#include "engine/screens/placing.h"

namespace pelagor {

constexpr float room = 5;  // around the thing, which takes presses, too
constexpr float rim = 14;  // further out: the golden line
constexpr float wordsWidth = 820, wordsDistance = 15;

static Box widened(const Box& box, float by) { return {box.corner - Vec2{by, by}, box.size + Vec2{by, by} * 2}; }

// All places here count in units of the screen, from its middle. Only the stage and FocusPixels() speak of pixels.
static Vec2 fromMiddle(Vec2 pixel) {
    Vec2 screen = stage().input.screen;
    return (pixel - screen / 2) / unitOf(screen);
}

static Vec2 upperRight() { return fromMiddle(stage().input.screen); }

static std::optional<Box> placeOf(const Ref<Object>& thing) {  // none where it can't be seen
    auto pixels = thing ? pixelsOf(*thing) : std::nullopt;
    if (!pixels) return {};
    return Box{fromMiddle(pixels->corner), pixels->size / unitOf(stage().input.screen)};
}

Box MonoUI_Teaching_Focus::FocusPixels() const {
    Vec2 screen = stage().input.screen;
    float unit = unitOf(screen);
    return {listen_->Hole.corner * unit + screen / 2, listen_->Hole.size * unit};
}

// ---- the press ----

bool TeachingListenClick::catches(Vec2 pixel) const { return !Hole.has(fromMiddle(pixel)); }

void TeachingListenClick::seeClick(const PointerData& data) {
    auto control = data.pressed->get<Control>();
    bool counts = !data.dragged && (!control || control->reacts());
    if (!ListenObject || !counts) return;

    // Either may lie inside the other: the finger can meet a part within the thing, or a parent
    // that takes presses for it.
    bool isOnIt = isBelow(data.pressed, ListenObject) || isBelow(ListenObject, data.pressed);
    if (isOnIt) OnClick();
}

void MonoUI_Teaching_Focus::created() {
    img_Base->catchesPointers = true;
    listen_ = img_Base->object()->add<TeachingListenClick>();
    // Has to come last, because HideFocus() writes into listen_.
    CloseTeching();
}

void MonoUI_Teaching_Focus::SetClick(ENUM_ClickType type, Delegate<void()> callback) {
    btn_AnyClick->object()->setOn(type == Any);
    img_Base->object()->setOn(type == Focus);
    Effect_Click->object()->setOn(type == Focus);

    btn_AnyClick->OnClick = callback;
    listen_->OnClick = callback;
}

// ---- what shows ----

void MonoUI_Teaching_Focus::OpenMask(Color tint) {
    object()->setOn(true);
    img_Mask->setOn(true);
    img_Focus->color = tint;
    for (auto& part : allBelow<Image>(img_Mask, Among::All)) part->color = tint;
    HideFocus();
}

void MonoUI_Teaching_Focus::ShowFocus(Ref<Object> target, Vec2 size, Vec2 offset) {
    listen_->ListenObject = target;
    pullTo_ = nullptr;
    size_ = size;
    offset_ = offset;
    img_Focus->object()->setOn(bool(target));
    // At once, not with the next lateUpdate(), so that words shown right afterwards already find
    // the new hole.
    place();
}

void MonoUI_Teaching_Focus::HideFocus() {
    ShowFocus({});
    // Without a thing, place() leaves the glove alone, so it has to be switched off here.
    Effect_Click->object()->setOn(false);
}

void MonoUI_Teaching_Focus::ShowDescription(Words words) {
    HideDescription();
    words_ = std::move(words);
    placeWords();
}

void MonoUI_Teaching_Focus::HideDescription() {
    words_ = {};
    wordsPlace_ = {};
    UIWin_Description::HideDescription();
}

void MonoUI_Teaching_Focus::CloseTeching() {
    HideDescription();
    HideFocus();
    object()->setOn(false);
}

// ---- where ----

void MonoUI_Teaching_Focus::lateUpdate() {
    // A copy, since place() overwrites the hole. A move by (3, 4) at the same size counts 5 and
    // takes the words along; one of 0.5 leaves them.
    Box before = listen_->Hole;
    place();

    auto& hole = listen_->Hole;
    float change = length(hole.corner - before.corner) + length(hole.size - before.size);
    if (change > 1) placeWords();
}

void MonoUI_Teaching_Focus::place() {
    auto& thing = listen_->ListenObject;
    Box hole{{0, -upperRight().y}, {}};  // without a thing: nowhere, at the lower edge
    if (auto seen = placeOf(thing)) {
        // A size of zero stands for the thing's own: 100 by 40 becomes a hole of 110 by 50.
        Vec2 size = size_ == Vec2() ? seen->size + Vec2{room, room} * 2 : size_;
        hole = {seen->center() + offset_ - size / 2, size};
        placeGlove(*seen);
    }
    img_Place->setOn(bool(pullTo_));
    listen_->Hole = hole;

    // Without a thing the hole isn't widened, or a lit square of 28 by 28 would remain at the
    // lower edge.
    Box light = thing ? widened(hole, rim) : hole;
    // showWords() hangs the panel on this object, so it has to be in place before the words are.
    moveTo(*img_Focus->object(), light.center());
    resize(*img_Focus->object(), light.size);
    placeShade(light);
}

void MonoUI_Teaching_Focus::placeGlove(const Box& thing) {
    auto pixel = whereToPress(*listen_->ListenObject);
    Vec2 from = pixel ? fromMiddle(*pixel) : thing.center();
    Vec2 to = from;

    if (auto free = placeOf(pullTo_)) {
        to = free->center();
        moveTo(*img_Place, to);
        resize(*img_Place, free->size);
    }

    Effect_Click->SetPos(from, to);
}

// The upper and lower pieces span the full width, the others are as high as the hole, so none
// overlap and a translucent tint stays even. With the screen's corner at (500, 300) and a hole
// from (-50, -20) to (50, 20), the upper one measures 1000 by 280 and the left one 450 by 40.
void MonoUI_Teaching_Focus::placeShade(const Box& hole) {
    auto cover = [this](const char* part, Vec2 from, Vec2 to) {
        auto shade = findChild(img_Mask, part, Among::All);
        Vec2 size = to - from;
        shade->setOn(size.x > 0 && size.y > 0);
        moveTo(*shade, from + size / 2);
        resize(*shade, size);
    };

    Vec2 end = upperRight();
    Vec2 low = hole.corner, high = low + hole.size;
    cover("img_T", {-end.x, high.y}, end);
    cover("img_B", end * -1, {end.x, low.y});
    cover("img_L", {-end.x, low.y}, {low.x, high.y});
    cover("img_R", {high.x, low.y}, {end.x, high.y});
}

bool MonoUI_Teaching_Focus::hasRoom(UIWin_Description::ENUM_SideDirection side) const {
    using enum UIWin_Description::ENUM_SideDirection;
    constexpr float needed = wordsWidth + 60;
    auto& hole = listen_->Hole;
    float edge = upperRight().x;
    // With half a screen of 960 and a hole from 0 to 100, 960 units are free on the left and 860
    // on the right; 880 are needed, so only the left will do.
    if (side == Left) return hole.corner.x + edge > needed;
    if (side == Right) return edge - hole.corner.x - hole.size.x > needed;
    return true;
}

bool MonoUI_Teaching_Focus::NeedsPlaceOf(const Ref<Object>& element) const {
    auto place = placeOf(element);
    return place && (place->overlaps(listen_->Hole) || place->overlaps(wordsPlace_));
}

// How far words have to move: beyond the glove, or beside the thing where the screen ends before.
Vec2 MonoUI_Teaching_Focus::pastGlove(const Box& words) const {
    constexpr float edge = 30;
    Box glove = Effect_Click->Place();
    if (!Effect_Click->object()->isOn() || !words.overlaps(glove)) return {};

    bool isAbove = words.center().y > glove.center().y;
    float up = glove.corner.y + glove.size.y - words.corner.y;
    float down = glove.corner.y - words.corner.y - words.size.y;
    float beyond = isAbove ? up : down;
    // The move that leaves the words 30 above the lower edge. With the edge at -540, words from
    // -480 to -330 and a glove from -400 upwards, it is -30, while clearing the glove downwards
    // takes -70; so they go beside the thing instead.
    float toEdge = edge - upperRight().y - words.corner.y;
    if (beyond >= toEdge) return {0, beyond};

    return {listen_->Hole.corner.x - rim - words.corner.x - words.size.x, std::max(toEdge, 0.0f)};
}

// Whether the tail touches the panel: in a corner of the screen it would hang in the air.
static bool isHeld(const Ref<Object>& tail, const Box& panel) {
    auto seen = placeOf(tail);
    if (!seen) return false;

    Vec2 end = seen->center() - panel.corner;
    Vec2 half = seen->size / 2;
    // The centre has to lie within the panel's width or height, less half the tail: on a panel of
    // 820 by 200, a tail of 40 by 40 centred at (-10, 100) is held, one at (-10, -10) isn't.
    return (end.x > half.x && end.x < panel.size.x - half.x) || (end.y > half.y && end.y < panel.size.y - half.y);
}

void MonoUI_Teaching_Focus::placeWords() {
    if (words_.Text.empty()) return;

    auto panel = showWords();
    auto face = findChild(panel->object(), "img_Face", Among::All);  // looks out at the top
    Box body = placeOf(panel->object()).value_or(Box());
    Box head = placeOf(face).value_or(body);
    float height = std::max(body.size.y, head.corner.y + head.size.y - body.corner.y);
    wordsPlace_ = {body.corner, {body.size.x, height}};

    Vec2 past = pastGlove(wordsPlace_);
    panel->Offset(past);
    wordsPlace_.corner += past;

    auto tail = findChild(panel->object(), "img_BGMark", Among::All);
    // Words that had to move no longer stand next to the thing, so the tail goes. If they stayed,
    // the body measured before Offset() still holds.
    bool isBeside = listen_->ListenObject && past == Vec2();
    tail->setOn(isBeside && isHeld(tail, body));
}

Ref<UIToolbar_Description> MonoUI_Teaching_Focus::showWords() {
    using enum UIWin_Description::ENUM_SideDirection;
    auto side = Top;  // without a thing, the words stand above the screen's lower edge
    if (listen_->ListenObject) side = hasRoom(words_.Side) ? words_.Side : Auto;

    UIWin_Description::How how{.Distance = wordsDistance,
                               .RectWidth = wordsWidth,
                               .Style = UIWin_Description::ENUM_Style::Teaching,
                               .SideDirection = side};
    auto panel = UIWin_Description::ShowDescription(words_.Name, words_.Text, img_Focus->object(), how);

    bool anyPressCounts = btn_AnyClick->object()->isOn();
    findUi<Image>(panel->object(), "img_Face", Among::All)->sprite = words_.Face;
    findChild(panel->object(), "img_Next", Among::All)->setOn(anyPressCounts);
    return panel;
}

}  // namespace pelagor
