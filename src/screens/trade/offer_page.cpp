/*
 * Runs a page as a chain of selections: a menu fills the tabs, a tab loads its offers, and the
 * list asks ShowOffer for its cells by index. The list and the tabs must therefore exist before
 * the menu gets its entries.
 */
#include "screens/trade/offer_page.h"

namespace pelagor {

void OfferPage::Initial() {
    using enum ENUM_UIResourcesType;
    auto canvas = object()->parent();
    uiMenu_CommonTop_Style2 = UIMenu_CommonTop_Style2::Create(canvas, {Action, Currency, Mall});

    list_ = child(names_.List);
    list_->provideData = bind(this, &OfferPage::ShowOffer);

    mark_ = strip(names_.Mark, &OfferPage::onMarkEvent);
    menu_ = strip(names_.Menu, &OfferPage::onMenuEvent);
    menu_->SetData(GetMenus());  // selects the first, and with it its first tab
}

Ref<ToggleStrip> OfferPage::strip(std::string_view name, void (OfferPage::*select)(int)) {
    auto made = ScreenOver<ToggleStrip>(child(name).object);
    made->OnSelect = bind(this, select);
    return made;
}

void OfferPage::onMarkEvent(int markID) {
    list_->setTotal(LoadOffers(menu_->Selected(), markID));
    list_->refill();
}

void OfferPage::ChangeMenuMark(int menuID, int markID) {
    menu_->Select(menuID);
    // If the menu did not take the id, the tab id would be applied to the tabs of another menu, so
    // it is dropped.
    if (menu_->Selected() == menuID) mark_->Select(markID);
}

void OfferPage::Refresh() {
    uiMenu_CommonTop_Style2->RefreshResourcesCount();
    if (mark_->Selected() == ToggleStrip::None) return;

    int before = list_->total();
    int count = LoadOffers(menu_->Selected(), mark_->Selected());
    list_->setTotal(count);
    // With 12 offers before and 12 after, the list is refreshed; with 11 after, it is filled anew.
    if (count == before) list_->refresh();
    else list_->refill();
}

}  // namespace pelagor
