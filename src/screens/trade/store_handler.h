// The store: goods for gems, for shells and for money.
#pragma once
#include "requests/trade.h"
#include "screens/trade/store_form.h"
#include "ui/scene/navigation.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

struct StoreGameInfo {
    OpenedAs Opened;  // its OtherDatas are a menu and a mark, or nothing

    bool GetIsBindAccount() const;  // signed in with an account that outlasts this device
};

class MonoUI_StoreHandler : public SceneHandler<MonoUI_StoreHandler, StoreGameInfo> {
public:
    Event<const std::string&, int, Callback<GainedThings>> OnBuy;     // by the commodity's code, so many
    Event<const Data_Commodity&, Callback<GainedThings>> OnPurchase;  // one, for money

    void SetupData(StoreGameInfo& info);
    Ref<Object> GetMenuObject(int kind) const { return form_->GetMenuObject(kind); }  // for lessons

private:
    void onBuyEvent(const DataUI_StoreGoods& goods, int count);
    void purchase(const Data_Commodity& commodity);
    void showBought(const GainedThings& gains, std::string_view sound);

    const StoreGameInfo* info_ = nullptr;
    Ref<UIForm_Store> form_;
};

}  // namespace pelagor
