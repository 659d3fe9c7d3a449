#include "engine/motion/actor.h"

#include "engine/motion/clip_player.h"
#include "engine/objects/stage.h"
#include "engine/pictures/renderers.h"

namespace pelagor {

const Fields Actor::fields{FIELDS(Actor, model, clip, start)};

void Actor::started() {
    auto body = stage().instantiate(model, object());
    if (!body) return;
    outline(*body);
    auto* motion = clip.empty() ? nullptr : clipNamed(clip);
    if (!motion) return;
    auto player = body->getOrAdd<ClipPlayer>();
    player->add(clip, *motion)->time = start;
    player->play(clip);
}

}  // namespace pelagor
