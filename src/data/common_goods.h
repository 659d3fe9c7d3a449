// What the player holds of a thing, whatever kind it is: screens show it beside prices, rewards and finds.
#pragma once

namespace pelagor {

struct Data_CommonGoods {
    static int GetPlayerCount(int code);              // skills, soldiers and towers are there once or not at all
    static bool CheckSkillCodeOwn(int skillCode);     // also true while the skills load, so that none is offered twice
    static bool CheckRoleCodeOwn(int roleCode);       // the soldier, in any of its phases
    static bool CheckRoleCodeVisualOwn(int visualCode);  // in this phase, or in a later one
};

}  // namespace pelagor
