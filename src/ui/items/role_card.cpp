/*
 * Fills a card from optional role data: SetData stores it first, because ShowData reads data_, and
 * then picks the filled or the empty look.
 */
#include "ui/items/role_card.h"

#include "core/codes.h"
#include "ui/tints.h"

namespace pelagor {

static void show(const Ref<Image>& image, std::string sprite) {
    image->object()->setOn(!sprite.empty());
    image->sprite = std::move(sprite);
}

std::string PropertySprite(int physicalProp) {
    if (physicalProp < 1 || physicalProp > 4) return "";
    return "11_img_" + std::string(KindName(physicalProp)) + "Icon";
}

void UI_RoleCard::SetData(std::optional<DataUI_RoleCard> data) {
    data_ = std::move(data);
    if (data_) ShowData();
    else ShowNullData();
}

void UI_RoleCard::ShowNullData() {
    show(img_Chacter, "");
    show(img_PhysicalProp, "");
    img_ChaterBg->color = DisabledTint;
}

void UI_RoleCard::ShowData() {
    // Switched on again here, because ShowNullData switches off the object of every image it gives
    // an empty sprite.
    img_Chacter->object()->setOn(true);
    img_Chacter->sprite = data_->Picture;
    img_ChaterBg->color = Color();

    img_PhysicalProp->object()->setOn(true);
    auto badge = PropertySprite(data_->PhysicalProp);
    if (!badge.empty()) img_PhysicalProp->sprite = badge;  // otherwise the card keeps its last one
}

}  // namespace pelagor
