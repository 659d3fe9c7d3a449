/*
 * Builds the settings window, switches its pages by tab and forwards the wishes of the player as
 * events. Initial creates all pages once; afterwards changePage only shows and hides them, so they
 * keep their contents between tabs. Logging out and replaying the opening pass through a question
 * first, and a new name through a window of its own.
 */
#include "account/settings/setting_form.h"

#include "account/signin/give_name.h"
#include "core/messages.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/rectangles.h"

namespace pelagor {

void UIForm_Setting::Initial() {
    RootUI()->get<Button>()->OnClick = bind(this, &UIForm_Setting::OnClose);  // beside the window
    onClick("btn_Close", [this] { OnClose(); });
    // Must come before the tabs are set, because showPage uses every page without a null check.
    createPages();

    onClick("btn_CustomerService", [this] { OnCustomerService(); });
    onClick("btn_CodeInput", [this] { OnCodeInput(); });
    onClick("btn_Logout", [this] {
        UIWin_DialogSystem::Ask({Message::SignOutTitle, Message::SignOut}, bind(this, &UIForm_Setting::OnLogout));
    });
    onClick("btn_Opening", [this] {
        UIWin_DialogSystem::Ask({Message::OpeningTitle, Message::Opening}, bind(this, &UIForm_Setting::OnPlayOpening));
    });

    using enum SettingPage;
    struct { const char* name; SettingPage page; } constexpr tabs[] = {
        {"toggle_Normal", Normal}, {"toggle_Battle", Battle}, {"toggle_Account", Account}};
    for (auto& [name, page] : tabs) on(Ref<Toggle>(child(name))->OnChange, &UIForm_Setting::changePage, page);
    // page_ is still None_ here, so the first change to Normal differs from it and sets the
    // visibility of all pages.
    Ref<Toggle>(child("toggle_Normal"))->setAgain();
}

void UIForm_Setting::createPages() {
    Object* pages = scroll_Main->content;
    audio_ = CreateScreen<UIToolbar_Setting_Audio>(pages);
    audio_->OnAudioSetting = bind(this, &UIForm_Setting::OnAudioSetting);
    quality_ = CreateScreen<UIToolbar_Setting_Quality>(pages);
    ui_ = CreateScreen<UIToolbar_Setting_UI>(pages);
    battle_ = CreateScreen<UIToolbar_Setting_Battle>(pages);

    account_ = CreateScreen<UIToolbar_Setting_Account>(pages);
    account_->OnChangePlayerName = bind(this, &UIForm_Setting::onChangePlayerNameEvent);
    account_->OnBindSignInType = bind(this, &UIForm_Setting::OnBindSignInType);
}

void UIForm_Setting::changePage(SettingPage page, bool on) {
    // The tab being left reports too, with false; only the one switched on chooses the page.
    if (!on) return;

    // Choosing the present page again skips showPage, but the size and the scroll position are
    // still set anew.
    if (page != page_) showPage(page);
    ResizeContent(scroll_Main->object());
    scroll_Main->setPosition({0, 1});
}

void UIForm_Setting::showPage(SettingPage page) {
    page_ = page;
    // Three pages share the Normal tab, while uiToolbar_Setting_Other comes and goes with the
    // account page.
    audio_->SetVisible(page == SettingPage::Normal);
    quality_->SetVisible(page == SettingPage::Normal);
    ui_->SetVisible(page == SettingPage::Normal);
    battle_->SetVisible(page == SettingPage::Battle);
    account_->SetVisible(page == SettingPage::Account);
    uiToolbar_Setting_Other->setOn(page == SettingPage::Account);
}

void UIForm_Setting::onChangePlayerNameEvent(const std::string& presentName) {
    // Created under the parent of this form, so it is a sibling of the form and not part of its
    // contents.
    auto window = CreateScreen<UIToolbar_Setting_GiveName>(RootUI()->parent());
    window->SetDefaultName(presentName);
    // The new name goes straight to the form's own event, without passing through the account page
    // again.
    window->OnChangeName = bind(this, &UIForm_Setting::OnChangePlayerName);
}

}  // namespace pelagor
