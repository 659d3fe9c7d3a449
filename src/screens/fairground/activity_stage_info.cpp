/*
 * Offers an area's stages as a strip of difficulties and remembers the last choice for each area.
 * SetActivityData fills the strip, and each choice comes back through onDifficultEvent, which
 * stores it, shows the stage and then its cost. Cost and start both work on the chosen stage, so
 * they need a choice first. The start passes through EnterActivity before the base class goes on
 * with it.
 */
#include "screens/fairground/activity_stage_info.h"

#include "base/numbers.h"
#include "core/settings.h"

namespace pelagor {

void UIMenu_Activity_StageInfo::Initial() {
    UIMenu_StageInfo_Base::Initial();
    toggle_Difficult_ = ScreenOver<ToggleStrip>(child("obj_Difficult").object);
    // Has to be connected before SetActivityData, since the strip reports its first choice as soon
    // as it is filled.
    on(toggle_Difficult_->OnSelect, &UIMenu_Activity_StageInfo::onDifficultEvent);
}

std::string UIMenu_Activity_StageInfo::key() const {
    // The area's ID keeps the choices apart: area 12 is stored under "Activity_Difficult_12".
    return "Activity_Difficult_" + numberText(activityData_.AreaData->ID);
}

void UIMenu_Activity_StageInfo::SetActivityData(const DataUI_Activity& activity) {
    constexpr std::size_t places = 4;
    activityData_ = activity;
    auto stages = activity.Stages();
    if (stages.empty()) return DestroyMe();
    // Cuts from the end, so an index in the strip still fits the full list that onDifficultEvent
    // reads.
    if (stages.size() > places) stages.resize(places);

    // Read first: as soon as there is something to choose, the first is chosen, and stored instead.
    int lastChoice = PGPlayerPrefs_WithPlayer::Instance().GetInt(key(), 0);

    std::vector<ToggleStrip::Entry> difficulties;
    for (auto& stage : stages) {
        int index = int(difficulties.size());
        bool isLocked = stage->Status() == ENUM_WorldMap_StageStatus::Locked;
        difficulties.push_back({.ID = index, .Title = stage->Name, .IsLocked = isLocked});
    }
    toggle_Difficult_->SetData(difficulties);

    // As an unsigned number a negative choice becomes huge, so the one comparison below refuses
    // both -1 and an index past the end. The strip's first choice then stands.
    auto place = std::size_t(lastChoice);
    bool isOpen = place < difficulties.size() && !difficulties[place].IsLocked;
    if (isOpen) toggle_Difficult_->Select(lastChoice);
}

void UIMenu_Activity_StageInfo::onDifficultEvent(int index) {
    PGPlayerPrefs_WithPlayer::Instance().SetInt(key(), index);
    // Must come before ShowActionCount, which works out the ticket from dataStage_.
    SetData(activityData_.Stages()[std::size_t(index)]);
    ShowActionCount(activityData_.ParentTab->Current_ActivityAction(), 1);
}

void UIMenu_Activity_StageInfo::ShowStageName() {
    txt_StageName->text = activityData_.AreaData->GetLine(DataUI_Activity::FixedLine)->Name;
}

void UIMenu_Activity_StageInfo::ShowDescription() {
    auto& own = dataStage_->UIDesc;
    txt_Description->text = own.empty() ? activityData_.AreaData->RuleInfo : own;
}

void UIMenu_Activity_StageInfo::ShowActionCount(int currentAction, int costAction) {
    auto ticket = TicketFor(dataStage_);
    bool hasTicket = ticket && ticket->PlayerCount() >= ticket->Amount;
    // Tickets are shown only if free goes don't cover the cost and the player holds enough. With
    // neither, the count of free goes stays in view.
    bool takesTicket = currentAction < costAction && hasTicket;
    obj_Goods->setOn(takesTicket);
    obj_Action->setOn(!takesTicket);
    img_Action->sprite = activityData_.Activity().EntryIconName;
    UIMenu_StageInfo_Base::ShowActionCount(currentAction, costAction);
    if (!takesTicket) return;

    img_Goods->sprite = ticket->MainIcon;
    txt_GoodsCount->text = numberText(ticket->PlayerCount()) + "/<color=#ff0000>" + numberText(ticket->Amount);
}

void UIMenu_Activity_StageInfo::OnStartChallengeEvent() {
    // Names the base class outright, as a plain virtual call would come back to this override and
    // ask again.
    auto start = [this] { UIMenu_StageInfo_Base::OnStartChallengeEvent(); };
    EnterActivity(activityData_, dataStage_, bind(this, start));
}

}  // namespace pelagor
