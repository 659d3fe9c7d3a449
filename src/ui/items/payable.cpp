#include "ui/items/payable.h"

#include "engine/objects/object.h"

namespace pelagor {

void showPayable(const Ref<Button>& button, bool isPayable) {
    button->object()->get<Image>()->sprite = isPayable ? "main" : "button";
    button->object()->get<Text>()->color = Color::named(isPayable ? "onButton" : "text");
}

}  // namespace pelagor
