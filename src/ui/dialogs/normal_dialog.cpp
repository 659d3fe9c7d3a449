/*
 * Builds a message window from its looks, and keeps two such windows for messages that come again
 * and again. A press on a button, the content itself or a press beside the window all end in
 * onCloseEvent, where the listeners of OnClose decide between destroying and hiding. The bridge's
 * two lasting windows answer false there, so they are hidden and take the next message. Windows
 * from MessageBox and MessageDialog leave that choice to the callback that was passed in.
 */
#include "ui/dialogs/normal_dialog.h"

#include "engine/objects/stage.h"
#include "engine/screens/layout.h"
#include "ui/dialogs/dialog_window.h"
#include "ui/root_canvas.h"

namespace pelagor {

Ref<UIWin_DialogWindow_Normal> UIWin_DialogWindow_Normal::Create(Object* parent, const std::string& title,
                                                                 const std::string& message, DialogPosition position,
                                                                 const Looks& looks) {
    auto window = CreateScreen<UIWin_DialogWindow_Normal>(parent ? parent : RootCanvas().get());
    if (!window) return {};

    window->EnableTopLayer(!parent);
    // This has to come before SetMessage: it creates contentArea_, and without one SetMessage
    // drops the text without a word.
    window->setLooks(looks);
    window->SetTitle(title);
    window->SetMessage(message);
    window->SetPosition(position);
    // The time counts from the creation, not from the last message. This way out bypasses
    // onCloseEvent, so the end of the time doesn't ask OnClose.
    if (looks.KeepTime > 0) stage().destroy(window->RootUI(), looks.KeepTime);
    return window;
}

void UIWin_DialogWindow_Normal::setLooks(const Looks& looks) {
    auto frame = ui_MainDialogWindow->get<Image>();
    if (!looks.BackgroundName.empty()) frame->sprite = looks.BackgroundName;
    // Stands after the line for BackgroundName, so rolling lines go without a frame even if the
    // looks name one.
    if (looks.ContentType == ENUM_DialogContentType::ButtomToTopLineMarquee) {  // lines have frames of their own
        frame->sprite = "";
        background_->sprite = "";
    }

    contentArea_ = IUI_DialogContent::Create(ui_MainDialogWindow, looks.ContentType);
    // The content can close the window by itself, as the rolling lines do when the last one has
    // gone.
    if (contentArea_) on(contentArea_->OnClose, &UIWin_DialogWindow_Normal::onCloseEvent);

    for (auto kind : looks.ButtonSet) {
        auto button = UIMenu_DialogWindow::AddButton(ui_ButtonBarBG, kind);
        if (button) on(button->OnClick, &UIWin_DialogWindow_Normal::onCloseEvent, kind);
    }
    ui_ButtonBarBG->setOn(!looks.ButtonSet.empty());
}

void UIWin_DialogWindow_Normal::SetPosition(DialogPosition p) {
    constexpr float halfWay = 0.5f;  // from one kind of anchor to the next
    // Kinds numbered 0, 1 and 2 become 0, 0.5 and 1. As the pivot gets the same value, a window of
    // kind 2 has its own far edge on the parent's far edge, and without a shift it doesn't stick
    // out there.
    Vec2 anchor{float(p.HorizontalAnchorType) * halfWay, float(p.VerticalAnchorType) * halfWay};

    auto& rect = ui_MainDialogWindow->rect;
    rect.anchorMin = rect.anchorMax = rect.pivot = anchor;
    moveTo(*ui_MainDialogWindow, {p.ShiftX, p.ShiftY});
}

void UIWin_DialogWindow_Normal::SetTitle(const std::string& title) {
    txt_Title->text = title;
    txt_Title->object()->setOn(!title.empty());
}

void UIWin_DialogWindow_Normal::SetMessage(const std::string& message) {
    // A window that is kept may have been hidden by its last close, so each message brings it back
    // first.
    Show();
    if (contentArea_) contentArea_->SetContent(message);
}

void UIWin_DialogWindow_Normal::AddMessage(const std::string& message) {
    Show();
    if (contentArea_) contentArea_->AddContent(message);
}

void UIWin_DialogWindow_Normal::onCloseEvent(ENUM_DialogButtonType kind) {
    if (!OnClose || OnClose(kind)) DestroyMe();
    else Hide();
}

// ---- for code that knows no screens ----

auto PGDialogBridgeNew::MessageBox(Object* parent, const std::string& title, const std::string& message,
                                   DialogPosition position, const Looks& looks, CloseCallBack closeCallBack) -> Window {
    auto window = UIWin_DialogWindow_Normal::Create(parent, title, message, position, looks);
    if (window) window->OnClose += std::move(closeCallBack);
    return window;
}

auto PGDialogBridgeNew::MessageDialog(const std::string& title, const std::string& message, DialogPosition position,
                                      Looks looks, CloseCallBack closeCallBack) -> Window {
    // The looks are a copy, so the caller's own button set stays as it was.
    looks.ButtonSet.clear();
    return MessageBox(nullptr, title, message, position, looks, std::move(closeCallBack));
}

bool PGDialogBridgeNew::staticMessageDialogCallback(ENUM_DialogButtonType) {
    OnClose();
    // False makes onCloseEvent hide the window instead of destroying it, so the bridge can fill it
    // again.
    return false;
}

bool PGDialogBridgeNew::opens(Window& window, const std::string& title, const std::string& message,
                              DialogPosition position, ENUM_DialogContentType type) {
    if (window) {
        window->SetPosition(position);
        window->RootUI()->moveToFront();
        return false;
    }

    window = UIWin_DialogWindow_Normal::Create(nullptr, title, message, position, {.ContentType = type});
    if (window) window->OnClose += bind(this, &PGDialogBridgeNew::staticMessageDialogCallback);
    // True even if no window could be made. Both callers then leave the empty reference alone, and
    // the next message tries to create it again.
    return true;
}

void PGDialogBridgeNew::StaticErrorMessageDialog(const std::string& title, const std::string& message,
                                                 DialogPosition position) {
    auto& window = errorMessageDialog_;
    if (opens(window, title, message, position, ENUM_DialogContentType::ClickConfirm)) return;

    window->SetTitle(title);
    // While the window is still open the new error joins the earlier ones; after a close it starts
    // afresh. The question must come before SetMessage or AddMessage, since both show the window.
    if (window->IsVisible()) window->AddMessage(message);
    else window->SetMessage(message);
}

void PGDialogBridgeNew::StaticLineMarqueeDialog(const std::string& message, DialogPosition position) {
    bool isNew = opens(lineMarqueeDialog_, "", message, position, ENUM_DialogContentType::ButtomToTopLineMarquee);
    // A new window has had the message from Create already; adding it here too would show it
    // twice.
    if (!isNew) lineMarqueeDialog_->AddMessage(message);
}

}  // namespace pelagor
