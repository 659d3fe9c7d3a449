/*
 * Sells products for play money: a window lets the player decide whether a purchase is paid,
 * declined or cancelled. A paid one is written to a file as a receipt before it is handed over,
 * and stays there until ConfirmPendingPurchase strikes it out. Receipts still in the file are
 * handed over again when the shop opens, so a program that ends between payment and delivery loses
 * nothing that was saved.
 */
#include "app/play_till.h"

#include "base/date_time.h"
#include "base/files.h"
#include "base/main_thread.h"
#include "base/text.h"
#include "net/protocol_texts.h"
#include "ui/root_canvas.h"
#include "ui/user_interface.h"

#include <algorithm>

namespace pelagor {

class UIMenu_PlayTill : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiMenu_PlayTill";
    Event<> OnPay;
    Event<std::string> OnFail;

    void Initial() override {
        onClick("btn_Pay", [this] { answer(OnPay); });
        onClick("btn_Cancel", &UIMenu_PlayTill::Hide);
        onClick("btn_Fail", [this] { answer(OnFail, "PaymentDeclined"); });
    }
    void Hide() override { answer(OnFail, "UserCancelled"); }  // also by the back key

private:
    template <class... Reason> void answer(const Event<Reason...>& event, const auto&... reason) {
        // The event belongs to this window, so it is copied before the window goes, and the
        // listener is told from the copy.
        auto told = event;
        DestroyMe();
        told(reason...);
    }
};

// Takes apart what take() has joined: product, separator, time. A product id must not contain the
// separator, or front() would be just its beginning.
static PaidProduct product(const std::string& receipt) {
    auto parts = split(receipt, ReceiptSeparator);
    return {parts.front(), parts.back(), receipt};
}

std::vector<std::string> PlayTill::receipts() const {
    // A file that can't be read counts as empty, and the blank piece after the last line break is
    // dropped.
    auto lines = split(readFile(file_).value_or(""), "\n");
    std::erase(lines, "");
    return lines;
}

bool PlayTill::keep(const std::vector<std::string>& receipts) const {
    std::string lines;
    for (auto& receipt : receipts) lines += receipt + "\n";
    return writeFile(file_, lines);
}

void PlayTill::InitializePurchasing(const std::vector<std::string>& products) {
    products_ = products;
    after(0, bind(this, &PlayTill::open));
}

void PlayTill::open() {
    onInitializeSucess();
    // The loop runs over a list already read, so a listener may confirm a receipt, and so rewrite
    // the file, meanwhile.
    for (auto& receipt : receipts()) onProcessPurchase(product(receipt));
}

bool PlayTill::CheckProductID(const std::string& productId) const { return std::ranges::count(products_, productId); }

void PlayTill::BuyProductID(const std::string& productId) {
    if (!CheckProductID(productId)) return onNonFindProdectId(productId);

    auto window = CreateNewScreen<UIMenu_PlayTill>(RootCanvas());
    window->OnPay = bind(this, &PlayTill::take, productId);
    window->OnFail = bind(this, [this, productId](const std::string& reason) { onPurchaseFailed(productId, reason); });
    window->Show();
}

// A receipt that can't be saved isn't paid: it would be lost when the program ends.
void PlayTill::take(const std::string& productId) {
    // The time tells two purchases of one product apart; otherwise confirming one would erase both
    // lines.
    auto now = std::to_string(DateTime::utcNow().ticks());
    auto receipt = productId + std::string(ReceiptSeparator) + now;
    auto all = receipts();
    all.push_back(receipt);
    if (keep(all)) onProcessPurchase(product(receipt));
    else onPurchaseFailed(productId, "NotWritten");
}

void PlayTill::ConfirmPendingPurchase(const PaidProduct& product) {
    auto left = receipts();
    std::erase(left, product.receipt);
    keep(left);
}

}  // namespace pelagor
