/*
 * Parks scene objects under a container for later use. Release passes an element to its Pool, or
 * destroys it when none is set; ReturnTo does the parking and refuses an inactive container before
 * it changes anything.
 */
#include "core/pool_element.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/pictures/camera.h"

namespace pelagor {

bool PoolElement::ReturnTo(Object* container) {
    if (!container || !container->active()) return false;

    object()->setParent(container);
    object()->scale = firstScale_;
    trail_->startWidth = firstWidths_[0];
    trail_->endWidth = firstWidths_[1];
    Hide();
    return true;
}

void PoolElement::Release() {
    if (Pool) Pool(*this);
    else stage().destroy(object());
}

void Mono_PoolElement::Show() {
    // IsVisible starts out true, so the element turns to the camera only after a Hide.
    if (std::exchange(IsVisible, true)) return;
    PoolElement::Show();
    if (auto camera = currentCamera()) setWorldRotation(*object(), worldRotation(*camera->object()));
}

void Mono_PoolElement::Hide() { if (std::exchange(IsVisible, false)) PoolElement::Hide(); }

// Unlike the base, this restores neither scale nor trail widths.
bool Mono_PoolElement::ReturnTo(Object* container) {
    if (!container || !container->active()) return false;
    Hide();
    object()->setParent(container);
    return true;
}

}  // namespace pelagor
