/*
 * Names the fields of the controls and carries out what a press does to them. A click passes
 * through takes(), which asks reacts() whether the control or a group above it is locked. The
 * sunken face is not updated each frame: setPressed() notes depth and time, and sunk() works out
 * the rest when asked. A slider turns the pointer's place into a value and hands it to set(),
 * which keeps the limits and tells the listeners.
 */
#include "engine/screens/controls.h"

#include "engine/objects/object_files.h"
#include "engine/objects/stage.h"
#include "engine/screens/backdrop.h"
#include "engine/screens/canvases.h"
#include "engine/screens/counting.h"
#include "engine/screens/entrance.h"
#include "engine/screens/layout_groups.h"
#include "engine/screens/recycling_list.h"

#include <algorithm>
#include <cmath>

namespace pelagor {

// In the order of the enums' values.
constexpr std::string_view verticals[] = {"top", "middle", "bottom"}, modes[] = {"overlay", "camera", "world"};
template <> inline constexpr std::span<const std::string_view> enumValues<VerticalAlign> = verticals;
template <> inline constexpr std::span<const std::string_view> enumValues<Canvas::Mode> = modes;

const Fields Text::fields{
    {"text", &Text::text}, {"size", &Text::fontSize}, {"bold", &Text::bold}, {"margins", &Text::margins},
    {"align", &Text::align}, {"vertical", &Text::verticalAlign}, {"wraps", &Text::wraps}, {"color", &Text::color},
    {"outline", &Text::outline}, {"outlineWidth", &Text::outlineWidth}, {"catches", &Text::catchesPointers},
};
const Fields Image::fields{
    {"sprite", &Image::sprite}, {"fill", &Image::fill}, {"rises", &Image::rises}, {"color", &Image::color},
    {"catches", &Image::catchesPointers},
};
const Fields Button::fields{{"interactable", &Button::interactable}, {"onClick", &Button::OnClick}};
const Fields Toggle::fields{
    {"interactable", &Toggle::interactable}, {"group", &Toggle::group}, {"set", &Toggle::set_},
    {"onChange", &Toggle::OnChange},
};
const Fields ToggleGroup::fields{{"strict", &ToggleGroup::strict}};
// "value" names the stored number itself, not set(), so the limits and OnChange play no part in
// it.
const Fields Slider::fields{
    {"interactable", &Slider::interactable}, {"least", &Slider::least}, {"most", &Slider::most},
    {"whole", &Slider::whole}, {"value", &Slider::value_},
};
const Fields InputField::fields{
    {"interactable", &InputField::interactable}, {"text", &InputField::text}, {"hint", &InputField::hint},
    {"limit", &InputField::limit}, {"secret", &InputField::secret},
};
const Fields Canvas::fields{
    {"mode", &Canvas::mode}, {"layer", &Canvas::sortingLayer}, {"order", &Canvas::order},
    {"sorts", &Canvas::sortsItself}, {"catches", &Canvas::catchesPointers},
};
const Fields CanvasGroup::fields{
    {"alpha", &CanvasGroup::alpha}, {"interactable", &CanvasGroup::interactable},
    {"blocks", &CanvasGroup::blocksPointers},
};

void registerControls() {
    REGISTER(Text, Image, Button, Backdrop, Toggle, ToggleGroup, Slider, InputField, Canvas, CanvasGroup, Mask,
             Placement, AspectFitter, ScrollView, RecyclingList, GridLayoutGroup, HorizontalLayoutGroup,
             VerticalLayoutGroup, Entrance, Counting, PressStop, EventTrigger);
}

void press(Object* control) {
    PointerData data;
    if (control && control->active()) sendUp(control, PointerKind::Click, data);
}

// Looks at this one object alone; reacts() walks up the parents. A group that isn't running locks
// nothing.
static bool locksControls(const Object& o) {
    for (auto& component : o.components()) {
        auto* group = as<CanvasGroup>(*component);
        if (group && group->running() && !group->interactable) return true;
    }
    return false;
}

bool Control::reacts() const {
    if (!running() || !interactable) return false;
    for (const Object* o = object(); o; o = o->parent())
        if (locksControls(*o)) return false;
    return true;
}

bool Control::takes(const PointerData& click) const {
    if (click.button != 0 || click.dragged || !running()) return false;
    // Comes before reacts(), so a locked control is reported as well, but not a drag or another
    // mouse button.
    if (onPress) onPress(*this);
    return reacts();
}

float Control::sunk() const {
    constexpr float down = 0.06f, up = 0.1f;  // seconds
    // Pressed from rest, the face is at 0.5 after 0.03 seconds. Let go there, it is back at 0
    // after another 0.05.
    float past = float(stage().realTime() - changedAt_);
    return pressed_ ? std::min(1.0f, sunkBefore_ + past / down) : std::max(0.0f, sunkBefore_ - past / up);
}

void Control::setPressed(bool pressed) {
    // sunk() still needs the old time and state, so it is read before they change. A press during
    // the way back then goes on from where the face is, without a jump.
    sunkBefore_ = sunk();
    changedAt_ = stage().realTime();
    pressed_ = pressed;
}

void Control::disabled() {
    hovered_ = pressed_ = false;
    // With pressed_ off as well, sunk() is 0 at once, and the control doesn't come back half
    // pressed.
    sunkBefore_ = 0;
}

void Slider::set(float value) {
    // Rounded first and clamped after, so the limits have the last word. `least` must not be above
    // `most`, as std::clamp requires.
    value = std::clamp(whole ? std::round(value) : value, least, most);
    if (value_ == value) return;

    // Stored before the event, so that a listener that asks value() gets the new one.
    value_ = value;
    OnChange(value);
}

void Slider::OnPointerDown(PointerData& data) {
    Control::OnPointerDown(data);
    // The value jumps to the pointer at the press, before any drag.
    follow(data);
}

void Slider::follow(const PointerData& data) {
    auto element = elementOf(*object());
    // A width of zero would be divided by below.
    if (!element || element->rect.size.x <= 0 || !reacts()) return;

    // Measured in the slider's own units from its left end, so scale and turn don't matter. At 50
    // of 200, a range from 0 to 10 gives 2.5; beyond the ends set() clamps.
    float way = element->toOwn(data.position).x - element->rect.corner.x;
    set(least + (most - least) * way / element->rect.size.x);
}

}  // namespace pelagor
