// What the exchange shows: its offers, each of which can be taken several times at once.
#pragma once
#include "engine/motion/armature.h"
#include "screens/trade/offer_page.h"
#include "ui/items/exchange_offer.h"

namespace pelagor {

class MonoUI_Exchange_Item : public UI_ExchangeOffer {
public:
    Event<Ref<MonoUI_Exchange_Item>> OnExchange;

    void Initial() override;
    void SetData(std::shared_ptr<DataUI_ExchangeItem> data);
    const DataUI_ExchangeItem& Offer() const { return *data_; }
    void PlayAnimation();  // of a swap that was made

private:
    void SetStatus() override;

    Ref<Text> txt_ChangeCount = child("txt_ChangeCount");
    Ref<Text> txt_RewardName = child("txt_RewardName");
    Ref<Text> txt_RewardAmount = child("txt_RewardAmount");
    Ref<Text> txt_NeedName = child("txt_NeedName");
    Ref<Text> txt_OwnQuantity = child("txt_OwnQuantity");
    Ref<Object> img_UsedRewardIcon = child("img_UsedRewardIcon");
    Ref<Object> obj_OneNeed = child("obj_OneNeed");  // more about what it takes, if that is a single thing
    Ref<Button> btn_Exchange = child("btn_Exchange");
    Ref<Armature> effect_Status = child("effect_Status");
};

class UIForm_Exchange : public OfferPage {
public:
    static constexpr auto Asset = "uiForm_Exchange";
    Event<const DataUI_ExchangeItem&> OnExchange;

    UIForm_Exchange() : OfferPage({"uiToolbar_Exchange_Menu", "uiToolbar_Exchange_Mark", "scroll_Main"}) {}
    void ExchangeAnimation();  // what was asked for last has been swapped

private:
    Entries GetMenus() const override;
    Entries GetMarks(int menuID) const override;
    int LoadOffers(int menuID, int markID) override;
    void ShowOffer(Object* cell, int index) override;
    void onExchangeEvent(Ref<MonoUI_Exchange_Item> cell);

    std::vector<std::shared_ptr<DataUI_ExchangeItem>> datas_;
    Ref<MonoUI_Exchange_Item> exchangeingCell_;
};

}  // namespace pelagor
