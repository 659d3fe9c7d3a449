// A battle as a player has it: from the count to its end.
#include "base/random.h"
#include "battle_scene/controls/role_cards.h"
#include "battle_scene/hud_elements.h"
#include "battle_scene/results/defeat.h"
#include "core/code_text.h"
#include "data/player_roles.h"
#include "engine/objects/space.h"
#include "engine/pictures/camera.h"
#include "tests/app/shown_battle.h"

namespace pelagor {

// The count must still be running 3 seconds after the entry and be over by 4.5. Tests that need a
// running fight have to play past it first.
TEST_F(ShownBattle, ACountComesFirstAndAPauseStopsTheFight) {
    enter();
    play(3);
    EXPECT_FALSE(info().Battle->IsFighting());
    lookAt("countdown");
    play(1.5f);
    EXPECT_TRUE(info().Battle->IsFighting());
    play(8);
    lookAt("fight");

    // The back key brings the pause. The 0.2 seconds let it take hold before the time is read,
    // since the time must then stay exactly equal for 2 more seconds.
    stage().input.back();
    play(0.2f);
    float time = info().Battle->GameTime();
    play(2);
    EXPECT_EQ(info().Battle->GameTime(), time);
    lookAt("pause");
    press(stage().findAnywhere("btn_Continue"));
    play(1);
    EXPECT_GT(info().Battle->GameTime(), time);
}

TEST_F(ShownBattle, CardsSendHeroesAndShowWhyTheyCant) {
    enter();
    touch("btn_Speed");  // the server knows no fight yet
    play(3.6f);
    for (int i = 0; i < 2; ++i) touch("img_ChaterBg");
    EXPECT_EQ(read("txt_DispatchNumber"), "Sent:1") << "one is ready at once, the next one isn't";
    play(6);
    // The supply is read after the wait, right before the touches, so that one price of 20 is the
    // whole difference between the two readings. Three touches may pay for one hero, not for
    // three.
    int supply = info().Battle->Camp(0).SupplyShip.CurrentResources();
    for (int i = 0; i < 3; ++i) touch("img_ChaterBg");
    EXPECT_EQ(read("txt_DispatchNumber"), "Sent:2") << "one more was ready";
    EXPECT_EQ(info().Battle->Camp(0).SupplyShip.CurrentResources(), supply - 20);
    EXPECT_FALSE(stage().findAnywhere("img_ChaterBg")->get<Button>()->interactable);
    lookAt("fight_sent");
}

TEST_F(ShownBattle, WordsOverATowerAtTheEdgeCanBeReadWhole) {
    enter();
    play(12);
    touch("ui_BattletowerSkill");
    play(0.4f);

    // Counts the words that were really checked. Without it the test would also pass when no word
    // was on the screen.
    int words = 0;
    for (auto& word : stage().allOfKind<UI3D_DamageText_Fadeout_PoolElm>()) {
        auto text = word->object()->get<Text>();
        if (!word->IsVisible || text->text->empty()) continue;
        ++words;
        for (int side : {-1, 1}) {
            // The text is centred on its object, so half its preferred width to the left and to
            // the right gives its ends: a text 200 wide is measured at -100 and 100. Both ends
            // must land on the screen.
            auto end = pixelOf(toWorld(*word->object(), {float(side) * text->preferred(INFINITY).x / 2, 0, 0}));
            EXPECT_TRUE(Box({}, stage().input.screen).has(*end)) << *text->text;
        }
    }
    EXPECT_GT(words, 0);
}

TEST_F(ShownBattle, NothingLiesOnTheNameOfATrick) {
    chance() = Random(1);  // now and then hardly anybody finds time for a trick
    enter();
    info().Battle->SetBattleAutomatically(true);
    play(12);
    int names = 0, covered = 0;
    // 400 steps of 0.03 seconds make 12 seconds of fight. A name that stays for several steps is
    // counted in each of them, so both counters count sightings and not different names.
    for (int i = 0; i < 400; ++i) {
        play(0.03f);
        struct Word { std::string text; Box box; };
        std::vector<Word> words;
        for (auto& word : stage().allOfKind<UI3D_DamageText_Fadeout_PoolElm>()) {
            auto text = word->object()->get<Text>();
            if (!word->IsVisible || text->text->empty()) continue;
            // The two opposite corners, half the size below and above the centre, are turned into
            // pixels. Their difference is the size of the box.
            Vec2 half = text->preferred(INFINITY) / 2, low = *pixelOf(toWorld(*word->object(), half * -1));
            words.push_back({*text->text, {low, *pixelOf(toWorld(*word->object(), half)) - low}});
        }

        for (auto& name : words) {
            // Numbers don't begin with a letter, names of tricks do. "Missed" does too, but it
            // isn't a trick and may be covered.
            if (!std::isalpha(name.text[0]) || name.text == "Missed") continue;
            ++names;
            // A name counts as covered when its centre lies in the box of another word, so words
            // that merely overlap at the edge pass. It is compared by address to leave itself out,
            // as its own box has its centre too.
            auto liesOnIt = [&](auto& other) { return &other != &name && other.box.has(name.box.center()); };
            covered += std::ranges::any_of(words, liesOnIt);
        }
    }
    EXPECT_GT(names, 20);
    // The division is a whole one: with 21 to 39 sightings not a single one may be covered, with
    // 400 up to 19 may.
    EXPECT_LT(covered, names / 20);
}

TEST_F(ShownBattle, NumbersDriveNoNameAway) {
    enter();
    play(5);
    info().Battle->DispatchSoldier(*info().Battle->Camp(0).Deck.FightCards()[0]);
    play(0.1f);
    // The hero just sent is taken from the end of the living roles, after 0.1 seconds for the
    // arrival.
    auto& hero = *info().Battle->Camp(0).Roster.LiveRoles().items().back();
    hero.Show(&RoleViewBase::ShowColoredText, "Good soup", Color(), 1);
    // Twelve numbers within 0.6 seconds rise from the same hero as the name. The name must still
    // be there after the last one.
    for (int blow = 0; blow < 12; ++blow) {
        hero.Show(&RoleViewBase::ShowHPChange, -100, false);
        play(0.05f);
    }
    EXPECT_TRUE(sees("Good soup"));
}

TEST_F(ShownBattle, WhatSomebodyDoesOnArrivalIsNamedWhereSheArrives) {
    enter();
    play(12);
    tap(*allBelow<UI_RoleCard_Battle>(stage().findAnywhere("uiForm_Battle(copy)"))[1]->object());
    play(0.2f);

    auto words = stage().allOfKind<UI3D_DamageText_Fadeout_PoolElm>();
    auto word = std::ranges::find_if(words, [](auto& word) {
        return *word->object()->template get<Text>()->text == "Express delivery";
    });
    // Stops the test here if the words aren't found, because the next line looks at what the
    // iterator points to.
    ASSERT_NE(word, words.end());
    EXPECT_LT(pixelOf(toWorld(*(*word)->object(), {}))->x, 400);
}

TEST_F(ShownBattle, HeroesLeaveOnTheChosenPath) {
    // The stage is added to the judged player before the battle is entered, as enter(2, 3, 4) asks
    // for this very stage.
    player.judged().Stages.push_back({"2-3", "2-3-4", 110});
    enter(2, 3, 4);
    play(12);
    for (auto button : {"toggle_path_3", "btn_Main"}) {
        touch(button);
        touch("img_ChaterBg");
        play(3);
    }

    std::string paths;
    info().Battle->Camp(0).Roster.AllRoles().each([&](IRole& role) {
        // Roles without a path add nothing to the string, so it holds one digit for each role that
        // walks. The third toggle is index 2 and btn_Main leads back to 0, which makes "20" in the
        // order of sending.
        if (role.PathHandler) paths += std::to_string(role.PathHandler->SpawnerIndex());
    });
    EXPECT_EQ(paths, "20");
    lookAt("fight_paths");
}

TEST_F(ShownBattle, TheShipGrowsAndTheFightGoesFaster) {
    enter();
    play(4);
    // The limit is read before the first growth. That growth raises it and sets the next price to
    // 90, which the supply can't pay yet, so the second touch must leave the ship at level 2.
    int most = int(info().Battle->Camp(0).SupplyShip.MaxResources());
    touch("ui_Battle_SupplyShip");
    play(0.5f);
    EXPECT_GT(info().Battle->Camp(0).SupplyShip.MaxResources(), most);
    EXPECT_EQ(read("txt_CostEnergy"), "90");
    touch("ui_Battle_SupplyShip");
    EXPECT_EQ(info().Battle->Camp(0).SupplyShip.CurrentLevel(), 2) << "nothing left to pay with";

    touch("btn_Speed");
    EXPECT_EQ(PGTime::TimeScale(), 1.5f);
    // The pause sets the scale to 0, and going on must bring back the chosen 1.5 and not the usual
    // 1. The next touch of btn_Speed then goes from 1.5 to 1.
    touch("btn_TimeStop");
    EXPECT_EQ(PGTime::TimeScale(), 0);
    touch("btn_Continue");
    EXPECT_EQ(PGTime::TimeScale(), 1.5f);
    touch("btn_Speed");
    EXPECT_EQ(PGTime::TimeScale(), 1);
}

TEST_F(ShownBattle, StarsAreLostWithTime) {
    enter();
    play(4.5f);
    // Sets the fight's clock, gives the stars 0.7 seconds to change and reads them from left to
    // right. A star counts as shown at a scale of exactly 1, so one that is still growing or
    // shrinking is read as lost.
    auto stars = [&](int second) {  // as the server counts them
        info().Battle->SetGameTime(second);
        play(0.7f);
        std::string shown;
        for (auto name : {"img_Star_1", "img_Star_2", "img_Star_3"})
            shown += stage().findAnywhere(name)->scale.x == 1 ? '*' : '.';
        return shown;
    };

    EXPECT_EQ(stars(110), "***");
    EXPECT_EQ(stars(120), "**.");
    lookAt("fight_late");
    EXPECT_EQ(stars(180), "*..");
    // The clock goes back here, and the lost star has to return: what is shown follows the time in
    // both directions. The last step jumps from 110 to 180 and takes two stars in one go.
    EXPECT_EQ(stars(170), "**.");
    EXPECT_EQ(stars(110), "***");
    EXPECT_EQ(stars(180), "*..") << "two at once";
}

TEST_F(ShownBattle, AStageThatIsKnownCanBeFoughtByItself) {
    // The stage is marked as passed before the battle is entered, which is what makes it known.
    // Until the toggle is touched, 12 seconds must go by without a hero being sent.
    Data().GetWorldMapStage(1, 1, 1)->SetStatus(int(ENUM_WorldMap_StageStatus::Pass));
    enter();
    play(12);
    EXPECT_EQ(read("txt_DispatchNumber"), "Sent:0");
    touch("toggle_Auto");
    play(12);
    EXPECT_NE(read("txt_DispatchNumber"), "Sent:0");
    lookAt("fight_auto");
}

TEST_F(ShownBattle, WhoeverLeavesAtTheLastBlowTakesNoSlownessAlong) {
    enter();
    play(15);
    // The fall of the enemies' tower slows time to a quarter. The state is ended in the middle of
    // that, and a single step of the stage later the scale must be 1 again.
    info().Battle->Camp(1).Roster.Battletower()->Life.Kill();
    play(0.1f);
    EXPECT_EQ(PGTime::TimeScale(), 0.25f);
    state->StateEnd();
    state = nullptr;
    theStage.step(0.03f);
    EXPECT_EQ(PGTime::TimeScale(), 1);
}

TEST_F(ShownBattle, NobodyFightsAgainWithoutPluck) {
    enter();
    play(4.5f);
    // Two are too few for another fight, so the restart is refused with a message. The pause holds
    // the game's time at 0, and the message has to go away all the same.
    Data().UpdatePropertyQuantities({{1, "14-01-0001", 2}});
    touch("btn_TimeStop");
    touch("btn_Restart");
    play(0.5f);
    EXPECT_TRUE(sees("Not enough pluck"));
    play(3);
    EXPECT_FALSE(sees("Not enough pluck")) << "though the game stands still";
}

// Shows the defeat screen over the running battle, reads its advice and takes it away again. The
// battle isn't really lost by this, so one battle can be asked many times. The text is copied
// before the screen is destroyed.
static std::string adviceAfter(const BattleGameInfo& lost) {
    auto screen = CreateNewScreen<MonoUIForm_Battle_Lose>(stage().findAnywhere("uiForm_Battle(copy)").get());
    screen->SetData(lost);
    std::string text = findChild(screen->object(), "txt_Advice")->get<Text>()->text;
    screen->DestroyMe();
    return text;
}

TEST_F(ShownBattle, ADefeatSaysWhatWouldHaveHelped) {
    player.judged().Teams.Assembllys[0].Sets.push_back({2, -1, -1});  // a free place
    player.load();
    enter();
    play(10);
    auto& battle = *info().Battle;
    auto& ours = battle.Camp(0);
    auto comes = [&](const char* monster, int count) {
        for (int i = 0; i < count; ++i) battle.SpawnWaveMonster(CodeDataToInt(monster), 1, 1, {}, 1);
    };

    // The lessons build on each other in one battle, so their order counts: each one changes what
    // the next finds. The monsters come in growing numbers, 6, 20 and 40, so that the newest kind
    // outnumbers what the earlier calls brought, 40 against 26.
    const std::pair<std::function<void()>, const char*> lessons[] = {
        {[] {}, "Press the picture of a hero"},
        {[&] { battle.DispatchSoldier(*ours.Deck.FightCards()[0]); }, "blue crystal"},
        {[&] { comes("04-01-0003", 6); }, "What flies"},
        {[&] { comes("04-01-0005", 20); }, "What digs"},
        {[&] { comes("04-01-0001", 40); }, "blue crystal"},
        {[&] {
            battle.GenerateSoulStone(Data().GetActiveBattletowerSoulSkills()[0]->ID, {-20, 0, 0}, {});
            battle.DispatchSoldier(*ours.Deck.FightCards()[1]);
            play(3);
        }, "Your tower"},
        {[] { Data().UpdatePropertyQuantities({{3, "14-01-0003", 0}}); }, "supply ship"},
        {[&] {
            // Pays for the growth on the next line, which could otherwise fail for want of supply.
            ours.SupplyShip.AddResource(200);
            battle.UpgradeSupplyShip(0);
        }, "campfire stories"},
        {[] {  // who have learnt as much as their captain lets them
            for (auto [id, code] : {std::pair(101, "03-01-0001"), {102, "03-01-0002"}})
                Data().PlayerSoldiers.Update(std::vector{EntityVo{id, code, {{"03-04-0000", "4"}}}});
        }, "easier stage"},
        {[&] { comes("04-01-0009", 1); }, "Go round it"}};

    for (auto& [happens, advice] : lessons) {
        happens();
        auto text = adviceAfter(info());
        EXPECT_TRUE(text.find(advice) != std::string::npos) << advice << ", but it says: " << text;
        play(0.1f);
    }
}

TEST_F(ShownBattle, ADefeatSaysThatTheEnemiesCameByAnotherPath) {
    player.judged().Stages.push_back({"2-1", "2-1-1", 110});
    enter(2, 1, 1);
    play(6);
    auto& battle = *info().Battle;
    battle.DispatchSoldier(*battle.Camp(0).Deck.FightCards()[0]);
    for (int i = 0; i < 9; ++i) battle.SpawnWaveMonster(CodeDataToInt("04-01-0001"), 1, 1, {}, 2);
    EXPECT_EQ(adviceAfter(info()).find("Most of them came by another path"), 0);
    // The nine monsters came by index 2, which is the third toggle. Choosing that path is enough
    // to silence the advice, without another hero being sent.
    touch("toggle_path_3");
    EXPECT_EQ(adviceAfter(info()).find("another path"), std::string::npos);

    touch("toggle_path_1");
    Data().PlayerSoldiers.Update(std::vector{EntityVo{.ID = 120, .TypeCode = "03-01-0004"}});
    EXPECT_TRUE(adviceAfter(info()).ends_with("there is room in your team, in the camp.")) << "which helps more";
}

TEST_F(ShownBattle, AnActivityCanOnlyBeGivenUp) {
    enter();
    // The running battle is turned into one of an activity before the pause is opened. The pause
    // then offers neither a restart nor a way back, and giving up counts as a defeat.
    info().Entry->ActivityCode = 10'010'001;
    EXPECT_EQ(BattleStageLauncher::GetCurrentBattleStage().Area, -1)
        << "its stages have the same numbers as those of the map";
    play(5);
    touch("btn_TimeStop");
    EXPECT_FALSE(stage().findAnywhere("btn_Restart"));
    EXPECT_FALSE(stage().findAnywhere("btn_BackToScreen"));
    touch("btn_Abstain");
    play(1);
    EXPECT_TRUE(info().Battle->IsDefeat());
    EXPECT_TRUE(stage().findAnywhere("monoUIForm_Battle_Lose(copy)"));
}

}  // namespace pelagor
