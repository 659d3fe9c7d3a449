/*
 * Shows the chosen activity before it starts, in three kinds that share the first one's picture,
 * texts, rewards and start button. Initial has to run before SetData, since it fills the cells
 * that SetData writes to. SetData keeps the activity in data_, and a later press tests the
 * player's level against it before OnStartActivity is raised. The second kind adds gifts for
 * points, whose OnReceive it passes on, and a button for a game that waits.
 */
#include "screens/fairground/activity_previews.h"

#include "base/numbers.h"
#include "core/messages.h"
#include "data/common_goods.h"
#include "ui/dialogs/description.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/lucky_bag_description.h"
#include "ui/parts/presses.h"

namespace pelagor {

void UIMenu_Activity_Preview1::Initial() {
    for (int i = 0; auto& cell : ui_Rewards_) {
        // The names count from 0, so the first cell lies over img_Reward_0.
        auto place = findChild(object(), "img_Reward_" + numberText(i++));
        cell = ScreenOver<UI_Cell_StageInfo_Item_WorldMap>(place);
        findChild(cell->object(), "txt_DropRate")->setOn(false);
    }
    on(btn_Start->OnClick, &UIMenu_Activity_Preview1::OnStartActivityEvent);
}

void UIMenu_Activity_Preview1::SetData(const DataUI_Activity& activity) {
    data_ = activity;
    img_Scene->sprite = activity.AreaData->UIImageName;
    txt_DayTime->text = activity.DayToString();
    txt_Level->text = activity.LevelToString(Message::FromLevelOn);
    txt_Level->color = Color::named(activity.IsMeetPlayerLevel() ? "text" : "bad");
    txt_Description->text = activity.AreaData->RuleInfo;
    showRewards(activity.EntryStage());
    // Only the time disables the button. With too low a level it can still be pressed, so that
    // OnStartActivityEvent can say which level is needed.
    btn_Start->interactable = activity.CheckDateTime();
}

void UIMenu_Activity_Preview1::showRewards(const DataUI_Activity::Stage& stage) {
    std::vector<DataUI_StageInfo_Item> rewards;
    if (stage) rewards = DataUI_GoodsItemAmount_Generater::BuildStageItemList(stage->GetSortedGainPropList(), true);

    for (std::size_t i = 0; i < std::size(ui_Rewards_); ++i) {
        // With two rewards, cells 0 and 1 are shown and the rest hidden; rewards beyond the last
        // cell are left out. Without a stage the list is empty and all cells are hidden.
        bool isReward = i < rewards.size();
        ui_Rewards_[i]->SetVisible(isReward);
        if (isReward) ui_Rewards_[i]->SetItem(rewards[i]);
    }
}

void UIMenu_Activity_Preview1::OnStartActivityEvent() {
    if (data_.IsMeetPlayerLevel()) OnStartActivity();
    else UIWin_DialogSystem::Dialog_Center(Message::LetInFromLevel, {numberText(data_.LimtPlayerLevel())});
}

// ---- the gifts of the attic ----

void UI_Activity_Preview2_Item::Initial() {
    auto explain = bind(this, &UI_Activity_Preview2_Item::onLongClickEvent);
    // One press serves both: holding it explains the gift, and a short one goes to onClickEvent.
    auto press = UIWin_Description::ShowWhileHeld(img_Property->object().get(), explain);
    on(press->onShortPress, &UI_Activity_Preview2_Item::onClickEvent);
}

void UI_Activity_Preview2_Item::SetData(const Data_StepMineRewardPoint& reward, int frontDataScore,
                                        int currentSumScore) {
    score_ = reward.Value;
    auto items = DataUI_GoodsItemAmount_Generater::BuildItemList(reward.GainPropList, true);
    // Only the first item is shown. A gift without items gets a white frame, no picture and no
    // count.
    item_ = items.empty() ? std::nullopt : std::optional(items[0]);
    auto quality = item_ ? item_->Quality : ENUM_ItemColor::White;
    img_Property->sprite = std::string(DataUI_GoodsItem_Extention::GetQualitySprite(quality));
    img_Icon->sprite = item_ ? item_->MainIcon : "";
    txt_Count->text = item_ ? groupedText(item_->Amount) : "";

    bool isTaken = reward.Record_Status == int(ENUM_WorldMap_RewardStatus::Obtained);
    // Reaching the score exactly is enough, and a gift that has been taken is never available
    // again.
    isAvailable_ = !isTaken && score_ <= currentSumScore;
    img_ReceiveIcon->setOn(isTaken);
    img_New->setOn(isAvailable_);

    // The bar runs from the previous gift's score to this one's. With 100 before, 300 here and 250
    // points it is 150 / 200, so 0.75 full; below 100 it is empty and above 300 full. The least
    // value of 1 prevents a division by zero when two scores are equal.
    int asked = std::max(score_ - frontDataScore, 1);
    int found = currentSumScore - frontDataScore;
    txt_RewardData->text = groupedText(score_);
    img_Progressbar->fill = std::clamp(float(found) / float(asked), 0.0f, 1.0f);
}

void UI_Activity_Preview2_Item::onClickEvent() {
    if (isAvailable_) OnReceive(score_);
    else if (item_) UIWin_Description_LuckyBag::ShowLuckyBagDescription(*item_);
}

void UI_Activity_Preview2_Item::onLongClickEvent() {
    // Bags are left to the short press, which opens their own description.
    if (!item_ || item_->IsLuckyBag()) return;
    UIWin_Description::How how{.Icon = item_->MainIcon, .PlayerCount = item_->PlayerCount()};
    UIWin_Description::ShowDescription(item_->Name, item_->Info, img_Property->object(), how);
}

void UIMenu_Activity_Preview2::Initial() {
    UIMenu_Activity_Preview1::Initial();
    for (int i = 0; auto& item : rewardItem_) {
        auto place = findChild(object(), "ui_Activity_Preview2_Item_" + numberText(i++));
        item = ScreenOver<UI_Activity_Preview2_Item>(place);
        on(item->OnReceive, &UIMenu_Activity_Preview2::OnReceive);
    }
    // Goes through the same test of the level as the start button.
    onClick("btn_Playing", &UIMenu_Activity_Preview2::OnStartActivityEvent);
}

void UIMenu_Activity_Preview2::SetData(const DataUI_Activity& activity) {
    UIMenu_Activity_Preview1::SetData(activity);
    setRewardData(activity.Activity());
    // The two buttons take turns: one continues a game that waits, the other begins a new one.
    btn_Playing->setOn(activity.IsWaiting());
    btn_Start->object()->setOn(!activity.IsWaiting());
}

void UIMenu_Activity_Preview2::setRewardData(const Data_Activity& activity) {
    auto& rewards = activity.StepMineRewardPoints;
    // There must be exactly one gift for each place. With any other number the points and gifts
    // stay as they were, and the index below can't run past the last place.
    if (rewards.size() != std::size(rewardItem_)) return;

    int points = Data_CommonGoods::GetPlayerCount(activity.PointCode);
    txt_TotalScore->text = groupedText(points);

    // Carries each score over to the next gift as the start of its bar: scores of 100 and 300 give
    // the spans 0 to 100 and 100 to 300.
    int before = 0;
    for (int i = 0; auto& [score, reward] : rewards) {
        rewardItem_[i++]->SetData(reward, before, points);
        before = score;
    }
}

void UIMenu_Activity_Preview3::SetData(const DataUI_Activity& activity) {
    UIMenu_Activity_Preview1::SetData(activity);
    // Has to come after the shared SetData, which sets the button by the time. Here it can be
    // pressed even while the activity is closed; the level is still tested at the press.
    btn_Start->interactable = true;
}

}  // namespace pelagor
