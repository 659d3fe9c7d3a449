#include "ui/items/payable.h"

#include "engine/objects/object.h"

namespace pelagor {

struct Price : Component {
    bool isPayable = true;
};

void ShowPayable(const Ref<Button>& button, bool isPayable) {
    button->object()->getOrAdd<Price>()->isPayable = isPayable;
    button->object()->get<Image>()->sprite = isPayable ? "main" : "button";
    button->object()->get<Text>()->color = Color::named(isPayable ? "onButton" : "text");
}

bool IsPayable(const Control& button) {
    auto price = button.object()->get<Price>();
    return !price || price->isPayable;
}

}  // namespace pelagor
