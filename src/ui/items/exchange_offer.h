// An offer to swap things, and what shows it: what it takes, what it gives, and how many of it the player wants. The
// exchange lists many of them, a film station has one.
//
//     class UIToolbar_Swap : public UI_ExchangeOffer {
//         void SetStatus() override { btn_Exchange->interactable = data_->Status() == DataUI_ExchangeItem::Met; }
//     };
#pragma once
#include "config/reading/attr_store.h"
#include "config/trade/needs.h"
#include "engine/screens/scroll_view.h"
#include "ui/items/goods_cells.h"
#include "ui/parts/choose_quantity.h"

namespace pelagor {

struct DataUI_ExchangeItem {
    enum Enum_Status { NotMet, Met, Changed };  // the player has too little, enough, or has had all there are

    std::string CodeStr;
    int Code = 0;
    std::string LimitedPurchase_Desc;
    int LimitedPurchase_Count = 0;              // 0: no limit
    int LimitedPurchase_ServerCount = 0;        // swapped already
    std::vector<DataUI_GoodsItemAmount> NeedItems;
    std::optional<DataUI_GoodsItemAmount> RewardItem;
    int WillChangeCount = 0;

    DataUI_ExchangeItem() = default;
    explicit DataUI_ExchangeItem(const auto& offer)  // of the exchange, or of a film station
        : CodeStr(offer.CodeStr()), Code(offer.Code()), NeedItems(itemsOf(offer.GetExchangeNeedGoodsList())) {
        auto gains = itemsOf(offer.GetExchangeGainGoodsList());
        if (!gains.empty()) RewardItem = gains.front();
    }

    int LimitedPurchase_CanBuyCount() const { return LimitedPurchase_Count - LimitedPurchase_ServerCount; }
    std::string Subtitle() const;
    Enum_Status Status() const;
    int GetMaxChangeCount() const;              // 0 when it is used up, otherwise at least 1
    bool FindsRoom() const;                     // for what it gives, once the price is paid

private:
    Things cost() const;
    static std::vector<DataUI_GoodsItemAmount> itemsOf(const std::vector<CodeValuePair>& things);
    int getMaxPlayerChangeCount() const;
};

class UI_ExchangeOffer : public IUserInterface {
public:
    void Initial() override;
    void SetData(std::shared_ptr<DataUI_ExchangeItem> data);  // which remembers how many were chosen

protected:
    virtual void SetStatus() = 0;

    std::shared_ptr<DataUI_ExchangeItem> data_;
    Ref<UI_Exchange_RewardItem> ui_RewardItem;

private:
    void onQuantityChangedEvent(int count);

    Ref<ScrollView> scroll_Need = child("scroll_Need");
    Ref<Text> txt_Quantity = child("txt_Quantity");
    Ref<UIToolbar_ChouseQuantity> uiToolbar_ChouseQuantity;
    std::vector<Ref<UI_Exchange_NeedItem>> ui_NeedItems;
};

}  // namespace pelagor
