// The machine's own shop, which takes real money. What has been paid stays there, and is handed out again at each
// start, until the game says that the player has it.
#pragma once
#include "base/delegate.h"

#include <string>
#include <vector>

namespace pelagor {

struct PaidProduct {
    std::string ID, transactionID;
    std::string receipt;  // shows the servers that it was paid
};

class PlatformIAP : public Living {
public:
    static inline Ref<PlatformIAP> instance;  // none where there is no shop
    PlatformIAP() { instance = this; }

    Event<> onInitializeSucess;
    Event<std::string> onInitializeFailed;             // why
    Event<PaidProduct> onProcessPurchase;              // paid now, or in an earlier run
    Event<std::string> onNonFindProdectId;             // the product that isn't sold here
    Event<std::string, std::string> onPurchaseFailed;  // the product, and why; no money was taken

    virtual void InitializePurchasing(const std::vector<std::string>& products) = 0;
    virtual bool CheckProductID(const std::string& productId) const = 0;
    virtual void BuyProductID(const std::string& productId) = 0;
    virtual void ConfirmPendingPurchase(const PaidProduct& product) = 0;  // the shop may forget it
};

}  // namespace pelagor
