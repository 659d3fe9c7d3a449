#include "screens/home/ads_info.h"

#include "data/common_goods.h"
#include "ui/cells.h"

namespace pelagor {

static auto itemOf(int code, int amount) { return DataUI_GoodsItemAmount_Generater::BuildItem({.Code = code, .Qty = amount}, true); }

// ---- a film ----

constexpr const char* stationIcons[] = {"01_img_MetalRecyclingIcon", "01_img_BuildingRecyclingIcon", "01_img_ElectronicRecyclingIcon",
                                        "01_img_PlasticRecyclingIcon"};

void UIToolbar_Home_AdsInfo_Ads::SetData(const std::shared_ptr<const Ads>& ads) {
    auto& record = ads->Record();
    img_MainAdsIcon->sprite = std::string(stationIcons[record.Code - int(ENUM_AdsTypeCode::MetalRecycling)]);
    txt_Title->text = record.Name;
    txt_Description->text = record.UIDesc;
    std::vector<DataUI_GoodsItemAmount> rewards;
    for (auto& item : ads->GetGoodsStuffList())
        if (auto reward = itemOf(item.GoodsStuffCode, item.Qty)) rewards.push_back(*reward);
    fillCells(CellList_, obj_LayoutGroup, rewards, &UI_Cell_Home_AdsItem::SetData);
    object()->getOrAdd<PlayAdsButton>()->SetData(ads);
}

// ---- a swap ----

void UIToolbar_Home_AdsInfo_Exchange::Initial() {
    RewardItem_ = createScreen<UI_Exchange_RewardItem>(object());
    ChouseQuantity_ = screenOver<UIToolbar_ChouseQuantity>(Ref<Object>(child("uiToolbar_ChouseQuantity")));
    ChouseQuantity_->OnQuantityChanged = bind(this, &UIToolbar_Home_AdsInfo_Exchange::ShowNeeds);
    onClick("btn_Exchange", [this] { OnExchange(ExchangeData_->CodeStr(), ChouseQuantity_->NowQuantity()); });
}

// As often as the player has enough for it.
static int affordable(const Data_ADSExchange& exchange) {
    int times = 999;
    for (auto& [code, amount] : exchange.GetExchangeNeedGoodsList())
        times = std::min(times, Data_CommonGoods::GetPlayerCount(code) / std::max(amount, 1));
    return times;
}

void UIToolbar_Home_AdsInfo_Exchange::SetData(std::shared_ptr<const Data_ADSExchange> exchange) {
    ExchangeData_ = std::move(exchange);
    SetVisible(ExchangeData_ != nullptr);
    if (!ExchangeData_) return;
    txt_Title->text = ExchangeData_->Name();
    txt_Description->text = ExchangeData_->UIDesc();
    auto gains = ExchangeData_->GetExchangeGainGoodsList();
    if (!gains.empty()) RewardItem_->SetData(itemOf(gains.front().Code, gains.front().Value));
    btn_Exchange->interactable = affordable(*ExchangeData_) > 0;
    ChouseQuantity_->MinQuantity = 1;
    ChouseQuantity_->MaxQuantity = std::max(affordable(*ExchangeData_), 1);
    ChouseQuantity_->SetNowQuantity(1);
    ShowNeeds(1);
}

void UIToolbar_Home_AdsInfo_Exchange::ShowNeeds(int quantity) {
    auto show = [quantity](auto& cell, const CodeValuePair& need) { cell.SetData(itemOf(need.Code, need.Value), quantity); };
    fillCells(NeedItems_, scroll_Need->content, ExchangeData_->GetExchangeNeedGoodsList(), show);
}

// ---- both ----

void UIMenu_Home_AdsInfo::Initial() {
    ClosesOnPress();
    Ads_ = createScreen<UIToolbar_Home_AdsInfo_Ads>(object());
    Exchange_ = createScreen<UIToolbar_Home_AdsInfo_Exchange>(object());
    Ads_->object()->getOrAdd<PlayAdsButton>()->OnPlayAds = bind(this, [this] {
        Hide();
        OnPlayAds();
    });
    Exchange_->OnExchange = bind(this, [this](const std::string& code, int quantity) {
        Hide();
        OnExchange(code, quantity);
    });
}

void UIMenu_Home_AdsInfo::SetData(const std::shared_ptr<const Ads>& ads, const std::shared_ptr<const Data_ADSExchange>& exchange) {
    Ads_->SetData(ads);
    Exchange_->SetData(exchange);
}

}  // namespace pelagor
