/*
 * Checks the guard around a request to the server: whether it may go out, the overlay that holds
 * the screen meanwhile, and the words for a failure. Bridge sets an application whose network can
 * be cut and a hook that counts returns to sign-in. The tests then call the handler with result
 * codes or connection states, so no server takes part. What the player would read is taken from
 * the dialog found by name on the stage; callbacks append to told, which heard() hands over and
 * empties.
 */
#include "config/global_params.h"
#include "screens.h"

#include "core/global_state.h"
#include "platform/application.h"
#include "ui/dialogs/connect_hold.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/scene/navigation.h"

using namespace pelagor;
using enum ENUM_ConnectAfterError_Handle;

namespace {

struct ToyApplication : Application {
    // Set by a test to cut the network in the middle of it.
    bool reachable = true;
    std::string dataPath() const override { return {}; }
    std::string persistentDataPath() const override { return {}; }
    std::string version() const override { return {}; }
    bool isNetworkReachable() const override { return reachable; }
    bool openAddress(const std::string&) override { return false; }
    void quit() override {}
};

struct Bridge : Screens {
    ToyApplication application;
    // Static because the hook captures nothing; it would keep its count from test to test, so the
    // constructor sets it to zero.
    static inline int signIns = 0;

    Bridge() { UISystem_Scene::ReturnToSignIn = [] { ++signIns; }, signIns = 0; }
    // The hook and the signed-in state belong to no object and would reach into the next test. The
    // one about the daily renewal relies on starting signed out.
    ~Bridge() override {
        UISystem_Scene::ReturnToSignIn = nullptr;
        UI_DMServerHandler::ReleaseSignIn();
    }

    static Ref<Object> dialog() { return stage().findAnywhere("uiMenu_DialogWindow(copy)"); }
    static std::string said() {
        if (!dialog()) return "";
        return *findUi<Text>(dialog(), "txt_Title")->text + ": " + *findUi<Text>(dialog(), "txt_Message")->text;
    }
    static Ref<Object> hold() { return stage().findAnywhere("monoUI_ConnectHold(copy)"); }
    // Plays a failed request that has just come back with this code, and returns the dialog's
    // words, or "" if none came up. The words are read before the press that closes the dialog; a
    // window left open would be taken for the answer to the next call.
    std::string after(int code, ENUM_ConnectAfterError_Handle handle = Default, const char* detail = "") {
        auto assigned = always([this](ENUM_DialogButtonType, DMServerResultStatus status) {
            told += std::to_string(status.ResultCode);
        });
        UI_DMServerHandler::ConnectAfter({false, code}, HideConnect, ENUM_ConnectAfterError_Dialog::Default, handle,
                                         assigned, detail);

        auto text = said();
        if (dialog()) press("ui_DialogWindow_Button_Confirm");
        return text;
    }
};

}  // namespace

TEST_F(Bridge, TheOverlayBlocksAtOnceShowsLaterAndOffersAWayOut) {
    ASSERT_TRUE(UI_DMServerHandler::ConnectBefore());
    ASSERT_TRUE(hold());
    EXPECT_FALSE(escape->CanEscape());
    // The hold blocks from the start, but its animation is still missing after 0.4 s and there
    // after 0.7 s, so a quick answer shows nothing.
    play(0.4f);
    EXPECT_FALSE(findChild(hold(), "obj_Anim"));
    play(0.3f);
    EXPECT_TRUE(findChild(hold(), "obj_Anim"));
    back();
    play(0.1f);
    EXPECT_TRUE(stage().findAnywhere("monoUI_Dialog_Center(copy)"));
    EXPECT_TRUE(UI_DMServerHandler::ConnectAfter({true, -1}));
    EXPECT_FALSE(hold());
    EXPECT_TRUE(escape->CanEscape());
    // Long enough for a time limit to run out, had the finished request left one behind.
    play(20);
    EXPECT_FALSE(dialog());

    LogCapture log;
    UI_DMServerHandler::ConnectBefore(ShowConnect, 3);
    UI_DMServerHandler::ConnectBefore(ShowConnect, 3);  // two requests at a time still give one dialog
    // One second past the limit of 3 given to both requests.
    play(4);
    EXPECT_TRUE(log.has("3"));
    press("ui_DialogWindow_Button_Confirm");
    EXPECT_EQ(signIns, 1);
    // One press has to clear the hold of both requests, or the screen would stay blocked.
    EXPECT_FALSE(hold());
    EXPECT_FALSE(dialog());
}

TEST_F(Bridge, NothingIsSentWithoutANetwork) {
    LogCapture log;
    application.reachable = false;
    EXPECT_FALSE(UI_DMServerHandler::ConnectBefore(ErrorNonShow));
    EXPECT_FALSE(dialog());
    EXPECT_FALSE(UI_DMServerHandler::ConnectBefore());
    EXPECT_TRUE(said().starts_with("No connection"));
    // A refused request gets no answer that could take the overlay down, so it must not put one
    // up.
    EXPECT_FALSE(hold());
}

TEST_F(Bridge, AQuestionHasAnAnswerOrAFailureUnlessItsOwnerIsGone) {
    LogCapture log;
    auto owner = std::make_unique<Living>();
    // Keeps the answer of the last request, so that the test decides when and with which code it
    // arrives.
    Delegate<void(int)> done;
    // The count comes back as the answer itself, hence the 5 below; -1 is the code of success.
    auto request = [&](int count, Delegate<void(DMServerResultStatus, const int&)> answer) {
        done = always([=](int code) { answer({code == -1, code}, count); });
    };
    auto ask = [&] {
        auto shown = [this](int count) { told += std::to_string(count) + ";"; };
        return UI_DMServerHandler::Ask(owner.get(), request, Either{shown, [this] { told += "failed;"; }}, 5);
    };
    EXPECT_TRUE(ask());
    done(-1);
    EXPECT_TRUE(ask());
    done(79);
    application.reachable = false;
    EXPECT_FALSE(ask());
    // Three questions, two entries: success gives "5;", code 79 gives "failed;", and the question
    // that was never sent calls neither.
    EXPECT_EQ(heard(), "5;failed;");

    application.reachable = true;
    EXPECT_TRUE(ask());
    // The owner goes between question and answer, so the late answer must reach neither handler.
    owner.reset();
    done(-1);
    EXPECT_EQ(heard(), "");
}

TEST_F(Bridge, ThePlayerSignsInAgainAfterTheDailyRenewal) {
    // The renewal is at 05:30. Signed in at 23:00, the player is still fine at 05:20 although the
    // date has changed, and has to sign in again at 05:40.
    load(Data().Tables.BasicGlobalParams, R"({ "Params": [{ "id": 12, "val": "05:30:00" }] })");
    auto becomes = [](const char* time) { PGGlobal.SetServerTime(DateTime::parse(time, "yyyy-MM-dd HH:mm")->ticks()); };
    becomes("2030-01-01 23:00");
    EXPECT_FALSE(UI_DMServerHandler::CheckReSignIn());  // not signed in yet
    UI_DMServerHandler::SetupSignIn(PGGlobal.CurrentServerTime());
    EXPECT_FALSE(UI_DMServerHandler::CheckReSignIn());
    becomes("2030-01-01 22:59");  // the server has set its clock right
    EXPECT_FALSE(UI_DMServerHandler::CheckReSignIn());
    becomes("2030-01-02 05:20");
    EXPECT_FALSE(UI_DMServerHandler::CheckReSignIn());
    becomes("2030-01-02 05:40");
    EXPECT_TRUE(UI_DMServerHandler::CheckReSignIn());
    // Requests in the background still go out after the renewal; an ordinary one is refused with a
    // dialog.
    EXPECT_TRUE(UI_DMServerHandler::ConnectBefore(InBackground));
    EXPECT_FALSE(UI_DMServerHandler::ConnectBefore());
    EXPECT_TRUE(said().starts_with("A new day"));
    becomes("2030-01-02 23:30");  // more than a day later
    EXPECT_TRUE(UI_DMServerHandler::CheckReSignIn());
}

TEST_F(Bridge, EachRefusalHasItsWords) {
    LogCapture log;
    // A message is found under 9900010000 plus the result code, so 77 reads 9900010077. The ||
    // parts title from message and {0} takes the code. A text of "0" counts as none, so 78 falls
    // back to the general words.
    PGGameMessage::Add({{9900010077, "Full||Nothing fits any more ({0})"}, {9900010078, "0"}});
    struct { int code; const char* says; } cases[] = {
        {0, ""},
        {1, "No connection"},
        {2, "No answer"},
        {5, ""},
        {77, "Full: Nothing fits any more (77)"},
        {78, "Something went wrong"},
        {79, "Something went wrong: Your island answered with error 79"},
        {10001, "Something went wrong"},
        {10007, "Not connected"},
        {10010, ""},
        {-1, ""}};
    for (auto& row : cases) {
        auto said = after(row.code, None_);
        // An empty entry means that no dialog may come, which needs its own check because any text
        // starts with "".
        EXPECT_TRUE(*row.says ? said.starts_with(row.says) : said.empty()) << row.code << ": " << said;
    }
    EXPECT_TRUE(after(10003, None_, "card refused").ends_with("\ncard refused"));

    // None_ kept all the calls above from leading back to sign-in.
    EXPECT_EQ(signIns, 0);
    after(2);
    after(79);
    EXPECT_EQ(signIns, 1);
    after(79, SignIn);
    EXPECT_EQ(signIns, 2);
    after(79, Assign);
    // Many calls passed the delegate, but the one with Assign alone has reached it.
    EXPECT_EQ(heard(), "79");
}

TEST_F(Bridge, ABrokenLineIsToldOnce) {
    using enum ClientStatusCode;
    for (auto status : {Connect, TimeoutDisconnect, QueueSentWarning})
        UI_DMServerHandler_Peer::OnConnServerStatusChangeHandler(status);
    EXPECT_FALSE(dialog());

    UI_DMServerHandler_Peer::OnConnServerStatusChangeHandler(ExceptionOnConnect);
    auto first = dialog();
    UI_DMServerHandler_Peer::OnConnServerStatusChangeHandler(ExceptionOnConnect);
    EXPECT_EQ(dialog(), first) << "a window that comes anew with each attempt can't be read";
    UI_DMServerHandler_Peer::OnConnServerStatusChangeHandler(Connect);
    EXPECT_FALSE(dialog()) << "it would hide what was bought meanwhile";

    LogCapture log;
    UI_DMServerHandler::ConnectAfter({false, 1});
    UI_DMServerHandler_Peer::OnConnServerStatusChangeHandler(ExceptionOnConnect);
    // One press must be enough: a second window from the state change would still be found after
    // it.
    press("ui_DialogWindow_Button_Confirm");
    EXPECT_FALSE(dialog()) << "the player has heard it from the request";

    UI_DMServerHandler_Peer::OnConnServerStatusChangeHandler(DisconnectByServer);
    EXPECT_EQ(said(), "Connection ended: Your island has closed the connection. (1164)");
    press("ui_DialogWindow_Button_Confirm");
    EXPECT_FALSE(dialog());
}
