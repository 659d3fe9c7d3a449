// The island's buildings, as a player sees them grow, hurries them, empties them and thinks in them.
#include "base/log.h"
#include "base/numbers.h"
#include "data/common_goods.h"
#include "data/player_buildings.h"
#include "data/player_techs.h"
#include "engine/pictures/camera.h"
#include "screens/buildings/building_handler.h"
#include "screens/home/growing_building.h"
#include "servers/island.h"
#include "servers/things.h"
#include "tests/app/poor_line.h"
#include "tests/app/same_things.h"
#include "tests/app/shown_scene.h"
#include "ui/dialogs/server_bridge.h"

#include <map>

namespace pelagor {

namespace {

using enum ENUM_BuildingCodeType;
using enum ENUM_UIScene;

constexpr int rice = 14010002, stone = 14010003, timber = 14010004, gems = 14010005, shells = 14010007;

// Keeps two sides in step: the judged player with the servers' clock, and what the client knows.
// Goods, levels and time are changed on the servers' side and then handed over, so that compare()
// finds a difference only where the game itself has caused one.
struct Buildings : ShownScene {
    PoorLine line{player.line};

    Buildings() {
        UI_DMServerHandler::ReleaseSignIn();  // days pass here
        PGGlobal.PlayerLevel = player.judged().Info.lv = 10;
        get({{rice, 90'000}, {stone, 90'000}, {timber, 90'000}, {shells, 9'000}});
        // No page is open yet, so this just sets the client's clock to that of the servers.
        wait(0);
    }
    // The goods are booked with the judged player first, and the entities that come of it are
    // given to the client.
    void get(const Things& things) { Data().UpdateEntities(gain(player.judged(), player.line.world, things).Entities); }
    void wait(double seconds) {
        player.line.world.clock.later += seconds;
        setClock();
        // 1.1 seconds are a little more than the pages' interval, so an open page has looked at
        // the new time at least once.
        if (state) play(1.1f);  // the pages look at the clock each second
    }
    // The servers' clock runs on while this machine is slow.
    void setClock() { PGGlobal.SetServerTime(player.line.world.clock.now().ticks()); }
    void openPage(ENUM_UIScene building) {
        if (auto scene = MakeScene(building)) enter(scene);  // or else the page has been turned
        play(0.5f);
    }
    void tapOn(std::string_view name) {
        // The clock is set on both sides of the touch: before it, so that the page decides by the
        // servers' present time, and after it, so that the work just begun is measured from there.
        setClock();
        touch(name);
        setClock();
        play(0.5f);
    }
    static auto building(ENUM_BuildingCodeType type) { return Data().GetPlayerBuildingByCodeType(type); }
    static int has(int code) { return Data_CommonGoods::GetPlayerCount(code); }

    // What the player sees is what the servers know.
    void compare() {
        // Goes through what the servers have and looks each one up at the client. Something that
        // only the client had among the buildings or ideas wouldn't be noticed here.
        auto& known = player.judged();
        compareThings(known);
        auto levels = [](auto& store, auto& things) {
            for (auto& own : things)
                EXPECT_EQ(store.GetById(own.ID)->CurrentLevel(), numberOf(own, 40000)) << own.TypeCode;
        };
        levels(Data().PlayerBuildings, known.Buildings);
        levels(Data().PlayerTechs, known.Technologies);
    }
};

}  // namespace

TEST_F(Buildings, GrowAndAreHurried) {
    openPage(Building_Center);
    lookAt("building");
    tapOn("btn_Upgrade");
    EXPECT_TRUE(sees("The lighthouse: level 2"));
    // The level rises as soon as the work begins, not when it ends. Until then the page offers
    // hurrying instead of the next level.
    EXPECT_EQ(building(ControlCenter)->CurrentLevel(), 2);
    EXPECT_FALSE(shows("btn_Upgrade"));
    lookAt("building-works");

    // The whole of this work costs one gem to hurry, as the dialog says. Afterwards the next level
    // is offered at once.
    int before = has(gems);
    tapOn("btn_SpeedUP");
    EXPECT_TRUE(sees("@icon> 1."));
    lookAt("building-hurry");
    tapOn("ui_DialogWindow_Button_Confirm");
    EXPECT_EQ(has(gems), before - 1);
    EXPECT_TRUE(shows("btn_Upgrade"));
    compare();
}

// Whatever has been asked for once is booked once, and the player sees what the servers know.
TEST_F(Buildings, NothingIsPaidTwice) {
    // Each row is a page, the tab to open on it, the button to press and the one that confirms, if
    // there is one. The rows run in one game, so the levels at the end of the test depend on all
    // of them.
    constexpr struct {
        ENUM_UIScene page;
        const char *tab, *press, *confirm;
    } actions[] = {
        {Building_Center, "", "btn_Upgrade", ""},
        {Building_Center, "", "btn_SpeedUP", "ui_DialogWindow_Button_Confirm"},
        {Building_Mine, "toggle_Tab_Collect", "btn_Collect", ""},
        {Building_Research, "toggle_Tab_Research", "btn_Research", "btn_StartResearch"}};
    for (auto& own : player.judged().Buildings)  // high enough for the second step of an idea
        if (kindCode(own) == int(ResearchCenter)) attribute(own, BuildingAttr::CurrentLevel) = "2";
    player.load();
    for (auto& [page, tab, press, confirm] : actions) {
        SCOPED_TRACE(press);
        auto prepare = [&] {
            wait(7200);  // all work ends, and the stores fill
            // Hurrying needs some work to hurry, so it is begun here, directly and without the
            // page. The names are compared as string views, since comparing the bare pointers
            // wouldn't compare the letters.
            if (press == std::string_view("btn_SpeedUP"))
                DMServerHandler::UpgradePlayerBuilding(building(ControlCenter)->ID, {});
            play(1.1f);
        };
        // Opens the question first if there is one, then touches the last button as often as
        // asked. It looks before each touch, because the first one may have taken the button away.
        auto act = [&](int times) {
            line.asked = 0;
            if (*confirm && !shows(confirm)) touch(press);
            for (auto last = *confirm ? confirm : press; times > 0; --times)
                if (shows(last)) touch(last);
            play(1);
        };

        openPage(page);
        if (*tab) tapOn(tab);
        prepare();
        // The request doesn't reach the servers, so nothing may have changed on either side.
        line.trouble = Trouble::NotSent;
        act(1);
        EXPECT_TRUE(sees("No connection"));
        compare();
        tapOn("ui_DialogWindow_Button_Confirm");

        // This time the servers do book it, and just their answer is lost. The level reached at
        // the end counts this step.
        line.trouble = Trouble::NotAnswered;
        act(1);
        EXPECT_TRUE(sees("No answer"));
        tapOn("ui_DialogWindow_Button_Confirm");
        line.trouble = Trouble::None;
        Data().LoadEntity();  // the way on leads through the sign-in
        play(1);
        compare();

        // The work of the lost answer has to end before the same thing can be asked for again.
        prepare();
        line.delay = 300;
        // The second touch comes while the first is still unanswered, and must not become a second
        // request.
        act(2);
        EXPECT_EQ(line.asked, 1);
        compare();
        line.delay = 0;
    }
    // The lighthouse starts at 1. The first row raises it twice, once without an answer and once
    // with a late one, and the hurrying row begins two more works: 1 + 2 + 2 = 5. The idea gets
    // its two steps from the last row.
    EXPECT_EQ(building(ControlCenter)->CurrentLevel(), 5);
    EXPECT_EQ(Data().GetPlayerTechByCode(16010001)->CurrentLevel(), 2);
}

TEST_F(Buildings, ThinkIdeas) {
    openPage(Building_Research);
    tapOn("toggle_Tab_Research");
    lookAt("ideas");
    tapOn("btn_Research");
    lookAt("idea");
    tapOn("btn_StartResearch");
    EXPECT_EQ(Data().GetPlayerTechByCode(16010001)->CurrentLevel(), 1);
    EXPECT_TRUE(sees("5% more each time"));

    tapOn("btn_Close");
    // Another group of ideas is chosen, and then the tab is left. On coming back the board must
    // show the first group again and not the one chosen last.
    tapOn("toogle_Tab_Fighter");
    EXPECT_FALSE(sees("5% more each time"));
    tapOn("toggle_Tab_Info");
    tapOn("toggle_Tab_Research");
    EXPECT_TRUE(sees("5% more each time")) << "the board begins anew";
}

TEST_F(Buildings, NoticeWhatHappensWhileTheyAreLookedAt) {
    // The level is changed on both sides, as the page judges by the client's and the servers by
    // their own. At 1 the lighthouse's page is closed, at 2 it opens without the page being
    // entered anew.
    PGGlobal.PlayerLevel = player.judged().Info.lv = 1;
    openPage(Building_Food);
    tapOn("toggle_Page_Center");
    EXPECT_TRUE(sees("Opens at level 2"));
    PGGlobal.PlayerLevel = player.judged().Info.lv = 2;
    wait(1);
    tapOn("toggle_Page_Center");
    EXPECT_TRUE(sees("The lighthouse"));
    openPage(Building_Food);  // from the menu of places
    EXPECT_TRUE(sees("The terraces"));
    openPage(Building_Center);

    tapOn("btn_Upgrade");
    int before = has(gems);
    tapOn("btn_SpeedUP");
    // The work ends behind the open question. Confirming it must then cost nothing, since there is
    // nothing left to hurry.
    wait(60);  // while the player thinks about it
    tapOn("ui_DialogWindow_Button_Confirm");
    EXPECT_EQ(has(gems), before);
    tapOn("btn_Upgrade");
    wait(3600);
    // The lighthouse is at 3 and the player still at 2, so the next level is refused. Once the
    // player has reached 3 as well, the same touch leads to 4.
    tapOn("btn_Upgrade");
    EXPECT_TRUE(sees("still missing"));
    EXPECT_EQ(building(ControlCenter)->CurrentLevel(), 3);
    PGGlobal.PlayerLevel = player.judged().Info.lv = 3;
    wait(1);
    tapOn("btn_Upgrade");
    EXPECT_EQ(building(ControlCenter)->CurrentLevel(), 4);
}

TEST_F(Buildings, WhoseWorkHasJustEndedNeedNoHurry) {
    openPage(Building_Center);
    tapOn("btn_Upgrade");
    // The clock is moved without wait(), which would play and let the page notice. So the button
    // for hurrying is still there when it is touched, though the work is over. The page has to
    // offer the next level and log nothing.
    player.line.world.clock.later += 60;
    setClock();
    LogCapture log;
    touch("btn_SpeedUP");
    EXPECT_TRUE(shows("btn_Upgrade"));
    EXPECT_TRUE(log.lines.empty());
}

TEST_F(Buildings, CanBeUsedWhileTheirPageIsStillTurned) {
    openPage(Building_Food);
    // Nothing is played between the two taps, so the second one meets a page that is still
    // turning. It must already belong to the lighthouse.
    tap(*stage().findAnywhere("toggle_Page_Center"));
    tap(*stage().findAnywhere("btn_Upgrade"));
    play(0.5f);
    EXPECT_TRUE(shows("btn_SpeedUP"));
}

// Bowl by bowl: what is left out stays, and what gets ripe meanwhile comes along.
TEST_F(Buildings, AreEmptiedAsFarAsThePlayerLikes) {
    // Empties the farm first, so that the number of ripe bowls depends on the time that follows
    // alone. runPosted() brings the answer.
    DMServerHandler::DoHarvest(building(Farm), 12, {});
    runPosted(0);
    // After three and a half intervals three bowls are ripe, 3 * 150 = 450, and the fourth is half
    // done.
    wait(3.5 * building(Farm)->UnitProduceInterval());
    openPage(Building_Food);
    tapOn("toggle_Tab_Collect");
    lookAt("gather");
    EXPECT_EQ(read("txt_WillCollectCount"), "450");

    auto cells = allBelow<UI_Building_Collect>(stage().findAnywhere("obj_CollectBox"));
    // Leaving out the second bowl takes 150 away. The fourth isn't ripe, so tapping it changes
    // nothing, and an interval later it is ripe and joins by itself: 300 becomes 450.
    tap(*cells[1]->object());
    tap(*cells[3]->object());  // it isn't ripe yet
    play(0.1f);
    EXPECT_EQ(read("txt_WillCollectCount"), "300");
    wait(building(Farm)->UnitProduceInterval());
    EXPECT_EQ(read("txt_WillCollectCount"), "450");

    int before = has(rice);
    tapOn("btn_Collect");
    EXPECT_EQ(has(rice), before + 450);
    // Three of four bowls were taken. The one left out is still there, and it is chosen again.
    EXPECT_EQ(read("txt_WillCollectCount"), "150");

    wait(building(Farm)->UnitProduceInterval());
    // Two bowls are ripe now, and the second is left out. A third gets ripe before the page has
    // noticed, so collecting takes one bowl and leaves two: 2 * 150 = 300.
    tap(*cells[1]->object());
    player.line.world.clock.later += building(Farm)->UnitProduceInterval();  // the page hasn't noticed yet
    tapOn("btn_Collect");
    EXPECT_EQ(read("txt_WillCollectCount"), "300") << "all may be had again";
}

// Every level of every building and idea costs, takes and brings what its page has said before.
TEST_F(Buildings, KeepTheWordOfTheirPages) {
    constexpr int stall = 20;  // seconds for which a busy machine may stand still
    PGGlobal.PlayerLevel = player.judged().Info.lv = 99;
    for (int code : {rice, stone, timber, gems, shells}) get({{code, 700'000}});
    BuildingGameInfo info;
    using Amounts = std::map<std::string, int>;
    // Goods are listed by name, because the requirements on a page name them that way too.
    auto amounts = [] {
        Amounts all;
        for (int code : {rice, stone, timber, gems, shells}) all[Data().GetBasicStuffByCode(code)->Name()] = has(code);
        return all;
    };
    // Works out from the page's requirements what should be left, sends the request and compares
    // all five goods. So it also fails when something is taken that the page hasn't mentioned.
    // Requirements of a level cost nothing and are passed over.
    auto pays = [&](const std::vector<DataUI_Building_Requirement>& requirements, auto request, int id) {
        Amounts expected = amounts();
        for (auto& one : requirements)
            if (!one.IsLevel) expected[one.Name] -= one.RequireValue;
        request(id, Callback<>());
        runPosted(0);
        return expected == amounts();
    };

    for (auto type : {ControlCenter, Farm, Mine, Sawmill, ResearchCenter})
        for (int level = 1; level < building(type)->MaxLevel(); ++level) {
            // Built before the request, so it still holds the promises of the old level, while its
            // building shows the new one afterwards.
            auto shown = BuildInfoData(info, type);
            bool isPaid = pays(shown.UpgradeRequirements, DMServerHandler::UpgradePlayerBuilding, shown.Building->ID);
            ASSERT_TRUE(isPaid) << shown.Building->Name() << " at " << level;
            ASSERT_EQ(shown.Building->CurrentLevel(), level + 1);
            setClock();
            EXPECT_LE(shown.CoolTime(), shown.UpgradeNeedTime + 1);
            // The clock of the servers runs on during the test, so the time left may be shorter by
            // as much as the stall, but hardly longer.
            EXPECT_GE(shown.CoolTime(), shown.UpgradeNeedTime - stall);

            int output = shown.Building->UnitProduceAmount_Basic();
            // The spaces around the number make it a whole one: " 150 " isn't found in " 1,150 ".
            // Buildings that produce nothing pass.
            bool isKept = !output || shown.UpgradeEffect.find(" " + groupedText(output) + " ") != std::string::npos;
            EXPECT_TRUE(isKept) << shown.UpgradeEffect << " It is " << output;

            // The price is taken before hurrying. The work has to be ended this way, or the next
            // level couldn't begin. One gem less is allowed, because time goes on between the two.
            int before = has(gems), cost = CountToHurry(shown.CoolTime(), info.GetPlayerGem()->SpeedUpTime());
            DMServerHandler::SpeedupBuildingUpgradeFrozon(shown.Building->ID, {});
            runPosted(0);
            ASSERT_LE(before - has(gems), cost);
            ASSERT_GE(before - has(gems), cost - 1);  // a step may have ended meanwhile
        }

    using Craft = ENUM_TechnologyResearchType;
    for (int craft = int(Craft::Major); craft <= int(Craft::Guardan); ++craft)
        for (bool any = true; std::exchange(any, false);)
            for (auto& idea : BuildResearchData(info, Craft(craft))) {
                if (idea.IsMaxLevel()) continue;
                // Each pass raises the unfinished ideas of a craft by one level and builds the
                // list anew. Crafts are done when a pass finds nothing left to raise: with highest
                // levels of 3 and 5, the sixth pass from 0 is the last.
                any = true;
                int level = idea.Tech->CurrentLevel();
                bool isPaid = pays(idea.UpgradeRequirements, DMServerHandler::UpgradePlayerTech, idea.Tech->ID);
                ASSERT_TRUE(isPaid) << idea.Tech->Name() << " at " << level;
                ASSERT_EQ(idea.Tech->CurrentLevel(), level + 1);
            }

    compare();
    openPage(Building_Research);
    tapOn("toggle_Tab_Research");
    lookAt("ideas-highest");
    EXPECT_FALSE(stage().findAnywhere("btn_Research"));
    openPage(Building_Food);
    lookAt("building-highest");
    tapOn("toggle_Tab_Collect");
    lookAt("gather-highest");
}

// The island shows a new level when the work on it is done.
TEST_F(Buildings, GrowUnderOnesEyes) {
    // Looked up anew each time, since the scene is left and entered again in between.
    auto saw = [] { return stage().findAnywhere("Saw")->get<GrowingBuilding>(); };
    enter(MakeScene(Home));
    play(2.1f);  // until it has come into sight
    EXPECT_EQ(saw()->level, 1);
    get({{gems, 100}});
    DMServerHandler::UpgradePlayerBuilding(building(ControlCenter)->ID, {});
    DMServerHandler::UpgradePlayerBuilding(building(Sawmill)->ID, {});
    play(1.1f);
    // The data is at level 2 already, but the island goes on showing 1 and the work until the work
    // is over.
    EXPECT_TRUE(saw()->level == 1 && saw()->works);
    int toms = 0;
    eachBelow(saw()->object()->parent(), Among::Active, [&](Object& part) { toms += part.name() == "Tom"; });
    EXPECT_EQ(toms, 1);  // for two buildings
    lookAt("island-works");
    wait(60);
    play(0.5f);
    lookAt("island-finish");
    play(1.5f);
    EXPECT_TRUE(saw()->level == 2 && !saw()->works);

    for (auto type : {ControlCenter, Sawmill}) DMServerHandler::UpgradePlayerBuilding(building(type)->ID, {});
    play(0.1f);
    state->StateEnd();
    // The clock is moved by hand because state is still set after StateEnd(), and wait() would
    // therefore play.
    player.line.world.clock.later += 86'400;  // the player comes back after a day
    setClock();
    enter(MakeScene(Home));
    play(1);
    // The work ended long ago, yet the island first shows what the player saw when leaving. The
    // change to 3 follows in sight, and the last check waits for it.
    EXPECT_TRUE(saw()->level == 2 && saw()->works);
    int before = has(rice), each = building(Farm)->UnitProduceAmount_Basic();
    Vec2 pixel = *pixelOf(worldPosition(*stage().findAnywhere("txt_FarmcollectCount")));
    touch(Touch::Began, pixel);
    touch(Touch::Ended, pixel);
    play(0.9f);
    lookAt("island-next-day");
    play(2);
    // A whole day has filled the farm with 12 units and no more, and the tap on its label brings
    // them all.
    EXPECT_EQ(has(rice), before + 12 * each);
    EXPECT_TRUE(sees("+" + groupedText(12 * each))) << "and the player is told";
    EXPECT_TRUE(saw()->level == 3 && !saw()->works);
}

}  // namespace pelagor
