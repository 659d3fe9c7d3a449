/*
 * Joins the backpack's form to the requests of the scene. An event of the form arrives in one of
 * the methods here, which passes it to UI_DMServerHandler::Ask together with one of the handler's
 * own events and a callback. The callbacks show what came of it and see to the refresh of the
 * page, so the form doesn't guess at a result beforehand. Using an item may end earlier, with a
 * dialog and no request.
 */
#include "screens/backpack/backpack_handler.h"

#include "core/fixed_texts.h"
#include "core/messages.h"
#include "data/common_goods.h"
#include "data/data_center.h"
#include "data/player_goods.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/rewards.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

void MonoUI_BackpackHandler::SetupData(BackpackGameInfo&) {
    form_ = CreateScreen<UIForm_Backpack>(object());
    on(form_->OnCapacityAdd, &MonoUI_BackpackHandler::addCapacityEvent);
    on(form_->OnConfirmSell, &MonoUI_BackpackHandler::confirmSellEvent);
    on(form_->OnUseItem, &MonoUI_BackpackHandler::useItemEvent);
    on(form_->OnChouseReceive, &MonoUI_BackpackHandler::chouseReceiveEvent);

    InitialEnd();
}

void MonoUI_BackpackHandler::Release() {
    IMonoUIHandler::Release();
    // The flags are kept until the screen is left, because ItemsOn sorts by them: cleared earlier,
    // new stacks would lose their place at the next refresh.
    Data().PlayerBackpack.ClearNewFlags();  // there was time to see it all
    Data().PlayerTemporaryBag.ClearNewFlags();
}

void MonoUI_BackpackHandler::addCapacityEvent(int count) {
    auto added = [this] {
        UIWin_DialogSystem::Dialog_Center(Message::PocketsSewnOn);
        form_->RefreshNowPage();
    };
    // Ask takes the callback before the arguments, although the event itself declares it last.
    UI_DMServerHandler::Ask(this, OnAddCapacity, added, count);
}

void MonoUI_BackpackHandler::confirmSellEvent(const std::vector<SellPropertyQtyVo>& sold) {
    auto paid = [this](int shells) {
        PlayInterface("coins");
        form_->RefreshNowPage();
        showPay(shells);
    };
    UI_DMServerHandler::Ask(this, OnConfirmSell, paid, sold);
}

void MonoUI_BackpackHandler::showPay(int shells) {
    auto stuff = Data().GetBasicStuffByCode(int(ENUM_UIResourcesType::Currency));
    // Without a record for the currency only the dialog is left out; the sale is done and the page
    // already refreshed.
    if (!stuff) return;

    auto icon = stuff->IconCode().append(IconSuffix);
    DataUI_ReceiveGoodsStuff gain{.Name = stuff->Name(), .Count = shells, .IconName = icon};
    UIWin_DialogSystem::Dialog_Center({gain.ShowString()});
}

void MonoUI_BackpackHandler::useItemEvent(const DataUI_BackpackItem& item, int count, const std::string& wish) {
    // Goods is read without a check, so the record of an empty cell must not get here.
    auto& goods = *item.Goods;
    int code = goods.ProduceThingsCode();
    // What these two types give can be owned only once. If the player has it already, no request
    // is sent and the stack stays as it is.
    if (goods.GoodsType() == ENUM_GoodsType::GeneStone && Data_CommonGoods::CheckRoleCodeOwn(code))
        return UIWin_DialogSystem::Dialog_Center(Message::HeroIsHere);
    if (goods.GoodsType() == ENUM_GoodsType::SkillFormula && Data_CommonGoods::CheckSkillCodeOwn(code))
        return UIWin_DialogSystem::Dialog_Center(Message::TrickIsKnown);

    auto used = [this](const GainedThings& gains) {
        bool wasForWork = gains.empty();  // the item has shortened some work
        if (wasForWork) UIWin_DialogSystem::Dialog_Center(Message::WorkIsShorter);
        PlayInterface(wasForWork ? "hurry" : "reward_item");
        // Called for empty gains too, because the refresh of the page is handed over in there.
        showGains(gains);
    };
    // A wish selects the other request. The 0 stands where OnUseItem can name a building, and none
    // is chosen on this screen.
    if (wish.empty()) UI_DMServerHandler::Ask(this, OnUseItem, used, goods.ID, count, 0);
    else UI_DMServerHandler::Ask(this, OnExchangeItem, used, goods.ID, count, wish);
}

void MonoUI_BackpackHandler::chouseReceiveEvent(const std::vector<int>& ids) {
    auto received = [this](const GainedThings& gains) { showGains(gains); };
    UI_DMServerHandler::Ask(this, OnReceiveItem, received, ids);
}

// Keepsakes and recipes among the gains are used at once, so the page is right only when all is shown.
void MonoUI_BackpackHandler::showGains(const GainedThings& gains) {
    UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains, bind(form_.get(), &UIForm_Backpack::RefreshNowPage));
}

}  // namespace pelagor
