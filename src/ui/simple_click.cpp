/*
 * Tints a sprite while it is pressed and then gives it back its own colour, which BaseColor_ holds
 * only in between, so an empty one means unpressed.
 */
#include "ui/simple_click.h"

namespace pelagor {

const Fields MonoUI_SpriteRender_Click::fields{FIELDS(MonoUI_SpriteRender_Click, DownColor)};

void MonoUI_SpriteRender_Click::created() {
    on(OnDownEffect, [this] {
        if (BaseColor_) return;  // by another finger
        auto sprite = object()->get<SpriteRenderer>();
        BaseColor_ = sprite->color;
        sprite->color = *BaseColor_ * DownColor;
    });
    on(OnUpEffect, [this] { if (auto color = std::exchange(BaseColor_, {})) object()->get<SpriteRenderer>()->color = *color; });
}

}  // namespace pelagor
