// Leads the player from the sign-in screen into the game: by what this device remembers, or by a choice on the screen.
#pragma once
#include "account/signin/sign_in_files.h"
#include "account/signin/sign_in_handler.h"
#include "core/global_state.h"
#include "platform/social_service.h"
#include "requests/sign_in.h"

namespace pelagor {

class SignInGameManager : public IUIGameManager<SignInGameInfo, MonoUI_SignInHandler> {
public:
    static void DeletePlayerLocalData();                          // another player sits here now
    static void ForgetPlayer(SignIn_ClientDataFile& clientFile);  // who has signed out
    static Ref<SocialService> ServiceOf(ENUM_SignInType type);    // none for what isn't offered

private:
    using SignedIn = DMServerHandler::SignedIn;
    void SetHandlerEvent(MonoUI_SignInHandler& handler) override;
    void offerServers();

    void fetchServerList();
    void quickLogin();
    void quickLogin_Callback(DMServerResultStatus status, const SignedIn& player);
    void offerAnotherTry(DMServerResultStatus status);
    void onChouseSignInTypeEvent(int serverID, ENUM_SignInType type, Callback<> callback);
    void signIn_Social_CallBack(ENUM_SignInType type, bool success, const std::string& socialID);
    void login_GameServer_Callback(DMServerResultStatus status, const SignedIn& player);
    void remember(const std::string& clientID);

    void onSignInGoPlayEvent(Callback<> callback);
    void greetNewDay();
    void loadPlayerDataSuccess();
    void loadPlayerDataError();

    void logout(Callback<> callback);
    void logout_Callback(DMServerResultStatus status);
    void cleanBundle();
    void returnToDownload();

    SignIn_ClientDataFile clientFile_;
    GameServerRef selectServer_;
    DateTime signInTime_ = PGGlobal.CurrentServerTime();
    Callback<> uiCallback_;         // of what the screen waits for
    bool loadPlayerError_ = false;  // the tables or the player's things are missing
    int tableErrors_ = 0;
};

}  // namespace pelagor
