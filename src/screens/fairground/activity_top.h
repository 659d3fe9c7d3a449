// The bar above the fairground: free goes and tickets of what is chosen.
#pragma once
#include "screens/fairground/activity_records.h"
#include "ui/player/common_top.h"

namespace pelagor {

class UIMenu_CommonTop_Activity : public UIMenu_CommonTop_Style2 {
public:
    Event<> OnBackClick;

    explicit UIMenu_CommonTop_Activity(std::vector<ENUM_UIResourcesType> types = {})
        : UIMenu_CommonTop_Style2(std::move(types)) {}
    void SetActivityData(const DataUI_Activity& activity);
    void SetBtnMenuActive(bool active);  // nobody leaves for the store or elsewhere in the middle of a game

private:
    Count CountOf(ENUM_UIResourcesType type) const override;
    void OnCellClickEvent(ENUM_UIResourcesType type) override;
    void OnStayLongClickEvent(bool begins, ENUM_UIResourcesType type, Ref<Object> cell) override;
    void OnBackClickEvent() override { OnBackClick(); }

    std::shared_ptr<DataUI_Activity_Tab> tabData_;
    std::optional<DataUI_GoodsItemAmount> goods_;
    Ref<Object> btn_Menu = child("btn_Menu");
};

}  // namespace pelagor
