#include "ui/parts/blocker.h"

#include "engine/objects/stage.h"
#include "engine/screens/controls.h"
#include "engine/screens/placing.h"

#include <algorithm>

namespace pelagor {

void Blocker::enabled() {
    auto below = allAbove<Canvas>(object()->parent());
    if (below.empty()) return;
    auto outermost = below.back();
    auto front = object()->getOrAdd<Canvas>();
    front->sortsItself = true;
    front->sortingLayer = outermost->sortingLayer;
    front->order = order_;
    for (auto& canvas : below) front->order = std::max(front->order, canvas->order + order_);  // a question may lie far above the others

    sheet_ = outermost->object()->addChild("obj_Blocker");
    SetAnchor(*sheet_, AnchorPresets::StretchAll);
    auto canvas = sheet_->add<Canvas>();
    canvas->sortsItself = true;
    canvas->sortingLayer = front->sortingLayer;
    canvas->order = front->order - 1;
    sheet_->add<Image>()->color = Color{0, 0, 0, 0};
    sheet_->add<Button>()->OnClick += bind(this, &Blocker::OnPress);
}

void Blocker::disabled() { stage().destroy(sheet_); }

Ref<Blocker> MakeBlocker(Object& front, int order) {
    auto known = front.get<Blocker>();
    return known ? known : front.add<Blocker>(order);
}

}  // namespace pelagor
