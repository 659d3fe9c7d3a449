/*
 * Hubs gather the looks on and below their object once, when they are created, and pass changes of
 * focus or lock on to them. A toggle hub is driven by its toggle's OnChange, and again whenever it
 * is enabled. A look is one template filled with a value type and a function that writes such a
 * value to the object, and RegisterFocus ties each filling to the name that object files use for
 * it.
 */
#include "ui/parts/focus.h"

#include "core/game_message.h"
#include "engine/objects/object_files.h"
#include "engine/objects/stage.h"
#include "engine/pictures/material.h"
#include "engine/screens/controls.h"
#include "ui/parts/animation.h"

#include <optional>

namespace pelagor {

// ---- hubs ----

void FocusMain::created() { subFocus_ = allBelow<IUIToggleFocus>(object(), Among::All); }

void FocusMain::ShowAllFocus(bool isFocus) {
    isFocus_ = isFocus;
    if (isOn())
        for (auto& look : subFocus_)
            if (look) look->ShowFocus(isFocus);
}

// The base gathers the looks before the handler is tied, so a change of the toggle finds them.
void ToggleFocusMain::created() {
    FocusMain::created();
    toggle_ = object()->get<Toggle>();
    on(toggle_->OnChange, &ToggleFocusMain::ShowAllFocus);
}

// Changes that came while the hub was off reached no look through ShowAllFocus, so the toggle's
// present state is shown now. In a lock hub the call ends in SetIsLock with the lock it remembers.
void ToggleFocusMain::enabled() { ShowAllFocus(toggle_->isSet()); }

const Fields ToggleFocusLockMain::fields{FIELDS(ToggleFocusLockMain, LockCanClcik)};

// Needs created() to have run, since toggle_ is set there. Unlike FocusMain::ShowAllFocus, it
// reaches the looks even while the hub is off.
void ToggleFocusLockMain::SetIsLock(bool isLock) {
    isLock_ = isLock;
    for (auto& look : subFocus_)
        if (look) look->ShowLock(isLock, toggle_->isSet());
    toggle_->setOn(LockCanClcik || !isLock);
}

// ---- looks ----

namespace {

template <class Value, void (*show)(Object&, const Value&)> class Look : public Component, public IUIToggleFocus {
public:
    Value Focus{}, UnFocus{};
    std::optional<Value> Lock, Normal;
    bool IgnoreLock = false;  // a locked one shows the focus
    static const Fields fields;

    void ShowFocus(bool isFocus) override { show(*object(), isFocus ? Focus : UnFocus); }
    // With UnFocus steel and Lock faint, a lock shows faint, and unlocking an unchosen toggle
    // brings back steel. IgnoreLock passes over the Lock value even if there is one.
    void ShowLock(bool isLock, bool isFocus) override {
        if (isLock && Lock && !IgnoreLock) show(*object(), *Lock);
        else if (Lock || IgnoreLock) ShowFocus(isFocus);  // without either it stays as it looks
    }
    void ShowNormal() override { if (Normal) show(*object(), *Normal); }
};
template <class Value, void (*show)(Object&, const Value&)>
const Fields Look<Value, show>::fields{FIELDS(Look, Focus, UnFocus, Lock, Normal, IgnoreLock)};

void showActive(Object& o, const bool& active) { o.setOn(active); }
void showInMotion(Object& o, const bool& shown) {
    auto window = o.get<Mono_Animation_Window>();
    if (shown) window->ShowWindow();
    else window->HideWindow();
}
void showImageColor(Object& o, const Color& color) { o.get<Image>()->color = color; }
void showImageSprite(Object& o, const std::string& sprite) { o.get<Image>()->sprite = sprite; }
void showImageMaterial(Object& o, const std::string& material) {
    o.get<Image>()->material = stage().assets.load<Material>(material);
}
// A new material is made for each call, so the hue changes this image and none that shares its old
// material.
void showImageHue(Object& o, const float& degrees) {
    auto material = std::make_shared<Material>();
    material->set("_Hue", degrees);
    o.get<Image>()->material = std::move(material);
}
void showTxtColor(Object& o, const Color& color) { o.get<Text>()->color = color; }
void showTxtOutLineColor(Object& o, const Color& color) { o.get<Text>()->outline = color; }
void showTxtText(Object& o, const std::int64_t& code) { o.get<Text>()->text = PGGameMessage::GetMessage(code); }

// Both values of a bool look would start as false. With Focus true, an object file that names
// neither still gets shown when chosen and hidden when not.
template <void (*show)(Object&, const bool&)> struct Switch : Look<bool, show> {
    Switch() { this->Focus = true; }
};

}  // namespace

void RegisterFocus() {
    REGISTER(FocusMain, ToggleFocusMain, ToggleFocusEnableMain, ToggleFocusLockMain);

    registerComponent<Switch<showActive>>("ToggleFocus_ChildActive");
    registerComponent<Switch<showInMotion>>("ToggleFocus_MonoAnimationWindow");
    registerComponent<Look<Color, showImageColor>>("ToggleFocus_ImageColor");
    registerComponent<Look<std::string, showImageSprite>>("ToggleFocus_ImageSprite");
    registerComponent<Look<std::string, showImageMaterial>>("ToggleFocus_ImageMaterial");
    registerComponent<Look<float, showImageHue>>("ToggleFocus_ImageHSVColor");
    registerComponent<Look<Color, showTxtColor>>("ToggleFocus_TxtColor");
    registerComponent<Look<Color, showTxtOutLineColor>>("ToggleFocus_TxtOutLineColor");
    registerComponent<Look<std::int64_t, showTxtText>>("ToggleFocus_TxtText");
}

}  // namespace pelagor
