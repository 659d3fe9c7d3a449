// What the store shows: its goods, and one of them in a window, where the player says how many.
#pragma once
#include "screens/trade/offer_page.h"
#include "screens/trade/store_goods.h"
#include "ui/parts/choose_quantity.h"

namespace pelagor {

// One cell of the list. SetData must come before a press, because the press hands out the goods
// that the cell holds at that moment.
class MonoUI_StoreGoods : public IUserInterface {
public:
    Event<const DataUI_StoreGoods&> OnClick;

    void Initial() override;
    void SetData(std::shared_ptr<const DataUI_StoreGoods> data);

private:
    // Shared with the form's list, so the goods outlive a reload that clears the list while the
    // cell still shows them.
    std::shared_ptr<const DataUI_StoreGoods> data_;
    Ref<Text> txt_Name = child("txt_Name");
    Ref<Text> txt_Subtitle = child("txt_Subtitle");
    Ref<Text> txt_Amount = child("txt_Amount");
    Ref<Text> txt_Price = child("txt_Price");
    Ref<Image> img_Icon = child("img_Icon");
    Ref<Image> img_CoinUnitIcon = child("img_CoinUnitIcon");
    Ref<Object> img_FirstStored = child("img_FirstStored");
};

// The window for one kind of goods. SetData fills it and starts the quantity at 1; each change of
// quantity then works out the price and whether it can be paid.
class UIToolbar_Store_GoodsView : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_Store_GoodsView";
    Event<const DataUI_StoreGoods&, int> OnBuy;  // which can be paid

    void Initial() override;
    void SetData(const DataUI_StoreGoods& goods);

private:
    void changePrice(int count);
    void onBuyEvent();

    // Empty until the first SetData; changePrice and onBuyEvent read it without asking, so SetData
    // has to come before either.
    std::optional<DataUI_StoreGoods> data_;
    Ref<Text> txt_Name = child("txt_Name");
    Ref<Text> txt_Amount = child("txt_Amount");
    Ref<Text> txt_OwnQuantity = child("txt_OwnQuantity");
    Ref<Text> txt_Description = child("txt_Description");
    Ref<Text> txt_DetailDescription = child("txt_DetailDescription");
    Ref<Text> txt_Price = child("txt_Price");
    Ref<Image> img_Icon = child("img_Icon");
    Ref<Image> img_CoinUnitIcon = child("img_CoinUnitIcon");
    Ref<ScrollView> scroll_Description = child("scroll_Description");
    Ref<UIToolbar_ChouseQuantity> toolbar_ChouseQuantity;
};

class UIForm_Store : public OfferPage {
public:
    static constexpr auto Asset = "uiForm_Store";
    // Raised from the window with the chosen count, or directly from the list with a count of 1
    // for goods sold for money.
    Event<const DataUI_StoreGoods&, int> OnBuy;

    UIForm_Store() : OfferPage({"uiToolbar_Store_Menu", "uiToolbar_Store_Mark", "Scroll_Main"}) {}
    void Initial() override;
    // Replaces the base method without being virtual: called through an OfferPage, it would leave
    // the window open.
    void Refresh();  // after a purchase

private:
    Entries GetMenus() const override;
    Entries GetMarks(int menuID) const override;
    int LoadOffers(int menuID, int markID) override;
    void ShowOffer(Object* cell, int index) override;
    void onSelectStoreGoodsEvent(const DataUI_StoreGoods& goods);
    void onTopResourcesAddEvent(ENUM_UIResourcesType type);

    // The opened goods of the selected tab, in the order of the list's indexes.
    std::vector<std::shared_ptr<const DataUI_StoreGoods>> datas_;
    Ref<UIToolbar_Store_GoodsView> storeGoodsView_;
};

}  // namespace pelagor
