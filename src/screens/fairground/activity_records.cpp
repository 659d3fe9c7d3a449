/*
 * Works out whether an activity can be entered now, how its opening times read and what a go
 * costs. Nothing is stored: each answer is taken afresh from the tables' records and from the
 * player's level and server time. EnterActivity brings the answers together, going from time to
 * free goes to tickets, and the first check that fails ends it.
 */
#include "screens/fairground/activity_records.h"

#include "base/numbers.h"
#include "core/messages.h"
#include "data/player_info.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"

namespace pelagor {

using Info = DataUI_PlayerInfo;

// ---- when an activity is open ----

bool DataUI_Activity_Tab::IsOpen() const {
    return SourcePlayerData->IsOpen(Info::PlayerLevel(), Info::ServerDateTime());
}

int DataUI_Activity_Tab::Current_ActivityAction() const {
    // A negative count is taken as no goes used, and too many leave 0 rather than less. With
    // MaxEntryTimes 3, a count of -1 leaves 3 and a count of 5 leaves 0.
    int taken = std::max(SourcePlayerData->Record_EntryCount, 0);
    return std::max(SourcePlayerData->MaxEntryTimes - taken, 0);
}

bool DataUI_Activity::IsMeetPlayerLevel() const { return Info::PlayerLevel() >= LimtPlayerLevel(); }

bool DataUI_Activity::CheckDateTime() const {
    auto now = Info::ServerDateTime();
    bool rests = IsStorm() && Info::Activity3CantBattle();
    // Activity and area have separate times and both must be open; the storm must not be resting
    // either.
    return Activity().IsMeetTime(now) && AreaData->IsMeetTime(now) && !rests;
}

std::string DataUI_Activity::LevelToString(Message words) const {
    return PGGameMessage::GetMessage(words, {numberText(LimtPlayerLevel())});
}

std::string DataUI_Activity::FrequencyTimeToString() const {
    if (IsStorm()) return PGGameMessage::GetMessage(Message::StormDays);

    // ReleaseFrequency is an offset from OpenEveryDay, with 0 giving that message itself. The
    // messages after it must therefore stay in the order of the frequencies.
    auto text = PGGameMessage::GetMessage(Message::OpenEveryDay + AreaData->ReleaseFrequency);
    auto &start = AreaData->ReleaseStart, &end = AreaData->ReleaseEnd;
    if (start.HasTime && end.HasTime) text += " " + start.Value().text("HH:mm") + "~" + end.Value().text("HH:mm");
    return text;
}

std::string DataUI_Activity::DayToString() const {
    auto &start = AreaData->ReleaseStart, &end = AreaData->ReleaseEnd;
    // Only when both dates are missing does one message replace the whole range. If one is
    // missing, words stand in for that end alone.
    if (!start.HasDate && !end.HasDate) return PGGameMessage::GetMessage(Message::OpenAllYear);

    auto day = [](const TimeWindow& date, Message without) {
        return date.HasDate ? date.Value().text("yyyy-MM-dd") : PGGameMessage::GetMessage(without);
    };
    return day(start, Message::OpenSinceNow) + "~" + day(end, Message::OpenForGood);
}

// ---- stages, and what a go costs ----

std::vector<DataUI_Activity::Stage> DataUI_Activity::Stages() const {
    std::vector<Stage> stages;
    // An area without this line gives an empty list, which EntryStage turns into a null stage and
    // TicketFor into no ticket.
    if (auto line = AreaData->GetLine(FixedLine))
        for (auto& [number, stage] : line->StageList) stages.push_back(stage);
    return stages;
}

DataUI_Activity::Stage DataUI_Activity::EntryStage() const {
    auto stages = Stages();
    return stages.empty() ? nullptr : stages.front();
}

std::optional<DataUI_GoodsItemAmount> TicketFor(const DataUI_Activity::Stage& stage) {
    if (!stage) return {};
    Data_GainProperty ticket{.Code = stage->EntryThingsCode, .Qty = stage->EntryThingsQty};
    return DataUI_GoodsItemAmount_Generater::BuildItem(ticket, true);
}

void EnterActivity(const DataUI_Activity& activity, const DataUI_Activity::Stage& stage,
                   const Delegate<void()>& enter) {
    auto say = [](auto... words) { UIWin_DialogSystem::Dialog_Center(words...); };
    if (!activity.CheckDateTime()) return say(activity.IsStorm() ? Message::StormRests : Message::ActivityClosed);
    // Free goes are used up before tickets come into it, and entering on one asks no question.
    if (activity.ParentTab->Current_ActivityAction() > 0) return enter();
    // Stops here without a message of its own when TellOfNewDay returns true.
    if (UI_DMServerHandler::TellOfNewDay()) return;

    auto ticket = TicketFor(stage);
    if (!ticket) return say(Message::NoGoesLeft);
    if (ticket->PlayerCount() < ticket->Amount) return say(Message::NoTicket, std::vector{ticket->Name});

    auto title = PGGameMessage::GetMessage(Message::TakeTicketTitle);
    auto question = PGGameMessage::GetMessage(Message::TakeTicket, {ticket->Name, numberText(ticket->Amount)});
    // No ticket is taken away here; agreeing only leads to enter.
    UIWin_DialogSystem::Ask({title, question}, enter);
}

}  // namespace pelagor
