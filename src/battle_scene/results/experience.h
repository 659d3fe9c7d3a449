// How the player and the soldiers grow before the player's eyes.
#pragma once
#include "battle_scene/battle_info.h"
#include "battle_scene/results/pace.h"
#include "ui/user_interface.h"

namespace pelagor {

// A level, and how far the next one is.
struct ShownLevel {
    Ref<Text> Level, Percent;
    Ref<Image> Bar;

    void Show(const BattleGameInfo::Growth::Level& level) const;
    Routine Grow(BattleGameInfo::Growth growth, const Pace& pace, float duration) const;
};

// A soldier of the team, by his picture. His level hides behind it until he has gained something.
class UI_Battle_Victory_Chacter : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Battle_Victory_Chacter";
    void SetData(const std::string& picture, const BattleGameInfo::Growth& growth);
    Routine Appear(const Pace& pace);

private:
    Routine levelUp(const Pace& pace);

    BattleGameInfo::Growth growth_;
    Ref<Object> obj_ChacterExp = child("obj_ChacterExp");
    Ref<Image> img_Chacter = child("img_Chacter"), img_ExpUpIcon = child("img_ExpUpIcon");
    ShownLevel level_{child("txt_ChacterLevel"), child("txt_ChacterExpPercent"), child("img_ChacterExpBar")};
};

}  // namespace pelagor
