// A card that shows one role: its picture and its element. The cards of teams and battles derive from it.
#pragma once
#include "ui/items/role_card_data.h"
#include "ui/user_interface.h"

#include <optional>

namespace pelagor {

std::string PropertySprite(int physicalProp);  // the badge of an element; empty for one that has none

class UI_RoleCard : public IUserInterface {
public:
    static constexpr auto Asset = "ui_RoleCard";
    explicit UI_RoleCard(int index = 0) : Index(index) {}
    virtual void SetData(std::optional<DataUI_RoleCard> data);
    const int Index;  // in its list

protected:
    virtual void ShowNullData();
    virtual void ShowData();

    std::optional<DataUI_RoleCard> data_;
    Ref<Image> img_ChaterBg = child("img_ChaterBg");
    Ref<Image> img_Chacter = child("img_Chacter");
    Ref<Image> img_PhysicalProp = child("img_PhysicalProp");
};

}  // namespace pelagor
