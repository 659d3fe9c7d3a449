#include "battle_scene/body_tint.h"

#include "engine/objects/stage.h"
#include "engine/pictures/renderers.h"

namespace pelagor {

void BodyTint::Set(Color color) {
    color_ = color;
    if (flashLeft_ <= 0) shine(color);
}

void BodyTint::Flash(Color color, float strength, int milliseconds) {
    constexpr float bright = 2.4f;  // this light multiplies a body's own colours, so that its shape can still be seen
    if (flashLeft_ > 0) return;
    flash_ = blend({}, color * bright, strength).with(1);
    flashLength_ = flashLeft_ = float(milliseconds) / 1000;
    shine(flash_);
}

void BodyTint::Update() {  // fades, so that what is struck without end still flickers
    if (flashLeft_ <= 0) return;
    flashLeft_ -= stage().frameTime();
    shine(blend(color_, flash_, flashLeft_ / flashLength_));
}

// A model's parts whose names begin with "_" keep their looks, and so do the glows that go with it.
void BodyTint::shine(Color color) {
    if (!model_) return;
    for (auto& solid : allBelow<SolidRenderer>(model_->object().get(), Among::All)) {
        if (solid->object()->name().starts_with('_')) continue;
        for (auto& material : solid->materials()) material->set("_EmissionColor", color);
    }
}

}  // namespace pelagor
