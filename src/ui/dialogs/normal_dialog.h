// The plain message window for code that knows no screens: a title, a content of one of three kinds, and a close that
// destroys it or only hides it until the next message.
#pragma once
#include "core/dialog.h"
#include "ui/dialogs/dialog_content.h"

namespace pelagor {

class UIWin_DialogWindow_Normal : public IUserInterface, public IPointerClick {
public:
    static constexpr auto Asset = "uiWindow_DialogWindow_Normal";
    Event<bool(ENUM_DialogButtonType)> OnClose;  // true destroys it, as if nobody listened; false keeps it hidden

    struct Looks {
        ENUM_DialogContentType ContentType = ENUM_DialogContentType::Normal;
        std::string BackgroundName = {};  // a sprite
        float KeepTime = 0;               // seconds until it goes by itself; 0 for never
        std::vector<ENUM_DialogButtonType> ButtonSet = {};  // a press on one closes it with its kind
    };
    // Without a parent it stands over all scenes, and nothing else can be pressed; a press beside it closes it.
    static Ref<UIWin_DialogWindow_Normal> Create(Object* parent, const std::string& title, const std::string& message,
                                                 DialogPosition position, const Looks& looks);

    void SetPosition(DialogPosition position);
    void SetTitle(const std::string& title);
    void SetMessage(const std::string& message);
    void AddMessage(const std::string& message);
    // The window's top layer darkens what lies behind it, and takes the presses that would go there.
    bool TopLayerEnabled() const { return background_->isOn(); }
    void EnableTopLayer(bool enabled) { background_->setOn(enabled); }
    void OnPointerClick(PointerData&) override { if (TopLayerEnabled()) onCloseEvent(ENUM_DialogButtonType::Close); }

private:
    void setLooks(const Looks& looks);
    void onCloseEvent(ENUM_DialogButtonType kind);

    Ref<Image> background_ = object()->get<Image>();
    Ref<Object> ui_MainDialogWindow = child("ui_MainDialogWindow");
    Ref<Object> ui_ButtonBarBG = child("ui_ButtonBarBG");
    Ref<Text> txt_Title = child("txt_Title");
    Ref<IUI_DialogContent> contentArea_;
};

// The screens' side of PGDialog. It keeps one window for errors and one for lines that roll by.
class PGDialogBridgeNew : public IPGDialogBridge {
public:
    void StaticErrorMessageDialog(const std::string& title, const std::string& message,
                                  DialogPosition position) override;
    void StaticLineMarqueeDialog(const std::string& message, DialogPosition position);

    // A window of its own: MessageBox on a part of a screen, MessageDialog over everything and without buttons.
    using Window = Ref<UIWin_DialogWindow_Normal>;
    using Looks = UIWin_DialogWindow_Normal::Looks;
    using CloseCallBack = Delegate<bool(ENUM_DialogButtonType)>;
    static Window MessageBox(Object* parent, const std::string& title, const std::string& message,
                             DialogPosition position, const Looks& looks, CloseCallBack closeCallBack = {});
    static Window MessageDialog(const std::string& title, const std::string& message, DialogPosition position,
                                Looks looks, CloseCallBack closeCallBack = {});

private:
    // Makes the window with its first message, and returns true. A window that is there already only moves to
    // `position`, and in front.
    bool opens(Window& window, const std::string& title, const std::string& message, DialogPosition position,
               ENUM_DialogContentType type);
    bool staticMessageDialogCallback(ENUM_DialogButtonType);
    Ref<UIWin_DialogWindow_Normal> errorMessageDialog_, lineMarqueeDialog_;
};

}  // namespace pelagor
