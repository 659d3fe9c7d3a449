// How many levels a hero shall gain at once, and how much of what heroes learn from that takes.
#pragma once
#include "screens/team/pages/need_item.h"
#include "screens/team/troop_rules.h"
#include "ui/parts/choose_quantity.h"

namespace pelagor {

class UIToolbar_ChouseQuantity_TroopExp : public UIToolbar_ChouseQuantity {
public:
    static constexpr auto Asset = "uiToolbar_ChouseQuantity_TroopExp";
    Ref<Button> btn_UpgradeLevel;  // only to be pressed while there is a level to be had

    void Initial() override;
    void SetData(RoleRef role);
    int ItemCount() const { return itemCount_; }

private:
    void AddEvent() override;
    void OnQuantityChangedEvent() override;

    RoleRef role_;
    int itemCount_ = 0;
    Ref<UI_Troop_UpgradeNeedItem> ui_ExpItem_;
};

}  // namespace pelagor
