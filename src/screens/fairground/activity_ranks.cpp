/*
 * Fills the storm's rank list, the window of prizes and the menu that leads to both. The menu's
 * SetData writes the activity's texts and keeps the record, and UpdateRank puts in the player's
 * own result and the list. The prize window is built only on a press, from the kept record, so
 * SetData has to come before it. Rows of both lists pass their place through ShowRanks.
 */
#include "screens/fairground/activity_ranks.h"

#include "base/numbers.h"
#include "core/code_text.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "core/number_format.h"
#include "ui/cells.h"
#include "ui/items/payable.h"
#include "ui/rectangles.h"

namespace pelagor {

// ---- rows ----

void RankRow::ShowRanks(int first, int last) {
    constexpr std::string_view medals[] = {"14_img_RankingOneIcon", "14_img_RankingTwoIcon", "14_img_RankingThreeIcon"};
    bool isOne = first == last;
    // Only a single rank earns a medal: 2 to 2 takes medals[1], while 1 to 3 is written "1~3". The
    // bounds on first also keep the index inside the array.
    bool hasMedal = isOne && first >= 1 && first <= 3;

    img_Rank->sprite = hasMedal ? std::string(medals[first - 1]) : "";
    if (hasMedal) txt_Rank->text = "";
    else if (isOne) txt_Rank->text = groupedText(first);
    else txt_Rank->text = groupedText(first) + "~" + groupedText(last);
}

void MonoUI_Activity_RankDetail::SetData(const PlayerSurvivalRankVo& rank) {
    ShowRanks(rank.Rank, rank.Rank);
    auto name = CvrtBase64ToString(rank.Player_Name);
    // Base64 has no '<' in its alphabet, so the stripping only works after the decoding.
    std::erase(name, '<');  // so that tags in a name don't colour this screen
    txt_PlayerName->text = name;
    txt_SurvivalTime->text = SurvivalTimeText(rank.Survival_time);
}

void MonoUI_Activity_RankReward::SetData(const Data_SurvivalRankRewardRank& reward) {
    constexpr std::size_t places = 4;
    ShowRanks(reward.StartRank, reward.EndRank);

    auto items = DataUI_GoodsItemAmount_Generater::BuildItemList(reward.GainPropList, true);
    // The row has four places. The check lets resize only shorten the list, never pad it with
    // empty items.
    if (items.size() > places) items.resize(places);
    FillCells(ui_Cells_, obj_RewardGroup, items, &UI_Activity_RankRewardItem::SetData);
}

void UIToolbar_Activity_RankReward::SetData(const std::vector<Data_SurvivalRankRewardRank>& rewards) {
    FillCells(cells_, Scroll_Main->content, rewards, &MonoUI_Activity_RankReward::SetData);
    Show();
}

// ---- the ranks ----

void UIMenu_Activity_Rank::Initial() {
    on(btn_Challenge->OnClick, &UIMenu_Activity_Rank::OnStartChallenge);
    onClick("btn_RankReward", &UIMenu_Activity_Rank::onRankRewardEvent);
}

void UIMenu_Activity_Rank::SetData(const DataUI_Activity& activity) {
    activityData_ = activity;
    img_Scene->sprite = activity.AreaData->UIImageName;
    txt_ActivityName->text = activity.AreaData->Name;
    txt_Description->text = activity.Activity().RuleInfo;
    // The time is checked once per SetData, so the button keeps its state until the next call.
    ShowPayable(btn_Challenge, activity.CheckDateTime());
}

void UIMenu_Activity_Rank::UpdateRank(const SurvivalRanks& ranks) {
    // Only -1 means unranked; a 0 would be written as a number.
    constexpr int none = -1;
    bool hasRank = ranks.PlayerRank != none;
    txt_PlayerRank->text = hasRank ? groupedText(ranks.PlayerRank) : PGGameMessage::GetMessage(Message::NoRankYet);
    txt_SurvivalTime->text = SurvivalTimeText(ranks.PlayerSurvivalTime);
    FillCells(cells_, Scroll_Main->content, ranks.List, &MonoUI_Activity_RankDetail::SetData);
}

void UIMenu_Activity_Rank::onRankRewardEvent() {
    auto canvas = GetTopmostCanvas(object());
    auto prizes = CreateNewScreen<UIToolbar_Activity_RankReward>(canvas->object());
    prizes->SetData(activityData_.Activity().SurvivalRankRewardRankList);
}

}  // namespace pelagor
