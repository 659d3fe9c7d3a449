// What a thing of the backpack is, and what can be done with it.
#pragma once
#include "screens/backpack/use_or_take.h"
#include "ui/items/lucky_bag_description.h"

namespace pelagor {

class UIToolbar_ItemView : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_ItemView";
    Ref<UseOrTake> Choice;

    void Initial() override;
    void ShowInfo(const DataUI_BackpackItem& item);

private:
    Ref<Text> txt_ItemName = child("txt_ItemName");
    Ref<Text> txt_Remark = child("txt_Remark");
    Ref<Text> txt_Description = child("txt_Description");
    Ref<Image> img_MainIcon = child("img_MainIcon");
    Ref<Image> img_Quality = child("img_Quality"), img_QualityIcon = child("img_QualityIcon");
};

// Shows what may be in a lucky bag. When the bag is exchanged, the player has to wish for one of these things.
class UIToolbar_Backpack_LuckyBag : public UIToolbar_Description_LuckyBag {
public:
    static constexpr auto Asset = "uiToolbar_Backpack_LuckyBag";
    Ref<UseOrTake> Choice;

    void Initial() override;
    void ShowInfo(const DataUI_BackpackItem& item);

private:
    void onChouseEvent(bool isOn, const DataUI_GoodsItemAmount& content);

    Ref<Image> img_Bag = child("img_Bag");
};

}  // namespace pelagor
