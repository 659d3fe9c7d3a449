/*
 * Shows the player's name, number and sign-in types, and turns presses into events for the owner
 * of the page. Initial builds one cell per sign-in type and keeps it in accountBindDic_;
 * SetAccountData then fills the texts and cells and keeps a copy of the data. Renaming and copying
 * work from that copy, so they do nothing before the first SetAccountData.
 */
#include "account/settings/setting_account.h"

#include "base/text.h"
#include "core/messages.h"
#include "platform/device.h"
#include "ui/dialogs/dialog_system.h"

namespace pelagor {

void UI_Setting_AccountBind::Initial() {
    txt_Title->text = SignInTypeExtention::ToShowString(signInType_);
    // The event is looked up at the press, so a receiver assigned after Initial is still heard.
    onClick("btn_Bind", [this] { OnBindSignInType(signInType_); });
}

void UI_Setting_AccountBind::SetBinded(bool binded) {
    img_Binded->setOn(binded);
    btn_Bind->setOn(!binded);
}

void UIToolbar_Setting_Account::Initial() {
    onClick("btn_ChangePlayerName", &UIToolbar_Setting_Account::changePlayerName);
    onClick("btn_CopyUserID", &UIToolbar_Setting_Account::copyUserID);

    using enum ENUM_SignInType;
    struct { const char* name; ENUM_SignInType type; } constexpr cells[] = {
        {"Pelagor", Pelagor}, {"FB", FB}, {"Google", Google}, {"iOS", iOS}};
    for (auto& [name, type] : cells) {
        auto cell = ScreenOver<UI_Setting_AccountBind>(FindOrAddUIObject(RootUI(), name), type);
        if (!cell) continue;

        cell->OnBindSignInType = bind(this, &UIToolbar_Setting_Account::OnBindSignInType);
        // A hidden cell still enters the map and goes on receiving its bound state.
        if (!SignInTypeExtention::ShowPlatform(type)) cell->Hide();
        accountBindDic_[type] = cell;
    }
}

void UIToolbar_Setting_Account::SetAccountData(const DataUI_AccountData& data) {
    accountData_ = data;
    txt_Name->text = data.PlayerName;
    txt_UserID->text = data.UserID;
    txt_SignInType->text = SignInTypeExtention::ToShowString(data.SignInType);
    // at() throws for a missing type, so the data needs an entry for every cell in the map, bound
    // or not.
    for (auto& [type, cell] : accountBindDic_) cell->SetBinded(data.SignInType_Bind.at(type));
}

void UIToolbar_Setting_Account::changePlayerName() {
    if (!accountData_) return;

    DialogText question(Message::FirstNameTitle, Message::FirstName);
    // A first change skips the item checks. Later ones need the item's data and a count other than
    // 0; the item is only checked here, not spent.
    if (accountData_->IsChangedName) {
        auto& item = accountData_->ChangedNameItem;
        if (!item) return UIWin_DialogSystem::Dialog_Center({"沒有更改名字道具的資料"});
        if (item->PlayerCount() == 0) return UIWin_DialogSystem::Dialog_Center(Message::NeedsThing, {item->Name});

        question = DialogText(Message::NewNameTitle, Message::NewName);
        question.Words = fill(question.Words, {item->Name});
    }

    // The event carries the present name, as a starting text for whoever asks for the new one.
    UIWin_DialogSystem::Ask(question, bind(this, [this] { OnChangePlayerName(accountData_->PlayerName); }));
}

void UIToolbar_Setting_Account::copyUserID() {
    // Without data the copying is not even tried, and the message appears only when the device
    // reports success.
    bool isCopied = accountData_ && Device::instance->copyText(accountData_->UserID);
    if (isCopied) UIWin_DialogSystem::Dialog_Center(Message::NumberCopied);
}

}  // namespace pelagor
