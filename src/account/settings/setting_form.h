// The window of the settings: three tabs with their pages. It says what the player wants; its handler does it.
#pragma once
#include "account/settings/setting_account.h"
#include "account/settings/setting_audio.h"
#include "account/settings/setting_pages.h"
#include "engine/screens/scroll_view.h"

namespace pelagor {

// Holds the tabs and pages of the settings and offers its owner events to listen to and setters to
// fill the pages. The page references stay empty until Initial has run createPages, so SetAudio
// and SetAccountData may be called only after that. Page events are bound to the events of this
// class, which gives the owner one place to connect.
class UIForm_Setting : public IUserInterface {
public:
    static constexpr auto Asset = "uiForm_Setting";
    // None_ belongs to no tab; it marks that no page has been shown yet.
    enum class SettingPage { None_, Normal, Battle, Account };

    Event<> OnClose, OnLogout, OnPlayOpening, OnCustomerService, OnCodeInput;
    Event<std::string> OnChangePlayerName;  // the new one
    AudioEvent OnAudioSetting;
    Event<ENUM_SignInType> OnBindSignInType;

    void Initial() override;
    void SetAudio(ENUM_AudioType type, bool on, float volume) { audio_->SetAudio(type, on, volume); }
    void SetAccountData(const DataUI_AccountData& data) { account_->SetAccountData(data); }

private:
    void createPages();
    void changePage(SettingPage page, bool on);
    void showPage(SettingPage page);
    void onChangePlayerNameEvent(const std::string& presentName);

    SettingPage page_ = SettingPage::None_;
    Ref<ScrollView> scroll_Main = child("scroll_Main");
    Ref<Object> uiToolbar_Setting_Other = child("uiToolbar_Setting_Other");
    Ref<UIToolbar_Setting_Audio> audio_;
    Ref<UIToolbar_Setting_Quality> quality_;
    Ref<UIToolbar_Setting_UI> ui_;
    Ref<UIToolbar_Setting_Battle> battle_;
    Ref<UIToolbar_Setting_Account> account_;
};

}  // namespace pelagor
