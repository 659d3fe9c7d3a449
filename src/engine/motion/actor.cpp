/*
 * Instantiates a model below its own object when created, outlines it and starts the clip there;
 * without a model, neither happens.
 */
#include "engine/motion/actor.h"

#include "engine/motion/clip_player.h"
#include "engine/objects/stage.h"
#include "engine/pictures/renderers.h"

namespace pelagor {

const Fields Actor::fields{FIELDS(Actor, model, clip, start)};

void Actor::created() {
    auto body = stage().instantiate(model, object());
    if (!body) return;
    outline(*body);
    if (!clip.empty()) playClip(*body, clip, start);
}

}  // namespace pelagor
