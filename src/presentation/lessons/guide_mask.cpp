#include "presentation/lessons/guide_mask.h"

#include "engine/objects/space.h"
#include "engine/screens/finding.h"

namespace pelagor {

void MonoUI_GuideMask::Play(Ref<Object> target, float sizeExtendRate, Delegate<void()> callback) {
    auto place = target ? pixelsOf(*target) : std::nullopt;
    if (!place) return Close();
    auto focus = MonoUI_Teaching_Focus::Instance();
    auto pressed = [callback] {
        Close();
        callback();
    };
    Vec2 room = transformOf(*target).element ? Vec2{1, 1} : Vec2{1.1f, 1.5f};  // what stands in the scene has no exact edge
    focus->OpenMask();
    focus->ShowFocus(target, place->size * room / unitOf(stage().input.screen) * sizeExtendRate);
    focus->SetClick(MonoUI_Teaching_Focus::Focus, bind(focus.get(), pressed));
}

}  // namespace pelagor
