/*
 * Moves the effect to the pointer's place on the canvas and plays its particles when the input
 * reports a press, in an object kept across scenes.
 */
#include "ui/parts/tap_sparks.h"

#include "engine/objects/stage.h"
#include "ui/rectangles.h"

namespace pelagor {

void TapParticle::created() {
    effect_ = childAt(object(), 0);
    particles_ = childAt(effect_, 0)->get<ParticleSystem>();
    stage().survive(object());
}

void TapParticle::update() {
    auto& input = stage().input;
    if (!input.down || !particles_) return;
    moveTo(*effect_, ScreenToCanvasPosition(*object(), input.position));
    particles_->play();
}

}  // namespace pelagor
