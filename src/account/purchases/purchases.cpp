/*
 * Sells commodities, either by a deposit on the game server (CorvantaIAP_Window) or through the
 * platform's shop (CorvantaIAP_Mobile). In the shop's case, Initialize() must have succeeded
 * before PurchaseItem() can buy. purchasing_ holds what the shop is working on; once paid, it
 * moves to pending_, and its receipt goes to the server. confirmPurchase() takes it out and
 * confirms it to the shop when the server has accepted or refused it. After any other failure it
 * stays in pending_, and askAgain() offers to send it again.
 */
#include "account/purchases/purchases.h"

#include "base/log.h"
#include "core/fixed_texts.h"
#include "core/messages.h"
#include "engine/objects/stage.h"
#include "net/protocol_texts.h"
#include "platform/application.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/rewards.h"
#include "ui/player/common_top.h"

#include <algorithm>

namespace pelagor {

// The answer to purchases that end before a receipt reaches the server.
constexpr DMServerResultStatus failed{false, ClientFailure::Purchase};

CorvantaIAP& CorvantaIAP::Instance() {
    static CorvantaIAP instance;
    return instance;
}

void CorvantaIAP::SetBridge(std::shared_ptr<ICorvantaIAP_Bridge> bridge) {
    // The first bridge stays for the whole run; a later one is dropped with a warning.
    if (entity_) logWarning("已設定Bridge，有可能是重登入造成");
    else entity_ = std::move(bridge);
}

void CorvantaIAP_Window::PurchaseItem(const Data_Commodity& commodity, Bought callback) {
    if (UI_DMServerHandler::ConnectBefore()) DMServerHandler::PlayerDeposit(commodity.CodeStr(), callback);
}

// ---- the shop ----

std::string CorvantaIAP_Mobile::GetProductID(const Data_Commodity& commodity) {
    auto code = commodity.CodeStr();
    // The shop's ids use another separator than commodity codes. Ids are compared in this form
    // throughout, so they must be made here.
    std::ranges::replace(code, CodeSeparator, ProductCodeSeparator);
    return std::string(ProductPrefix) + code;
}

void CorvantaIAP_Mobile::Initialize(const Commodities& commodities, Callback<std::string> callback) {
    // A second call doesn't set up the shop again. It reports success at once and uses the
    // occasion to send receipts that are still waiting.
    if (iap_Entity_) {
        logDebug("已初始化過了");
        callback({true, DMServerResultStatus::Succeeded}, "");
        return validatePending();
    }

    initial_Callback_ = std::move(callback);
    auto shop = PlatformIAP::instance;
    // iap_Entity_ stays empty here, so a later call of Initialize() tries again.
    if (!shop) return initializeFailedEvent("NoShop");

    // The events are connected before InitializePurchasing(), so that none is missed if the shop
    // reports at once.
    shop->onInitializeSucess = bind(this, &CorvantaIAP_Mobile::initializeSucessEvent);
    shop->onInitializeFailed = bind(this, &CorvantaIAP_Mobile::initializeFailedEvent);
    shop->onProcessPurchase = bind(this, &CorvantaIAP_Mobile::processPurchaseEvent);
    shop->onNonFindProdectId = bind(this, &CorvantaIAP_Mobile::nonFindProdectIdEvent);
    shop->onPurchaseFailed = bind(this, &CorvantaIAP_Mobile::purchaseFailedEvent);

    std::vector<std::string> products;
    for (auto& commodity : commodities) products.push_back(GetProductID(*commodity));
    shop->InitializePurchasing(products);
}

void CorvantaIAP_Mobile::initializeSucessEvent() {
    logDebug("商店初始化成功");
    iap_Entity_ = PlatformIAP::instance;  // first, because the callback may buy at once
    initial_Callback_({true, DMServerResultStatus::Succeeded}, "");
}

void CorvantaIAP_Mobile::initializeFailedEvent(const std::string& reason) {
    logDebug("商店初始化失敗:" + reason);
    initial_Callback_({}, reason);
}

bool CorvantaIAP_Mobile::CheckProductID(const std::string& productId) const {
    if (!iap_Entity_) logError("尚未初始化");
    return iap_Entity_ && iap_Entity_->CheckProductID(productId);
}

void CorvantaIAP_Mobile::PurchaseItem(const Data_Commodity& commodity, Bought callback) {
    auto id = GetProductID(commodity);
    logDebug("購買產品編號:  " + id);
    if (!iap_Entity_) {
        logError("尚未初始化");
        return callback(failed, {});
    }

    // This product is paid already and only lacks the server's answer. Its receipt is sent again
    // instead of charging the player twice, and the new callback replaces the old one, so the
    // screen that asks now gets the result.
    auto paid = std::ranges::find(pending_, id, [](const Purchase& purchase) { return purchase.Product.ID; });
    if (paid != pending_.end()) {
        paid->Callback = std::move(callback);
        return validatePending();
    }

    // Noted before the shop is called, because its events find the purchase by this id.
    purchasing_ = {{.ID = id}, std::move(callback)};
    iap_Entity_->BuyProductID(id);
}

void CorvantaIAP_Mobile::nonFindProdectIdEvent(const std::string& productID) {
    logDebug("沒有找到商品:" + productID);
    fail(productID);
}

void CorvantaIAP_Mobile::purchaseFailedEvent(const std::string& productID, const std::string& reason) {
    logDebug("購買失敗:" + reason);
    fail(productID);
}

// Shops also report on purchases that an earlier run began.
void CorvantaIAP_Mobile::fail(const std::string& productID) {
    if (productID != purchasing_.Product.ID) return;

    auto ended = std::exchange(purchasing_, {});  // first, because the callback may buy again at once
    ended.Callback(failed, {});
}

// ---- what has been paid ----

void CorvantaIAP_Mobile::processPurchaseEvent(const PaidProduct& product) {
    logDebug("購買成功 product.transactionID : " + product.transactionID);

    // A payment for anything but the present purchase is old: if the player is buying A and the
    // shop reports B, then B gets no callback, and A stays in purchasing_.
    bool isOld = product.ID != purchasing_.Product.ID;
    Bought callback;
    if (!isOld) callback = std::exchange(purchasing_, {}).Callback;

    // It has to be in pending_ before the receipt is sent, since confirmPurchase() looks it up
    // there.
    pending_.push_back({product, callback, isOld});
    validate(product.receipt);
}

void CorvantaIAP_Mobile::validatePending() {
    // The loop runs over a copy, because an answer that arrives meanwhile erases from pending_.
    for (auto& purchase : std::vector(pending_)) validate(purchase.Product.receipt);
}

void CorvantaIAP_Mobile::validate(const std::string& receipt) {
    constexpr float patience = 60;
    // If no connection can be had, the purchase just stays in pending_ for the next
    // validatePending().
    if (!UI_DMServerHandler::ConnectBefore(ShowConnect, patience)) return;

    // The receipt is captured by value, as the answer may come long after the caller's string is
    // gone. It also tells which purchase the answer belongs to.
    auto answered = [this, receipt](DMServerResultStatus status, const GainedThings& gains) {
        confirmPurchase(receipt, status, gains);
    };
    DMServerHandler::IAP_ValidateReceipt(int(StoreCode::Google_Play), receipt, bind(this, answered));
}

// Whether the server has judged the receipt and refused it. Any other refusal is trouble on its side, and what was paid
// must not be lost by it.
static bool isRefused(int resultCode) {
    using enum ErrorMsgCode;
    constexpr int undefined = 3;
    constexpr int refusals[] = {undefined, int(Purchase_Dupliacte_Receipt), int(Purchase_Validation_Error),
                                int(Purchase_Cancel_Pay)};
    return std::ranges::count(refusals, resultCode) > 0;
}

void CorvantaIAP_Mobile::confirmPurchase(const std::string& receipt, DMServerResultStatus status,
                                         const GainedThings& gains) {
    int code = status.ResultCode;
    logDebug("確認購買 : " + std::to_string(status.Success) + ", ResultCode : " + std::to_string(code));
    // This comes before any return, so that each answer ends the display which validate() began.
    // No error dialog is wanted here, because askAgain() or the callback deals with failures.
    UI_DMServerHandler::ConnectAfter(status, HideConnect, ENUM_ConnectAfterError_Dialog::None_);

    auto paid = std::ranges::find(pending_, receipt, [](const Purchase& purchase) { return purchase.Product.receipt; });
    if (paid == pending_.end()) return;  // the player has asked again, and this is the second answer
    if (!status.Success && !isRefused(code)) return askAgain(paid->IsOld, code);

    // Taken out before the callback runs, since that may buy again and change pending_, which
    // would make `paid` invalid.
    auto purchase = std::move(*paid);
    pending_.erase(paid);
    // A refused purchase is confirmed too; otherwise it would remain open at the shop.
    iap_Entity_->ConfirmPendingPurchase(purchase.Product);
    // An old purchase can have a callback as well, if PurchaseItem() has since asked for the same
    // product.
    if (purchase.Callback) purchase.Callback(status, gains);
    else if (status.Success) showLateGains(gains);
}

// The screen on which these things were bought is closed, and the one that is open now doesn't know of them.
void CorvantaIAP_Mobile::showLateGains(const GainedThings& gains) {
    for (auto& bar : stage().allOfKind<UIMenu_CommonTop>()) bar->RefreshResourcesCount();
    UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
}

// What an earlier run has paid can wait: a receipt that always fails would lock the player out.
void CorvantaIAP_Mobile::askAgain(bool canWait, int resultCode) {
    // One question serves all: if receipts A and B both fail, the second call ends here, and a
    // single ReConnect sends both again.
    if (pendingDialog_) return;

    using enum ErrorMsgCode;
    bool isNobodyThere = resultCode == int(Purchase_Validate_Receipt_APP_Not_Start) ||
                         resultCode == int(Purchase_Validate_Receipt_APP_Not_Connect);
    // The number of the text is found by adding the result code to Refused, so these texts must
    // lie at that distance.
    auto why = isNobodyThere ? Message::Refused + resultCode : Message::PaidNotDelivered;

    using Button = DataUI_DialogWindow_Button;
    auto answered = [this](Button::Ref button) {
        // Quitting leaves the purchase unconfirmed at the shop, so it isn't settled without the
        // server's judgement.
        if (button->Data == Button::ReConnect) validatePending();
        else Application::instance->quit();
    };
    std::vector buttons{Button::Preset(Button::CloseGame), Button::Preset(Button::ReConnect)};
    auto leave = canWait ? MayLeave : MustAnswer;
    pendingDialog_ = UIWin_DialogSystem::Dialog_Window(why, bind(this, answered), leave, buttons);
}

}  // namespace pelagor
