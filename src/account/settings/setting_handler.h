// The settings over the present scene. They have no scene of their own: their object is made when they open and takes
// everything with it when it ends, also when the scene below ends first.
#pragma once
#include "account/settings/setting_form.h"
#include "requests/request.h"
#include "ui/scene/game_manager.h"

namespace pelagor {

struct SettingGameInfo {
    bool GetPlayerNameModified() const;
    std::string GetUserID() const;
    int GetPlayerAccountType() const;
    std::vector<int> GetBindList() const;
};

class MonoUI_SettingHandler : public Component {
public:
    Event<std::string, Callback<>> OnChangeName;
    Event<Callback<>> OnLogout;
    Event<ENUM_SignInType, Callback<>> OnBindAccount;
    Event<> OnPlayOpening;

    void SetupData(const SettingGameInfo& info);
    void Release() {}

private:
    void created() override;
    void destroyed() override;
    void closeScreen();

    void build_AccountData();
    void locateForm();
    void changeName(const std::string& name);
    void logout();
    void bindAccount(ENUM_SignInType type);
    void playOpening();

    const SettingGameInfo* refInfo_ = nullptr;
    Ref<UIForm_Setting> form_;
};

}  // namespace pelagor
