/*
 * Draws items into cells: a frame by quality, a picture and a text for the amount. SetData keeps
 * the item and then calls the virtual ShowDropRate, by which the derived cells write another
 * amount in the same place. Holding a cell calls explain, which opens a description or, for a bag
 * with its contents, the lucky bag panel. UI_Backpack_LuckyBagItem stands apart from that family:
 * it keeps its own copy of an item and reports choices through OnChouse.
 */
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

// Equal bounds shrink to one number: 5 and 5 give "5", 1 and 3 give "1~3".
static std::string range(int least, int most) {
    if (least == most) return groupedText(most);
    return groupedText(least) + "~" + groupedText(most);
}

// ---- a prize ----

constexpr int experience = 14010000;  // nobody has a store of it

void UI_Cell_StageInfo_Item::Initial() {
    // Bound once; explain reads data_ when the cell is held, so later calls of SetData need no new
    // binding.
    auto describe = bind(this, &UI_Cell_StageInfo_Item::explain);
    UIWin_Description::ShowWhileHeld(img_Quality->object().get(), describe);
}

void UI_Cell_StageInfo_Item::SetData(std::optional<DataUI_GoodsItemAmount> data) {
    // Must come first, because ShowDropRate reads the member and not the argument.
    data_ = std::move(data);
    showQuality(img_Quality, img_QualityIcon, data_ ? data_->Quality : ENUM_ItemColor::White);
    img_MainIcon->sprite = data_ ? data_->MainIcon : "";
    ShowDropRate();
}

void UI_Cell_StageInfo_Item::ShowDropRate() {
    // Only a probability of exactly 100 promises the minimum. An item of 2 to 5 shows "2~5" at
    // 100, but "0~5" at 40.
    int least = data_ && data_->Probability == 100 ? data_->MinAmount : 0;
    txt_DropRate->text = data_ ? range(least, data_->MaxAmount) : "0%";
}

void UI_Cell_StageInfo_Item::Tint(Color color) {
    for (auto& image : {img_Quality, img_QualityIcon, img_MainIcon}) image->color = color;
}

void UI_Cell_StageInfo_Item::explain() {
    if (!data_) return;
    if (data_->IsLuckyBag()) return UIWin_Description_LuckyBag::ShowLuckyBagDescription(*data_);

    UIWin_Description::How how{.Distance = 10};
    if (data_->Code != experience) {
        how.Icon = data_->MainIcon;
        how.PlayerCount = data_->PlayerCount();
    }
    UIWin_Description::ShowDescription(data_->Name, data_->Info, img_Quality->object(), how);
}

void UI_Cell_StageInfo_Item_WorldMap::SetData(std::optional<DataUI_GoodsItemAmount> data, bool isFirstPass) {
    // An empty frame never bears the mark, even if isFirstPass is true.
    img_FirstPass->setOn(data && isFirstPass);
    UI_Cell_StageInfo_Item::SetData(std::move(data));
}

// ---- what is swapped ----

void UI_Exchange_NeedItem::Initial() {
    UI_Cell_StageInfo_Item::Initial();
    // The amount is written anew from the kept item and count when the switch changes.
    on(MultinationalUnit::OnlimitedSwitch, &UI_Exchange_NeedItem::ShowDropRate);
}

void UI_Exchange_NeedItem::SetData(std::optional<DataUI_GoodsItemAmount> data, int changeCount) {
    // Set before the base call, which runs ShowDropRate; otherwise the price would be reckoned
    // with the previous count.
    changeCount_ = changeCount;
    UI_Cell_StageInfo_Item::SetData(std::move(data));
}

void UI_Exchange_NeedItem::ShowDropRate() {
    if (!data_) {
        txt_DropRate->text = "";
        return;
    }

    constexpr int longest = 6;
    // Multiplied in 64 bits, because 50,000 × 50,000 is 2,500,000,000 and too large for a 32-bit
    // int.
    int needed = saturate<int>(std::int64_t(data_->Amount) * changeCount_);
    auto text = MultinationalUnit::FormatNumber(needed, longest);
    // The player's count is read at this moment, so the colour is only as fresh as the last call.
    bool isEnough = data_->PlayerCount() >= needed;
    txt_DropRate->text = isEnough ? text : "<color=#ff0000ff>" + text;
}

// ---- a thing in a lucky bag ----

void UI_Backpack_LuckyBagItem::Initial() {
    // The toggle and the frame are the same child object, so a press chooses the thing and a hold
    // describes it.
    on(toggle_Main->OnChange, &UI_Backpack_LuckyBagItem::onChouseEvent);
    auto describe = bind(this, &UI_Backpack_LuckyBagItem::explain);
    UIWin_Description::ShowWhileHeld(img_Quality->object().get(), describe);
}

void UI_Backpack_LuckyBagItem::SetDataAndShow(ENUM_LuckyBagCategoryType luckyBagType,
                                              const DataUI_GoodsItemAmount& itemData, bool canChouse) {
    // The members are filled before the toggle is reset below, because onChouseEvent reads them.
    luckyBagType_ = luckyBagType;
    itemData_ = itemData;
    canChouse_ = canChouse;

    Show();
    showQuality(img_Quality, img_QualityIcon, itemData.Quality);
    img_MainIcon->sprite = itemData.MainIcon;
    toggle_Main->set(false);

    using enum ENUM_LuckyBagCategoryType;
    txt_Amount->object()->setOn(luckyBagType == Random);
    txt_Amount->text = groupedText(itemData.MaxAmount);
    // The three types share this text: a chance for Random, a range for Combination, the largest
    // amount for Exchange. A Probability of 25000 is handed to PercentText as 25.
    if (luckyBagType == Random) txt_Probability->text = PercentText(double(itemData.Probability) / 1000);
    if (luckyBagType == Combination) txt_Probability->text = range(itemData.MinAmount, itemData.MaxAmount);
    if (luckyBagType == Exchange) txt_Probability->text = groupedText(itemData.MaxAmount);
    toggle_Main->object()->get<ToggleFocusMain>()->setOn(luckyBagType == Exchange && canChouse);
}

void UI_Backpack_LuckyBagItem::onChouseEvent(bool isOn) {
    // The toggle may change in a cell that is only for viewing; such changes stop here. Listeners
    // hear of switching off as well as on.
    if (canChouse_ && luckyBagType_ == ENUM_LuckyBagCategoryType::Exchange) OnChouse(isOn, itemData_);
}

void UI_Backpack_LuckyBagItem::explain() {
    UIWin_Description::How how{.Icon = itemData_.MainIcon, .PlayerCount = itemData_.PlayerCount()};
    UIWin_Description::ShowDescription(itemData_.Name, itemData_.Info, img_Quality->object(), how);
}

}  // namespace pelagor
