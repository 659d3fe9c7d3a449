// The shop of this machine. It takes play money, and asks each time how the purchase shall end.
#pragma once
#include "platform/platform_iap.h"

namespace pelagor {

class PlayTill : public PlatformIAP {
public:
    // The file holds a receipt a line, of what is paid and not yet delivered.
    explicit PlayTill(std::string file) : file_(std::move(file)) {}

    void InitializePurchasing(const std::vector<std::string>& products) override;
    bool CheckProductID(const std::string& productId) const override;
    void BuyProductID(const std::string& productId) override;
    void ConfirmPendingPurchase(const PaidProduct& product) override;

private:
    void open();
    void take(const std::string& productId);
    std::vector<std::string> receipts() const;
    bool keep(const std::vector<std::string>& receipts) const;

    std::string file_;
    std::vector<std::string> products_;
};

}  // namespace pelagor
