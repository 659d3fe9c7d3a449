// Leads the player from the sign-in screen into the game: by what this device remembers, or by a choice on the screen.
#pragma once
#include "account/signin/sign_in_files.h"
#include "account/signin/sign_in_handler.h"
#include "platform/social_service.h"
#include "requests/sign_in.h"

namespace pelagor {

class SignInGameManager : public IUIGameManager<SignInGameInfo, MonoUI_SignInHandler> {
public:
    static void DeletePlayerLocalData();  // another player sits here now
    static void ForgetPlayer(SignIn_ClientDataFile& clientFile);  // who has signed out
    static Ref<SocialService> ServiceOf(ENUM_SignInType type);    // none for what isn't offered

private:
    using SignedIn = DMServerHandler::SignedIn;
    void SetHandlerEvent(MonoUI_SignInHandler& handler) override;
    void ShowServerList();

    void FetchServerList();
    void QuickLogin();
    void QuickLogin_Callback(DMServerResultStatus status, const SignedIn& player);
    void OnChouseSignInTypeEvent(int serverID, ENUM_SignInType type, Callback<> callback);
    void signIn_Social_CallBack(ENUM_SignInType type, bool success, const std::string& socialID);
    void Login_GameServer_Callback(DMServerResultStatus status, const SignedIn& player);
    void Remember(const std::string& clientID);

    void OnSignInGoPlayEvent(Callback<> callback);
    void LoadPlayerDataSuccess();
    void LoadPlayerDataError();

    void Logout(Callback<> callback);
    void Logout_Callback(DMServerResultStatus status);
    void CleanBundle();
    void ReturnToDownload();

    SignIn_ClientDataFile clientFile_;
    GameServerRef selectServer_;
    Callback<> uiCallback_;  // of what the screen waits for
    bool LoadPlayerError_ = false;  // the tables or the player's things are missing
    int TableErrors_ = 0;
};

}  // namespace pelagor
