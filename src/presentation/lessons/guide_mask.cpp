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
    focus->OpenMask();
    focus->ShowFocus(target, place->size / unitOf(stage().input.screen) * sizeExtendRate);
    focus->SetClick(MonoUI_Teaching_Focus::Focus, bind(focus.get(), pressed));
}

}  // namespace pelagor
