#include "account/settings/setting_handler.h"

#include "core/global_state.h"
#include "core/messages.h"
#include "net/url_parser.h"
#include "platform/application.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/dialogs/small_windows.h"
#include "ui/escape_handler.h"
#include "ui/root_canvas.h"
#include "ui/sounds/ui_sounds.h"

#include <algorithm>

namespace pelagor {

constexpr int renameItem = 15015011;

bool SettingGameInfo::GetPlayerNameModified() const { return PGGlobal.PlayerNicknameModified; }
std::string SettingGameInfo::GetUserID() const { return PGGlobal.UserID; }
int SettingGameInfo::GetPlayerAccountType() const { return PGGlobal.PlayerAccountType; }
std::vector<int> SettingGameInfo::GetBindList() const { return PGGlobal.PlayerAccountBindList; }

void MonoUI_SettingHandler::created() {
    if (auto manager = IUIGameManager<SettingGameInfo, MonoUI_SettingHandler>::Instance) manager->RegistUIHandler(this);
}

void MonoUI_SettingHandler::SetupData(const SettingGameInfo& info) {
    refInfo_ = &info;
    LocateForm();
    MonoUI_System_EscapeHandler::Instance->AddAction(bind(this, &MonoUI_SettingHandler::Close));
}

void MonoUI_SettingHandler::Close() { stage().destroy(object()); }

void MonoUI_SettingHandler::destroyed() {
    if (form_) form_->DestroyMe();
    if (auto escape = MonoUI_System_EscapeHandler::Instance) escape->RemoveLastAction(bind(this, &MonoUI_SettingHandler::Close));
}

static void visit(const std::string& address) {
    if (!Application::Instance->openAddress(address)) UIToolbar_WebView::TellNotLoaded();
}

void MonoUI_SettingHandler::LocateForm() {
    SilentControls silent;
    form_ = createScreen<UIForm_Setting>(rootCanvas());
    if (!form_) return;
    on(form_->OnClose, &MonoUI_SettingHandler::Close);
    form_->OnAudioSetting = AudioVolumeControll::SetAudio;
    on(form_->OnChangePlayerName, &MonoUI_SettingHandler::ChangeName);
    on(form_->OnLogout, &MonoUI_SettingHandler::Logout);
    on(form_->OnBindSignInType, &MonoUI_SettingHandler::BindAccount);
    on(form_->OnPlayOpening, &MonoUI_SettingHandler::PlayOpening);
    form_->OnCustomerService = [] {
        auto address = PGGameMessage::GetMessage(Message::HelpAddress);
        visit(PGUrlUserDataParser::GetFullData(address));
    };
    form_->OnCodeInput = [] {  // the message names the one that has the address
        auto message = PGUrlUserDataParser::GetFullData(PGGameMessage::GetMessage(Message::GiftAddress));
        visit(PGGameMessage::GetMessage(std::string_view(message)));
    };
    for (auto type : allAudioTypes) {
        auto [isOn, volume] = AudioVolumeControll::GetAudio(type);
        form_->SetAudio(type, isOn, volume);
    }
    Build_AccountData();
}

void MonoUI_SettingHandler::Build_AccountData() {
    auto price = DataUI_GoodsItemAmount_Generater::BuildItem({renameItem});
    DataUI_AccountData account{PGGlobal.PlayerNickname, refInfo_->GetPlayerNameModified(), price, refInfo_->GetUserID(),
                               ENUM_SignInType(refInfo_->GetPlayerAccountType())};
    auto bound = refInfo_->GetBindList();
    for (int type = int(ENUM_SignInType::Pelagor); type <= int(ENUM_SignInType::iOS); ++type)
        account.SignInType_Bind[ENUM_SignInType(type)] = std::ranges::count(bound, type) > 0;
    form_->SetAccountData(account);
}

// ---- what needs the servers ----

void MonoUI_SettingHandler::ChangeName(const std::string& name) {
    UI_DMServerHandler::Ask(this, OnChangeName, Either{[this] { Build_AccountData(); }, [this] { Close(); }}, name);
}

void MonoUI_SettingHandler::Logout() {
    auto close = [this] { Close(); };
    UI_DMServerHandler::Ask(this, OnLogout, Either{close, close});
}

void MonoUI_SettingHandler::BindAccount(ENUM_SignInType type) {
    auto bound = [this, type] {
        UIWin_DialogSystem::Dialog_Center(Message::AccountConnected, {SignInTypeExtention::ToShowString(type)});
        Build_AccountData();
    };
    UI_DMServerHandler::Ask(this, OnBindAccount, Either{bound, [this] { Close(); }}, type);
}

void MonoUI_SettingHandler::PlayOpening() {
    OnPlayOpening();
    Close();
}

}  // namespace pelagor
