/*
 * Lays an unseen button over the whole outermost canvas, just beneath its own object, so that a
 * press beside the object reaches OnPress. The sheet exists from enabled() to disabled(). Without
 * a canvas above, none is made.
 */
#include "ui/blocker.h"

#include "engine/objects/stage.h"
#include "engine/screens/controls.h"
#include "ui/rectangles.h"

namespace pelagor {

void Blocker::enabled() {
    auto outermost = GetTopmostCanvas(object()->parent());
    if (!outermost) return;
    auto front = object()->getOrAdd<Canvas>();
    front->sortsItself = true;
    front->sortingLayer = outermost->sortingLayer;
    // With the canvas at 1000 and order_ 5, the object lies at 1005 and the sheet at 1004.
    front->order = outermost->order + order_;

    sheet_ = outermost->object()->addChild("obj_Blocker");
    auto& rect = sheet_->rect;
    rect.anchorMin = {0, 0};
    rect.anchorMax = {1, 1};
    rect.placed = true;
    auto canvas = sheet_->add<Canvas>();
    canvas->sortsItself = true;
    canvas->sortingLayer = front->sortingLayer;
    canvas->order = front->order - 1;
    sheet_->add<Image>()->color = Color{0, 0, 0, 0};
    sheet_->add<Button>()->OnClick += bind(this, &Blocker::OnPress);
}

void Blocker::disabled() { stage().destroy(sheet_); }

Ref<Blocker> makeBlocker(Object& front, int order) {
    auto known = front.get<Blocker>();
    // A blocker that is already there keeps its old order; the one passed in is ignored.
    return known ? known : front.add<Blocker>(order);
}

}  // namespace pelagor
