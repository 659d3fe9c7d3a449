/*
 * The image starts at alpha 0, and DoAction plays one clip on the ClipPlayer of the same object.
 */
#include "ui/parts/pop_effect.h"

#include "engine/motion/clip_player.h"
#include "engine/screens/controls.h"

namespace pelagor {

void uiAni_PopEffect::created() {
    auto image = object()->get<Image>();
    image->color = image->color->with(0);
}

void uiAni_PopEffect::DoAction() { object()->get<ClipPlayer>()->play("BoxAnim@effect"); }

}  // namespace pelagor
