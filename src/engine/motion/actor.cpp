#include "engine/motion/actor.h"

#include "engine/motion/clip_player.h"
#include "engine/objects/stage.h"

namespace pelagor {

const Fields Actor::fields{FIELDS(Actor, model, clip, start)};

void Actor::started() {
    auto body = stage().instantiate(model, object());
    auto* motion = clip.empty() ? nullptr : clipNamed(clip);
    if (!body || !motion) return;
    auto player = body->getOrAdd<ClipPlayer>();
    player->add(clip, *motion)->time = start;
    player->play(clip);
}

}  // namespace pelagor
