/*
 * Joins two offers of a film station in one window: a film for goods and a swap. The menu creates
 * both halves in Initial, so that has to run before SetData hands each its record. Presses in
 * either half come back to the menu, which hides itself and then passes them on.
 */
#include "screens/home/ads_info.h"

#include "ui/cells.h"

namespace pelagor {

// ---- a film ----

constexpr const char* stationIcons[] = {"01_img_MetalRecyclingIcon", "01_img_BuildingRecyclingIcon",
                                        "01_img_ElectronicRecyclingIcon", "01_img_PlasticRecyclingIcon"};

void UIToolbar_Home_AdsInfo_Ads::SetData(const std::shared_ptr<const Ads>& ads) {
    auto& record = ads->Record();
    // The icons stand in the order of the codes from MetalRecycling on, so a code 2 above it takes
    // stationIcons[2]. A lower code wraps to a huge unsigned number, fails the comparison and
    // leaves the picture empty.
    auto station = std::size_t(record.Code - int(ENUM_AdsTypeCode::MetalRecycling));
    img_MainAdsIcon->sprite = station < std::size(stationIcons) ? stationIcons[station] : "";
    txt_Title->text = record.Name;
    txt_Description->text = record.UIDesc;

    std::vector<Data_GainProperty> rewards;
    for (auto& item : ads->GetGoodsStuffList()) rewards.push_back({.Code = item.GoodsStuffCode, .Qty = item.Qty});
    auto items = DataUI_GoodsItemAmount_Generater::BuildItemList(rewards, true);
    FillCells(cellList_, obj_LayoutGroup, items, &UI_Cell_Home_AdsItem::SetData);

    object()->getOrAdd<PlayAdsButton>()->SetData(ads);
}

// ---- a swap ----

void UIToolbar_Home_AdsInfo_Exchange::Initial() {
    UI_ExchangeOffer::Initial();
    // Reads data_ at the press, so the count that goes out is the one chosen by then.
    onClick("btn_Exchange", [this] { OnExchange(data_->CodeStr, data_->WillChangeCount); });
}

void UIToolbar_Home_AdsInfo_Exchange::SetData(const std::shared_ptr<const Data_ADSExchange>& exchange) {
    // Returns before the texts, which would read through the null pointer.
    if (!exchange) return UI_ExchangeOffer::SetData(nullptr);

    txt_Title->text = exchange->Name();
    txt_Description->text = exchange->UIDesc();
    UI_ExchangeOffer::SetData(std::make_shared<DataUI_ExchangeItem>(*exchange));
}

// ---- both ----

void UIMenu_Home_AdsInfo::Initial() {
    ClosesOnPress();
    ads_ = CreateScreen<UIToolbar_Home_AdsInfo_Ads>(object());
    exchange_ = CreateScreen<UIToolbar_Home_AdsInfo_Exchange>(object());

    // getOrAdd finds the same button that the film half's SetData fills, whichever of the two runs
    // first.
    ads_->object()->getOrAdd<PlayAdsButton>()->OnPlayAds = bind(this, [this] {
        Hide();
        OnPlayAds();
    });
    exchange_->OnExchange = bind(this, [this](const std::string& code, int quantity) {
        Hide();
        OnExchange(code, quantity);
    });
}

void UIMenu_Home_AdsInfo::SetData(const std::shared_ptr<const Ads>& ads,
                                  const std::shared_ptr<const Data_ADSExchange>& exchange) {
    ads_->SetData(ads);
    exchange_->SetData(exchange);
}

}  // namespace pelagor
