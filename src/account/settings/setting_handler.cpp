/*
 * Connects the settings form with the game: it creates the form, fills it from the global state
 * and answers its events. SetupData starts everything, and closeScreen ends it by destroying this
 * object, whereupon destroyed cleans up. Renaming, binding and logging out go through
 * UI_DMServerHandler with one continuation for success and one for failure. After a successful
 * rename or binding the account data is built again, so the page shows the new state.
 */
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

// These getters read PGGlobal at each call and keep no copy, so data built after a change shows
// the new values.
bool SettingGameInfo::GetPlayerNameModified() const { return PGGlobal.PlayerNicknameModified; }
std::string SettingGameInfo::GetUserID() const { return PGGlobal.UserID; }
int SettingGameInfo::GetPlayerAccountType() const { return PGGlobal.PlayerAccountType; }
std::vector<int> SettingGameInfo::GetBindList() const { return PGGlobal.PlayerAccountBindList; }

void MonoUI_SettingHandler::created() {
    if (auto manager = IUIGameManager<SettingGameInfo, MonoUI_SettingHandler>::Instance) manager->RegistUIHandler(this);
}

void MonoUI_SettingHandler::SetupData(const SettingGameInfo& info) {
    // Only the address is kept, so info must outlive this object. It must be set before
    // locateForm, which reads the account through it.
    refInfo_ = &info;
    locateForm();
    MonoUI_System_EscapeHandler::Instance->AddAction(bind(this, &MonoUI_SettingHandler::closeScreen));
}

void MonoUI_SettingHandler::closeScreen() { stage().destroy(object()); }

void MonoUI_SettingHandler::destroyed() {
    // The form hangs under the root canvas and not under this object, so it has to be destroyed
    // explicitly. It is empty if its creation failed or SetupData was never called.
    if (form_) form_->DestroyMe();
    auto escape = MonoUI_System_EscapeHandler::Instance;
    // Takes back the action added in SetupData, which would otherwise call into a destroyed
    // object. The escape handler itself may be gone by now.
    if (escape) escape->RemoveLastAction(bind(this, &MonoUI_SettingHandler::closeScreen));
}

static void visit(const std::string& address) {
    if (!Application::instance->openAddress(address)) UIToolbar_WebView::TellNotLoaded();
}

static void visitHelp() {
    auto address = PGGameMessage::GetMessage(Message::HelpAddress);
    visit(PGUrlUserDataParser::GetFullData(address));
}

static void visitGifts() {  // GiftAddress only names the message that holds the address
    // The placeholders are filled in the name of the message, before the second lookup; the
    // address found by it is opened as it stands.
    auto message = PGUrlUserDataParser::GetFullData(PGGameMessage::GetMessage(Message::GiftAddress));
    visit(PGGameMessage::GetMessage(std::string_view(message)));
}

void MonoUI_SettingHandler::locateForm() {
    // Lives until the function returns, so it also spans the filling of the sliders and of the
    // account page below.
    SilentControls silent;
    form_ = CreateScreen<UIForm_Setting>(RootCanvas());
    if (!form_) return;

    on(form_->OnClose, &MonoUI_SettingHandler::closeScreen);
    // Changes go directly to the audio settings; the sliders do the saving themselves.
    form_->OnAudioSetting = AudioVolumeControll::SetAudio;
    on(form_->OnChangePlayerName, &MonoUI_SettingHandler::changeName);
    on(form_->OnLogout, &MonoUI_SettingHandler::logout);
    on(form_->OnBindSignInType, &MonoUI_SettingHandler::bindAccount);
    on(form_->OnPlayOpening, &MonoUI_SettingHandler::playOpening);
    form_->OnCustomerService = visitHelp;
    form_->OnCodeInput = visitGifts;

    for (auto type : AllAudioTypes) {
        auto [isOn, volume] = AudioVolumeControll::GetAudio(type);
        form_->SetAudio(type, isOn, volume);
    }
    build_AccountData();
}

void MonoUI_SettingHandler::build_AccountData() {
    DataUI_AccountData account{.PlayerName = PGGlobal.PlayerNickname,
                               .IsChangedName = refInfo_->GetPlayerNameModified(),
                               .ChangedNameItem = DataUI_GoodsItemAmount_Generater::BuildItem({renameItem}),
                               .UserID = refInfo_->GetUserID(),
                               .SignInType = ENUM_SignInType(refInfo_->GetPlayerAccountType())};

    auto bound = refInfo_->GetBindList();
    // Each type in the range gets an entry, false when it is not bound, because the account page
    // looks up every cell with at(). If the list holds only FB, FB becomes true and the others
    // false. The loop relies on the enum running without gaps from Pelagor to iOS.
    for (int type = int(ENUM_SignInType::Pelagor); type <= int(ENUM_SignInType::iOS); ++type)
        account.SignInType_Bind[ENUM_SignInType(type)] = std::ranges::count(bound, type) > 0;
    form_->SetAccountData(account);
}

// ---- what needs the servers ----

void MonoUI_SettingHandler::changeName(const std::string& name) {
    auto changed = [this] { build_AccountData(); };
    // A failed rename closes the whole settings window instead of leaving it open for another try.
    auto failed = [this] { closeScreen(); };
    UI_DMServerHandler::Ask(this, OnChangeName, Either{changed, failed}, name);
}

void MonoUI_SettingHandler::logout() {
    // Success and failure end alike, with the settings closed.
    auto close = [this] { closeScreen(); };
    UI_DMServerHandler::Ask(this, OnLogout, Either{close, close});
}

void MonoUI_SettingHandler::bindAccount(ENUM_SignInType type) {
    auto bound = [this, type] {
        UIWin_DialogSystem::Dialog_Center(Message::AccountConnected, {SignInTypeExtention::ToShowString(type)});
        build_AccountData();
    };
    auto failed = [this] { closeScreen(); };
    UI_DMServerHandler::Ask(this, OnBindAccount, Either{bound, failed}, type);
}

void MonoUI_SettingHandler::playOpening() {
    // The event is a member of this object, so it is raised before the object is given up.
    OnPlayOpening();
    closeScreen();
}

}  // namespace pelagor
