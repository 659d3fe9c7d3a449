/*
 * Shows a hole around one thing and closes it again after the press; a thing that can't be seen
 * closes the mask at once, and the callback stays unheard.
 */
#include "presentation/lessons/guide_mask.h"

#include "engine/objects/space.h"
#include "engine/screens/finding.h"

namespace pelagor {

void MonoUI_GuideMask::Play(Ref<Object> target, float sizeExtendRate, Delegate<void()> callback) {
    auto place = target ? pixelsOf(*target) : std::nullopt;
    if (!place) return Close();

    bool hasEdge = bool(transformOf(*target).element);  // unlike what stands in the scene
    Vec2 room = hasEdge ? Vec2{1, 1} : Vec2{1.1f, 1.5f};
    Vec2 size = place->size * room / unitOf(stage().input.screen) * sizeExtendRate;
    auto pressed = [callback] {
        // First, so that the callback may open the next mask without losing it again.
        Close();
        callback();
    };

    auto focus = MonoUI_Teaching_Focus::Instance();
    focus->OpenMask();
    focus->ShowFocus(target, size);
    focus->SetClick(MonoUI_Teaching_Focus::Focus, bind(focus.get(), pressed));
}

}  // namespace pelagor
