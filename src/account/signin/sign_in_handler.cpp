/*
 * Leads the player from the choice of a server through signing in to the start of the game. The
 * panels report presses, this class asks for confirmation where needed and raises its own events,
 * and the callback given along with a request brings back the result. ShowServerList and
 * ShowSignInEnd switch between the two main states of the screen. SetupData has to come before
 * ShowSignInEnd, which reads info_.
 */
#include "account/signin/sign_in_handler.h"

#include "account/signin/own_account.h"
#include "base/log.h"
#include "base/text.h"
#include "core/global_state.h"
#include "core/messages.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/parts/hold_screen.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

void MonoUI_SignInHandler::created() {
    menu_SignIn = CreateScreen<UIMenu_SignIn>(object());
    toolbar_Pelagor = CreateScreen<UIToolbar_SignIn_Pelagor>(object());
    toolbar_End = CreateScreen<UIToolbar_SignIn_End>(object());
    toolbar_Message = CreateScreen<UIToolbar_SignIn_Message>(object());
    toolbar_Progress = CreateScreen<UIToolbar_SignIn_Progress>(object());
    ui_PlayerInfo = CreateScreen<UI_SignIn_PlayerInfo>(object());

    // Builds the listener for either own-account event. The event is captured by reference, not
    // copied, so listeners added to it after created() are called too.
    auto sends = [this](OwnAccount& event) {
        return bind(this, [this, &event](const std::string& account, const std::string& password) {
            signInWith(event, account, password);
        });
    };
    toolbar_Pelagor->OnSignIn_Pelagor = sends(OnSignIn_Pelagor);
    toolbar_Pelagor->OnRegister_Pelagor = sends(OnRegister_Pelagor);

    on(menu_SignIn->OnChouseSignInType, &MonoUI_SignInHandler::askSignIn);
    on(toolbar_End->OnStartGame, &MonoUI_SignInHandler::startGame);
    on(toolbar_End->OnLogout, &MonoUI_SignInHandler::logout);
    onClick("btn_CleanBundle", &MonoUI_SignInHandler::askCleanBundle);

    // Nothing can be chosen yet: an empty text hides the strip, and the other panels wait for
    // ShowServerList or ShowSignInEnd.
    toolbar_Message->ShowMessage("");
    menu_SignIn->Hide();
    toolbar_Pelagor->Hide();
    toolbar_End->Hide();
}

void MonoUI_SignInHandler::SetupData(SignInGameInfo& info) {
    // Only the address is kept, so the caller's object has to outlive its use here.
    info_ = &info;
    InitialEnd();
}

void MonoUI_SignInHandler::update() {
    if (!info_) return;
    // The player's own things count only once the end toolbar is showing. Until then the progress
    // is 0, which hides that bar.
    float ownThings = toolbar_End->IsVisible() ? info_->EntityDataLoadingProgress() : 0;
    toolbar_Progress->SetProgress(info_->BasicDataLoadingProgress(), ownThings);
}

// ---- choosing a server and an account ----

void MonoUI_SignInHandler::ShowServerList(const std::vector<GameServerRef>& servers, int defaultID) {
    toolbar_Message->ShowMessage("");
    toolbar_Pelagor->Hide();
    toolbar_End->Hide();
    menu_SignIn->Show(servers, defaultID);
}

// Goes along with the sign-in and registration events, so that the result reaches ConnectAfter,
// the counterpart of the ConnectBefore call made before the event.
static void answered(DMServerResultStatus status) { UI_DMServerHandler::ConnectAfter(status); }

void MonoUI_SignInHandler::askSignIn(ENUM_SignInType type) {
    auto server = menu_SignIn->SelectServerData();
    // Without a chosen server the press does nothing, and signIn can rely on there being one.
    if (!server) return;

    DialogText text(Message::SetOutTitle, Message::SetOut);
    // The text has places for the server's name and then the kind of account.
    text.Words = fill(text.Words, {server->Server_name, SignInTypeExtention::ToShowString(type)});
    UIWin_DialogSystem::Ask(text, bind(this, &MonoUI_SignInHandler::signIn, type));
}

void MonoUI_SignInHandler::signIn(ENUM_SignInType type) {
    // An own account needs typing first, so no request goes out here. It follows through
    // signInWith once the toolbar has checked its fields.
    if (type == ENUM_SignInType::Pelagor) return toolbar_Pelagor->Show();

    // The player may have to talk to another service first.
    if (!UI_DMServerHandler::ConnectBefore(InBackground)) return;
    OnChouseSignInType(menu_SignIn->SelectServerData()->ID, type, answered);
}

// Shared by signing in and registering, which differ only in the event. The event is raised only
// if ConnectBefore agrees.
void MonoUI_SignInHandler::signInWith(OwnAccount& event, const std::string& account, const std::string& password) {
    auto server = menu_SignIn->SelectServerData();
    if (!server) return logError("沒有選擇伺服器");
    if (UI_DMServerHandler::ConnectBefore()) event(server->ID, account, password, answered);
}

// ---- signed in ----

void MonoUI_SignInHandler::ShowSignInEnd() {
    toolbar_Message->ShowMessage("");
    menu_SignIn->Hide();
    toolbar_Pelagor->Hide();
    toolbar_End->Show();
    ui_PlayerInfo->ShowDefaultPlayerInfo();
    // Told at each arrival here, for as long as the bound accounts give the player no other way
    // in.
    if (info_->GetIsGuest()) UIWin_DialogSystem::Tell({Message::GuestTitle, Message::Guest});
}

// Runs on the player's press and again from answerFailedStart. The hold screen goes up before the
// event is raised, since gameStarted takes it down and the answer might come at once.
void MonoUI_SignInHandler::startGame() {
    UIWin_HoldScreen::Instance()->Show();
    toolbar_End->btn_Logout->setOn(false);
    toolbar_Message->ShowMessage(PGGameMessage::GetMessage(Message::WakingIsland));
    OnStartGame(bind(this, &MonoUI_SignInHandler::gameStarted));
}

void MonoUI_SignInHandler::gameStarted(DMServerResultStatus status) {
    UIWin_HoldScreen::Instance()->Hide();
    // Only a failure to get the player's data is dealt with here. Success and other failures end
    // once the hold screen is gone.
    if (status.Success || status.ResultCode != ClientFailure::PlayerData) return;

    toolbar_Message->ShowMessage(PGGameMessage::GetMessage(Message::IslandAsleep));

    using Button = DataUI_DialogWindow_Button;
    DialogText text(Message::IslandNotLoadedTitle, Message::IslandNotLoaded);
    auto then = bind(this, &MonoUI_SignInHandler::answerFailedStart);
    std::vector buttons{Button::Preset(Button::CloseGame), Button::Preset(Button::ReConnect)};
    // MustAnswer goes with the two buttons because the game can't go on from here without one of
    // them.
    UIWin_DialogSystem::Dialog_Window(text, then, MustAnswer, buttons);
}

void MonoUI_SignInHandler::answerFailedStart(DataUI_DialogWindow_Button::Ref button) {
    if (button->Data == DataUI_DialogWindow_Button::CloseGame) Mono_SceneStateController::Instance->DoQuitGame();
    // Goes through the whole start again, so another failure of the same kind brings the same
    // question back.
    if (button->Data == DataUI_DialogWindow_Button::ReConnect) startGame();
}

void MonoUI_SignInHandler::logout() {
    // Does nothing for a player who isn't signed in. The player info is read from its file anew,
    // so it shows what is remembered after signing out.
    if (PGGlobal.IsLogin) UI_DMServerHandler::Ask(this, OnLogout, [this] { ui_PlayerInfo->ShowDefaultPlayerInfo(); });
}

// ---- the downloaded files ----

void MonoUI_SignInHandler::askCleanBundle() {
    DialogText question(Message::FetchAnewTitle, Message::FetchAnew);
    // The event itself is bound as the answer, so no method stands in between. Throwing the files
    // away is left to whoever listens.
    UIWin_DialogSystem::Ask(question, bind(this, &MonoUI_SignInHandler::OnReBundleDownload));
}

}  // namespace pelagor
