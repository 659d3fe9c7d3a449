// Buying with real money. The shop of the machine takes it,
// and the servers give what was paid for once they have seen the receipt:
//
//     auto& shop = CorvantaIAP::Instance();
//     shop.SetBridge(std::make_shared<CorvantaIAP_Mobile>());
//     shop.Initialize(commodities, …);  // what was paid earlier and never came is delivered now
//     shop.PurchaseItem(commodity, bind(this, &Store::OnBought));
#pragma once
#include "config/trade/commodities.h"
#include "platform/platform_iap.h"
#include "requests/trade.h"
#include "ui/dialogs/dialog_window.h"

namespace pelagor {

class ICorvantaIAP_Bridge : public Living {
public:
    using Commodities = Data_BasicCommodityCollection::List;
    using Bought = Callback<GainedThings>;

    // The callback hears why not, if it failed.
    virtual void Initialize(const Commodities& commodities, Callback<std::string> callback) = 0;
    virtual void PurchaseItem(const Data_Commodity& commodity, Bought callback) = 0;
    virtual bool CheckProductID(const std::string& productId) const = 0;
};

class CorvantaIAP final : public ICorvantaIAP_Bridge {
public:
    static CorvantaIAP& Instance();
    void SetBridge(std::shared_ptr<ICorvantaIAP_Bridge> bridge);  // the first one stays
    void Release() { entity_ = nullptr; }

    void Initialize(const Commodities& commodities, Callback<std::string> callback) override {
        if (entity_) entity_->Initialize(commodities, std::move(callback));
    }
    void PurchaseItem(const Data_Commodity& commodity, Bought callback) override {
        if (entity_) entity_->PurchaseItem(commodity, std::move(callback));
    }
    bool CheckProductID(const std::string& productId) const override {
        return entity_ && entity_->CheckProductID(productId);
    }

private:
    std::shared_ptr<ICorvantaIAP_Bridge> entity_;
};

// Pays at the machine's shop.
class CorvantaIAP_Mobile : public ICorvantaIAP_Bridge {
public:
    void Initialize(const Commodities& commodities, Callback<std::string> callback) override;
    void PurchaseItem(const Data_Commodity& commodity, Bought callback) override;
    bool CheckProductID(const std::string& productId) const override;
    static std::string GetProductID(const Data_Commodity& commodity);

private:
    struct Purchase {
        PaidProduct Product;
        Bought Callback;     // none: no screen waits for it
        bool IsOld = false;  // an earlier run has paid
    };

    void initializeSucessEvent();
    void initializeFailedEvent(const std::string& reason);
    void nonFindProdectIdEvent(const std::string& productID);
    void purchaseFailedEvent(const std::string& productID, const std::string& reason);
    void fail(const std::string& productID);
    void processPurchaseEvent(const PaidProduct& product);
    void validate(const std::string& receipt);
    void validatePending();
    void confirmPurchase(const std::string& receipt, DMServerResultStatus status, const GainedThings& gains);
    static void showLateGains(const GainedThings& gains);
    void askAgain(bool canWait, int resultCode);

    Ref<PlatformIAP> iap_Entity_;    // once it is open
    Callback<std::string> initial_Callback_;
    Purchase purchasing_;            // not paid yet
    std::vector<Purchase> pending_;  // paid, and not judged by the servers yet
    Ref<UIMenu_DialogWindow> pendingDialog_;
};

// Where there is no shop: the server decides by itself.
class CorvantaIAP_Window : public ICorvantaIAP_Bridge {
public:
    void Initialize(const Commodities&, Callback<std::string> callback) override {
        callback({true, DMServerResultStatus::Succeeded}, "");
    }
    void PurchaseItem(const Data_Commodity& commodity, Bought callback) override;
    bool CheckProductID(const std::string&) const override { return true; }
};

}  // namespace pelagor
