// Cells that show an item with its amount. Held for a moment, they say what it is.
#pragma once
#include "base/numbers.h"
#include "ui/items/goods_amount.h"
#include "ui/tints.h"
#include "ui/user_interface.h"

#include <optional>

namespace pelagor {

class UI_Cell_StageInfo_Item : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Cell_StageInfo_Item";
    void Initial() override;
    virtual void SetData(std::optional<DataUI_GoodsItemAmount> data);  // none: an empty frame

protected:
    virtual void ShowDropRate();  // shows how many there may be
    void Tint(Color color);
    std::optional<DataUI_GoodsItemAmount> data_;
    Ref<Text> txt_DropRate = child("txt_DropRate");

private:
    void explain();
    Ref<Image> img_MainIcon = child("img_MainIcon");
    Ref<Image> img_Quality = child("btn_Main");
    Ref<Image> img_QualityIcon = child("img_QualityIcon");
};

// Shows how many were really given, or will be, not how many there may be.
class UI_Cell_Home_AdsItem : public UI_Cell_StageInfo_Item {
    void ShowDropRate() override { txt_DropRate->text = groupedText(data_ ? data_->Amount : 0); }
};

// What a swap gives: gray while it can't be had.
class UI_Exchange_RewardItem : public UI_Cell_StageInfo_Item {
public:
    static constexpr auto Asset = "ui_Exchange_RewardItem";
    void SetGray() { Tint(DisabledTint); }
    void SetWhite() { Tint({}); }

protected:
    void ShowDropRate() override { txt_DropRate->text = data_ ? groupedText(data_->Amount) : ""; }
};

// What a swap takes: red when the player has too little for the swaps that he has chosen.
class UI_Exchange_NeedItem : public UI_Cell_StageInfo_Item {
public:
    static constexpr auto Asset = "ui_Exchange_NeedItem";
    void Initial() override;
    using UI_Cell_StageInfo_Item::SetData;
    void SetData(std::optional<DataUI_GoodsItemAmount> data, int changeCount);

protected:
    void ShowDropRate() override;

private:
    int changeCount_ = 1;
};

class UI_Cell_StageInfo_Item_WorldMap : public UI_Cell_StageInfo_Item {
public:
    static constexpr auto Asset = "ui_Cell_StageInfo_Item_WorldMap";
    void SetData(std::optional<DataUI_GoodsItemAmount> data) override { SetData(std::move(data), false); }
    void SetData(std::optional<DataUI_GoodsItemAmount> data, bool isFirstPass);
    void SetItem(const DataUI_StageInfo_Item& item) { SetData(item, item.IsFirstPass); }

private:
    Ref<Object> img_FirstPass = child("img_FirstPass");
};

// One of the things in a lucky bag. Of a bag that is exchanged, the player may choose one.
class UI_Backpack_LuckyBagItem : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Backpack_LuckyBagItem";
    Event<bool, DataUI_GoodsItemAmount> OnChouse;

    void Initial() override;
    void SetToggleGroup(Ref<ToggleGroup> group) { toggle_Main->group = group; }
    void SetDataAndShow(ENUM_LuckyBagCategoryType luckyBagType, const DataUI_GoodsItemAmount& itemData, bool canChouse);

private:
    void onChouseEvent(bool isOn);
    void explain();

    DataUI_GoodsItemAmount itemData_;
    ENUM_LuckyBagCategoryType luckyBagType_{};
    bool canChouse_ = false;
    Ref<Image> img_Quality = child("img_Quality");
    Ref<Image> img_MainIcon = child("img_MainIcon");
    Ref<Image> img_QualityIcon = child("img_QualityIcon");
    Ref<Text> txt_Amount = child("txt_Amount");
    Ref<Text> txt_Probability = child("txt_Probability");
    Ref<Toggle> toggle_Main = child("img_Quality");
};

}  // namespace pelagor
