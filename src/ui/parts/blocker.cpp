/*
 * Being enabled lifts the object in front above the canvases over it and lays a pressable, fully
 * transparent sheet across the outermost of them, one order lower; a press there fires OnPress.
 * Being disabled destroys the sheet. Without a canvas above, nothing is built.
 */
#include "ui/parts/blocker.h"

#include "engine/objects/stage.h"
#include "engine/screens/controls.h"
#include "engine/screens/placing.h"

#include <algorithm>

namespace pelagor {

static void sortItself(Ref<Canvas> canvas, int layer, int order) {
    canvas->sortsItself = true;
    canvas->sortingLayer = layer;
    canvas->order = order;
}

void Blocker::enabled() {
    auto below = allAbove<Canvas>(object()->parent());
    if (below.empty()) return;

    auto outermost = below.back();
    int order = order_;
    // With order_ 50 and canvases at 0 and 100 this gives 150, and the sheet gets 149.
    for (auto& canvas : below) order = std::max(order, canvas->order + order_);  // a dialog may lie far above
    sortItself(object()->getOrAdd<Canvas>(), outermost->sortingLayer, order);

    sheet_ = outermost->object()->addChild("obj_Blocker");
    SetAnchor(*sheet_, AnchorPresets::StretchAll);
    sortItself(sheet_->add<Canvas>(), outermost->sortingLayer, order - 1);
    sheet_->add<Image>()->color = Color{0, 0, 0, 0};
    sheet_->add<Button>()->OnClick += bind(this, &Blocker::OnPress);
}

void Blocker::disabled() { stage().destroy(sheet_); }

Ref<Blocker> MakeBlocker(Object& front, int order) {
    auto known = front.get<Blocker>();
    return known ? known : front.add<Blocker>(order);
}

}  // namespace pelagor
