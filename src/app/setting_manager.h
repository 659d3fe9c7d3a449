// What the settings ask of the servers: another name, another account to sign in with, and to sign out.
#pragma once
#include "account/settings/setting_handler.h"
#include "account/signin/sign_in_files.h"

namespace pelagor {

class SettingGameManager : public IUIGameManager<SettingGameInfo, MonoUI_SettingHandler> {
public:
    static void Open();  // over the present scene, which keeps still meanwhile

private:
    void SetHandlerEvent(MonoUI_SettingHandler& handler) override;
    void onChangeNameEvent(const std::string& name, Callback<> callback);
    void onLogoutEvent(Callback<> callback);
    void logout_Callback(DMServerResultStatus status);
    void onBindAccountEvent(ENUM_SignInType type, Callback<> callback);
    void binding_Social_CallBack(ENUM_SignInType type, bool success, const std::string& socialID);

    SignIn_ClientDataFile clientFile_;
    Callback<> uiCallback_;  // of what the screen waits for
};

}  // namespace pelagor
