/*
 * Keeps a Price component on a button's object, which holds whether a press is worth it and from
 * when the next one counts.
 */
#include "ui/items/payable.h"

#include "engine/objects/object.h"
#include "engine/objects/pointer.h"
#include "engine/objects/stage.h"

namespace pelagor {

struct Price : Component {
    bool isPayable = true;
    double readAt = 0;  // by Stage::seenTime
};

void ShowPayable(const Ref<Button>& button, bool isPayable) {
    button->object()->getOrAdd<Price>()->isPayable = isPayable;
    button->object()->get<Image>()->sprite = isPayable ? "main" : "button";
    button->object()->get<Text>()->color = Color::named(isPayable ? "onButton" : "text");
}

bool MayPay(const Ref<Button>& button) {
    auto price = button->object()->getOrAdd<Price>();
    // Only an accepted press starts a new wait; a refused one doesn't prolong it.
    if (stage().seenTime() < price->readAt) return false;

    price->readAt = stage().seenTime() + Pointers::doubleClick;
    return true;
}

bool IsPayable(const Control& button) {
    auto price = button.object()->get<Price>();
    // A button that was never given a Price counts as payable.
    return !price || price->isPayable;
}

}  // namespace pelagor
