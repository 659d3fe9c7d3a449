// What the game is about, as a player has it: fight, gain, grow, fight on. All of it in the whole game, with a finger.
#include "app/battle_manager.h"
#include "base/files.h"
#include "battle_scene/controls/role_cards.h"
#include "data/common_goods.h"
#include "data/player_roles.h"
#include "data/waiting_hero.h"
#include "engine/driver/driver.h"
#include "engine/screens/canvases.h"
#include "screens/team/card_cell.h"
#include "screens/team/team_bench.h"
#include "tests/app/played_game.h"
#include "tests/engine/finger.h"
#include "ui/player/player_power.h"

using namespace pelagor;

namespace {

using namespace std::string_literals;

// Plays one long session of the whole game and checks that each part feeds the next: stages are
// won, their rewards unpacked, the team grows, and the fight goes on with it. The game is driven
// in two ways, by script text handed to act and by touches sent straight to the stage. A stage is
// opened, fought, unpacked and checked in win, which starts and ends on the map. The steps share
// one player's data and one screen, so each needs what the step before it has left.
constexpr int mops = 15050041, Pip = 3010001, risenPip = 3020001, Tom = 3010003;

struct Loop : PlayedGame {
    // A faded-out element doesn't count, and the whole name must match, so a copy has to be asked
    // for with its "(copy)" ending.
    static bool shows(std::string_view name) {
        auto isIt = [&](auto& element) { return element.alpha > 0 && element.object->name() == name; };
        return std::ranges::any_of(elementsOnScreen(), isIt);
    }
    // Each call overwrites the same script file. A failure throws, as a fatal assertion in a
    // helper would leave only the helper and let the test go on from the wrong screen.
    void act(const std::string& lines) {  // in the language of scripts
        auto script = folder + "/lines.play";
        writeFile(script, lines);
        if (!drive(script, nullptr)) throw std::runtime_error("couldn't go on");
    }

    void signIn() { act("size 1280x720"s + toTheIsland + "wait 3\npicture loop_island"); }

    // Sends whoever is ready, and fires when it can.
    void fight() {
        act("until uiForm_Battle\nuntil no txt_Countdown");
        auto& battle = *BattleGameManager::Instance->GameInfo().Battle;
        // Ten frames of 1/20 second put half a second between presses. The three cards take turns,
        // and the skill is tried on presses 0, 10, 20, so every five seconds. Cards are looked up
        // anew each time, after the frames have run.
        for (std::size_t press = 0; battle.IsFighting(); ++press) {
            auto cards = allBelow<UI_RoleCard_Battle>(stage().findAnywhere("uiForm_Battle(copy)"));
            tap(*cards[press % 3]->object());
            if (press % 10 == 0) tap(*stage().findAnywhere("ui_BattletowerSkill"));
            for (int frame = 0; frame < 10; ++frame) playOn(1 / 20.0f);
        }
        EXPECT_TRUE(battle.IsVictory());
        EXPECT_TRUE(until([] { return shows("btn_ConfirmationReward"); }));
    }
    void unpack() {  // and looks at whom or what it has brought
        act("press btn_ConfirmationReward\nwait 1");
        // Ends as soon as btn_Return shows, or after 100 looks at least half a second apart.
        for (int looks = 0; looks < 100 && !shows("btn_Return"); ++looks) {
            for (auto news : {"uiMenu_ReceiveReward_Role", "uiMenu_ReceiveReward_Skill"})
                if (shows(news + "(copy)"s)) act("wait 2\npicture loop_"s + news + "\npress " + news);
            act("wait 0.5");
        }
    }
    static Vec2 middleOf(const Object& element) { return toWorld(element, ownRect(element).center()).xy(); }
    void intoTheTeam(int code, int place) {
        auto cards = allBelow<UI_Troop_Select>(stage().findAnywhere("Canvas"));
        auto card = std::ranges::find(cards, code, [](auto& cell) { return cell->Data().Code; });
        ASSERT_NE(card, cards.end());
        Vec2 from = middleOf(*(*card)->object());
        auto bench = getBelow<UIToolbar_TeamBench>(stage().findAnywhere("Canvas"));
        Vec2 to = middleOf(*bench->Card(CardKind::Role, place)->object()) + Vec2{-20, 0};
        // The finger first moves 20 units along y, then reaches the bench in one move and lifts at
        // that same point. Each phase gets a step of its own, so the game sees them one after
        // another.
        std::pair<Touch::Phase, Vec2> way[] = {
            {Touch::Began, from}, {Touch::Moved, from + Vec2{0, -20}}, {Touch::Moved, to}, {Touch::Ended, to}};
        for (auto [phase, at] : way) {
            stage().input.touch(1, phase, at);
            stage().step(0.05f);
        }
    }
    void win(int number) {
        auto place = "Stage_1_" + std::to_string(number);
        act("wait 1\npress " + place + "\nuntil btn_Confirm\nwait 0.5\npress btn_Confirm");
        fight();
        unpack();
        act("wait 1\npicture loop_victory_" + std::to_string(number) + "\npress btn_Return\nuntil btn_Star\nwait 2");
        EXPECT_EQ(Data().GetWorldMapStageStatus(1, 1, number), ENUM_WorldMap_StageStatus::Pass);
    }
};

}  // namespace

TEST_F(Loop, FightGainGrowAndFightOn) {
    play("", true);
    signIn();
    int gems = Data().PlayerGem(), shells = Data().PlayerShellCoin();
    int power = Data_PlayerPowerInfo::GetCombatPower().Power();

    act("press Ship\nuntil \"Drizzle Banks\"\nwait 1\npicture loop_map");
    for (int number : {1, 2, 3}) win(number);
    act("back\nuntil ui_Home_MenuItem_Mail\nwait 1\npicture loop_somebody_new");

    act("press Camp\nuntil btn_UpgradeLevel\nwait 1");  // Tom Anchor has come
    intoTheTeam(Tom, 2);
    EXPECT_TRUE(until([] { return !WaitingHero(); }));
    // Kept from before the upgrade, so the check asks for any rise and doesn't depend on the level
    // Pip has by now.
    int level = Data().PlayerSoldiers.GetByCode(Pip)->RecordCurrentLevel();
    act("press btn_UpgradeLevel\nuntil ui_DialogWindow_Button_Confirm\nwait 0.5\npress ui_DialogWindow_Button_Confirm");
    EXPECT_TRUE(until([=] { return Data().PlayerSoldiers.GetByCode(Pip)->RecordCurrentLevel() > level; }));
    act("picture loop_team\nwait 3\nback\nuntil ui_Home_MenuItem_Mail\nwait 1\npress Ship\nuntil btn_Star\nwait 1");

    win(4);
    act("press btn_Star\nuntil btn_Receive\nwait 0.5\npicture loop_stars\npress \"Take\"");
    EXPECT_TRUE(until([] { return Data_CommonGoods::GetPlayerCount(mops) == 10; }));
    act("wait 3\npress btn_Close\nwait 1\nback\nuntil ui_Home_MenuItem_Mail\nwait 1");

    act("press Camp\nuntil btn_UpgradeStar\nwait 1");
    act("press btn_UpgradeStar\nuntil ui_DialogWindow_Button_Confirm\nwait 0.5\npress ui_DialogWindow_Button_Confirm");
    // A risen Pip is found under another code, so the old one can't be used here.
    EXPECT_TRUE(until([] { return bool(Data().PlayerSoldiers.GetByCode(risenPip)); }));
    act("wait 0.3\npicture loop_star\nwait 3\nback\nuntil ui_Home_MenuItem_Mail\nwait 1\npicture loop_more");

    EXPECT_GT(Data().PlayerGem(), gems);
    // Shells are spent as well as won, so the balance may fall a little: from 1000, ending with
    // 801 passes and 800 doesn't.
    EXPECT_GT(Data().PlayerShellCoin(), shells - 200);  // the price of the star
    EXPECT_GT(Data_PlayerPowerInfo::GetCombatPower().Power(), power);
}
