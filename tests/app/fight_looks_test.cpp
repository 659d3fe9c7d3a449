// What belongs to the looks of fights: towers, their end, cannons, weather, stones. The sheets in pictures/ are to be
// looked at.
#include "battle_scene/map/camera.h"
#include "core/clock.h"
#include "data/player_teams.h"
#include "engine/pictures/camera.h"
#include "servers/things.h"
#include "tests/app/shown_battle.h"
#include "ui/parts/simple_click.h"

namespace pelagor {
namespace {

// Fights are staged at a chosen place with a chosen tower, played for a while and then looked at,
// partly by checks and partly as pictures joined into sheets. A test that needs another tower
// calls chooseTower() before enter(), since the team has to be ready when the battle begins. Then
// leave() makes room for the next enter() in the same test. Both sides fight by themselves unless
// a test turns that off, so damage and positions go on changing while time is played.
struct FightLooks : ShownBattle {
    void enter(int area, int line, int number) {
        std::string row = std::to_string(area) + '-' + std::to_string(line);
        std::string stage = row + '-' + std::to_string(number);
        player.judged().Stages.push_back({row, stage, 110});  // won before, so nobody stops him
        ShownBattle::enter(area, line, number);
        info().Battle->SetBattleAutomatically(true);
    }
    void leave() {
        // The state is already taken out of the fixture while it ends, so nothing can end it a
        // second time.
        std::exchange(state, nullptr)->StateEnd();
        open("Rebattle");
    }
    void chooseTower(int kind) {  // lighthouse, bell, laundry
        if (kind > 1) gain(player.judged(), player.line.world, {{2010000 + kind, 1}});
        player.load();
        // It takes the last tower the player owns, so within one test the kinds have to come in
        // rising order. After a bell was gained, asking for kind 1 would still give the bell.
        Data().PlayerTeams.SetBattleTowerForAll(player.judged().BattleTowers.back().ID);
    }
    IRole& towerOf(int camp) { return *info().Battle->Camp(camp).Roster.Battletower(); }
};

// A sheet of small pictures, to be looked at.
struct Sheet {
    static constexpr int width = 640, height = 360;
    int columns, rows, count = 0;
    Pixels all{width * columns, height * rows};

    void add() {
        // The screen is made as small as one picture and put back afterwards, because touches and
        // pixel checks go by its size.
        Vec2 before = std::exchange(stage().input.screen, {width, height});
        auto& picture = takePicture();
        // With 3 columns, picture number 4 lands at x = 4 % 3 * 640 = 640 and y = 4 / 3 * 360 =
        // 360, the middle of the second row.
        int x = count % columns * width, y = count / columns * height;
        ++count;
        // The sheet is wider than a picture, so the rows do not lie one after another in it and
        // are copied singly.
        for (int row = 0; row < height; ++row)
            std::copy_n(&picture.data[std::size_t(row * width)], width, &all.at(x, y + row));
        stage().input.screen = before;
    }
};

// Whose tower it is, where, and which of the player's: the first three are the enemy's.
constexpr struct { const char* name; int area, line, camp, kind; } towers[] = {
    {"heap", 1, 1, 1, 1},       {"drawers", 2, 1, 1, 1}, {"range", 1, 3, 1, 1},
    {"lighthouse", 1, 1, 0, 1}, {"bell", 1, 1, 0, 2},    {"laundry", 1, 1, 0, 3}};

TEST_F(FightLooks, TowersFallInTheirOwnWay) {
    // Six towers with three stages of wear make 18 pictures, one row for each tower.
    Sheet wear{3, 6};
    for (auto& [name, area, line, camp, kind] : towers) {
        chooseTower(kind);
        enter(area, line, 1);
        play(4);
        auto& tower = towerOf(camp);
        Mono_FightGameCamera::Instance->ShowEnd(tower.Position());
        for (int i = 0; i < 3; ++i) {
            play(2);
            // The picture comes before the blow, so it shows the tower whole, then with three and
            // with six tenths taken off. The third blow still leaves a tenth for the end.
            wear.add();
            tower.Life.ChangeHP(-tower.CalcAttrs_FullHP() * 3 / 10);
        }

        play(10);
        Sheet end{3, 2};
        tower.Life.Kill();
        float now = 0;
        for (float time : {0.03f, 0.4f, 0.8f, 1.2f, 1.6f, 2.2f}) {
            // The times count from the fall, and play() gets the difference: 0.03, then 0.37, then
            // 0.4.
            play(time - std::exchange(now, time));
            end.add();
        }
        end.all.save("pictures/fight_end_" + std::string(name) + ".png");
        leave();
    }
    wear.all.save("pictures/fight_damage.png");
}

TEST_F(FightLooks, TheWinnersCheerAtTheWreckAndTimeComesBack) {
    enter(1, 1, 1);
    play(24);
    auto& wreck = towerOf(1);

    wreck.Life.Kill();
    play(0.1f);
    // The fall is shown at a quarter of the speed, and two seconds after it time must run as
    // usual.
    EXPECT_EQ(PGTime::TimeScale(), 0.25f);
    EXPECT_FALSE(stage().findAnywhere("ui_Battle_SupplyShip"));
    play(1.9f);
    EXPECT_EQ(PGTime::TimeScale(), 1);

    auto blow = getBelow<LastBlow>(stage().findRoot("Canvas"));
    EXPECT_FALSE(blow->IsOver());
    int runners = 0;
    for (auto& place : allBelow<BattlePlace>(info().Views->Ground.Map.get())) {
        float away = length(place->object()->position - place->Beside - wreck.Position());
        // Without its own offset, a place counts when it lies 7.2 or 9.6 from the wreck, give or
        // take 0.1.
        runners += std::abs(away - 7.2f) < 0.1f || std::abs(away - 9.6f) < 0.1f;
    }
    EXPECT_GT(runners, 0);

    play(0.4f);
    // The last blow outlasts the slow motion: it is still on at 2 seconds and over at 2.4.
    EXPECT_TRUE(blow->IsOver());
}

TEST_F(FightLooks, ThePlayersFingerKeepsTheView) {
    auto seesWreck = [&] {
        // There may be no pixel for a point the camera cannot show, so that is asked first. Then
        // the wreck has to stand well inside the picture, not at its edge.
        auto pixel = pixelOf(toWorld(*info().Views->Ground.Map, towerOf(1).Position()));
        return pixel && pixel->x > 300 && pixel->x < 1100;
    };

    for (bool drags : {false, true}) {
        enter(1, 1, 1);
        play(16);
        if (drags) {
            // The finger drags 400 pixels before the tower falls, and the camera must then leave
            // the view where the player put it.
            for (auto [phase, x] : {std::pair{Touch::Began, 500.0f}, {Touch::Moved, 900.0f}, {Touch::Ended, 900.0f}}) {
                stage().input.touch(1, phase, {x, 330});
                play(0.04f);
            }
        }

        towerOf(1).Life.Kill();
        play(1.5f);
        EXPECT_EQ(seesWreck(), !drags);
        leave();
    }
}

TEST_F(FightLooks, ADragEndsTheGlideToTheWreck) {
    auto heightAtTheEnd = [&](bool drags) {
        enter(1, 1, 1);
        play(16);
        towerOf(1).Life.Kill();
        play(0.1f);
        for (auto [phase, x] : {std::pair{Touch::Began, 500.0f}, {Touch::Moved, 520.0f}, {Touch::Ended, 520.0f}}) {
            if (drags) stage().input.touch(1, phase, {x, 330});
            // The time is played without a drag too, so both runs measure the height after the
            // same 1.72 seconds.
            play(0.04f);
        }
        play(1.5f);
        float height = worldPosition(*Mono_FightGameCamera::Instance->object()).y;
        leave();
        return height;
    };
    EXPECT_GT(heightAtTheEnd(true), heightAtTheEnd(false) + 4) << "it goes on to the wreck, which it sees from near";
}

TEST_F(FightLooks, WhoGivesUpSeesTheResultAtOnce) {
    enter(1, 1, 1);
    play(16);
    info().Battle->InformServerGameOver();
    play(0.1f);
    // Nothing has fallen here, so there is no blow to wait for and no slow motion.
    EXPECT_TRUE(getBelow<LastBlow>(stage().findRoot("Canvas"))->IsOver());
    EXPECT_EQ(PGTime::TimeScale(), 1);
}

TEST_F(FightLooks, TowersShowTheirDamageAndAreMended) {
    enter(1, 1, 1);
    play(4);
    auto& tower = towerOf(1);
    auto worn = [&] {
        for (auto& clips : allBelow<ClipPlayer>(info().Views->Ground.Map.get()))
            if (clips->object()->name().starts_with("12-05-0004")) return clips->state("worn")->time;
        // Damage is read from the clip's position. A tower that is not found gives -1, which
        // cannot be taken for an undamaged 0.
        return -1.0f;
    };

    EXPECT_EQ(worn(), 0);
    tower.Life.ChangeHP(-tower.Life.CurrentHP / 2);
    play(3);
    // Half the life gone puts the clip at 1.5. The margin allows for blows that fall in the
    // meantime.
    EXPECT_NEAR(worn(), 1.5f, 0.1f);
    tower.Life.ChangeHP(tower.CalcAttrs_FullHP());
    play(3);
    EXPECT_EQ(worn(), 0);
}

TEST_F(FightLooks, TowersTellTheirLifeWithinThePicture) {
    // This switch is global, so its old value is kept and put back at the end.
    bool before = std::exchange(PGGlobal.UnderBattleDebugMode_ShowBloodText, true);
    enter(1, 1, 1);
    play(8);
    int towers = 0;
    for (auto& number : stage().allOfKind<UI3D_Text_PoolElm>()) {
        auto text = number->object()->get<Text>();
        // A text such as "950 / 950" has 9 characters and is passed over, while "1200 / 1200" has
        // 11 and counts as a tower's.
        bool hasThousands = text->text->find("/ ") != std::string::npos && text->text->size() >= 10;
        if (!hasThousands) continue;  // only towers have them

        ++towers;
        for (int side : {-1, 1}) {
            // Half the width of the unbroken text to either side gives its two ends, and both must
            // lie on the screen.
            auto end = pixelOf(toWorld(*number->object(), {float(side) * text->preferred(INFINITY).x / 2, 0, 0}));
            EXPECT_TRUE(Box({}, theStage.input.screen).has(*end)) << *text->text;
        }
    }
    EXPECT_EQ(towers, 2);
    savePicture("pictures/fight_numbers.png");
    PGGlobal.UnderBattleDebugMode_ShowBloodText = before;
}

TEST_F(FightLooks, RowsHaveTheirOwnWeather) {
    Sheet sheet{3, 2};
    for (int area : {1, 2})
        for (int line : {1, 2, 3}) {
            enter(area, line, 1);
            // The weather gets 20 seconds to show. Area 1 fills the upper row of the sheet and
            // area 2 the lower.
            play(20);
            sheet.add();
            leave();
        }
    sheet.all.save("pictures/fight_rows.png");
}

TEST_F(FightLooks, CannonsFireWhatTheirNamesPromise) {
    Sheet sheet{4, 3};
    for (int kind : {1, 2, 3}) {
        chooseTower(kind);
        enter(1, 1, 1);
        // An automatic player could fire the cannon as soon as it is ready, before the pictures
        // are taken.
        info().Battle->SetBattleAutomatically(false);
        // It waits at most 60 times half a second. The check after it tells a cannon that never
        // got ready from one that did.
        for (int i = 0; i < 60 && !info().Battle->Camp(0).IsCannonReady(); ++i) play(0.5f);
        ASSERT_TRUE(info().Battle->Camp(0).IsCannonReady());
        info().Battle->LaunchBattletowerCannon(0);
        for (int i = 0; i < 4; ++i) {
            play(0.2f);
            sheet.add();
        }
        leave();
    }
    sheet.all.save("pictures/fight_cannons.png");
}

TEST_F(FightLooks, StonesPointToTheirCrystal) {
    enter(1, 1, 1);
    play(16);
    Sheet sheet{3, 2};
    sheet.add();

    auto crystals = stage().allOfKind<SimpleClick>();
    // One picture at the start and two for each of the two crystals make five, so the last place
    // on the sheet stays empty.
    for (auto& crystal : {crystals.front(), crystals.back()}) {
        crystal->OnClick();
        play(0.5f);
        sheet.add();
        press(stage().findAnywhere("toggle_Description"));
        play(0.5f);
        sheet.add();
        // The description is closed again, or the same press would close it for the next crystal
        // instead of opening it.
        press(stage().findAnywhere("toggle_Description"));
        play(0.5f);
    }
    sheet.all.save("pictures/fight_stones.png");
}

}  // namespace
}  // namespace pelagor
