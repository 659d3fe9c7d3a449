/*
 * Carries a purchase from the store's form to the server or the platform's shop, and shows what
 * came of it. Both ways first check the room in the backpack. Goods for gems or shells are asked
 * for by code and count, while goods for money go through purchase, which needs a bound account.
 * Both end in showBought.
 */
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
    // The list can hold other account types too; one of these three is enough.
    auto lasts = [](int type) {
        using enum GameAccountType;
        return type == int(google) || type == int(fb) || type == int(ios);
    };
    return std::ranges::any_of(PGGlobal.PlayerAccountBindList, lasts);
}

void MonoUI_StoreHandler::SetupData(StoreGameInfo& info) {
    // Only the address is kept, and purchase reads it later, so info must outlive this use of the
    // handler.
    info_ = &info;
    form_ = CreateScreen<UIForm_Store>(object());
    on(form_->OnBuy, &MonoUI_StoreHandler::onBuyEvent);

    auto& menuAndMark = info.Opened.OtherDatas;
    // With any other number of entries the form stays on the menu and tab it chose itself.
    if (menuAndMark.size() == 2) form_->ChangeMenuMark(menuAndMark[0], menuAndMark[1]);
    InitialEnd();
}

void MonoUI_StoreHandler::onBuyEvent(const DataUI_StoreGoods& goods, int count) {
    // Multiplied in 64 bits before narrowing: 3000000 × 999 would already overflow an int.
    int amount = saturate<int>(std::int64_t(goods.Item.Amount) * count);
    bool findsRoom = DataUI_BackpackCapacity_Handler::CheckCapacity({{goods.Item.Code, amount}});
    if (!findsRoom) return UIWin_DialogSystem::Dialog_Center(Message::NoRoomForPurchase);
    if (goods.IsForMoney()) return purchase(*goods.SourceData);

    auto bought = [this](const GainedThings& gains) { showBought(gains, "pay"); };
    UI_DMServerHandler::Ask(this, OnBuy, bought, goods.SourceData->CodeStr(), count);
}

static void refuseGuest() {
    UIWin_DialogSystem::Tell({Message::GuestsCannotPayTitle, Message::GuestsCannotPay});
}

void MonoUI_StoreHandler::purchase(const Data_Commodity& commodity) {
    // Guests are turned away before any connection is started, so nothing has to be undone.
    if (!info_->GetIsBindAccount()) return refuseGuest();

    if (!UI_DMServerHandler::ConnectBefore(InBackground)) return;  // the player talks to the shop first

    auto paid = [this](DMServerResultStatus status, const GainedThings& gains) {
        // The status goes through ConnectAfter first, and gains are shown only if it agrees.
        if (UI_DMServerHandler::ConnectAfter(status)) showBought(gains, "till");
    };
    OnPurchase(commodity, bind(this, paid));
}

void MonoUI_StoreHandler::showBought(const GainedThings& gains, std::string_view sound) {
    // The form is refreshed before the reward window appears, which closes the goods window and
    // brings the counts up to date.
    form_->Refresh();
    PlayInterface(sound);
    UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
}

}  // namespace pelagor
