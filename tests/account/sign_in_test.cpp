/*
 * Plays the player's part in signing in: files are written and read back, fields are typed into,
 * buttons pressed, and the text that comes out is compared. Where the servers would take part,
 * ToyManager hooks the screen's callbacks, collects what is asked in told and keeps the callback
 * in answer, so that a test decides when and how the reply comes. It has to be built before the
 * SignIn scene is opened, and play() has to run before the screen is used.
 */
#include "account/signin/give_name.h"
#include "account/signin/own_account.h"
#include "account/signin/sign_in_files.h"
#include "account/signin/sign_in_handler.h"
#include "base/files.h"
#include "tests/account/account_fixture.h"

using namespace pelagor;

namespace {

// Stands in for the manager that talks to the servers.
struct ToyManager : IUIGameManager<SignInGameInfo, MonoUI_SignInHandler> {
    // Requests are appended in the order they come, so a repeated one shows up as "start;start;".
    std::string told;
    // Holds the callback of the latest request; calling it is the servers' reply.
    Callback<> answer;
    std::vector<GameServerRef> servers;

    ToyManager(std::initializer_list<std::pair<int, const char*>> list) {
        for (auto& [id, name] : list) {
            GameServerVo server{.ID = id, .Server_name = name};
            servers.push_back(std::make_shared<Data_GameServer>(0, server));
        }
        // The list is complete by now, since SetHandlerEvent hands it to the screen.
        Initial();
    }
    // Instance would otherwise go on pointing at a manager whose test is over.
    ~ToyManager() override { Instance = nullptr; }
    Callback<> note(const std::string& what, Callback<> callback) {
        told += what;
        return answer = callback;
    }
    // A way in is noted as server and type: server 3 and type 157 become "3/157". Neither callback
    // answers by itself.
    void SetHandlerEvent(MonoUI_SignInHandler& handler) override {
        handler.OnChouseSignInType = bind(this, [this](int server, ENUM_SignInType type, Callback<> callback) {
            note(std::to_string(server) + "/" + std::to_string(int(type)), callback);
        });
        handler.OnStartGame = bind(this, [this](Callback<> callback) { note("start;", callback); });
        // Server 2 is suggested: Noon among three, while a list with Dawn alone falls back to its
        // last entry.
        handler.ShowServerList(servers, 2);
    }
    // Dereferences handler_, so a screen must be attached already.
    MonoUI_SignInHandler& screen() { return *handler_; }
};

}  // namespace

TEST_F(AccountTest, IsRememberedOnThisDeviceOnly) {
    // Each temporary object reads the file anew, so these checks are about what is stored and not
    // about what an object still has in memory.
    EXPECT_TRUE(SignIn_ClientDataFile().ClientID.empty());
    EXPECT_TRUE(SignIn_ClientDataFile().UpdateData("abc", 3));
    auto file = folder + "/SignIn/ClientID.dat";
    // Owner may read and write, nobody else may do either.
    EXPECT_EQ(std::filesystem::status(file).permissions(), std::filesystem::perms(0600));
    SignIn_ClientDataFile again;
    EXPECT_TRUE(again.ClientID == "abc" && again.GameServerID == 3);

    // Under another device name the stored data is not found again, and the server falls back to
    // -1.
    device.name = "K1";
    EXPECT_NE(SignIn_ClientDataFile().ClientID, "abc");
    EXPECT_EQ(SignIn_ClientDataFile().GameServerID, -1);
    // A zero character would end a C string early, so the data comes back whole only if its length
    // is kept.
    device.name = "k1";
    EXPECT_TRUE(again.UpdateData("abc", -1));  // "-1" under this key holds a zero character
    // As -1 is the fallback too, it takes the ClientID beside it to show that the file was really
    // read.
    EXPECT_TRUE(SignIn_ClientDataFile().ClientID == "abc" && SignIn_ClientDataFile().GameServerID == -1);
    again.Delete();
    EXPECT_FALSE(readFile(file)) << "a full disk would keep what is only written over";

    LogCapture log;
    writeFile(file, "damaged");
    EXPECT_EQ(SignIn_ClientDataFile().GameServerID, -1);
    EXPECT_TRUE(std::filesystem::exists(file + ".bad"));

    EXPECT_FALSE(SignIn_ClientIDTmp::TryGet());
    EXPECT_TRUE(SignIn_ClientIDTmp::Save("abc"));
    EXPECT_NE(readFile(file), "abc");
    EXPECT_EQ(SignIn_ClientIDTmp::TryGet(), "abc");
    // The server's ID takes the place of the client's: TryGet() gives "3" now and no longer "abc".
    EXPECT_TRUE(SignIn_ClientIDTmp::SaveGameServerID(3));
    EXPECT_EQ(SignIn_ClientIDTmp::TryGet(), "3");
    SignIn_ClientIDTmp::Clear();
    EXPECT_FALSE(SignIn_ClientIDTmp::TryGet());

    EXPECT_FALSE(SignIn_UserID::TryGet());
    SignIn_UserID::Save({"Breeze", "u1"});
    // Pins the names and their order in the file, and that a type left out is written as 0.
    EXPECT_EQ(readFile(folder + "/SignIn/UserID.json"), R"({"ServerName":"Breeze","UserID":"u1","SignInType":0})");
    EXPECT_EQ(SignIn_UserID::TryGet()->UserID, "u1");
    SignIn_UserID::Clear();
    EXPECT_FALSE(SignIn_UserID::TryGet());
}

TEST_F(AccountTest, OwnAccountsAreLookedAtBeforeTheyAreSent) {
    pelagor::open("SignIn");
    auto canvas = stage().findInScene("Canvas");
    auto panel = findChild(canvas, "uiToolbar_SignIn_Pelagor", Among::All)->get<UIToolbar_SignIn_Pelagor>();
    // Makes a callback that writes down its way and both fields: "in ", "a" and "p" become "in
    // ap".
    auto tells = [this](std::string way) {
        return always([this, way](const std::string& account, const std::string& password) {
            told = way + account + password;
        });
    };
    panel->OnSignIn_Pelagor = tells("in ");
    panel->OnRegister_Pelagor = tells("new ");

    struct { bool fresh; const char *account, *password, *again, *expected; } const cases[] = {
        {false, "", "p", "", "Please enter your account."},
        {false, "a", "", "", "Please enter your password."},
        {false, "a", "p", "", "in ap"},
        {true, "a", "p", "", "Please repeat your password."},
        {true, "a", "p", "q", "The two passwords are not the same."},
        {true, "a", "p", "p", "new ap"}};
    for (auto& c : cases) {
        // Show() has to undo the round before. If the toggle stayed on, pressing it would turn a
        // new account back into an old one.
        panel->Show();
        EXPECT_FALSE(stage().findAnywhere("txtInput_Password2"));
        if (c.fresh) {
            // The second password field appears with the toggle, so this press comes before typing
            // into it.
            press("toggle_NewAccount");
            type("txtInput_Password2", c.again);
        }

        type("txtInput_Account", c.account);
        type("txtInput_Password", c.password);
        press("btn_Confirm");
        // Expected is either what was sent or the notice: with "p" and "q" nothing may be sent,
        // and the notice is compared.
        if (auto sent = heard(); !sent.empty()) EXPECT_EQ(sent, c.expected);
        else EXPECT_EQ(notice(), c.expected);
    }
}

TEST_F(AccountTest, AGuestHasNoAccountThatOpensElsewhere) {
    // An empty list, or 155 or 0 alone, still means a guest; {155, 156} doesn't, as one further
    // account is enough.
    const std::pair<std::vector<int>, bool> cases[] = {
        {{}, true}, {{155}, true}, {{0}, true}, {{155, 156}, false}, {{154}, false}, {{158}, false}};
    for (auto& [accounts, guest] : cases) {
        PGGlobal.PlayerAccountBindList = accounts;
        EXPECT_EQ(SignInGameInfo().GetIsGuest(), guest) << testing::PrintToString(accounts);
    }
}

TEST_F(AccountTest, NamesAreShort) {
    auto canvas = RootCanvas();
    constexpr auto tooLong = "Please choose a name of at most 7 letters.";
    // Seven letters pass and eight don't. The last name looks like six, but its two islands take
    // two UTF-16 units each: 4 + 4 = 8.
    constexpr std::pair<const char*, const char*> cases[] = {
        {"", "Please enter a name."},
        {"   ", "Please enter a name."},
        {"1234567", "1234567"},
        {"12345678", tooLong},
        {"天空之島🏝🏝", tooLong}};
    for (auto [name, expected] : cases) {
        auto window = CreateScreen<UIToolbar_Setting_GiveName>(canvas);
        window->OnChangeName = always([this](const std::string& chosen) { told = chosen; });
        window->SetDefaultName(name);
        press("btn_Confirm");
        // An accepted name closes the window, which empties this reference; a refused one leaves
        // it open with a notice.
        EXPECT_EQ(window ? notice() : heard(), expected);
        // Otherwise the next round would find two confirm buttons.
        if (window) window->DestroyMe();
    }

    auto window = CreateScreen<UIToolbar_Setting_GiveName>(canvas);
    press("btn_Random");
    EXPECT_TRUE(parseNumber<int>(*stage().findAnywhere("txtInput_Name")->get<InputField>()->text));
    back();
    EXPECT_FALSE(window);
}

TEST_F(AccountTest, AServerAndAWayInAreChosen) {
    ToyManager manager{{1, "Dawn"}, {2, "Noon"}, {3, "Dusk"}};
    pelagor::open("SignIn");
    play(0.1f);
    press("btn_Guest");
    EXPECT_EQ(text("txt_Message"), "Set out for Noon?\nYour ticket says: guest.");
    press("ui_DialogWindow_Button_Cancel");
    // Cancelling the question must not reach the manager.
    EXPECT_EQ(manager.told, "");
    manager.screen().ShowServerList(manager.servers, 9);  // unknown: the last one
    press("btn_Google");
    press("ui_DialogWindow_Button_Confirm");
    EXPECT_EQ(manager.told, "3/157");
    EXPECT_FALSE(stage().findAnywhere("btn_iOS"));
}

TEST_F(AccountTest, AFailedStartMayBeTriedAgain) {
    ToyManager manager{{1, "Dawn"}};
    pelagor::open("SignIn");
    play(0.1f);
    // Goes straight to the state after signing in, without choosing a way.
    manager.screen().ShowSignInEnd();
    EXPECT_EQ(text("txt_Title"), "You are a guest");
    press("ui_DialogWindow_Button_Confirm");  // guests are told what they risk
    press("btn_Start");
    // While the start is unanswered there is no way to log out.
    EXPECT_FALSE(stage().findAnywhere("btn_Logout"));
    // The refusal brings a dialog whose button 1 asks again, hence the second "start;".
    manager.answer({false, 10007});
    press("ui_DialogWindow_Button_1");
    EXPECT_EQ(manager.told, "start;start;");
}
