// A page of offers, as exchange and store have it: menus at the left, the tabs of the chosen one above, and a list of
// what the chosen tab offers. Each of the two says what there is, and how a cell shows it.
#pragma once
#include "core/game_message.h"
#include "core/messages.h"
#include "engine/screens/recycling_list.h"
#include "ui/parts/toggle_strip.h"
#include "ui/player/common_top.h"

namespace pelagor {

class OfferPage : public IUserInterface {
public:
    using Entries = std::vector<ToggleStrip::Entry>;

    void Initial() override;
    void ChangeMenuMark(int menuID, int markID);
    void Refresh();  // after a deal: the list stays where it is
    Ref<Object> GetMenuObject(int menuID) const { return menu_->ToggleOf(menuID); }

protected:
    struct Names {
        std::string_view Menu, Mark, List;
    };
    explicit OfferPage(Names names) : names_(names) {}

    virtual Entries GetMenus() const = 0;
    virtual Entries GetMarks(int menuID) const = 0;
    static ToggleStrip::Entry entry(int id, Message first) { return {id, PGGameMessage::GetMessage(first + id)}; }
    virtual int LoadOffers(int menuID, int markID) = 0;  // says how many there are
    virtual void ShowOffer(Object* cell, int index) = 0;

    Ref<UIMenu_CommonTop_Style2> uiMenu_CommonTop_Style2;

private:
    Ref<ToggleStrip> strip(std::string_view name, void (OfferPage::*select)(int));
    void onMenuEvent(int menuID) { mark_->SetData(GetMarks(menuID)); }
    void onMarkEvent(int markID);

    Names names_;
    Ref<ToggleStrip> menu_, mark_;
    Ref<RecyclingList> list_;
};

}  // namespace pelagor
