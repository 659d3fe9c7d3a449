/*
 * Turns a pressed exchange offer into a request, and the answer into feedback. An offer that finds
 * no room ends at a dialog. Otherwise OnExchange goes out with the offer's code and count, and the
 * gains that come back set off the sound, the reward window and the form's animation.
 */
#include "screens/trade/exchange_handler.h"

#include "core/messages.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/rewards.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

void MonoUI_ExchangeHandler::SetupData(ExchangeGameInfo&) {
    form_ = CreateScreen<UIForm_Exchange>(object());
    on(form_->OnExchange, &MonoUI_ExchangeHandler::onExchangeEvent);
    InitialEnd();
}

void MonoUI_ExchangeHandler::onExchangeEvent(const DataUI_ExchangeItem& item) {
    if (!item.FindsRoom()) return UIWin_DialogSystem::Dialog_Center(Message::NoRoomForPurchase);

    auto swapped = [this](const GainedThings& gains) {
        PlayInterface("swap");
        UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
        form_->ExchangeAnimation();
    };
    UI_DMServerHandler::Ask(this, OnExchange, swapped, item.CodeStr, item.WillChangeCount);
}

}  // namespace pelagor
