#include "screens/trade/offer_page.h"

namespace pelagor {

void OfferPage::Initial() {
    using enum ENUM_UIResourcesType;
    auto page = object()->parent();
    uiMenu_CommonTop_Style2 = UIMenu_CommonTop_Style2::Create(page, page, 1, false, {Action, Currency, Mall});
    List_ = child(Names_.List);
    List_->ProvideData = bind(this, &OfferPage::ShowOffer);
    Mark_ = strip(Names_.Mark, &OfferPage::OnMarkEvent);
    Menu_ = strip(Names_.Menu, &OfferPage::OnMenuEvent);
    Menu_->SetData(GetMenus());
}

Ref<ToggleStrip> OfferPage::strip(std::string_view name, void (OfferPage::*select)(int)) {
    auto made = screenOver<ToggleStrip>(child(name).object);
    made->OnSelect = bind(this, select);
    return made;
}

void OfferPage::OnMarkEvent(int markID) {
    List_->setTotal(LoadOffers(Menu_->Selected(), markID));
    List_->refill();
}

void OfferPage::ChangeMenuMark(int menuID, int markID) {
    Menu_->Select(menuID);
    if (Menu_->Selected() == menuID) Mark_->Select(markID);
}

void OfferPage::Refresh() {
    uiMenu_CommonTop_Style2->RefreshResourcesCount();
    if (Mark_->Selected() == ToggleStrip::None) return;
    int count = LoadOffers(Menu_->Selected(), Mark_->Selected());
    bool isAnother = count != List_->total();
    List_->setTotal(count);
    isAnother ? List_->refill() : List_->refresh();
}

}  // namespace pelagor
