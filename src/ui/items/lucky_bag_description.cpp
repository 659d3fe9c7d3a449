#include "ui/items/lucky_bag_description.h"

#include "ui/cells.h"
#include "ui/rectangles.h"
#include "ui/root_canvas.h"

namespace pelagor {

void UIToolbar_Description_LuckyBag::Initial() {
    on(RootUI()->get<Button>()->OnClick, &UIToolbar_Description_LuckyBag::OnCloseEvent);
    onClick("btn_Close", &UIToolbar_Description_LuckyBag::OnCloseEvent);
}

void UIToolbar_Description_LuckyBag::ShowInfo(const std::string& itemName, Color nameColor, const std::string& itemInfo, Bag luckyBagData) {
    if (!luckyBagData) return;
    Show();
    RootUI()->moveToFront();
    LuckyBagData = std::move(luckyBagData);
    txt_ItemName->text = itemName;
    txt_ItemName->color = nameColor;
    txt_Description->text = itemInfo;
    SetLuckyBagData();
}

void UIToolbar_Description_LuckyBag::SetLuckyBagData() {
    auto fill = [this](UI_Backpack_LuckyBagItem& cell, const DataUI_GoodsItemAmount& item) {
        cell.SetToggleGroup(toggleGroup);
        cell.SetDataAndShow(LuckyBagData->LuckyBagType, item, false);
    };
    fillCells(uiCellList, toggleGroup->object(), LuckyBagData->Items, fill);
    ResizeContent(toggleGroup->object());
}

void UIToolbar_Description_LuckyBag::OnCloseEvent() {
    Hide();
    OnClose(LuckyBagData);
}

static Ref<UIToolbar_Description_LuckyBag> toolbar_LuckyBagDescription;

void UIWin_Description_LuckyBag::ShowLuckyBagDescription(const DataUI_GoodsItemAmount& data) {
    if (!data.IsLuckyBag()) return;
    auto& panel = toolbar_LuckyBagDescription;
    if (!panel) {
        panel = createScreen<UIToolbar_Description_LuckyBag>(rootCanvas());
        panel->OnClose += bind(panel.get(), &UIWin_Description_LuckyBag::HideDescription);
        for (auto change : {&stage().SceneLoaded, &stage().SceneUnloaded})  // the next screen takes the back key
            *change += bind(panel.get(), &UIWin_Description_LuckyBag::HideDescription);
    }
    panel->ShowInfo(data.Name, DataUI_GoodsItem_Extention::GetNameColor(data.Quality), data.Info, data.LuckyBagData);
}

void UIWin_Description_LuckyBag::HideDescription() { if (toolbar_LuckyBagDescription) toolbar_LuckyBagDescription->DestroyMe(); }

}  // namespace pelagor
