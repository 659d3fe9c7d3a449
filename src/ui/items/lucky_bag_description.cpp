/*
 * Shows the contents of a lucky bag in a panel over the other screens. ShowLuckyBagDescription
 * makes the one shared panel if there is none, and ShowInfo fills in the texts and a cell for each
 * thing. Either close button leads to OnCloseEvent, which hides the panel and raises OnClose; for
 * the shared panel that ends in HideDescription, as does a change of scene.
 */
#include "ui/items/lucky_bag_description.h"

#include "ui/cells.h"
#include "ui/rectangles.h"
#include "ui/root_canvas.h"

namespace pelagor {

void UIToolbar_Description_LuckyBag::Initial() {
    on(RootUI()->get<Button>()->OnClick, &UIToolbar_Description_LuckyBag::OnCloseEvent);
    onClick("btn_Close", &UIToolbar_Description_LuckyBag::OnCloseEvent);
}

void UIToolbar_Description_LuckyBag::ShowInfo(const std::string& itemName, Color nameColor, const std::string& itemInfo,
                                              Bag luckyBagData) {
    // Without a bag nothing changes, and a hidden panel stays hidden.
    if (!luckyBagData) return;
    Show();
    RootUI()->moveToFront();

    // Kept before SetLuckyBagData, which reads the member; the shared pointer also keeps the
    // contents alive while they are shown.
    luckyBagData_ = std::move(luckyBagData);
    txt_ItemName->text = itemName;
    txt_ItemName->color = nameColor;
    txt_Description->text = itemInfo;
    SetLuckyBagData();
}

void UIToolbar_Description_LuckyBag::SetLuckyBagData() {
    auto fill = [this](UI_Backpack_LuckyBagItem& cell, const DataUI_GoodsItemAmount& item) {
        cell.SetToggleGroup(toggleGroup_);
        // False for canChouse: here the things can be looked at but not chosen.
        cell.SetDataAndShow(luckyBagData_->LuckyBagType, item, false);
    };
    FillCells(uiCellList_, toggleGroup_->object(), luckyBagData_->Items, fill);
    ResizeContent(toggleGroup_->object());
}

void UIToolbar_Description_LuckyBag::OnCloseEvent() {
    // Hidden before the event, since a listener may destroy the panel, as the shared one's does.
    Hide();
    OnClose(luckyBagData_);
}

static Ref<UIToolbar_Description_LuckyBag> toolbar_LuckyBagDescription;

static Ref<UIToolbar_Description_LuckyBag> makeLuckyBagDescription() {
    auto panel = CreateScreen<UIToolbar_Description_LuckyBag>(RootCanvas());
    auto hide = bind(panel.get(), &UIWin_Description_LuckyBag::HideDescription);
    panel->OnClose += hide;
    stage().sceneLoaded += hide;  // or the panel would lie over the next screen
    stage().sceneUnloaded += hide;
    return panel;
}

void UIWin_Description_LuckyBag::ShowLuckyBagDescription(const DataUI_GoodsItemAmount& data) {
    if (!data.IsLuckyBag()) return;

    auto& panel = toolbar_LuckyBagDescription;
    if (!panel) panel = makeLuckyBagDescription();
    // The title is coloured by Quality, not by the item's NameColor.
    panel->ShowInfo(data.Name, DataUI_GoodsItem_Extention::GetNameColor(data.Quality), data.Info, data.LuckyBagData);
}

void UIWin_Description_LuckyBag::HideDescription() {
    if (toolbar_LuckyBagDescription) toolbar_LuckyBagDescription->DestroyMe();
}

}  // namespace pelagor
