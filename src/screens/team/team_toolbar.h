// The bar beside the places: which team is shown, how strong it is, and whether it is the one that sails.
#pragma once
#include "ui/parts/counting_number.h"
#include "ui/user_interface.h"

namespace pelagor {

class UIToolbar_Troop_Down : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_Troop_Down";
    static constexpr int Teams = 3;

    Event<int> OnTeamChange;    // to this one, from 1
    Event<int> OnActivateTeam;  // which is to sail from now on

    void Initial() override;
    int PageIndex() const { return pageIndex_; }
    void SetPageIndex(int order);
    void SetActiveTeamIndex(int order);
    void UpdatePower(int power) { txt_Power->SetNumber_Animation(power, pageIndex_); }

private:
    void onChangeTeamEvent(const int& order, bool on);
    void onActivateTeamClickEvent();
    void showTeamParams();

    int pageIndex_ = 1, activeTeamIndex_ = 0;
    Ref<MonoUI_TxtNumber> txt_Power = child("txt_Power");
    Ref<Button> btn_Fight = child("btn_Fight");
    Ref<Text> txt_Fight = child("txt_Fight");
    Ref<Toggle> toggle_Teams[Teams + 1];
    Ref<Object> img_IsFights[Teams + 1];
};

}  // namespace pelagor
