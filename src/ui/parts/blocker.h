// A clear sheet over the whole canvas, right behind something that stands alone in front: a tooltip, an open list, a
// card in the air. Nothing else on the canvas meets the pointer until that one is hidden or gone, however it went.
//
//     MakeBlocker(*list, 50)->OnPress += bind(this, &CustomUIDropdown::hideGroup);
#pragma once
#include "base/delegate.h"
#include "engine/objects/component.h"

namespace pelagor {

class Blocker : public Component {
public:
    Event<> OnPress;

    explicit Blocker(int order = 0) : order_(order) {}
    void enabled() override;
    void disabled() override;

private:
    int order_;  // above what it stands on
    Ref<Object> sheet_;
};

Ref<Blocker> MakeBlocker(Object& front, int order);  // one is enough: a second call changes nothing

}  // namespace pelagor
