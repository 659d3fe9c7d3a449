// A hero or a trick in the lists of the team's screen. It is pulled down into its place.
#pragma once
#include "screens/team/team_cards.h"
#include "ui/user_interface.h"

namespace pelagor {

class UI_Troop_Select : public IUserInterface {
public:
    Event<int> OnClick;  // with its index in the list

    void Initial() override;
    int Index() const { return index_; }
    const DataUI_TeamCard& Data() const { return drag_->Card; }
    void SetData(int index, const DataUI_TeamCard& card, bool isInTeam);
    void SetFocus(bool isFocus);
    bool IsFree() const { return Data().ID > 0 && !img_IsFight->isOn(); }
    void Shine() { shining_ = start(ShineBriefly(img_Focus, img_Focus->isOn())); }
    void SetRaycast(bool catches) { img_BG->catchesPointers = catches; }

private:
    void showRole(const DataUI_TeamCard& card);

    int index_ = -1;
    Ref<Running> shining_;
    Ref<Image> img_BG = child("img_BG");
    Ref<Image> img_Main = child("img_Main");
    Ref<Text> txt_Level = child("txt_Level");
    Ref<Object> img_IsFight = child("img_IsFight");
    Ref<Object> img_IsLock = child("img_IsLock");
    Ref<Object> img_Focus = child("img_Focus");
    Ref<MonoUI_TeamCard_Drag<IMonoUI_DragWayCell_Bottom>> drag_;
};

}  // namespace pelagor
