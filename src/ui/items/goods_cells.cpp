#include "ui/items/goods_cells.h"

#include "base/numbers.h"
#include "core/number_format.h"
#include "ui/dialogs/description.h"
#include "ui/items/lucky_bag_description.h"
#include "ui/parts/focus.h"
#include "ui/parts/presses.h"

namespace pelagor {

static void showQuality(const Ref<Image>& frame, const Ref<Image>& icon, ENUM_ItemColor quality) {
    frame->sprite = std::string(DataUI_GoodsItem_Extention::GetQualitySprite(quality));
    icon->sprite = std::string(DataUI_GoodsItem_Extention::GetQualityIconSprite(quality));
}

static std::string range(int least, int most) {
    if (least == most) return groupedText(most);
    return groupedText(least) + "~" + groupedText(most);
}

// ---- a prize ----

constexpr int experience = 14010000;  // nobody has a store of it

void UI_Cell_StageInfo_Item::Initial() {
    UIWin_Description::ShowWhileHeld(img_Quality->object().get(), bind(this, &UI_Cell_StageInfo_Item::ShowDescription));
}

void UI_Cell_StageInfo_Item::SetData(std::optional<DataUI_GoodsItemAmount> data) {
    Data = std::move(data);
    showQuality(img_Quality, img_QualityIcon, Data ? Data->Quality : ENUM_ItemColor::White);
    img_MainIcon->sprite = Data ? Data->MainIcon : "";
    ShowDropRate();
}

void UI_Cell_StageInfo_Item::ShowDropRate() {
    int least = Data && Data->Probability == 100 ? Data->MinAmount : 0;
    txt_DropRate->text = Data ? range(least, Data->MaxAmount) : "0%";
}

void UI_Cell_StageInfo_Item::Tint(Color color) {
    for (auto& image : {img_Quality, img_QualityIcon, img_MainIcon}) image->color = color;
}

void UI_Cell_StageInfo_Item::ShowDescription() {
    if (!Data) return;
    if (Data->IsLuckyBag()) return UIWin_Description_LuckyBag::ShowLuckyBagDescription(*Data);
    UIWin_Description::How how{.distance = 10};
    if (Data->Code != experience) {
        how.icon = Data->MainIcon;
        how.playercount = Data->PlayerCount();
    }
    UIWin_Description::ShowDescription(Data->Name, Data->Info, img_Quality->object(), how);
}

void UI_Cell_StageInfo_Item_WorldMap::SetData(std::optional<DataUI_GoodsItemAmount> data, bool isFirstPass) {
    img_FirstPass->setOn(data && isFirstPass);
    UI_Cell_StageInfo_Item::SetData(std::move(data));
}

// ---- what is swapped ----

void UI_Exchange_NeedItem::Initial() {
    UI_Cell_StageInfo_Item::Initial();
    on(MultinationalUnit::OnlimitedSwitch, &UI_Exchange_NeedItem::ShowDropRate);
}

void UI_Exchange_NeedItem::SetData(std::optional<DataUI_GoodsItemAmount> data, int changeCount) {
    ChangeCount = changeCount;
    UI_Cell_StageInfo_Item::SetData(std::move(data));
}

void UI_Exchange_NeedItem::ShowDropRate() {
    constexpr int longest = 6;
    int needed = Data ? saturate<int>(std::int64_t(Data->Amount) * ChangeCount) : 0;
    bool isShort = Data && Data->PlayerCount() < needed;
    txt_DropRate->text = Data ? (isShort ? "<color=#ff0000ff>" : "") + MultinationalUnit::FormatNumber(needed, longest) : "";
}

// ---- a thing in a lucky bag ----

void UI_Backpack_LuckyBagItem::Initial() {
    on(toggle_Main->OnChange, &UI_Backpack_LuckyBagItem::OnChouseEvent);
    UIWin_Description::ShowWhileHeld(img_Quality->object().get(), bind(this, &UI_Backpack_LuckyBagItem::ShowDescription));
}

void UI_Backpack_LuckyBagItem::SetDataAndShow(ENUM_LuckyBagCategoryType luckyBagType, const DataUI_GoodsItemAmount& itemData,
                                              bool canChouse) {
    LuckyBagType_ = luckyBagType;
    ItemData_ = itemData;
    CanChouse_ = canChouse;
    Show();
    showQuality(img_Quality, img_QualityIcon, itemData.Quality);
    img_MainIcon->sprite = itemData.MainIcon;
    toggle_Main->set(false);

    using enum ENUM_LuckyBagCategoryType;
    txt_Amount->object()->setOn(luckyBagType == Random);
    txt_Amount->text = groupedText(itemData.MaxAmount);
    if (luckyBagType == Random) txt_Probability->text = percentText(double(itemData.Probability) / 1000);
    if (luckyBagType == Combination) txt_Probability->text = range(itemData.MinAmount, itemData.MaxAmount);
    if (luckyBagType == Exchange) txt_Probability->text = groupedText(itemData.MaxAmount);
    toggle_Main->object()->get<ToggleFocusMain>()->setOn(luckyBagType == Exchange && canChouse);
}

void UI_Backpack_LuckyBagItem::OnChouseEvent(bool isOn) {
    if (CanChouse_ && LuckyBagType_ == ENUM_LuckyBagCategoryType::Exchange) OnChouse(isOn, ItemData_);
}

void UI_Backpack_LuckyBagItem::ShowDescription() {
    UIWin_Description::ShowDescription(ItemData_.Name, ItemData_.Info, img_Quality->object(),
                                       {.icon = ItemData_.MainIcon, .playercount = ItemData_.PlayerCount()});
}

}  // namespace pelagor
