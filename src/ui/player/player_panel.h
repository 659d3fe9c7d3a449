// Who the player is: level, name, experience, action points and power.
#pragma once
#include "base/numbers.h"
#include "ui/player/player_power.h"
#include "ui/user_interface.h"

#include <optional>
#include <string>

namespace pelagor {

// Shows the player's level, name, experience, action points and power through setters that write
// straight into the controls. Nothing is fetched here, so whoever owns the panel has to call them
// again after a change. The total power and its parts arrive by separate setters and aren't
// compared, so both should be set from the same DetailPower.
class UIMenu_UserCommonInfo : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_UserCommonInfo";
    // Raised by the button that Initial looks up; what happens then is up to the subscriber.
    Event<> OnAddActionClick;

    void Initial() override;
    void SetLevel(int level) { txt_Level->text = numberText(level); }
    void SetUserName(const std::string& name) { txt_UserName->text = name; }
    void SetPlayerPower(int power) { txt_PlayerPower->text = groupedText(power); }
    void SetDetailPower(const Data_PlayerPowerInfo::DetailPower& detailPower) {  // told while the sign is held
        detailPower_ = detailPower;
    }
    void SetExpPercent(float part);
    void SetAction(int now, int max);

private:
    void explainPower();

    Ref<Text> txt_Level = child("txt_Level");
    Ref<Text> txt_UserName = child("txt_UserName");
    Ref<Text> txt_ExpPercentNum = child("txt_ExpPercentNum");
    Ref<Text> txt_PlayerPower = child("txt_PlayerPower");
    Ref<Text> txt_Action = child("txt_Action");
    Ref<Image> img_ExpLineBar = child("img_ExpLineBar");
    Ref<Image> img_ActionLineBar = child("img_ActionLineBar");
    Ref<Object> img_PlayerPower = child("img_PlayerPower");
    // Empty until SetDetailPower is called, which is how explainPower knows whether it has parts
    // to tell.
    std::optional<Data_PlayerPowerInfo::DetailPower> detailPower_;
};

}  // namespace pelagor
