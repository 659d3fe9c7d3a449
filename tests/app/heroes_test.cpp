// How somebody becomes better, on the pages of a hero, a trick and a tower.
#include "base/numbers.h"
#include "config/all_tables.h"
#include "config/heroes/roles.h"
#include "config/trade/goods.h"
#include "data/common_goods.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "net/records_property.h"
#include "screens/team/team_form.h"
#include "servers/things.h"
#include "tests/app/shown_scene.h"
#include "tests/requests/scripted_sender.h"
#include "ui/items/new_faces.h"
#include "ui/items/payable.h"
#include "ui/parts/drop_down.h"

namespace pelagor {

namespace {

// These are ids of things the player owns, which GetRole and GetSkill look up. The seven-digit
// numbers further down, such as 3010003, are type codes that name a kind, so the two can't be
// exchanged.
constexpr int Pip = 101, WetFloor = 301, Soup = 303, Beam = 311, Lighthouse = 201;  // whom and what a new player has
constexpr int Mop = 15050041, Rope = 15040032, Shells = 14010007;

// The player exists twice here: player.judged() is how the servers see him, and Data() is what the
// game believes. A test starts on the troop screen at level 10 with its presents, presses buttons
// by name, lets time run so that answers and animations arrive, and then compares Data(), the
// texts and the pictures. Some tests change one side alone, and then the game and the servers
// disagree.
struct Heroes : ShownScene {
    explicit Heroes(const Things& presents = {{ExpItemCode, 200}, {Mop, 10}, {Rope, 40}, {Shells, 5000}}) {
        Player& own = player.judged();
        PGGlobal.PlayerLevel = own.Info.lv = 10;
        // gain credits the judged player, and the entities it returns bring Data() up to date, so
        // what is paid later exists on both sides.
        Data().UpdateEntities(gain(own, player.line.world, presents).Entities);
        // The scene is entered last because it opens with the level and goods of that moment.
        // WaitForWhatIsStillClosed has to enter it anew after lowering the level.
        enter(MakeScene(ENUM_UIScene::TroopConfig));
        play(1);
    }
    template <class Screen> Screen& screen() { return *stage().allOfKind<Screen>().at(0); }
    void press(const char* name) {
        touch(name);
        // A second press after 0.1 s can be ignored, as PayNoPriceThatNobodyHasRead shows. After
        // 0.4 s it counts, so presses in a row add up.
        play(0.4f);
    }
    void page(const char* toggle) {
        touch(toggle);
        play(1);
    }
    void look(const char* name) { lookAt(name, "img_MenuBg"); }
    static Data_Role& pip() { return *Data().PlayerSoldiers.GetRole(Pip); }
    static int levelOf(int skill) { return Data().PlayerSkills.GetSkill(skill)->Record_CurrentLevel(); }
    static int has(int code) { return Data_CommonGoods::GetPlayerCount(code); }
    // Tells the game alone that no shells are left, while the judged player keeps his. The stack
    // is looked up for its id, so the player must have one when this is called.
    static void spendAllShells() {
        Data().UpdatePropertyQuantities({{Data().GetPlayerStuffByCode(Shells)->ID, codeText(Shells), 0}});
    }
};

}  // namespace

TEST_F(Heroes, APageFadesBeforeTheCameraLeavesIt) {
    auto shown = [] { return stage().findAnywhere("monoui_Center")->get<CanvasGroup>()->alpha; };
    touch("toggle_Skill");
    // touch is used instead of press, whose 0.4 s would run past the moment when the old page has
    // almost vanished.
    play(0.15f);
    EXPECT_LT(shown(), 0.2f);
    play(1);
    EXPECT_EQ(shown(), 1);
}

// ---- what the player asks for comes true ----

TEST_F(Heroes, GainLevelsForStories) {
    int stories = has(ExpItemCode);
    press("btn_Add");
    EXPECT_EQ(read("txt_Quantity"), "2");
    // The cost has to be read before the upgrade, because it depends on the hero's present level.
    // One press on btn_Add makes the quantity 2, so Pip goes from level 1 to 3.
    auto cost = LevelCostOf(pip(), 2);

    press("btn_UpgradeLevel");
    look("level_question");
    press("ui_DialogWindow_Button_Confirm");
    EXPECT_EQ(pip().RecordCurrentLevel(), 3);
    EXPECT_EQ(has(ExpItemCode), stories - cost.ItemCount);
    look("level_up");
    // The brackets are the markup around the number, so a 3 in some other text doesn't match.
    EXPECT_TRUE(sees(">3/<"));
    play(2);
    EXPECT_FALSE(stage().allOfKind<Armature>().size());  // the joy is over
}

TEST_F(Heroes, RiseToTheNextStarAsSomebodyNew) {
    press("btn_UpgradeStar");
    press("ui_DialogWindow_Button_Confirm");
    look("star_up");
    EXPECT_FALSE(Data().PlayerSoldiers.GetRole(Pip));
    // A risen hero is a new entity and the id Pip finds nobody any more, so he is taken from the
    // screen. His place in team 1 must have passed to the new entity.
    auto risen = screen<UIMenu_Troop_RoleInfo>().Data();
    EXPECT_EQ(risen->Phase(), 2);
    EXPECT_EQ(TeamsWith(*risen), std::vector{1});
    EXPECT_EQ(has(Mop), 0);
}

// The servers take out of the backpack whoever waits there, before the game hears of it.
TEST_F(Heroes, AreNewIfTheyJoinedBeforeTheSignIn) {
    constexpr int third = 3010003, pipWithTwoStars = 3020001;
    // The first count makes everybody present a known face. Without it there would be nothing to
    // compare the later counts with.
    NewFaces::CountCrew();  // on a device that sees them for the first time
    EXPECT_FALSE(NewFaces::IsNew(pip().Code()));

    Data().UpdateEntities(gain(player.judged(), player.line.world, {{third, 1}}).Entities);
    press("btn_UpgradeStar");
    press("ui_DialogWindow_Button_Confirm");
    // By now one hero has joined and Pip has got another code by rising. Only the first is news: a
    // known hero with one more star isn't a new face.
    NewFaces::CountCrew();
    EXPECT_TRUE(NewFaces::IsNew(third));
    EXPECT_FALSE(NewFaces::IsNew(pipWithTwoStars));

    NewFaces::LookAt(third);
    NewFaces::CountCrew();
    EXPECT_FALSE(NewFaces::IsNew(third));
}

TEST_F(Heroes, PractiseTalentsAndRefineTricks) {
    press("toggle_Talent");
    press("btn_Upgrade");
    look("talent_up");
    EXPECT_EQ(levelOf(WetFloor), 2);

    page("toggle_Skill");
    auto before = Data().PlayerSkills.GetSkill(Soup)->UIDesc();
    press("btn_Upgrade");
    look("trick_up");
    EXPECT_EQ(levelOf(Soup), 2);
    EXPECT_NE(Data().PlayerSkills.GetSkill(Soup)->UIDesc(), before);  // it does more in battle, too
    // A changed text is not enough. It must be the one that the type code 5010002 has at level 2.
    EXPECT_EQ(Data().PlayerSkills.GetSkill(Soup)->UIDesc(), SkillDescription(5010002, 2));
    page("toggle_Role");
    EXPECT_TRUE(stage().findAnywhere("btn_UpgradeLevel"));  // a hero's first page is open again
}

TEST_F(Heroes, FindTowersThatGrow) {
    page("toggle_Tower");
    look("tower");
    // Computed for level 2 while the tower is still at level 1, so the number on the page is
    // checked against one that the page didn't supply.
    int life = TowerLife(Data().PlayerBattletowers.GetRole(Lighthouse), 2);
    press("btn_UpgradeLevel_Tower");
    EXPECT_EQ(Data().PlayerBattletowers.GetRole(Lighthouse)->RecordCurrentLevel(), 2);
    EXPECT_EQ(read("txt_CurrentHp"), groupedText(life));

    press("btn_UpgradeSoulStone");
    press("btn_Upgrade");
    look("tower_tricks");
    EXPECT_EQ(levelOf(Beam), 2);
    press("btn_Close");
    // Either is enough for the window to count as closed: its root is inactive, or its background
    // can't be found.
    EXPECT_FALSE(screen<UIToolbar_BattleTowerInfo>().RootUI()->active() && stage().findAnywhere("img_LayoutBG"));

    EXPECT_TRUE(stage().findAnywhere("img_SoulStoneCanUpgrade"));
    // The shells go while another page is open, so the tower page has to work out its sign again
    // when it comes back.
    page("toggle_Role");
    spendAllShells();  // on heroes
    page("toggle_Tower");
    EXPECT_FALSE(stage().findAnywhere("img_SoulStoneCanUpgrade"));
}

TEST_F(Heroes, SeeAllThatATowersTrickCosts) {
    // The level is set in Data() alone, to reach a price made of two kinds of goods. Nothing is
    // bought here, so the servers needn't know.
    Data().PlayerSkills.GetSkill(Beam)->Attrs.Set(SkillAttr::CurrentLevel, 6);
    page("toggle_Tower");
    press("btn_UpgradeSoulStone");
    look("tower_price");
    auto isMissing = [&](const char* amount) {
        // An amount that the player can't pay is drawn in a colour without green, and that is how
        // the test tells it from one he can pay.
        return findUi<Text>(screen<UI_SoulStoneUpgrade>().object(), amount)->color->g == 0;
    };
    EXPECT_FALSE(isMissing("txt_NeedResourcesCount"));
    EXPECT_TRUE(isMissing("txt_SecondCount")) << "no lightning in a jar";
}

// Also on the page of somebody whom the filters hide by now.
TEST_F(Heroes, CostWhatTheyCostAfterAllHasBeenSpentElsewhere) {
    // The filter takes Pip out of the list while his page stays open. The page must still notice
    // that the shells for his star are gone.
    findUi<CustomUIDropdown>(stage().findAnywhere("Canvas"), "drop_Class")->OnDropdownSelectData(5);
    auto canRise = [] { return IsPayable(*stage().findAnywhere("btn_UpgradeStar")->get<Button>()); };
    EXPECT_TRUE(canRise());
    page("toggle_Tower");
    spendAllShells();
    page("toggle_Role");
    EXPECT_FALSE(canRise());
}

// A download may have brought one of two tables.
TEST_F(Heroes, HaveAPageForTowersWhoseNextLevelNobodyDescribed) {
    auto tower = Data().PlayerBattletowers.GetRole(Lighthouse);
    // At 98 of 99 the limit still allows one more level, so only the absent description can be
    // what disables the button. At 99 of 99 the test would prove nothing.
    tower->Attrs.Set(RoleAttr::CurrentLevel, 98);
    tower->Attrs.Set(RoleAttr::MaxLevel, 99);
    auto trick = Data().PlayerSkills.GetSkill(Beam);
    trick->Attrs.Set(SkillAttr::CurrentLevel, 98);
    trick->Attrs.Set(SkillAttr::BasicMaxLevel, 99);
    page("toggle_Tower");
    EXPECT_FALSE(stage().findAnywhere("btn_UpgradeLevel_Tower")->get<Button>()->interactable);
    press("btn_UpgradeSoulStone");
    EXPECT_TRUE(stage().findAnywhere("img_LayoutBG"));
}

// ---- what the player asks for can't be done ----

struct PoorHeroes : Heroes {
    // The empty braces replace the default presents, so this player gets none.
    PoorHeroes() : Heroes({}) {}
};

TEST_F(PoorHeroes, SayWhatIsMissingAndAskNobody) {
    struct {
        const char *page, *tab, *button, *words;
    } cases[] = {
        {"toggle_Role", "toggle_Ability", "btn_UpgradeStar", "next star"},
        {"toggle_Role", "toggle_Talent", "btn_Upgrade", "this talent"},
        {"toggle_Skill", "toggle_Skill", "btn_Upgrade", "this trick"},
    };

    // It records requests in place of the player's line. That asked is still empty at the end
    // proves that the game refuses by itself, before anything is sent.
    ScriptedSender server;
    for (auto& [toggle, tab, button, words] : cases) {
        page(toggle);
        press(tab);
        press(button);
        EXPECT_TRUE(sees(words)) << button;
        play(5);
    }

    page("toggle_Role");
    press("toggle_Ability");
    // Four presses raise the quantity from 1 to 5, so five levels are asked for at once.
    for (int i = 0; i < 4; ++i) press("btn_Add");
    press("btn_UpgradeLevel");
    EXPECT_TRUE(sees("Not enough campfire stories"));
    EXPECT_TRUE(server.asked.empty());
}

TEST_F(Heroes, RiseNoFurtherThanTheirCaptainLetsThem) {
    // Eight presses raise the quantity from 1 to 9. Pip at level 1 would then reach 10, the
    // player's own level, so one more press changes nothing but brings the message.
    for (int level = 1; level < 9; ++level) press("btn_Add");
    EXPECT_EQ(read("txt_Quantity"), "9");
    press("btn_Add");
    EXPECT_EQ(read("txt_Quantity"), "9");
    EXPECT_TRUE(sees("above level 10"));
}

TEST_F(Heroes, LearnOnceHoweverOftenTheyAreTold) {
    page("toggle_Skill");
    {
        ScriptedSender slow;
        press("btn_Upgrade");
        press("btn_Upgrade");
        ASSERT_EQ(slow.asked.size(), 1u);
        auto& asked = slow.asked[0];
        // The request is held until now and then judged by the same world that answers the
        // player's line, so the level rises on both sides.
        slow.answer(answer(player.line.world, asked.operation, {asked.args, player.line.clientId}));
        play(0.2f);
        EXPECT_EQ(levelOf(Soup), 2);
    }
    // slow is gone at the end of its block, so requests must be led back to the player's line
    // before the next press.
    RequestSender::Instance = &player.line;
    press("btn_Upgrade");  // nothing is in the way of the next one
    EXPECT_EQ(levelOf(Soup), 3);
}

TEST_F(Heroes, PayNoPriceThatNobodyHasRead) {
    page("toggle_Tower");
    auto level = [] { return Data().PlayerBattletowers.GetRole(Lighthouse)->RecordCurrentLevel(); };
    // The first touch buys level 2 and the button then shows the price of level 3. A second touch
    // 0.1 s later must not pay that price, but a press half a second later may.
    for (int i = 0; i < 2; ++i) {  // a double click
        touch("btn_UpgradeLevel_Tower");
        play(0.1f);
    }
    EXPECT_EQ(level(), 2);
    play(0.4f);
    press("btn_UpgradeLevel_Tower");
    EXPECT_EQ(level(), 3);
}

TEST_F(Heroes, StayAsTheyAreWhenNobodyAnswersOrTheServerSaysNo) {
    page("toggle_Skill");
    // Only the judged backpack is emptied. The game still believes it can pay, so it does ask, and
    // the refusal comes from the servers.
    player.judged().Backpack.clear();  // others have spent it all
    press("btn_Upgrade");
    play(1);
    look("trick_refused");
    EXPECT_EQ(levelOf(Soup), 1);
    press("ui_DialogWindow_Button_Confirm");

    ScriptedSender silent;
    press("btn_Upgrade");
    ASSERT_EQ(silent.asked.size(), 1u);
    play(16);
    EXPECT_TRUE(sees("has not answered for a while"));
    EXPECT_EQ(levelOf(Soup), 1);
}

// ---- who can't rise ----

TEST_F(Heroes, HavePagesForAllThatTheyAre) {
    press("toogle_Ability");
    look("role_numbers");
    EXPECT_TRUE(sees("Fighter. Deckhand."));
    press("toggle_Talent");
    look("role_talents");
    press("toggle_Attack");
    look("role_strikes");
    press("toggle_Ability");

    auto& info = screen<UIMenu_Troop_RoleInfo>();
    info.SetData(Data().Tables.BasicSoldiers.GetRole(3010006));
    look("role_unowned");
    EXPECT_TRUE(sees("or send her lost glove"));
    EXPECT_FALSE(stage().findAnywhere("btn_UpgradeStar")->get<Button>()->interactable);
    info.SetData(Data().Tables.BasicSoldiers.GetRole(3010011));
    look("role_long_name");
    auto best = Data().Tables.BasicSoldiers.GetRole(3040005);
    // With an id and level 40, a role from the table poses as an owned hero. He has no star button
    // at all, whereas the unowned one has a button that can't be pressed.
    best->ID = 999;
    best->Attrs.Set(RoleAttr::CurrentLevel, 40);
    info.SetData(best);
    look("role_best");
    EXPECT_FALSE(stage().findAnywhere("btn_UpgradeStar"));

    page("toggle_Skill");
    screen<UIMenu_Troop_SkillView>().SelectFocusByUIID(0);
    look("trick_unowned");
    page("toggle_Tower");
    screen<UIToolbar_BattleTowerCardList>().SetFocus(1);
    play(1);
    look("tower_unowned");
    EXPECT_FALSE(stage().findAnywhere("btn_UpgradeLevel_Tower"));
}

TEST_F(Heroes, HaveAPageForStrikesThatNobodyDescribed) {
    // The text is split by double bars, and its last part is empty here. The name of the strike
    // must still appear, without a description left over from before.
    for (auto& strike : AttacksOf(pip()))
        strike.Skill->Attrs.Set(SkillAttr::UIDesc, "20%||4 s||When striking||Whoever is struck||");
    press("toggle_Attack");
    touch("toggle_Team_2");  // all is shown anew
    touch("toggle_Team_1");
    EXPECT_TRUE(sees("Shove"));
    EXPECT_FALSE(sees("pushed back"));
}

TEST_F(Heroes, WaitForWhatIsStillClosed) {
    PGGlobal.PlayerLevel = 1;
    // The scene was opened at level 10. It has to end and be entered again before the lock for
    // level 2 can appear at level 1.
    state->StateEnd();
    enter(MakeScene(ENUM_UIScene::TroopConfig));
    play(1);
    press("btn_UpgradeStar_Lock");
    EXPECT_TRUE(sees("Opens at level 2"));
    look("role_locked");
}

}  // namespace pelagor
