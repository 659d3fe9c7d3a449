#include "screens/trade/exchange_handler.h"

#include "core/messages.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/rewards.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

void MonoUI_ExchangeHandler::SetupData(ExchangeGameInfo&) {
    form = createScreen<UIForm_Exchange>(object());
    on(form->OnExchange, &MonoUI_ExchangeHandler::OnExchangeEvent);
    InitialEnd();
}

void MonoUI_ExchangeHandler::OnExchangeEvent(const DataUI_ExchangeItem& item) {
    if (!item.FindsRoom()) return UIWin_DialogSystem::Dialog_Center(Message::NoRoomForPurchase);
    if (!UI_DMServerHandler::ConnectBefore()) return;
    OnExchange(item.CodeStr, item.WillChangeCount, bind(this, &MonoUI_ExchangeHandler::OnExchange_CallBack));
}

void MonoUI_ExchangeHandler::OnExchange_CallBack(DMServerResultStatus status, const Gains& gains) {
    if (!UI_DMServerHandler::ConnectAfter(status)) return;
    playInterface("swap");
    UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
    form->ExchangeAnimation();
}

}  // namespace pelagor
