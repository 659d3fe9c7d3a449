/*
 * Fills the window of a stage and passes the player's choice on through events. SetData keeps the
 * stage, and the methods that show its name, text and drops read it from there. Derived windows
 * call SetData and ShowActionCount, and may override the single steps.
 */
#include "ui/items/stage_info.h"

#include "base/numbers.h"
#include "ui/cells.h"

#include <algorithm>

namespace pelagor {

void UIMenu_StageInfo_Base::Initial() {
    ClosesOnPress("btn_FrameClose");
    on(btn_Confirm->OnClick, &UIMenu_StageInfo_Base::OnStartChallengeEvent);
    // This button is optional, unlike btn_Confirm.
    auto monster = findUi<Button>(RootUI(), "btn_Monster");
    if (monster) on(monster->OnClick, &UIMenu_StageInfo_Base::ShowDetailInfo);
}

void UIMenu_StageInfo_Base::Release() {
    IUserInterface_Window::Release();
    OnClose();
}

void UIMenu_StageInfo_Base::OnStartChallengeEvent() {
    if (!OnStartChallenge) return;

    // Copied first, since the members can't be relied on once the window is destroyed.
    auto start = OnStartChallenge;
    auto stage = dataStage_;
    DestroyMe();
    start(stage);
}

void UIMenu_StageInfo_Base::SetData(Stage dataStage) {
    dataStage_ = std::move(dataStage);
    if (!dataStage_) return;

    ShowStageName();
    ShowDescription();
    showDrops();
    Show();
}

void UIMenu_StageInfo_Base::showDrops() {
    auto drops = DataUI_GoodsItemAmount_Generater::BuildStageItemList(dataStage_->GetSortedGainPropList(), true);
    bool isPassed = dataStage_->Status() == ENUM_WorldMap_StageStatus::Pass;
    if (isPassed) std::erase_if(drops, &DataUI_StageInfo_Item::IsFirstPass);
    // Rewards for the first pass come first; a stable sort keeps the given order within both
    // groups.
    std::ranges::stable_sort(drops, std::greater(), &DataUI_StageInfo_Item::IsFirstPass);
    FillCells(cellList_, Scroll->content, drops, &UI_Cell_StageInfo_Item_WorldMap::SetItem);
}

void UIMenu_StageInfo_Base::ShowActionCount(int currentAction, int costAction) {
    if (!dataStage_) {
        costAction = 0;
        btn_Confirm->interactable = false;
    }

    std::string text = numberText(currentAction) + "/<color=#ff0000>" + numberText(costAction);
    // Without a stage the cost reads 0, yet the text still gets the colour for too few.
    bool isEnough = dataStage_ && currentAction >= costAction;
    txt_ActionCount->text = isEnough ? text : "<color=#ff6b00>" + text;
}

void UIMenu_StageInfo_Base::ShowDetailInfo() { if (OpenDetail) OpenDetail(RootUI(), dataStage_, {}); }

}  // namespace pelagor
