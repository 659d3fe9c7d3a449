// Windows that other screens open over themselves: a long text, a page of the web; and a row of role cards.
#pragma once
#include "ui/user_interface.h"

#include <string>

namespace pelagor {

class UIToolbar_ScrollData : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_ScrollData";
    UIToolbar_ScrollData() { escapeHide_ = false; }
    static Ref<UIToolbar_ScrollData> Pop(const std::string& data);  // over everything
    void Initial() override { onClick("btn_Close", &IUserInterface::DestroyMe); }
    void ShowData(const std::string& data);

private:
    Ref<Text> txt_Data = child("txt_Data");
};

// A page of the web. The game can't draw one itself: the player's browser does, and the window says so.
class webViewInit : public Component {
public:
    void LoadWebview(const std::string& url, Delegate<void()> errorCallback);
    void CloseWebView() { errorCallback_ = {}; }

private:
    Delegate<void()> errorCallback_;  // the first one stays until the page is closed
};

class UIToolbar_WebView : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_WebView";
    UIToolbar_WebView() { escapeHide_ = false; }
    void Initial() override { ClosesOnPress(); }
    void OpenUrl(const std::string& url, Delegate<void()> onError = {});  // one that can't be opened closes the window
    static void TellNotLoaded();
    void Release() override;

private:
    void onLoadError();
    Ref<webViewInit> webView_ = child("WebView");
    Delegate<void()> onError_;
};

// A row of role cards, which derived classes make. If the scene has a shade behind them, it comes and goes with them.
class UIToolbar_RoleCardList : public IUserInterface {
public:
    explicit UIToolbar_RoleCardList(int roleCount = 0) : roleCount_(roleCount) {}
    void Initial() override;
    void Show() override;
    void Hide() override;

protected:
    virtual void InitialCell(int /*index*/) {}

private:
    int roleCount_;
    Ref<Object> obj_CharacterDownMask;
};

}  // namespace pelagor
