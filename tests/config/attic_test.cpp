// The rules of the attic: what opens, what can be known, what it costs, and how far people get.
#include "config/attic/game_info.h"
#include "config/attic/layout.h"
#include "config/attic/reasoning.h"
#include "config/world/activities.h"
#include "tests/config/clever_guest.h"
#include "tests/config/game_tables.h"

#include <gtest/gtest.h>

#include <climits>
#include <cmath>

namespace pelagor {
namespace {

using enum ENUM_StepMine_ItemType;

// The tables are loaded once for the whole suite, since the tests only read them. If several
// activity areas have a StepMine, the last one found is used.
struct AtticTest : testing::Test {
    static void SetUpTestSuite() {
        tables = loadGameTables();
        for (auto& activity : tables->BasicActivities.GetActivityList())
            for (auto& each : activity->GetDataActivityAreaList())
                if (each->StepMine) area = each;
    }
    static void TearDownTestSuite() {
        area.reset();
        tables.reset();
    }

    static inline std::unique_ptr<ConfigTables> tables;
    static inline std::shared_ptr<Data_Activity_Area> area;
    // Built anew with each test's fixture, which happens after SetUpTestSuite, so `area` and
    // `tables` are filled by then. The suite needs an area with a StepMine, as it is dereferenced
    // here.
    AtticRules rules{*area->StepMine, *tables};
};

// ---- Boards ----

// Planks in their order, row by row: `@` entrance, `x` mousetrap, `o` floorboard, `k` kettles, `d` doors,
// `s` sandwich, `b` tin, `c` chest, `L` ladder, `P` piano.
constexpr std::string_view kinds = ".oxkdsLbcP";

// Turns a drawing into both forms the rules use: the layout with its traps and ways on, and a go
// in which only the entrance has been pressed. Slashes are there for the reader and take no
// number, so `/` doesn't shift the planks after it.
struct Drawn {
    AtticLayout layout;
    AtticGo go{.Strength = 14, .Stair = 2};

    explicit Drawn(std::string_view rows) {
        int plank = 0;
        for (char sign : rows) {
            if (sign == '/') continue;
            if (sign == '@') layout.Entrance = plank;
            if (sign == 'x') layout.Board.Traps |= plank;
            if (sign == 'L' || sign == 'P') layout.WayOn = plank;
            if (auto kind = kinds.find(sign); kind != 0 && kind != kinds.npos) {
                layout.Board.Things |= plank;
                // A sign's place in `kinds` is the end of its code: `b` stands at 7 and becomes
                // 10020007. The order of that string therefore has to match the codes in the
                // tables. `@` isn't in it and lays nothing down.
                go.Things.push_back({plank, 10'020'000 + int(kind)});
            }
            ++plank;
        }
        go.Pressed = {layout.Entrance};
    }
};

// Draws the board as a guest sees it, in rows of AtticColumns: a digit for an open plank, `#` for
// a closed one.
std::string shown(const AtticBoard& board) {
    std::string rows;
    for (int plank : Planks::all()) {
        if (plank && plank % AtticColumns == 0) rows += '/';
        rows += board.Open.has(plank) ? char('0' + board.Digit(plank)) : '#';
    }
    return rows;
}

constexpr int wrong = 0;  // no floor may look like that

// Each board is compared with its drawing after the entrance alone has been pressed. Digits count
// the traps on all eight sides and nothing else: on the first board plank 13 shows 2 for the traps
// at 21 and 23, though the tin at 4 touches it as well.
TEST_F(AtticTest, BoardsShowWhatCanBeKnown) {
    struct {
        int floor;
        const char *things, *shown;
        std::vector<int> way;  // each step is sure
        // Strength after the whole way. On the first board six empty planks take 14 to 8, and the
        // ladder costs 1 and gives 5, which makes 12. On the second, 11 - 1 + 5 would be 15, but
        // 14 is the most. Unfair boards have no way, so nothing is spent.
        int left = 14;
    } boards[] = {
        {1,     "....b..x./.....b.x./...x.x.../@c....x.L/...x..xo.",
                "0000#####/00112####/001######/0#2######/001######", {22, 30, 40, 41, 5, 25, 35}, 12},
        {1,     "........b/.....x.c./L.xx...b@/...x....o/..xxx....",
                "######10#/######1#0/#####11#0/#####100#/#####1000", {5, 4, 3, 18}, 14},
        {2,     "@......../cb..xx.../........./..s..xxxL/o.....bx.",
                "0001#####/##01#####/00013####/00#01####/#0001####", {4, 5, 6, 16, 35}, 14},
        {2,     ".....b.../x.x...xs@/x.....x../...o...b./L.cx.....",
                "#######10/########0/#######20/####111#0/####10000", {22, 20, 19, 28, 36}, 14},
        {3,     "bx..x..../.kx.xx.s./...o.s.cx/......b../@d....x.P",
                "#########/1########/011#2####/000001###/0#0001###", {24, 15, 7, 34, 44}, 9},
        {3,     ".sxx..cxx/P.x...x../........@/...bx.d.b/....kos..",
                "#########/#######32/######110/#######0#/#######00", {14, 22, 23, 12, 21, 29, 9}, 7},
        {wrong, "x..x..b../...b....L/@.x.x..x./..o.....x/c...x.s..",
                "#########/12#######/01#######/01#3#####/#001#####"},
        {wrong, "........./L......../xb.x..x.@/.co..x.../.bx.x.x..",
                "000000000/#11111110/#######10/#######20/#######10"},
        {wrong, "........./..b...s../....@..../.o....L../.........",
                "000000000/00#000#00/000000000/0#0000#00/000000000"},
        {wrong, "........x/........./@......../........./x.......x",
                "00000001#/000000011/000000000/110000011/#1000001#"},
    };
    for (auto& board : boards) {
        SCOPED_TRACE(board.things);
        Drawn drawn(board.things);
        EXPECT_EQ(shown(rules.BoardOf(drawn.go)), board.shown);
        EXPECT_EQ(IsFair(drawn.layout, board.floor == 1), board.floor != wrong);
        for (int plank : board.way) {
            // The board is taken again before every step, because a press opens digits that make
            // later planks sure. A step that is right only by luck fails here, even if it does no
            // harm.
            EXPECT_TRUE(SurePlanks(rules.BoardOf(drawn.go), Reasoning::ComparesDigits).has(plank)) << plank;
            rules.Press(drawn.go, plank);
        }
        EXPECT_EQ(drawn.go.Strength, board.left);
        // Only the ways on the third floor end at the piano; a ladder leaves the go open.
        EXPECT_EQ(drawn.go.IsOver, board.floor == 3);
    }
}

// ---- Strength ----

TEST_F(AtticTest, PressAndEffectCountTogether) {
    // A press costs 1, and the effect is added in the same sum, held between 0 and 14. A sandwich
    // at strength 1 gives 1 - 1 + 8 = 8, so the last bit of strength still buys it; a trap at 3
    // gives 3 - 1 - 6, which stops at 0.
    struct {
        char thing;
        int before, after;
    } cases[] = {{'.', 14, 13}, {'o', 14, 12}, {'x', 14, 7}, {'x', 3, 0}, {'s', 1, 8}, {'s', 14, 14},
                 {'L', 1, 5}, {'P', 1, 0}, {'b', 5, 4}, {'k', 5, 4}};
    for (auto [thing, before, after] : cases) {
        Drawn drawn(std::string(1, thing));
        drawn.go.Strength = before;
        rules.Press(drawn.go, 0);
        EXPECT_EQ(drawn.go.Strength, after) << thing << ' ' << before;
        // Running out of strength doesn't set IsOver: a trap at 3 leaves 0 and a go that isn't
        // over. Whoever plays a go has to look at both.
        EXPECT_EQ(drawn.go.IsOver, thing == 'P') << thing;
    }
    Drawn kettles("k");
    kettles.go.Strength = 4;
    // Pressing the kettles costs no more than an empty plank. Their reward comes with Win: 4 + 8 =
    // 12.
    rules.Win(kettles.go, kettles.go.Things[0]);
    EXPECT_EQ(kettles.go.Strength, 12);
}

// Walks one go from the first floor to the last and adds up what lies on each. The things are
// spread at random, but the sums must match the amounts in the table.
TEST_F(AtticTest, AllThingsLieSomewhere) {
    Random random(5);
    std::map<int, int> amounts;
    auto go = rules.Begin(random);
    for (int stair = 1;; ++stair) {
        EXPECT_EQ(go.Stair, stair);
        for (auto& thing : go.Things) ++amounts[thing.Code];
        auto kind = stair < 3 ? Ladder : RewardItem_3;
        auto wayOn = std::ranges::find(go.Things, kind, [&](auto& thing) { return rules.KindOf(thing.Code); });
        ASSERT_NE(wayOn, go.Things.end());
        // Leaves only after this floor's things are counted and its way on is found, so the last
        // floor is included and there is no descent from it.
        if (stair == area->StepMine->Stairs) break;
        rules.Descend(go, wayOn->Plank, random);
    }
    // `amounts[...]` gives 0 for a code that was never laid, so a thing that is missing altogether
    // fails as well.
    for (auto& things : area->StepMine->Items) EXPECT_EQ(amounts[things.ThingsCode], things.Qty) << things.Name;
}

// ---- What the game shows ----

TEST_F(AtticTest, TheGameGoesOnAsItWasLeft) {
    Drawn drawn("....b..x./.....b.x./...x.x.../@c....x.L/...x..xo.");
    // Plank 4 holds a tin and the other two are empty, so one find is counted. The display gives
    // the tin's code for 4 and -2 for an opened plank with nothing on it.
    for (int plank : {22, 4, 5}) rules.Press(drawn.go, plank);
    DataUI_StepMine_AllGameInfo game, later;
    game.Start(*area, rules.LayoutOf(drawn.go), drawn.go.Finds);
    EXPECT_EQ(game.GameInfo.RewardItems[0].Current_Count, 1);
    EXPECT_EQ(game.GetDisplay()[4].Code, 10'020'007);
    EXPECT_EQ(game.GetDisplay()[22].Code, -2);

    EXPECT_EQ(game.OpenCell(14, 10'020'007)[0].Code, 10'020'007);
    EXPECT_EQ(game.GameInfo.RewardItems[0].Current_Count, 2);
    // Opening the same plank twice yields nothing the second time, so a repeated tap can't bring a
    // second tin.
    EXPECT_TRUE(game.OpenCell(14, 10'020'007).empty());
    rules.Press(drawn.go, 14);
    // One display has followed the taps, the other is built from the saved layout after the same
    // press. Both must agree on all planks, or a player would return to a different floor.
    later.Start(*area, rules.LayoutOf(drawn.go), drawn.go.Finds);
    for (int plank : Planks::all()) EXPECT_EQ(later.GetDisplay()[plank].Code, game.GetDisplay()[plank].Code);
}

TEST_F(AtticTest, DamagedFloorsDoNoHarm) {
    PlayerStepMineStairLayoutVo damaged{.Stair = -3};
    // Repeated positions, the first one past the 45 planks, negative ones and both ends of int, so
    // that neither indexing nor arithmetic on them may go wrong.
    damaged.Cell_Coordinates = {7, 1007, 7, 45, 999, 1045, -1, -1007, 2008, 1009, INT_MIN, INT_MAX};
    for (int position : {7, 7, 45, -1, 0, 9, INT_MIN, INT_MAX})
        damaged.OpenedCells.push_back({position, position % 2 ? "nothing known" : "99", 1});
    DataUI_StepMine_AllGameInfo game;
    game.Start(*area, damaged, {{"", 5}, {"10-02-0007", INT_MAX}});
    // 44 is the last plank and 45 the first number outside. 8 comes twice, and the second time
    // must leave its 77 in place.
    for (int position : {-1, 8, 45, 8, 1000, INT_MIN, INT_MAX, 44}) game.OpenCell(position, 77);
    auto cells = game.GetDisplay();
    EXPECT_EQ(cells.size(), 45u);
    EXPECT_EQ(cells[8].Code, 77);
    EXPECT_EQ(cells[0].Code, -1);  // 7 was there first, and 9 is a trap
}

// ---- How far people get ----

struct Guest {
    const char* name;
    // Sees only the board and the go, and is asked again after each press.
    int (*choose)(const AtticBoard& seen, const AtticGo& go, Random& random);  // a plank
    bool fights;
    double shares[3];  // of their goes reach the second floor, the last one, the piano
};

int pressAnything(const AtticBoard& seen, const AtticGo&, Random& random) {
    return PickPlank(Planks::all() - seen.Open, random);
}

// Reads each digit for itself, and guesses where that isn't enough. Takes all that is there, the way on first.
int pressWithCare(const AtticBoard& seen, const AtticGo& go, Random& random) {
    auto sure = SurePlanks(seen, Reasoning::EachDigit);
    // The first set that isn't empty decides: sure planks on the wall across from the entrance,
    // then closed ones beside an open 0, then any sure one. A guess is left for when all three are
    // empty.
    for (auto wanted : {sure & WallAcross(go.Entrance), findsAround(seen), sure})
        if (!wanted.empty()) return PickPlank(wanted, random);
    return pressAnything(seen, go, random);
}

// How many floors were seen; 4 with the piano.
int play(const AtticRules& rules, const Guest& guest, Random& random) {
    // A fight waits until strength is 4 or less. A win adds 8, so 4 becomes 12 and nothing is lost
    // to the limit of 14.
    constexpr int weak = 4, won = 84;  // of 100 fights
    auto go = rules.Begin(random);
    while (go.Strength > 0 && !go.IsOver) {
        auto seen = rules.BoardOf(go);
        // With nothing open there are no digits to reason from, so guests who fight begin at the
        // entrance. The others may begin anywhere.
        int plank = seen.Open.empty() && guest.fights ? go.Entrance : guest.choose(seen, go, random);
        // The clever guest never falls back on a guess as the careful one does, so -1 means that
        // no plank was sure, which a fair floor must not allow.
        EXPECT_NE(plank, -1) << "forced to guess";

        auto found = rules.Press(go, plank);
        auto kind = found ? rules.KindOf(found->Code()) : None;
        if (kind == Ladder && go.Strength > 0) rules.Descend(go, plank, random);

        for (auto& thing : go.Things) {
            auto kind = rules.KindOf(thing.Code);
            bool isFoe = kind == Monster || kind == Boss;
            bool waits = isFoe && !thing.IsFought && std::ranges::count(go.Pressed, thing.Plank);
            // Only foes on pressed planks can be fought. Strength is looked at again for each, so
            // a win that lifts it above `weak` leaves the next foe for later.
            if (!guest.fights || !waits || go.Strength > weak || go.Strength < 1) continue;
            // Set before the outcome is drawn, so a lost fight isn't tried again.
            thing.IsFought = true;
            if (random.below(0, 100) < won) rules.Win(go, thing);
        }
    }
    return go.Stair + go.IsOver;
}

// ATTIC_GOES=100000 plays more goes than a test has time for.
TEST_F(AtticTest, WhoThinksGetsFar) {
    const Guest guests[] = {
        {"presses anything", pressAnything, false, {23, 4.7, 0.9}},
        {"careful", pressWithCare, true, {75, 46, 38}},
        {"clever", pressCleverly, true, {94, 75, 71}},
    };
    auto* wanted = std::getenv("ATTIC_GOES");
    int goes = wanted ? std::atoi(wanted) : 1000;
    for (auto& guest : guests) {
        // The same seed for each guest, so the shares come out the same on every run with as many
        // goes.
        Random random(11);
        double reached[3] = {};
        // A go counts for every floor it passed: one that reached the piano returns 4 and adds to
        // all three shares, one that ended on the second floor only to the first.
        for (int i = 0; i < goes; ++i)
            for (int floor = play(rules, guest, random); floor > 1; --floor) reached[floor - 2] += 100.0 / goes;
        if (wanted) std::printf("%-18s %.1f %.1f %.1f %%\n", guest.name, reached[0], reached[1], reached[2]);
        for (int i = 0; i < 3; ++i) {
            // Three standard deviations of a share, in percentage points, on top of a fixed 5. For
            // 46% and 1000 goes that is 3 * sqrt(46 * 54 / 1000), about 4.7; with 100000 goes it
            // shrinks to about 0.5.
            double share = guest.shares[i], luck = 3 * std::sqrt(share * (100 - share) / goes);
            EXPECT_NEAR(reached[i], share, 5 + luck) << guest.name << ' ' << i;
        }
    }
}

}  // namespace
}  // namespace pelagor
