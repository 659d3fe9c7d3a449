/*
 * Shows a role on a card, or a gray, empty card when there is none. SetData stores the data first,
 * since ShowData reads it from there, and then picks one of the two looks. A card can be reused:
 * each look sets both pictures on or off and the background colour anew.
 */
#include "ui/role_card.h"

#include "core/codes.h"

namespace pelagor {

static void show(const Ref<Image>& image, std::string sprite) {
    // An empty name switches the object off, so no blank picture is left standing.
    image->object()->setOn(!sprite.empty());
    image->sprite = std::move(sprite);
}

void UI_RoleCard::SetData(std::optional<DataUI_RoleCard> data) {
    Data_ = std::move(data);
    if (Data_) ShowData();
    else ShowNullData();
}

void UI_RoleCard::ShowNullData() {
    show(img_Chacter, "");
    show(img_PhysicalProp, "");
    img_ChaterBg->color = Color{0.5f, 0.5f, 0.5f};
}

void UI_RoleCard::ShowData() {
    // An earlier empty state may have switched this picture off, so it is switched on again here.
    img_Chacter->object()->setOn(true);
    img_Chacter->sprite = Data_->Picture;
    img_ChaterBg->color = Color();
    img_PhysicalProp->object()->setOn(true);
    int element = Data_->PhysicalProp;  // one that has no badge keeps the card's last one
    // The badge's name is built from the kind, and KindName is asked for 1 to 4 alone.
    if (element >= 1 && element <= 4) img_PhysicalProp->sprite = "11_img_" + std::string(KindName(element)) + "Icon";
}

}  // namespace pelagor
