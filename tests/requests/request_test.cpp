/*
 * Tests requests from the question to the callback without a server. ScriptedSender queues each
 * question, and answer feeds the oldest one a list of items whose first place is the error
 * message; the request code turns that into a status and a result, which the tests record as text
 * in told. Refusals can also reach dialogs and listeners on the way. Player data and the listeners
 * are global, so they have to be cleared again after use.
 */
#include "base/log.h"
#include "base/main_thread.h"
#include "config/world/world_map.h"
#include "core/dialog.h"
#include "core/global_state.h"
#include "data/data_center.h"
#include "data/player_roles.h"
#include "requests/account.h"
#include "requests/battle.h"
#include "requests/troops.h"
#include "tests/requests/scripted_sender.h"

#include <gtest/gtest.h>

namespace pelagor {
namespace {

struct Dialogs : IPGDialogBridge {
    std::string shown;
    Dialogs() { PGDialog::SetDialogBridge(this); }
    void StaticErrorMessageDialog(const std::string&, const std::string& message, DialogPosition) override {
        shown += message + ";";
    }
};

class RequestTest : public testing::Test {
protected:
    RequestTest() { PGGlobal.PlayerID = 77; }
    ~RequestTest() override { ServerRefusals::Listeners.clear(); }

    int buy(const std::string& who) {
        Callback<int> done = always([this, who](DMServerResultStatus status, const int& capacity) {
            auto result = status.Success ? " ok " : " failed ";
            told += who + result + std::to_string(status.ResultCode) + " " + std::to_string(capacity) + ";";
        });

        // The fields are read in order from the items after the error message, so a full answer
        // has three: error, capacity and one that is ignored. Capacity keeps its -1 when its item
        // cannot be read as a number.
        struct Bought {
            int Capacity = -1;
            std::nullptr_t Nothing;
        };

        Question<Bought(int cells)> buyCells = OperationCode::Buy_backpack_cell;
        return RequestForLatest(buyCells(5), done, [](const Bought& bought) { return bought.Capacity; });
    }

    ScriptedSender sender;
    Dialogs dialogs;
    std::string told;
};

TEST_F(RequestTest, AShortAnswerIsAFailureAndAnEmptyMessageNone) {
    // ResultCode is -1 when no error came. Code 7 with an empty text counts as none, a wrong type
    // still succeeds with the default, a missing last item fails, and an answer without items
    // fails with 0.
    const std::pair<Values, const char*> cases[] = {
        {{nullptr, 45, nullptr}, "a ok -1 45;"},
        {{ErrMsgVo{ErrorMsgCode(7), ""}, 45, nullptr}, "a ok -1 45;"},
        {{ErrMsgVo(), "text", nullptr}, "a ok -1 -1;"},
        {{nullptr, 45}, "a failed -1 0;"},
        {{ErrMsgVo{ErrorMsgCode(12), "no"}, 45, nullptr}, "a failed 12 0;"},
        {{}, "a failed 0 0;"}};
    for (auto& [items, expected] : cases) {
        buy("a");
        EXPECT_EQ(sender.asked[0].args->Get<int>(0), 77);
        sender.answer(items);
        EXPECT_EQ(std::exchange(told, ""), expected);
    }
}

TEST_F(RequestTest, TheLatestCallerHearsBothAnswers) {
    // RequestForLatest keeps one callback for this question: b takes the place of a, yet both
    // questions are sent and b hears both capacities.
    buy("a");
    buy("b");
    sender.answer({nullptr, 1, nullptr});
    sender.answer({nullptr, 2, nullptr});
    EXPECT_EQ(told, "b ok -1 1;b ok -1 2;");
}

TEST_F(RequestTest, RefusalsAreShownAndToldToTheListeners) {
    std::vector<int> codes;
    ServerRefusals::Listeners += always([&](int code) { codes.push_back(code); });
    ServerRefusals::Context = "skill 5, level 2";
    buy("a");
    buy("b");
    buy("c");
    buy("d");
    sender.answer({ErrMsgVo{ErrorMsgCode(0), "broken, sorry"}});
    sender.answer({ErrMsgVo{ErrorMsgCode(-3), "again"}});
    sender.answer({ErrMsgVo{ErrorMsgCode(5), "the screen shows this"}});
    sender.answer({nullptr, 1, nullptr});
    // Commas become line breaks, and Context is added to the first dialog only. Code 5 opens no
    // dialog, but the listeners hear it like the others.
    EXPECT_EQ(dialogs.shown, "broken\n sorry\nskill 5\n level 2;again;");
    EXPECT_EQ(codes, (std::vector{0, -3, 5}));

    told.clear();
    buy("e");
    // A message with code -1 beside a complete set of items is shown but leaves the request a
    // success.
    sender.answer({ErrMsgVo{ErrorMsgCode(-1), "bought, and the shop closes"}, 1, nullptr});
    EXPECT_EQ(told, "e ok -1 1;");
    EXPECT_TRUE(dialogs.shown.ends_with("bought\n and the shop closes;"));
    EXPECT_EQ(codes.size(), 3u);  // news is no refusal
}

TEST_F(RequestTest, WithoutAConnectionTheAnswerIsAFailure) {
    LogCapture log;
    {
        // Once this second sender is gone there is nobody to ask, although the fixture's own still
        // exists.
        ScriptedSender gone;
    }
    EXPECT_EQ(buy("a"), -1);
    EXPECT_EQ(told, "");  // the caller has yet to note that it waits
    runPosted(0);
    EXPECT_EQ(told, "a failed 1 0;");
}

TEST_F(RequestTest, ANewNameIsPaidFor) {
    std::string told;
    Callback<> done = always([&](DMServerResultStatus status) { told += status.Success ? "ok " : "failed "; });
    // The answer names entity 3 by ID only, so it must exist with its type code before PlayerGem
    // can find the new amount.
    Data().UpdateEntities({EntityVo{.ID = 3, .TypeCode = "14-01-0005"}});
    DMServerHandler::UpdatePlayerName("Mara", done);
    DMServerHandler::UpdatePlayerName("Taken", done);
    sender.answer({nullptr, PropertyQtyVo{.ID = 3, .qty = 40}});
    EXPECT_EQ(PGGlobal.PlayerNickname, "Mara");
    EXPECT_EQ(Data().PlayerGem(), 40);
    sender.answer({ErrMsgVo{ErrorMsgCode::UPDATE_PLAYER_NAME_DUPLICATE_PLAYER_NAME, "taken"}});
    EXPECT_EQ(PGGlobal.PlayerNickname, "Mara");
    EXPECT_EQ(told, "ok failed ");
    PGDataCenter::Release();

    DMServerHandler::BindingSocial2Change(GameAccountType::google, "id", "", done);
    EXPECT_EQ(sender.asked[0].args->Get<int>(1), 157);
    sender.answer({nullptr, Array<GameAccountType>{GameAccountType::guest, GameAccountType::google}});
    EXPECT_EQ(PGGlobal.PlayerAccountBindList, (std::vector{155, 157}));
}

TEST_F(RequestTest, AFightWaitsForTheLastOneOnlyAsLongAsItsAnswerCanCome) {
    auto entry = std::make_shared<DMServerHandler::StageEntry>();
    entry->Stage = std::make_shared<Data_WorldMap_Stage>();
    auto done = always([&](DMServerResultStatus status) { told += status.Success ? "ok " : "failed "; });
    LogCapture log;
    DMServerHandler::StartFight(entry, 100, done);
    // The first fight is still unanswered, so this one is refused; the callback hears of it when
    // posted work runs.
    EXPECT_EQ(DMServerHandler::StartFight(entry, 100, done), -1);
    runPosted(0);
    EXPECT_EQ(std::exchange(told, ""), "failed ");

    // Dropping the question destroys its handler unanswered, and that alone must let the next
    // fight start.
    sender.asked.clear();  // the connection has ended, and took the question along
    DMServerHandler::StartFight(entry, 100, done);
    ASSERT_EQ(sender.asked.size(), 1u);
    sender.answer({nullptr, "key", 1});
    EXPECT_EQ(told, "ok ");
    PGDataCenter::Release();
}

TEST_F(RequestTest, AHeroStaysWhenTheNextPhaseGotLost) {
    Data().PlayerSoldiers.Update(EntityVo{.ID = 5, .TypeCode = "03-01-0001"});
    Callback<int> done = always([&](DMServerResultStatus status, const int&) {
        told = status.Success ? "ok" : "failed";
    });
    DMServerHandler::UpgradeSoldierVisual(5, done);
    // The fourth item should be an entity, but is text. The upgrade then fails, and the old hero
    // must still be there.
    sender.answer({nullptr, 5, nullptr, "no entity", nullptr, nullptr});
    EXPECT_EQ(told, "failed");
    EXPECT_TRUE(Data().PlayerSoldiers.GetRole(5));
    PGDataCenter::Release();
}

TEST_F(RequestTest, QuestionsNameThePlayerWhereTheServerWantsIt) {
    SendRequest(ask::GetPlayerPropertiesByGroup("16"), {});
    SendRequest(ask::GetPlayerToolMail(3, 4), {});
    SendRequest(ask::GetMultiMailInfo({8, 9}), {});
    SendRequest(ask::GetPlayerEmergentMessages(), {});

    auto args = [&](std::size_t question) -> const Payload& { return *sender.asked[question].args; };
    EXPECT_TRUE(args(0).size() == 2 && args(0).Get<int>(0) == 77 && args(0).Get<std::string>(1) == "16");
    EXPECT_TRUE(args(1).size() == 3 && args(1).Get<int>(0) == 77 && args(1).Get<int>(2) == 4);
    // Both mail numbers travel as one list argument, and the player is not named.
    EXPECT_TRUE(args(2).size() == 1 && args(2).Get<std::vector<int>>(0) == (std::vector{8, 9}));
    EXPECT_EQ(args(3).size(), 0u);
}

}  // namespace
}  // namespace pelagor
