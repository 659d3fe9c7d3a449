#include "ui/items/stage_info.h"

#include "base/numbers.h"
#include "ui/cells.h"

#include <algorithm>

namespace pelagor {

void UIMenu_StageInfo_Base::Initial() {
    ClosesOnPress("btn_FrameClose");
    on(btn_Confirm->OnClick, &UIMenu_StageInfo_Base::OnStartChallengeEvent);
    if (auto monster = findUi<Button>(RootUI(), "btn_Monster")) on(monster->OnClick, &UIMenu_StageInfo_Base::ShowDetailInfo);
}

void UIMenu_StageInfo_Base::Release() {
    IUserInterface_Window::Release();
    OnClose();
}

void UIMenu_StageInfo_Base::OnStartChallengeEvent() {
    if (!OnStartChallenge) return;
    auto start = OnStartChallenge;
    auto stage = DataStage;
    DestroyMe();
    start(stage);
}

void UIMenu_StageInfo_Base::SetData(Stage dataStage) {
    DataStage = std::move(dataStage);
    if (!DataStage) return;
    ShowStageName();
    ShowDescription();
    ShowDrops();
    Show();
}

void UIMenu_StageInfo_Base::ShowDrops() {
    auto drops = DataUI_GoodsItemAmount_Generater::BuildStageItemList(DataStage->GetSortedGainPropList(), true);
    std::ranges::stable_sort(drops, std::greater(), &DataUI_StageInfo_Item::IsFirstPass);
    if (DataStage->Status() == ENUM_WorldMap_StageStatus::Pass) std::erase_if(drops, &DataUI_StageInfo_Item::IsFirstPass);
    fillCells(CellList_, Scroll->content, drops, &UI_Cell_StageInfo_Item_WorldMap::SetItem);
}

void UIMenu_StageInfo_Base::ShowActionCount(int currentAction, int costAction) {
    if (!DataStage) {
        costAction = 0;
        btn_Confirm->interactable = false;
    }
    std::string text = numberText(currentAction) + "/<color=#ff0000>" + numberText(costAction);
    bool isEnough = DataStage && currentAction >= costAction;
    txt_ActionCount->text = isEnough ? text : "<color=#ff6b00>" + text;
}

void UIMenu_StageInfo_Base::ShowDetailInfo() { if (OpenDetail) OpenDetail(RootUI(), DataStage, {}); }

}  // namespace pelagor
