/*
 * Works out why a feature is still closed and puts that reason on its control. WhyLocked decides
 * from the limit row and the player's level; LockFeature and CoverFeature ask it once and keep the
 * text in their click handlers. A level gained later therefore changes neither until they are
 * called again.
 */
#include "ui/player/feature_lock.h"

#include "base/numbers.h"
#include "config/ui_limits.h"
#include "core/messages.h"
#include "data/player_info.h"
#include "ui/dialogs/dialog_system.h"

namespace pelagor {

std::string WhyLocked(int feature) {
    auto limit = DataUI_PlayerInfo::GetUILimitPlayerLevel(feature);
    // A feature without a row counts as closed, the same as one whose row isn't open.
    if (!limit || !limit->Open) return PGGameMessage::GetMessage(Message::ClosedForNow);
    // The level itself is enough: with a limit of 20, level 20 gets the empty text and level 19
    // gets the message.
    if (DataUI_PlayerInfo::PlayerLevel() >= limit->PlayerLevel) return {};
    return PGGameMessage::GetMessage(Message::OpensAtLevel, {numberText(limit->PlayerLevel)});
}

void LockFeature(const Ref<Control>& control, int feature) {
    auto why = WhyLocked(feature);
    if (!control || why.empty()) return;

    // The control stops reacting by itself, so the answer to a press has to come from an event
    // trigger on the same object.
    control->interactable = false;
    auto presses = control->object()->getOrAdd<EventTrigger>();
    (*presses)[PointerKind::Click] += bind(presses.get(), [why] { UIWin_DialogSystem::Dialog_Center({why}); });
}

void CoverFeature(const Ref<Button>& lock, int feature) {
    auto why = WhyLocked(feature);
    lock->object()->setOn(!why.empty());
    lock->OnClick += bind(&*lock, [why] { UIWin_DialogSystem::Dialog_Center({why}); });
}

}  // namespace pelagor
