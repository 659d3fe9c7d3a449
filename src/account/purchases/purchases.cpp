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

constexpr DMServerResultStatus Failed{false, ClientFailure::Purchase};

CorvantaIAP& CorvantaIAP::Instance() {
    static CorvantaIAP instance;
    return instance;
}

void CorvantaIAP::SetBridge(std::shared_ptr<ICorvantaIAP_Bridge> bridge) {
    if (Entity) logWarning("已設定Bridge，有可能是重登入造成");
    else Entity = std::move(bridge);
}

void CorvantaIAP_Window::PurchaseItem(const Data_Commodity& commodity, Bought callback) {
    if (UI_DMServerHandler::ConnectBefore()) DMServerHandler::PlayerDeposit(commodity.CodeStr(), callback);
}

// ---- the shop ----

std::string CorvantaIAP_Mobile::GetProductID(const Data_Commodity& commodity) {
    auto code = commodity.CodeStr();
    std::ranges::replace(code, CodeSeparator, ProductCodeSeparator);
    return std::string(ProductPrefix) + code;
}

void CorvantaIAP_Mobile::Initialize(const Commodities& commodities, Callback<std::string> callback) {
    if (IAP_Entity) {
        logDebug("已初始化過了");
        callback({true, DMServerResultStatus::Succeeded}, "");
        return ValidatePending();
    }
    Initial_Callback = std::move(callback);
    auto shop = PlatformIAP::Instance;
    if (!shop) return InitializeFailedEvent("NoShop");
    shop->onInitializeSucess = bind(this, &CorvantaIAP_Mobile::InitializeSucessEvent);
    shop->onInitializeFailed = bind(this, &CorvantaIAP_Mobile::InitializeFailedEvent);
    shop->onProcessPurchase = bind(this, &CorvantaIAP_Mobile::ProcessPurchaseEvent);
    shop->onNonFindProdectId = bind(this, &CorvantaIAP_Mobile::NonFindProdectIdEvent);
    shop->onPurchaseFailed = bind(this, &CorvantaIAP_Mobile::PurchaseFailedEvent);
    std::vector<std::string> products;
    for (auto& commodity : commodities) products.push_back(GetProductID(*commodity));
    shop->InitializePurchasing(products);
}

void CorvantaIAP_Mobile::InitializeSucessEvent() {
    logDebug("商店初始化成功");
    IAP_Entity = PlatformIAP::Instance;  // first: whoever is told may buy at once
    Initial_Callback({true, DMServerResultStatus::Succeeded}, "");
}

void CorvantaIAP_Mobile::InitializeFailedEvent(const std::string& reason) {
    logDebug("商店初始化失敗:" + reason);
    Initial_Callback({}, reason);
}

bool CorvantaIAP_Mobile::CheckProductID(const std::string& productId) const {
    if (!IAP_Entity) logError("尚未初始化");
    return IAP_Entity && IAP_Entity->CheckProductID(productId);
}

void CorvantaIAP_Mobile::PurchaseItem(const Data_Commodity& commodity, Bought callback) {
    auto id = GetProductID(commodity);
    logDebug("購買產品編號:  " + id);
    if (!IAP_Entity) {
        logError("尚未初始化");
        return callback(Failed, {});
    }
    auto paid = std::ranges::find(Pending, id, [](const Purchase& purchase) { return purchase.Product.ID; });
    if (paid != Pending.end()) {
        paid->Callback = std::move(callback);
        return ValidatePending();
    }
    Purchasing = {{.ID = id}, std::move(callback)};
    IAP_Entity->BuyProductID(id);
}

void CorvantaIAP_Mobile::NonFindProdectIdEvent(const std::string& productID) {
    logDebug("沒有找到商品:" + productID);
    Fail(productID);
}

void CorvantaIAP_Mobile::PurchaseFailedEvent(const std::string& productID, const std::string& reason) {
    logDebug("購買失敗:" + reason);
    Fail(productID);
}

// Shops also report on purchases that an earlier run began.
void CorvantaIAP_Mobile::Fail(const std::string& productID) {
    if (productID == Purchasing.Product.ID) std::exchange(Purchasing, {}).Callback(Failed, {});
}

// ---- what has been paid ----

void CorvantaIAP_Mobile::ProcessPurchaseEvent(const PaidProduct& product) {
    logDebug("購買成功 product.transactionID : " + product.transactionID);
    bool isOld = product.ID != Purchasing.Product.ID;
    Bought callback;
    if (!isOld) callback = std::exchange(Purchasing, {}).Callback;
    Pending.push_back({product, callback, isOld});
    Validate(product.receipt);
}

void CorvantaIAP_Mobile::ValidatePending() {
    for (auto& purchase : std::vector(Pending)) Validate(purchase.Product.receipt);
}

void CorvantaIAP_Mobile::Validate(const std::string& receipt) {
    constexpr float patience = 60;
    if (!UI_DMServerHandler::ConnectBefore(ShowConnect, patience)) return;
    auto answered = [this, receipt](DMServerResultStatus status, const GainedThings& gains) { ConfirmPurchase(receipt, status, gains); };
    DMServerHandler::IAP_ValidateReceipt(int(StoreCode::Google_Play), receipt, bind(this, answered));
}

// Whether the server has judged the receipt. Any other refusal is trouble on its side, and what was paid must not be lost by it.
static bool isRefused(int resultCode) {
    using enum ErrorMsgCode;
    constexpr int undefined = 3;
    return resultCode == undefined || resultCode == int(Purchase_Dupliacte_Receipt) || resultCode == int(Purchase_Validation_Error) ||
           resultCode == int(Purchase_Cancel_Pay);
}

void CorvantaIAP_Mobile::ConfirmPurchase(const std::string& receipt, DMServerResultStatus status, const GainedThings& gains) {
    int code = status.ResultCode;
    logDebug("確認購買 : " + std::to_string(status.Success) + ", ResultCode : " + std::to_string(code));
    UI_DMServerHandler::ConnectAfter(status, HideConnect, ENUM_ConnectAfterError_Dialog::None_);
    auto paid = std::ranges::find(Pending, receipt, [](const Purchase& purchase) { return purchase.Product.receipt; });
    if (paid == Pending.end()) return;  // somebody was impatient, and this is the second answer
    if (!status.Success && !isRefused(code)) return AskAgain(paid->IsOld, code);
    auto purchase = std::move(*paid);
    Pending.erase(paid);
    IAP_Entity->ConfirmPendingPurchase(purchase.Product);
    if (purchase.Callback) purchase.Callback(status, gains);
    else if (status.Success) ShowLateGains(gains);
}

// The screen on which they were bought is closed, and the one that is open now doesn't know of them.
void CorvantaIAP_Mobile::ShowLateGains(const GainedThings& gains) {
    for (auto& bar : stage().allOfKind<UIMenu_CommonTop>()) bar->RefreshResourcesCount();
    UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
}

// What an earlier run has paid can wait: a receipt that always fails would lock the player out.
void CorvantaIAP_Mobile::AskAgain(bool canWait, int resultCode) {
    using enum ErrorMsgCode;
    using Button = DataUI_DialogWindow_Button;
    if (PendingDialog) return;
    bool isNobodyThere = resultCode == int(Purchase_Validate_Receipt_APP_Not_Start) ||
                         resultCode == int(Purchase_Validate_Receipt_APP_Not_Connect);
    auto why = isNobodyThere ? Message::Refused + resultCode : Message::PaidNotDelivered;
    auto answered = [this](Button::Ref button) {
        if (button->Data == Button::ReConnect) ValidatePending();
        else Application::Instance->quit();
    };
    std::vector buttons{Button::Preset(Button::CloseGame), Button::Preset(Button::ReConnect)};
    PendingDialog = UIWin_DialogSystem::Dialog_Window(why, bind(this, answered), canWait, buttons);
}

}  // namespace pelagor
