// What may be in a lucky bag. The backpack's own view of a bag is one of these, too.
#pragma once
#include "ui/items/goods_cells.h"

#include <vector>

namespace pelagor {

class UIToolbar_Description_LuckyBag : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_Description_LuckyBag";
    using Bag = std::shared_ptr<const DataUI_LuckyBag>;
    Event<Bag> OnClose;

    void Initial() override;
    void ShowInfo(const std::string& itemName, Color nameColor, const std::string& itemInfo, Bag luckyBagData);
    void OnCloseEvent();

protected:
    virtual void SetLuckyBagData();
    Bag luckyBagData_;
    std::vector<Ref<UI_Backpack_LuckyBagItem>> uiCellList_;
    Ref<ToggleGroup> toggleGroup_ = child("obj_LayoutGroup");

private:
    Ref<Text> txt_ItemName = child("txt_ItemName");
    Ref<Text> txt_Description = child("txt_Description");
};

// Shows what may be in a lucky bag, over all screens. There is only one such panel at a time.
struct UIWin_Description_LuckyBag {
    static void ShowLuckyBagDescription(const DataUI_GoodsItemAmount& data);  // only of lucky bags
    static void HideDescription();
};

}  // namespace pelagor
