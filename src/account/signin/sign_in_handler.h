// The screen on which the player signs in and starts the game.
#pragma once
#include "account/signin/sign_in_info.h"
#include "account/signin/sign_in_panels.h"
#include "requests/request.h"
#include "ui/dialogs/dialog_button.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

// Declaring it is enough here, as the class is only named in a Ref. The .cpp includes its full
// definition.
class UIToolbar_SignIn_Pelagor;

class MonoUI_SignInHandler : public SceneHandler<MonoUI_SignInHandler, SignInGameInfo> {
public:
    // The Callback<> in this and the following requests is how the listener reports the result.
    // For OnStartGame, calling it is what takes the hold screen down.
    Event<int, ENUM_SignInType, Callback<>> OnChouseSignInType;  // on which server
    // Server ID, account, password, then the callback for the result.
    Event<int, std::string, std::string, Callback<>> OnSignIn_Pelagor, OnRegister_Pelagor;
    Event<Callback<>> OnStartGame, OnLogout;
    Event<> OnReBundleDownload;  // what was downloaded shall be thrown away

    MonoUI_SignInHandler() { backQuits_ = true; }
    void SetupData(SignInGameInfo& info);
    void ShowServerList(const std::vector<GameServerRef>& servers, int defaultID);
    void ShowSignInEnd();

private:
    using OwnAccount = Event<int, std::string, std::string, Callback<>>;
    void created() override;
    void update() override;
    void askSignIn(ENUM_SignInType type);
    void signIn(ENUM_SignInType type);
    // event is one of the two own-account events above, taken by reference so that its current
    // listeners are called.
    void signInWith(OwnAccount& event, const std::string& account, const std::string& password);
    void startGame();
    void gameStarted(DMServerResultStatus status);
    void answerFailedStart(DataUI_DialogWindow_Button::Ref button);
    void logout();
    void askCleanBundle();

    // Not owned, and null until SetupData. update() waits for it, while ShowSignInEnd needs it
    // set.
    SignInGameInfo* info_ = nullptr;
    // The panels are made in created(), and the public methods rely on them being there.
    Ref<UIMenu_SignIn> menu_SignIn;
    Ref<UIToolbar_SignIn_Pelagor> toolbar_Pelagor;
    Ref<UIToolbar_SignIn_End> toolbar_End;
    Ref<UIToolbar_SignIn_Message> toolbar_Message;
    Ref<UIToolbar_SignIn_Progress> toolbar_Progress;
    Ref<UI_SignIn_PlayerInfo> ui_PlayerInfo;
};

}  // namespace pelagor
