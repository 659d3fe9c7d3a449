// How somebody becomes better, on the pages of a hero, a trick and a tower.
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "screens/team/team_form.h"
#include "tests/app/shown_scene.h"

namespace pelagor {

namespace {

struct Heroes : ShownScene {
    Heroes() {
        PGGlobal.PlayerLevel = 8;
        enter(SceneState_TroopConfigUI());
        play(1);
    }
    template <class Screen> Screen& screen() { return *stage().allOfKind<Screen>().at(0); }
    void press(const char* name) {
        pelagor::press(stage().findAnywhere(name));
        play(0.4f);
    }
};

}  // namespace

TEST_F(Heroes, HavePagesForAllThatTheyAre) {
    auto& info = screen<UIMenu_Troop_RoleInfo>();
    info.SetData(data().PlayerSoldiers.GetRole(101));
    lookAt("role_growing", "img_MenuBg");
    press("toogle_Ability");
    lookAt("role_numbers", "img_MenuBg");
    press("toggle_Talent");
    lookAt("role_talents", "img_MenuBg");
    press("toggle_Attack");
    lookAt("role_strikes", "img_MenuBg");
    press("toggle_Skill");
    play(1);
    screen<UIMenu_Troop_SkillInfo>().SetData(data().PlayerSkills.GetSkill(303));
    lookAt("trick", "img_MenuBg");
    press("toggle_Tower");
    play(1);
    lookAt("tower", "img_MenuBg");
    press("btn_UpgradeSoulStone");
    lookAt("tower_tricks", "img_MenuBg");
}

}  // namespace pelagor
