/*
 * Checks how a player's mails, notices and ads are fetched from a played server and joined with
 * the test's tables and a cache on disk. A test usually fills `server.owned`, loads the player,
 * and then lets `answerAll` reply to everything or picks single requests to fail or hold back.
 * `told` collects what the callbacks report, in order, and `subjects()` shows the mail list as one
 * string. Replies are looked up in `owned` at the moment of answering, so a test may change them
 * after a request has gone out.
 */
#include "data/emergent_messages.h"
#include "data/player_ads.h"
#include "data/player_mails.h"
#include "tests/data/player_fixture.h"

#include <filesystem>
#include <unistd.h>

namespace pelagor {
namespace {

using enum OperationCode;

class MailsTest : public PlayerTest {
protected:
    MailsTest() {
        // Must point to the test's own folder before the first load, because mail texts are kept
        // there from one start to the next.
        PGGlobal.ApplicationPersistentDataPath = folder;
        std::filesystem::create_directories(folder);
        // Texts 5 and -3 are thus known without asking the server. Text 6 is of category 1, so a
        // gift that refers to it drops out of the list.
        tables["Mails"] = R"({"Mails":[{"id":5,"category":1,"subject":"Welcome"},
                                       {"id":-3,"category":2,"subject":"Thanks"},
                                       {"id":6,"category":1}]})";
    }
    ~MailsTest() override { std::filesystem::remove_all(folder); }

    void loadNew() {
        // Adds one word per call, so a test sees how many callers were told as well as what they
        // heard.
        auto tell = [this](DMServerResultStatus status) { told += status.Success ? "new;" : "nothing;"; };
        Data().PlayerMails.LoadNewMail(always(tell));
    }
    // Keeps the list's own order, so the expected strings check the sorting as well.
    static std::string subjects() {
        std::string subjects;
        for (auto& mail : Data().PlayerMails.GetMailList()) subjects += mail->Record().Subject + ";";
        return subjects;
    }
    static MailInfoVo text(int id, std::string category, std::string subject) {
        return {.ID = id, .Category = std::move(category), .Subjet = std::move(subject)};
    }

    // The process number keeps test runs that go on side by side out of each other's cache.
    std::string folder = testing::TempDir() + "pelagor_mails" + std::to_string(::getpid());
};

TEST_F(MailsTest, TextsComeFromTablesServerAndCache) {
    const CommonMailInfoVo known{5, {}, "2026-01-01 10:00:00", ""};
    const CommonMailInfoVo unknown{9, DateTime::localNow(), "2026-01-01 08:00:00", ""};
    const CommonMailInfoVo later{10, {}, "2026-01-02 10:00:00", ""};
    // A gift has a number of its own and a second one that names its text: 72 and 73 share text
    // 12.
    const ToolMailReceivingVo thanks{71, -3, "2026-01-01 09:00:00", ""}, gift{72, 12, "2026-01-01 11:00:00", ""};
    const ToolMailReceivingVo second{73, 12, "2026-01-01 12:00:00", ""}, plain{74, 6, "", ""};
    const ToolMailInfoVo giftText{text(12, "2", "Gift"), {{"14-01-0005", 3}}};

    server.owned = {{Get_player_non_tool_mail, {std::vector{known, unknown}}},
                    {Get_player_tool_mail, {std::vector{thanks, gift, second, plain}}},
                    {Get_Multi_Mail_Info, {std::vector{text(9, "1", "News")}}},
                    {Get_Multi_Tool_Mail_Info, {std::vector{giftText}}}};
    loadPlayer();
    EXPECT_EQ(subjects(), "News;Thanks;Welcome;Gift;Gift;");  // by time; a plain mail among the gifts is left out
    // Index 3 is gift 72, the first of the two with text 12; the quantity comes with that text.
    EXPECT_EQ(Data().PlayerMails.GetMailList()[3]->Record().Gains[0].Qty, 3);

    // Texts are asked for once, and known from then on, also after mails in between and a new start.
    server.owned[Get_player_non_tool_mail] = {std::vector{later}};
    server.owned[Get_player_tool_mail] = {};
    server.owned[Get_Multi_Mail_Info] = {std::vector{text(10, "1", "More")}};
    loadNew();
    // The questions name texts that are already known: 9 is the highest for letters, 12 and -3 are
    // the highest and lowest for gifts. The gifts' own numbers, 71 to 74, play no part here.
    EXPECT_EQ(server.asked[0].args->Get<int>(1), 9);
    EXPECT_EQ(server.asked[1].args->Get<int>(1), 12);
    EXPECT_EQ(server.asked[1].args->Get<int>(2), -3);
    server.answerAll();
    EXPECT_EQ(std::exchange(told, ""), "new;");
    EXPECT_EQ(subjects(), "News;Thanks;Welcome;Gift;Gift;More;");

    // A release drops what is in memory, the handlers too, so the one needed is set again. The
    // server now offers no texts at all: News, Gift and More can come only from the folder,
    // Welcome from the table.
    PGDataCenter::Release();
    Data().OnEntityDataLoadComplete = always([this] { told += "loaded;"; });
    server.owned = {{Get_player_non_tool_mail, {std::vector{known, unknown, later}}},
                    {Get_player_tool_mail, {std::vector{gift}}}};
    loadPlayer();
    EXPECT_EQ(subjects(), "News;Welcome;Gift;More;");
}

TEST_F(MailsTest, AMailWhoseTextGotLostComesWithTheNextQuestion) {
    loadPlayer();
    const std::vector<CommonMailInfoVo> mails{{4, {}, "2026-01-01 08:00:00", ""}, {5, {}, "2026-01-01 10:00:00", ""}};
    server.owned = {{Get_player_non_tool_mail, {mails}}, {Get_Multi_Mail_Info, {std::vector{text(4, "1", "News")}}}};
    loadNew();
    // Answered one by one, so that the question for the text of mail 4 is still open and can be
    // made to fail.
    server.answer(Get_player_tool_mail);
    server.answer(Get_player_non_tool_mail);
    server.take(Get_Multi_Mail_Info).answer({ErrMsgVo{ErrorMsgCode(7), "no"}});
    EXPECT_EQ(subjects(), "Welcome;");
    loadNew();
    // Mail 5 is shown, yet the question still says 0. Had it moved on to 5, mail 4 would count as
    // known although its text is missing. The next reply brings both mails again, and Welcome
    // still appears once.
    EXPECT_EQ(server.asked[0].args->Get<int>(1), 0);
    server.answerAll();
    EXPECT_EQ(subjects(), "News;Welcome;");
}

// Letters and gifts number their texts separately. With one store for both, one text 9 would
// replace the other and the same subject would appear twice.
TEST_F(MailsTest, AGiftMayHaveTheNumberOfALetter) {
    server.owned = {{Get_player_non_tool_mail, {std::vector{CommonMailInfoVo{9, {}, "2026-01-01 08:00:00", ""}}}},
                    {Get_player_tool_mail, {std::vector{ToolMailReceivingVo{71, 9, "2026-01-01 09:00:00", ""}}}},
                    {Get_Multi_Mail_Info, {std::vector{text(9, "1", "News")}}},
                    {Get_Multi_Tool_Mail_Info, {std::vector{ToolMailInfoVo{text(9, "2", "Gift"), {}}}}}};
    loadPlayer();
    EXPECT_EQ(subjects(), "News;Gift;");
}

TEST_F(MailsTest, UnreadMailsAndGiftsAreNews) {
    server.owned = {{Get_player_non_tool_mail, {std::vector{CommonMailInfoVo{5, {}, "", ""}}}},
                    {Get_player_tool_mail, {std::vector{ToolMailReceivingVo{71, -3, "", ""}}}}};
    loadPlayer();
    // Once the letter is read, gift 71 alone still counts as news, until it is removed.
    Data().PlayerMails.MarkMailRead(5);
    EXPECT_TRUE(Data().HasNewPlayerMail());
    Data().PlayerMails.RemoveToolMail(71);
    EXPECT_FALSE(Data().HasNewPlayerMail());
}

// Two callers who ask for new mails at the same time both hear of them. A new load of everything gives them up.
TEST_F(MailsTest, WhoeverAsksIsTold) {
    loadPlayer();
    loadNew();
    loadNew();
    // The second caller joins the question under way: one request for letters and one for gifts,
    // not four.
    EXPECT_EQ(server.asked.size(), 2u);
    // One failed half fails the whole question for both callers, although the letters are answered
    // well.
    server.take(Get_player_tool_mail).answer({ErrMsgVo{ErrorMsgCode(7), "no"}});
    server.answerAll();
    EXPECT_EQ(std::exchange(told, ""), "nothing;nothing;");

    loadNew();
    // Held back until the new load has begun. The waiting caller is told at once, and the late
    // reply must change nothing: text 5 is in the table, so mail 5 would otherwise be listed as
    // Welcome.
    auto late = server.take(Get_player_non_tool_mail);
    Data().LoadEntity();
    EXPECT_EQ(std::exchange(told, ""), "nothing;");
    late.answer({nullptr, std::vector{CommonMailInfoVo{5, {}, "", ""}}});
    server.answerAll();
    EXPECT_EQ(told, "loaded;");
    EXPECT_EQ(subjects(), "");
}

// A caller who hears that its question was given up may ask again at once: the new load answers it.
TEST_F(MailsTest, AQuestionFromInsideAFailureIsAnswered) {
    loadPlayer();
    // This caller writes nothing itself, it just asks again while `LoadEntity` is still giving up
    // the first question. That `new;` comes before `loaded;` shows that the load serves the second
    // question before it reports its own end.
    Data().PlayerMails.LoadNewMail(always([this](DMServerResultStatus) { loadNew(); }));
    Data().LoadEntity();
    server.answerAll();
    EXPECT_EQ(told, "new;loaded;");
}

TEST_F(MailsTest, NoticesAreFetchedFromTheNewestOn) {
    auto at = [](int day) { return DateTime::of(day * DateTime::ticksPerDay); };
    auto notice = [&](int id, int day) { return EmergentMsgVo{id, "", "", "", at(day)}; };
    server.owned[Get_player_emergent_msg] = {std::vector{notice(1, 20), notice(2, 10)}};
    loadPlayer();
    Data().PlayerEmergentMessages.LoadNewEmergentMessage(
        always([this](DMServerResultStatus, const int& newOnes) { told = std::to_string(newOnes); }));
    // Of the days 20 and 10 the newer one goes into the question.
    EXPECT_EQ(server.asked[0].args->Get<DateTime>(0), at(20));
    server.asked[0].answer({nullptr, std::vector{notice(1, 30), notice(3, 25)}});
    // Notice 1 was held already, so of the two in the reply only 3 counts as new. Afterwards 1, 2
    // and 3 are held.
    EXPECT_EQ(told, "1");
    EXPECT_EQ(Data().GetPlayerEmergentMessageList().size(), 3u);
}

TEST_F(MailsTest, AdsComeLaterWhenTheyFail) {
    tables["Ads"] = R"({"ADs":[{"code":1,"function":1},{"code":2,"function":2}]})";
    // `loadPlayer` would answer every request well, so here the load is driven by hand.
    loadTables();
    LogCapture log;
    Data().LoadEntity();
    server.take(Get_player_ads_play_times).answer({ErrMsgVo{ErrorMsgCode(7), "no"}});
    server.answerAll();
    // A load completes without the play times; the ads are merely absent until these arrive.
    EXPECT_EQ(told, "loaded;");
    EXPECT_FALSE(Data().PlayerAds.GetAds(1));
    // After 61 seconds of posted time the play times have been asked for again. Ad 1 is missing
    // from the new answer and starts at 0, while ad 2 takes its 4 from there.
    runPosted(61);
    server.owned = {{Get_player_ads_play_times, {std::vector{PlayerAdsPlayTimesVo{"2", 3, 4, {}}}}},
                    {Get_Ads_Provider, {std::vector{1, 0}}}};
    server.answerAll();
    EXPECT_EQ(Data().PlayerAds.GetAds(1)->PlayedTimes, 0);
    EXPECT_EQ(Data().PlayerAds.GetAds(2)->PlayedTimesAll, 4);
    EXPECT_EQ(Data().PlayerAds.GetProviderPriorityList(), (std::vector{1, 0}));
}

TEST_F(MailsTest, AdsThatAreFetchedAgainLeaveTheNextLoadAlone) {
    loadTables();
    LogCapture log;
    server.owned[Get_Ads_Provider] = {std::vector{1, 0}};
    Data().LoadEntity();
    server.take(Get_player_ads_play_times).answer({ErrMsgVo{ErrorMsgCode(7), "no"}});
    server.answerAll();
    EXPECT_EQ(std::exchange(told, ""), "loaded;");
    runPosted(50);
    Data().LoadEntity();
    // 50 and 20 seconds make 70, more than the 61 after which the test above finds a second
    // request. The retry of the first load thus falls into the second load and must not complete
    // it: `told` stays empty until the server answers, and then holds a single `loaded;`.
    runPosted(20);
    EXPECT_EQ(told, "");
    server.answerAll();
    EXPECT_EQ(told, "loaded;");
}

}  // namespace
}  // namespace pelagor
