/*
 * Describes the screen controls to the rest of the engine and holds the few actions of theirs that
 * need more than a field. The tables pair the names used in data with members, and
 * registerControls() makes the types known by name. press(), Toggle::set() and Slider::set()
 * change state and call the control's event, the latter two only when the value really differs.
 */
#include "engine/controls.h"

#include "engine/assets.h"

#include <algorithm>
#include <cmath>

namespace pelagor {

// Namespace-scope arrays last as long as the program, so the spans below can point into them
// without a copy.
constexpr std::string_view aligns[] = {"left", "center", "right"}, verticals[] = {"top", "middle", "bottom"}, modes[] = {"overlay", "camera", "world"};
template <> inline constexpr std::span<const std::string_view> enumValues<Align> = aligns;
template <> inline constexpr std::span<const std::string_view> enumValues<VerticalAlign> = verticals;
template <> inline constexpr std::span<const std::string_view> enumValues<Canvas::Mode> = modes;

const Fields Text::fields{{"text", &Text::text}, {"size", &Text::fontSize}, {"bold", &Text::bold}, {"margins", &Text::margins}, {"align", &Text::align}, {"vertical", &Text::verticalAlign},
                          {"wraps", &Text::wraps}, {"color", &Text::color}, {"outline", &Text::outline}, {"catches", &Text::catchesPointers}};
const Fields Image::fields{{"sprite", &Image::sprite}, {"fill", &Image::fill}, {"color", &Image::color}, {"catches", &Image::catchesPointers}};
const Fields Button::fields{{"interactable", &Button::interactable}};
const Fields Toggle::fields{{"interactable", &Toggle::interactable}, {"group", &Toggle::group}};
const Fields ToggleGroup::fields{{"strict", &ToggleGroup::strict}};
const Fields Slider::fields{{"interactable", &Slider::interactable}, {"least", &Slider::least}, {"most", &Slider::most}, {"whole", &Slider::whole}};
const Fields InputField::fields{{"interactable", &InputField::interactable}, {"text", &InputField::text}, {"hint", &InputField::hint}, {"limit", &InputField::limit}};
const Fields Canvas::fields{{"mode", &Canvas::mode}, {"order", &Canvas::order}, {"sorts", &Canvas::sortsItself}};
const Fields CanvasGroup::fields{{"alpha", &CanvasGroup::alpha}, {"interactable", &CanvasGroup::interactable}, {"blocks", &CanvasGroup::blocksPointers}};

// Mask is registered too, though it has no table of fields above.
void registerControls() {
    registerComponent<Text>("Text");
    registerComponent<Image>("Image");
    registerComponent<Button>("Button");
    registerComponent<Toggle>("Toggle");
    registerComponent<ToggleGroup>("ToggleGroup");
    registerComponent<Slider>("Slider");
    registerComponent<InputField>("InputField");
    registerComponent<Canvas>("Canvas");
    registerComponent<CanvasGroup>("CanvasGroup");
    registerComponent<Mask>("Mask");
}

// Null and inactive objects are ignored, and so is a button that isn't running or interactable;
// OnClick comes only past all of these.
void press(Object* object) {
    if (!object || !object->active()) return;
    if (auto button = object->get<Button>(); button && button->running() && button->interactable) button->OnClick();
}

// The new value is stored before OnChange, so a handler already reads it, and one that sets the
// same value again ends here instead of looping.
void Toggle::set(bool on) {
    if (set_ == on) return;
    set_ = on;
    OnChange(on);
}

// Rounds first and clamps second, so the bounds have the last word: with whole set and a range of
// 0 to 10, 3.6 becomes 4 and 12 becomes 10. The comparison uses the result, so pushing further
// past a bound raises no second OnChange. std::clamp needs least to be no greater than most.
void Slider::set(float value) {
    value = std::clamp(whole ? std::round(value) : value, least, most);
    if (value_ == value) return;
    value_ = value;
    OnChange(value);
}

}  // namespace pelagor
