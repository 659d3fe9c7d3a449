// The player's teams, as a player sets them up.
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_teams.h"
#include "screens/team/card_cell.h"
#include "screens/team/team_lessons.h"
#include "tests/app/full_camp.h"
#include "tests/app/shown_battle.h"
#include "tests/engine/frame_time.h"
#include "ui/root_canvas.h"

namespace pelagor {

namespace {

// These are IDs, as teams store them, and not codes of the tables, which lessons ask for. Pip and
// Nell are heroes, Soup is a trick.
constexpr int Pip = 101, Nell = 102, Soup = 303;  // whom a new player has

struct Team : ShownBattle {
    Team() {
        PGGlobal.PlayerLevel = 8;
        ShownScene::enter(MakeScene(ENUM_UIScene::TroopConfig));
        play(1);
    }

    Vec2 card(int id) {  // in the list
        for (auto& cell : allBelow<UI_Troop_Select>(stage().findAnywhere("Canvas")))
            if (cell->Data().ID == id) return middleOf(*cell->object());
        ADD_FAILURE() << id << " is not in the list";
        return {};
    }
    Vec2 place(int index, CardKind kind = CardKind::Role) {
        auto card = getBelow<UIToolbar_TeamBench>(stage().findAnywhere("Canvas"))->Card(kind, index);
        return middleOf(*card->object()) + Vec2{-20, 0};  // where the front card is
    }
    void drag(Vec2 from, Vec2 to) {
        touch(Touch::Began, from);
        // The first move decides what the finger does: downwards it lifts the card out, sideways
        // it pushes the whole list along.
        touch(Touch::Moved, from + Vec2{0, -20});
        touch(Touch::Moved, to);
        touch(Touch::Ended, to);
        play(0.2f);
    }
    void open(std::string_view name) {
        press(stage().findAnywhere(name));
        play(1);
    }
    // The digits of the framed places stand side by side: "13" means places 1 and 3, and an empty
    // string that no place is framed.
    static std::string lit() {  // the places that are framed
        std::string places;
        for (auto& card : allBelow<UI_TeamCard>(stage().findAnywhere("Canvas")))
            if (findChild(card->object(), "img_Focus")) places += std::to_string(card->Index);
        return places;
    }
    // Orders count from 1, assemblies from 0. Each taken place gives index:hero+trick and a space,
    // so "0:101+303 1:102+0 " is Pip with Soup at place 0 and Nell without a trick at place 1.
    // "none" says that no such team is stored, while a stored team with nobody in it gives an
    // empty string.
    static std::string stored(int order) {  // as the data center has it: hero and trick of each place
        std::string all;
        auto team = Data().PlayerTeams.GetAssembly(order - 1);
        if (!team) return "none";
        for (auto& card : team->GetFightCardList()) {
            auto skill = card.AppliedCommonSkill();
            int hero = card.AppliedRoleID(), trick = skill ? skill->ID : 0;
            if (hero <= 0 && !skill) continue;
            all += std::to_string(card.CellIndex) + ":" + std::to_string(hero) + "+" + std::to_string(trick) + " ";
        }
        return all;
    }
};

}  // namespace

TEST_F(Team, ANewTeamIsGatheredAndSails) {
    lookAt("team", "img_MenuBg");
    EXPECT_EQ(stored(1), "0:101+303 1:102+0 ");
    press(stage().findAnywhere("toggle_Team_2"));
    play(0.5f);
    EXPECT_EQ(stored(2), "none");

    press(stage().findAnywhere("btn_Fight"));  // nobody is in it
    play(0.2f);
    // Opening the second tab doesn't make that team the active one, and neither does a fight that
    // can't start.
    EXPECT_EQ(Data().PlayerTeams.ActiveTeamOrder(), 1);
    play(3);

    touch(Touch::Began, card(Nell));
    touch(Touch::Moved, card(Nell) + Vec2{0, -20});
    touch(Touch::Moved, place(3));
    lookAt("team-drag", "img_MenuBg");
    touch(Touch::Ended, place(3));
    play(0.5f);
    // She was put on place 3 but is stored at 0: heroes close up to the front.
    EXPECT_EQ(stored(2), "0:102+0 ");
    press(stage().findAnywhere("btn_Fight"));
    play(0.5f);
    EXPECT_EQ(Data().PlayerTeams.ActiveTeamOrder(), 2);
    play(3);
    lookAt("team-ready", "img_MenuBg");

    // enter() replaces the state without ending it, so the old scene is ended by hand first. The
    // enter() that follows is the one for battles and opens stage 1-1-1.
    state->StateEnd();
    enter();
    auto& cards = info().Battle->Camp(0).Deck.FightCards();
    EXPECT_EQ(std::ranges::count_if(cards, [](auto& card) { return bool(card->AppliedRole()); }), 1);
    EXPECT_EQ(cards.front()->AppliedRole()->ID, Nell);
}

TEST_F(Team, CardsChangePlacesAndLeave) {
    drag(place(1), place(0));
    EXPECT_EQ(stored(1), "0:102+0 1:101+303 ");
    drag(place(1), place(1) + Vec2{12, 5});  // onto itself

    touch(Touch::Began, place(1));
    touch(Touch::Moved, place(1) + Vec2{0, -20});
    touch(Touch::Moved, place(3));
    EXPECT_EQ(lit(), "13");                  // where the card comes from, and where it would go
    touch(Touch::Moved, {900, 500});
    EXPECT_EQ(lit(), "1");
    touch(Touch::Moved, place(1));
    touch(Touch::Ended, place(1));
    EXPECT_EQ(lit(), "");

    drag(place(1), place(4));                // the heroes move up
    // Neither the drop onto itself nor the card brought back to its place has changed the order,
    // and place 4 leaves no gap: the hero put there is back at 1.
    EXPECT_EQ(stored(1), "0:102+0 1:101+303 ");
    drag(card(Pip), place(0));               // who is there already moves
    EXPECT_EQ(stored(1), "0:101+303 1:102+0 ");

    open("toggle_Skill");
    lookAt("tricks", "img_MenuBg");
    // There is one Soup, so giving it to Nell takes it from Pip.
    drag(card(Soup), place(1, CardKind::Skill));
    EXPECT_EQ(stored(1), "0:101+0 1:102+303 ");
    drag(place(1, CardKind::Skill), {900, 500});  // away from the bench
    EXPECT_EQ(stored(1), "0:101+0 1:102+0 ");
    drag(card(Soup), place(3, CardKind::Skill));  // nobody is there to take it
    EXPECT_EQ(stored(1), "0:101+0 1:102+0 ");
    drag(card(Soup), place(0, CardKind::Skill));

    open("toggle_Role");
    drag(place(0), {900, 500});              // with his trick
    EXPECT_EQ(stored(1), "0:102+0 ");
}

TEST_F(Team, ACardIsHeardWhereItIsPutDown) {
    // The cases run one after another on the same bench: from the second on, Nell already stands
    // at place 0. Only a card that lands somewhere new is heard.
    struct {
        Vec2 from, to;
        bool isHeard;
    } const cases[] = {
        {card(Nell), place(0), true},
        {card(Nell), {900, 500}, false},
        {place(0), place(0) + Vec2{12, 5}, false}};
    for (auto& [from, to, isHeard] : cases) {
        drag(from, to);
        EXPECT_EQ(hears("card_drop"), isHeard) << to.x;
        play(1);
    }
}

TEST_F(Team, AnEmptyPlaceShinesForAMomentOnly) {
    for (auto phase : {Touch::Began, Touch::Ended}) touch(phase, place(3));
    EXPECT_EQ(lit(), "3");
    auto bench = stage().findAnywhere("obj_Troop_Down");
    for (bool isThere : {false, true}) bench->setOn(isThere);  // a look at the towers
    EXPECT_EQ(lit(), "");
}

TEST_F(Team, WhatTheServerRefusesIsTakenBack) {
    // Only the servers forget their heroes, so the game asks for a change that they refuse.
    // Afterwards both the data and the card on the bench must be as before.
    player.judged().Soldiers.clear();  // it knows nobody any more
    drag(place(1), place(0));
    EXPECT_EQ(stored(1), "0:101+303 1:102+0 ");
    EXPECT_EQ(getBelow<UIToolbar_TeamBench>(stage().findAnywhere("Canvas"))->Card(CardKind::Role, 0)->Data().ID, Pip);
}

TEST_F(Team, ADragIsNeverStuck) {
    // A drag that is over leaves neither the carried copy of the card nor the blocker behind.
    auto isFree = [&] {
        play(0.1f);
        EXPECT_FALSE(stage().findAnywhere("ui_Troop_RoleBase(copy)"));
        EXPECT_FALSE(stage().findAnywhere("obj_Blocker"));
    };
    // Leaves the finger down over place 0 with the card in the air; whoever calls it disturbs the
    // drag from there.
    auto pull = [&] {
        touch(Touch::Began, card(Nell));
        touch(Touch::Moved, card(Nell) + Vec2{0, -20});
        touch(Touch::Moved, place(0));
        EXPECT_TRUE(stage().findAnywhere("ui_Troop_RoleBase(copy)"));
    };
    pull();
    theStage.setFocus(false);  // somebody calls
    isFree();
    theStage.setFocus(true);
    touch(Touch::Ended, place(0));
    EXPECT_EQ(stored(1), "0:101+303 1:102+0 ");

    auto form = getBelow<UIForm_TeamConfig>(stage().findAnywhere("Canvas"));
    pull();
    // Fresh data alone doesn't end a drag: the card still lands when the finger is lifted, and
    // Nell goes to the front.
    form->RefreshTeam();  // an answer came
    touch(Touch::Ended, place(0));
    isFree();
    EXPECT_EQ(stored(1), "0:102+0 1:101+303 ");

    pull();
    auto list = getBelow<UIMenu_Troop_RoleView>(form->object());
    // Without her cell in the list the drag is over, and lifting the finger over place 1 changes
    // nothing.
    list->SetData({Data().PlayerSoldiers.GetRole(Pip)}, 1);  // she isn't in it any more
    isFree();
    touch(Touch::Ended, place(1));
    EXPECT_EQ(stored(1), "0:102+0 1:101+303 ");

    form->RefreshTeam();
    pull();
    stage().destroy(form->object());
    isFree();
}

TEST_F(Team, LessonsLetOnlyOneCardBeMoved) {
    auto lessons = getBelow<IUI_TeachingHandler_Troop>(stage().findAnywhere("Canvas"));
    int nell = Data().PlayerSoldiers.GetRole(Nell)->Code();
    // Lessons know heroes by code, while card() and the teams go by ID.
    lessons->SetRoleCanDrag(nell);
    lessons->SetRoleCanPut(0);
    lessons->CloseStaticDrag(false);
    drag(card(Pip), place(1));
    drag(card(Nell), place(1));
    EXPECT_EQ(stored(1), "0:101+303 1:102+0 ");
    drag(card(Nell), middleOf(*lessons->GetRolePut(0)) + Vec2{-20, 0});
    EXPECT_EQ(stored(1), "0:102+0 1:101+303 ");
    EXPECT_EQ(lessons->FindSolider(nell)->get<UI_Troop_Select>()->Data().ID, Nell);
}

// The page of who has just been taught stays true, also when the filters hide him. No lesson points at anybody else
// instead.
TEST_F(Team, WhoIsFilteredOutStillLearns) {
    // Team() set level 8 in the game only; the servers go by their own number when they judge the
    // upgrade.
    player.judged().Info.lv = 8;
    auto list = getBelow<UIMenu_Troop_RoleView>(stage().findAnywhere("Canvas"));
    findUi<CustomUIDropdown>(list->object(), "drop_Class")->OnDropdownSelectData(5);
    // Pip's page is still open though his cell is gone: nothing is selected in the list, and
    // lessons find no cell for him.
    EXPECT_FALSE(list->SelectCell());
    EXPECT_FALSE(getBelow<IUI_TeachingHandler_Troop>(stage().findAnywhere("Canvas"))->FindSolider(3010001));
    open("btn_UpgradeLevel");
    open("ui_DialogWindow_Button_Confirm");
    EXPECT_EQ(Data().PlayerSoldiers.GetRole(Pip)->RecordCurrentLevel(), 2);
    EXPECT_TRUE(sees(">2/<"));
}

TEST_F(ShownScene, ATeamWithoutATabLeavesTheFirstOneOpen) {
    // Index 3 holds the team of order 4, with Nell at place 0 and -1 for no trick. It must be
    // there before the scene opens, which the constructor of Team would already have done.
    Data().PlayerTeams.UpdateAssembly(3, {.Id = 4, .Order = 4, .Sets = {{0, Nell, -1}}});
    Data().PlayerTeams.SetActiveTeam(4);
    enter(MakeScene(ENUM_UIScene::TroopConfig));
    play(1);
    EXPECT_EQ(getBelow<UIToolbar_TeamBench>(stage().findAnywhere("Canvas"))->Card(CardKind::Role, 0)->Data().ID, Pip);
}

TEST_F(ShownScene, ACampWithoutHeroesHasNoPagesForThem) {
    for (int id : {Pip, Nell}) Data().PlayerSoldiers.Remove(id);
    Data().PlayerTeams.UpdateAssembly(0, {.Id = 1, .Order = 1});
    enter(MakeScene(ENUM_UIScene::TroopConfig));
    play(1);
    EXPECT_FALSE(stage().findAnywhere("btn_Add"));
    lookAt("team-nobody", "img_MenuBg");
}

TEST_F(Team, HasAPageForTowers) {
    open("btn_Push");
    takePicture().save("pictures/team-bar.png");  // the bar covers the tabs
    open("btn_Push");
    open("toggle_Tower");
    EXPECT_FALSE(stage().findAnywhere("obj_Troop_Down")->active());
    open("toggle_Skill");
    EXPECT_TRUE(stage().findAnywhere("obj_Troop_Down")->active());
}

TEST_F(ShownScene, APageThatOpensLaterSaysWhen) {
    PGGlobal.PlayerLevel = 1;
    enter(MakeScene(ENUM_UIScene::TroopConfig));
    play(1);
    touch("toggle_Tower");
    EXPECT_TRUE(stage().findAnywhere("obj_Troop_Down")->active());
    auto texts = allBelow<Text>(RootCanvas());
    EXPECT_TRUE(std::ranges::any_of(texts, [](auto& text) { return text->text == "Opens at level 2"; }));
}

// All that a frame does but for drawing is counted; see frames_test.cpp for that.
TEST_F(ShownScene, AFullCampTakesNoFrameLonger) {
    fillCamp();
    double longest = 0;
    auto frames = [&](int count) {
        // Each frame is timed alone and the slowest one counts, so a single hitch can't hide in an
        // average.
        for (int i = 0; i < count; ++i) longest = std::max(longest, timeOf([&] { play(0.03f); }));
    };
    // This is enter() written out, because enter() would play 0.1 seconds that nobody measures.
    ASSERT_TRUE(open("TroopConfigUI"));
    state = MakeScene(ENUM_UIScene::TroopConfig);
    state->StateBegin();
    frames(30);
    for (auto tab : {"toggle_Skill", "toggle_Role", "toggle_Team_2"}) {
        press(stage().findAnywhere(tab));
        frames(30);
    }
    auto list = getBelow<RecyclingList>(stage().findAnywhere("Canvas"));
    EXPECT_EQ(list->total(), 202);
    list->scrollTo(150, 4000);
    frames(60);
    EXPECT_LT(longest, smoothFrame);

    Vec2 middle = middleOf(*list->object());  // a card there is pulled down, but pushed aside with all the others
    float before = list->position().x;
    touch(Touch::Began, middle);
    // Ten times as far aside as down, so the list scrolls and no card is lifted, unlike in drag().
    touch(Touch::Moved, middle + Vec2{-20, -2});
    touch(Touch::Moved, middle + Vec2{-150, -10});
    touch(Touch::Ended, middle + Vec2{-150, -10});
    play(1);
    EXPECT_GT(list->position().x, before);
    lookAt("team-full", "img_MenuBg");

    auto filter = findUi<CustomUIDropdown>(stage().findAnywhere("Canvas"), "drop_Class");
    filter->OnDropdownSelectData(5);  // only a few are left
    play(1);
    // The list had been scrolled far along. With few cards left it must return to its start, or
    // they would lie out of sight.
    EXPECT_EQ(list->content->rect.position, Vec2());
}

}  // namespace pelagor
