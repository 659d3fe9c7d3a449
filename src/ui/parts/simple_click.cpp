/*
 * Passes a press with button 0 on to its listeners, with a sound after the click, and tints a
 * sprite from press to release.
 */
#include "ui/parts/simple_click.h"

namespace pelagor {

const Fields SimpleClick::fields{FIELDS(SimpleClick, UIAudioEffect, OnClick)};
const Fields MonoUI_SpriteRender_Click::fields{FIELDS(MonoUI_SpriteRender_Click, UIAudioEffect, OnClick, DownColor)};

void SimpleClick::OnPointerClick(PointerData& data) {
    if (data.button != 0 || (OtherCondition && !OtherCondition())) return;
    auto sound = UIAudioEffect;  // the click may end this component
    OnClick();
    PlaySound(sound);
}

void MonoUI_SpriteRender_Click::created() {
    on(OnDownEffect, &MonoUI_SpriteRender_Click::showPressed);
    on(OnUpEffect, &MonoUI_SpriteRender_Click::showReleased);
}

void MonoUI_SpriteRender_Click::showPressed() {
    if (baseColor_) return;  // another finger presses it already
    auto sprite = object()->get<SpriteRenderer>();
    baseColor_ = sprite->color;
    sprite->color = *baseColor_ * DownColor;
}

void MonoUI_SpriteRender_Click::showReleased() {
    // Release, exit and disabling all lead here, often one after another; emptying the stored
    // colour lets the first restore the sprite and leaves the rest without effect.
    auto color = std::exchange(baseColor_, {});
    if (color) object()->get<SpriteRenderer>()->color = *color;
}

}  // namespace pelagor
