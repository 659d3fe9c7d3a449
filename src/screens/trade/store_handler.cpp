#include "screens/trade/store_handler.h"

#include "core/global_state.h"
#include "core/messages.h"
#include "data/backpack_capacity.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/rewards.h"
#include "ui/sounds/ui_sounds.h"

#include <algorithm>

namespace pelagor {

bool StoreGameInfo::GetIsBindAccount() const {
    auto lasts = [](int type) {
        using enum GameAccountType;
        return type == int(google) || type == int(fb) || type == int(ios);
    };
    return std::ranges::any_of(PGGlobal.PlayerAccountBindList, lasts);
}

void MonoUI_StoreHandler::SetupData(StoreGameInfo& info) {
    refInfo = &info;
    form = createScreen<UIForm_Store>(object());
    on(form->OnBuy, &MonoUI_StoreHandler::OnBuyEvent);
    if (auto& page = info.Opened.OtherDatas; page.size() == 2) form->ChangeMenuMark(page[0], page[1]);
    InitialEnd();
}

void MonoUI_StoreHandler::OnBuyEvent(const DataUI_StoreGoods& goods, int count) {
    Things bought{{goods.Item.Code, saturate<int>(std::int64_t(goods.Item.Amount) * count)}};
    if (!DataUI_BackpackCapacity_Handler::CheckCapacity(bought)) return UIWin_DialogSystem::Dialog_Center(Message::NoRoomForPurchase);
    auto& commodity = *goods.SourceData;
    auto withSound = [this](std::string_view sound) {
        auto sold = [this, sound](DMServerResultStatus status, const Gains& gains) { OnBuy_Callback(status, gains, sound); };
        return bind(this, sold);
    };
    if (!goods.IsForMoney()) {
        if (UI_DMServerHandler::ConnectBefore()) OnBuy(commodity.CodeStr(), count, withSound("pay"));
        return;
    }
    if (!refInfo->GetIsBindAccount()) {
        DialogText why(Message::GuestsCannotPayTitle, Message::GuestsCannotPay);
        UIWin_DialogSystem::Dialog_Window(why, UIMenu_DialogWindow::OnKind(), true, {ENUM_DialogButtonType::Confirm});
        return;
    }
    constexpr int nobodyWaitsYet = 0;  // the player talks to the shop first
    if (UI_DMServerHandler::ConnectBefore(nobodyWaitsYet)) OnPurchase(commodity, withSound("till"));
}

void MonoUI_StoreHandler::OnBuy_Callback(DMServerResultStatus status, const Gains& gains, std::string_view sound) {
    if (!UI_DMServerHandler::ConnectAfter(status)) return;
    form->Refresh();
    playInterface(sound);
    UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
}

}  // namespace pelagor
