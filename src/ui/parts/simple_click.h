// Something in the scene that the player presses. It needs a collider to be met.
#pragma once
#include "engine/objects/operations.h"
#include "engine/objects/pointer.h"
#include "engine/screens/sprite_renderer.h"
#include "ui/sounds/ui_sounds.h"

#include <optional>

namespace pelagor {

class SimpleClick : public Component, public IPointerDown, public IPointerClick, public IPointerUp,
                    public IPointerExit {
public:
    StoredEvent<> OnClick;
    Event<> OnDownEffect, OnUpEffect;  // for a pressed look
    Delegate<bool()> OtherCondition;   // a click that it says no to counts for nothing
    ENUM_UIAudio_Effect UIAudioEffect = ENUM_UIAudio_Effect::Default;
    static const Fields fields;

    void OnPointerDown(PointerData& data) override { if (data.button == 0) OnDownEffect(); }
    void OnPointerClick(PointerData& data) override;
    void OnPointerUp(PointerData& data) override { if (data.button == 0) OnUpEffect(); }
    void OnPointerExit(PointerData&) override { OnUpEffect(); }
    void disabled() override { OnUpEffect(); }
};

// A sprite that takes on another colour while it is pressed.
class MonoUI_SpriteRender_Click : public SimpleClick {
public:
    Color DownColor;  // times the sprite's own colour
    static const Fields fields;

private:
    void created() override;
    void showPressed();
    void showReleased();
    std::optional<Color> baseColor_;  // while it is pressed
};

}  // namespace pelagor
