/*
 * Fills a text window, hands a web address to the platform, and switches a shade on and off with a
 * row of cards. The web page has the longest path: OpenUrl keeps the caller's callback,
 * LoadWebview tries the address, and a refusal comes back through onLoadError, which tells the
 * caller and closes the window.
 */
#include "ui/dialogs/small_windows.h"

#include "base/text.h"
#include "core/messages.h"
#include "engine/objects/stage.h"
#include "platform/application.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/root_canvas.h"

namespace pelagor {

// ---- a long text ----

Ref<UIToolbar_ScrollData> UIToolbar_ScrollData::Pop(const std::string& data) {
    auto window = CreateNewScreen<UIToolbar_ScrollData>(RootCanvas());
    if (window) window->ShowData(data);
    return window;
}

void UIToolbar_ScrollData::ShowData(const std::string& data) {
    Show();
    txt_Data->text = data;
}

// ---- a page of the web ----

// Addresses come from letters. Only pages are opened here, not what else an address may lead to, such as the store.
static bool opens(const std::string& url) {
    // Case is ignored, so "HTTPS" passes as well as "http". Without an Application instance the
    // answer is false too.
    if (!lowerCase(url).starts_with("http")) return false;
    return Application::instance && Application::instance->openAddress(url);
}

void webViewInit::LoadWebview(const std::string& url, Delegate<void()> errorCallback) {
    if (!errorCallback_) errorCallback_ = std::move(errorCallback);
    if (opens(replaceAll(url, " ", "%20"))) return;
    // Taken out before the call, because the callback destroys this window, and Release may then
    // clear errorCallback_ while it is still running.
    auto tell = std::exchange(errorCallback_, {});
    tell();
}

void UIToolbar_WebView::OpenUrl(const std::string& url, Delegate<void()> onError) {
    // Stored first, since a refused address calls onLoadError before LoadWebview returns.
    onError_ = std::move(onError);
    webView_->LoadWebview(url, bind(this, &UIToolbar_WebView::onLoadError));
}

void UIToolbar_WebView::onLoadError() {
    onError_();
    DestroyMe();
}

void UIToolbar_WebView::TellNotLoaded() {
    UIWin_DialogSystem::Tell({Message::PageNotLoadedTitle, Message::PageNotLoaded});
}

void UIToolbar_WebView::Release() {
    IUserInterface_Window::Release();
    webView_->CloseWebView();
}

// ---- a row of cards ----

void UIToolbar_RoleCardList::Initial() {
    obj_CharacterDownMask = stage().findInScene("CharacterDownMask");
    for (int i = 0; i < roleCount_; ++i) InitialCell(i);
}

void UIToolbar_RoleCardList::Show() {
    IUserInterface::Show();
    obj_CharacterDownMask->setOn(true);
}

void UIToolbar_RoleCardList::Hide() {
    IUserInterface::Hide();
    obj_CharacterDownMask->setOn(false);
}

}  // namespace pelagor
