// What a film station offers: a film for scrap, and scrap for something better.
#pragma once
#include "config/trade/exchanges.h"
#include "ui/items/ads_button.h"
#include "ui/items/exchange_offer.h"

namespace pelagor {

class UIToolbar_Home_AdsInfo_Ads : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_Home_AdsInfo_Ads";
    void SetData(const std::shared_ptr<const Ads>& ads);

private:
    Ref<Text> txt_Title = child("txt_Title"), txt_Description = child("txt_Description");
    Ref<Image> img_MainAdsIcon = child("img_MainAdsIcon");
    Ref<Object> obj_LayoutGroup = child("obj_LayoutGroup");
    std::vector<Ref<UI_Cell_Home_AdsItem>> cellList_;
};

class UIToolbar_Home_AdsInfo_Exchange : public UI_ExchangeOffer {
public:
    static constexpr auto Asset = "uiToolbar_Home_AdsInfo_Exchange";
    Event<std::string, int> OnExchange;  // the offer's code, and how often

    void Initial() override;
    void SetData(const std::shared_ptr<const Data_ADSExchange>& exchange);  // none hides it

private:
    void SetStatus() override { btn_Exchange->interactable = data_->Status() == DataUI_ExchangeItem::Met; }

    Ref<Text> txt_Title = child("txt_Title"), txt_Description = child("txt_Description");
    Ref<Button> btn_Exchange = child("btn_Exchange");
};

class UIMenu_Home_AdsInfo : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiMenu_Home_AdsInfo";
    Event<> OnPlayAds;  // the window has closed by then, here and below
    Event<std::string, int> OnExchange;

    void Initial() override;
    void SetData(const std::shared_ptr<const Ads>& ads, const std::shared_ptr<const Data_ADSExchange>& exchange);

private:
    Ref<UIToolbar_Home_AdsInfo_Ads> ads_;
    Ref<UIToolbar_Home_AdsInfo_Exchange> exchange_;
};

}  // namespace pelagor
