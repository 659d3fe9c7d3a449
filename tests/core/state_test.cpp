/*
 * Covers the game's shared state: message texts, the game clock, dates from the server, server
 * time, user IDs and the dialog bridge. Most of it is static, so a test that sets a bridge must
 * also see it removed. TestClock does that by itself and lets the tests move scaled and real time
 * by hand, while one test runs the clock from a real stage instead.
 */
#include "core/date_value.h"
#include "core/dialog.h"
#include "core/engine_clock.h"
#include "core/fixed_texts.h"
#include "core/game_message.h"
#include "core/global_state.h"
#include "tests/core/test_clock.h"

#include <gtest/gtest.h>

#include <thread>

using namespace pelagor;

TEST(GameMessage, ShortAndWholeCodes) {
    // Short codes count from 9900000000, so 8 finds 9900000008 and -1 finds 9899999999. Codes
    // given as text lose their dashes before the lookup.
    PGGameMessage::Add({{9900000008, "short"}, {9901001003, "whole"}, {9899999999, "below"}, {9900000000, "zero"}});
    EXPECT_EQ(PGGameMessage::GetMessage(Message(8)), "short");
    EXPECT_EQ(PGGameMessage::GetMessage(Message(0)), "zero");
    EXPECT_EQ(PGGameMessage::GetMessage(Message(-1)), "below");
    EXPECT_EQ(PGGameMessage::GetMessage(9901001003), "whole");
    EXPECT_EQ(PGGameMessage::GetMessage("99-01-001003"), "whole");
    for (auto code : {"", "abc", "1"}) EXPECT_EQ(PGGameMessage::GetMessage(code), "");

    // A new pack is laid over the old one: the same code takes the newer text, the others stay.
    PGGameMessage::Add({{9901001003, "newer"}});
    EXPECT_EQ(PGGameMessage::GetMessage(9901001003), "newer");
    EXPECT_EQ(PGGameMessage::GetMessage(Message(8)), "short");
}

// To be run with -fsanitize=thread as well.
TEST(GameMessage, ReadWhileANewPackComesIn) {
    // Every text ends in its own number. A reader may meet the old or the new text, but one that
    // is torn or belongs to another code fails the check.
    auto pack = [](const std::string& text) {
        PGGameMessage::Texts texts;
        for (int i = 0; i < 2000; ++i) texts[5000 + i] = text + std::to_string(i);
        return texts;
    };
    // The first pack comes in before any reader starts, so each lookup from 5000 to 6999 has
    // something to find.
    PGGameMessage::Add(pack("an old text that is too long to be kept in place "));
    std::vector<std::thread> readers;
    for (int n = 0; n < 4; ++n) readers.emplace_back([] {
        for (std::int64_t i = 0; i < 20000; ++i)
            EXPECT_TRUE(PGGameMessage::GetMessage(5000 + i % 2000).ends_with(std::to_string(i % 2000)));
    });
    for (int n = 0; n < 20; ++n) PGGameMessage::Add(pack("a new text that is too long to be kept in place "));
    for (auto& reader : readers) reader.join();
}

TEST(Clock, SpeedAndPause) {
    TestClock clock;
    EXPECT_EQ(PGTime::InitSystemDeltaTime, clock.frame);
    // The step is added to the normal speed of 1, and negative steps count as 0: -3 gives 1, 0.5
    // gives 1.5.
    struct { float step, scale; } speeds[] = {{-3, 1}, {0, 1}, {0.5f, 1.5f}, {1, 2}};
    for (auto [step, scale] : speeds) {
        PGTime::SetTimeSpeed(step);
        EXPECT_EQ(PGTime::TimeScale(), scale);
    }
    PGTime::FreezeTimeScale();
    EXPECT_TRUE(PGTime::IsPaused);
    PGTime::ResetNormalTimeScale();
    EXPECT_FALSE(PGTime::IsPaused);

    // A frame of 0.15 seconds still counts in full. A longer one falls back to 0.1, not to 0.15.
    struct { float frame, counts; } frames[] = {{0.02f, 0.02f}, {0.15f, 0.15f}, {0.16f, 0.1f}};
    for (auto [frame, counts] : frames) {
        clock.frame = frame;
        EXPECT_EQ(PGTime::RestrictDeltaTime(), counts);
    }
}

TEST(Clock, DueTimes) {
    TestClock clock;
    float due = PGTime::CalcNextSystemTime(5);
    clock.pass(5);
    // Reaching the due time exactly is not yet over it.
    EXPECT_FALSE(PGTime::CheckOverTime(due));
    clock.pass(0.5f);
    EXPECT_TRUE(PGTime::CheckOverTime(due));

    // The due times are in milliseconds: 2147480 seconds and 10000 ms make 2147490000, past
    // 2147483647. Floats near the third start move in steps of half a second, so the checks keep a
    // full second away from the due time on either side.
    for (float start : {0.f, 2147480.f, 4294960.f}) {  // the second passes the largest int, the third the largest count
        clock.realNow = start;
        auto dueMs = CalcNextNowTime(10000);
        clock.pass(9);
        EXPECT_FALSE(CheckOverNowTime(dueMs)) << start;
        clock.pass(2);
        EXPECT_TRUE(CheckOverNowTime(dueMs)) << start;
    }
}

TEST(Clock, RunsWithTheStage) {
    Stage theStage{CONTENT};
    PGEngineTimeBridge bridge;
    PGTime::SetTimeBridge(&bridge);
    EXPECT_FLOAT_EQ(PGTime::InitSystemDeltaTime, 1 / 60.f);
    theStage.step(0.5f);
    PGTime::FreezeTimeScale();
    // While frozen, a step moves real time alone: game time stays at 0.5, real time reaches 0.75.
    theStage.step(0.25f);
    EXPECT_EQ(PGTime::Time(), 0.5f);
    EXPECT_EQ(PGTime::RealtimeSinceStartup(), 0.75f);
    EXPECT_EQ(PGTime::SystemDeltaTime(), 0);
    PGTime::ResetNormalTimeScale();
    // The bridge is a local object, and the static clock must not keep a pointer to it beyond this
    // test.
    PGTime::SetTimeBridge(nullptr);
}

TEST(DateValue, Forms) {
    EXPECT_EQ(JsonDateTime(*DateTime::of(DateTime::Parts{1970})).value, 116'444'736'000'000'000);
    ServerDateTimeValue value;
    EXPECT_FALSE(value.HasValue());
    EXPECT_EQ(value.Ticks(), 0);
    EXPECT_EQ(value.Text(), "");
    // The rows share one value and build on each other. The first two are read, one without
    // seconds and one with them; the rest can't be read, 30 February among them, and leave the
    // second date standing.
    struct { std::string_view text, shown; } cases[] = {
        {"202406011230", "2024-06-01 12:30:00"}, {"2024-06-02 08:00:05", "2024-06-02 08:00:05"},
        {"2024060x1230", "2024-06-02 08:00:05"}, {"2024-02-30 08:00:00", "2024-06-02 08:00:05"},
        {"   ", "2024-06-02 08:00:05"}, {"", "2024-06-02 08:00:05"}};
    for (auto& [text, shown] : cases) {
        value.Parse(text);
        EXPECT_EQ(value.Text(), shown) << text;
    }
}

TEST(DateValue, WindowFillsInTheDayOrTheTime) {
    auto today = [] { return PGGlobal.CurrentServerTime().text(DayFormat); };
    TimeWindow window;
    window.SetDateTime("2024-06-01", "08:30:00");
    EXPECT_TRUE(window.HasDate && window.HasTime);
    EXPECT_EQ(window.Text(), "2024-06-01 08:30:00");
    window.SetDateTime("2024-06-01", "");
    EXPECT_TRUE(window.HasDate && !window.HasTime);
    EXPECT_EQ(window.Text(), "2024-06-01 00:00:00");
    // The day is taken before and after, since midnight may pass between the two calls.
    auto before = today();
    window.SetDateTime("", "08:30:00");
    EXPECT_TRUE(!window.HasDate && window.HasTime);
    EXPECT_TRUE(window.Text() == before + " 08:30:00" || window.Text() == today() + " 08:30:00");
}

TEST(GlobalState, ServerTime) {
    TestClock clock;
    GlobalState state;
    constexpr auto second = DateTime::ticksPerSecond;
    EXPECT_LT(std::abs(state.CurrentServerTime() - DateTime::localNow()), 1);
    // Until a server time is set, the ticks themselves are counted in seconds: 30 and the added 5
    // make 35.
    EXPECT_EQ(state.GetClientShiftTimeOnServer(30 * second, 5), 35);

    clock.realNow = 100;
    auto server = DateTime::localNow().ticks() - 3600 * second;
    state.SetServerTime(server);
    EXPECT_LT(std::abs(state.CurrentServerTime() - DateTime::of(server)), 1);

    // Local time jumps while server time must not, so the distance to the server can't simply be
    // added to the local wall clock.
    setenv("TZ", "SUMMER-2", 1);  // it begins while somebody plays
    tzset();
    EXPECT_LT(std::abs(state.CurrentServerTime() - DateTime::of(server)), 1);
    unsetenv("TZ");
    tzset();

    // Server time was set at 100 on the real clock, so 90 seconds earlier is 10 there, and 300
    // more make 310.
    EXPECT_EQ(state.GetClientShiftTimeOnServer(server - 90 * second, 300), 310);
    auto halfASecondMore = server - 90 * second - second / 2;
    EXPECT_EQ(state.GetClientShiftTimeOnServer(halfASecondMore, 300), 310);  // parts of a second fall away

    // The real clock now reads less than when the server time was noted, 400 against 4000 or 425.
    // Ten seconds after that server time must still come out near 410.
    for (float behind : {3600, 25}) {  // the lid was closed
        clock.realNow = 400 + behind;
        state.SetServerTime(server);
        clock.realNow = 400;
        EXPECT_NEAR(state.GetClientShiftTimeOnServer(server + 10 * second, 0), 410, 1);
    }
}

TEST(GlobalState, UserIdTellsPlayersAndServersApart) {
    GlobalState state;
    EXPECT_EQ(state.UserID, "");
    state.SetMemberID(0x01020304);  // no server yet: -1
    EXPECT_EQ(state.UserID, "wWn7aGoA");
    state.GameServerID = 6;
    // Changing the server alone leaves the ID as it was. It is rebuilt when the member ID is set,
    // so the server has to be known before that call.
    EXPECT_EQ(state.UserID, "wWn7aGoA");
    state.SetMemberID(0x01020304);
    EXPECT_EQ(state.UserID, "wWkCaGoA");
    EXPECT_EQ(state.MemberID, 0x01020304);
}

TEST(Dialog, ReachesTheScreensThatAreThere) {
    struct Screens : IPGDialogBridge {
        std::string shown;
        void StaticErrorMessageDialog(const std::string& title, const std::string& message, DialogPosition) override {
            shown = title + "|" + message;
        }
    };
    // Without a bridge the message is dropped and the caller need not check for one.
    PGDialog::StaticErrorMessageDialog("nobody", "listens");
    int closed = 0;
    {
        Screens screens;
        PGDialog::SetDialogBridge(&screens);
        PGDialog::StaticErrorMessageDialog("Sorry", "No answer", {}, always([&] { ++closed; }));
        EXPECT_EQ(screens.shown, "Sorry|No answer");
        screens.OnClose();
        EXPECT_EQ(closed, 1);
    }
    // Nobody reset the bridge here, so it has to sign itself off when it is destroyed, or this
    // call would reach a dead object.
    PGDialog::StaticErrorMessageDialog("nobody", "listens any more");
}
