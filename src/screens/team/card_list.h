// The lists of the team's screen: heroes, and tricks. One card in each has the focus: the page is about that one.
#pragma once
#include "engine/screens/recycling_list.h"
#include "screens/team/troop_rules.h"
#include "ui/parts/drop_down.h"
#include "ui/user_interface.h"

namespace pelagor {

class UI_Troop_Select;
enum class Message : int;

template <class Thing> class UIMenu_Troop_View : public IUserInterface {
public:
    using Item = std::shared_ptr<Thing>;
    Event<Item> OnSelectClick;  // who has the focus now; again whenever the list is filled

    void Initial() override;
    void SetData(std::vector<Item> datas, int team);  // and the order of the team shown
    bool IsEmpty() const { return selectDatas_.empty(); }
    void SelectFocusByUIID(int index);

    // False when the list doesn't show that card.
    bool SelectFocusByID(int id) {
        return selectFocus([id](const Item& item) { return item->ID == id; });
    }
    bool SelectFocusByCode(int code) {
        return selectFocus([code](const Item& item) { return item->Code() == code; });
    }

    void ShineFree();  // those who aren't in the team yet

    // For lessons that allow one thing only.
    void SetCanScroll(bool canScroll) { scrollMain_->setOn(canScroll); }
    void SetRaycast(int code);  // of one card alone, or of AllCards
    Ref<UI_Troop_Select> SelectCell() const;

protected:
    void SelectDataEvent();
    virtual bool IsShown(const Thing&) const { return true; }

private:
    template <class Is> bool selectFocus(Is is) {
        auto found = std::ranges::find_if(selectDatas_, is);
        if (found == selectDatas_.end()) return false;

        SelectFocusByUIID(int(found - selectDatas_.begin()));
        return true;
    }
    void arrangeFor(int count);
    void provideDataEvent(Object* object, int index);
    void onSelectEvent(int index);

    Ref<RecyclingList> scrollMain_ = child("ScrollMain");
    std::vector<Item> datas_;
    std::vector<Item> selectDatas_;  // those of datas_ that are shown
    int selectIndex_ = 0;            // who has the focus
    int team_ = 0;
};

class UIMenu_Troop_SkillView : public UIMenu_Troop_View<Data_Skill> {
public:
    static constexpr auto Asset = "uiMenu_Troop_SkillView";
};

class UIMenu_Troop_RoleView : public UIMenu_Troop_View<Data_Role> {
public:
    static constexpr auto Asset = "uiMenu_Troop_RoleView";
    static constexpr auto TroopToggleOwn_Key = "TroopToggleOwn";  // of the player's settings

    void Initial() override;
    void SetRaycastTool(bool catches);  // the filters

private:
    struct Choice {
        int value;
        Message text;
    };
    static std::vector<Choice> tradeChoices();
    void addFilter(std::string_view name, int& filter, const std::vector<Choice>& choices);
    bool IsShown(const Data_Role& role) const override;

    // What is chosen in each filter.
    static constexpr int allTrades = -1;
    int unowned_ = 0;       // 1: those whom the player hasn't got, too
    int physicalProp_ = 0;  // 0: all elements
    int class_ = allTrades;
    std::vector<Ref<CustomUIDropdown>> filters_;
};

}  // namespace pelagor
