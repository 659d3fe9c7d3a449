/*
 * Opens message windows from a title and a message, or from a message code, and leaves the window
 * itself to UIMenu_DialogWindow::Popup. A code is first turned into one text of the form
 * title||message, which GetWindowMessage cuts in two; the halves then go through the first
 * overload.
 */
#include "ui/dialog_system.h"

#include "base/log.h"

namespace pelagor {

UIWin_DialogSystem::Window UIWin_DialogSystem::Dialog_Window(const std::string& title, const std::string& message,
                                                             UIMenu_DialogWindow::OnKind answer, bool useHide, const Kinds& buttons) {
    return UIMenu_DialogWindow::Popup(title, message, std::move(answer), useHide, buttons);
}

UIWin_DialogSystem::Window UIWin_DialogSystem::Dialog_Window(const std::string& title, const std::string& message,
                                                             UIMenu_DialogWindow::OnDescription answer, bool useHide,
                                                             const std::vector<UIMenu_DialogWindow::Description>& buttons) {
    return UIMenu_DialogWindow::Popup(title, message, std::move(answer), useHide, buttons);
}

UIWin_DialogSystem::Window UIWin_DialogSystem::Dialog_Window(int64_t code, UIMenu_DialogWindow::OnKind answer, bool useHide, const Kinds& buttons) {
    std::string title, message;
    // A text without a title is logged with its code, and the window still opens, with an empty
    // title and the whole text as message.
    if (!GetWindowMessage(PGGameMessage::GetMessage(code), title, message)) logError("訊息有問題，Code:" + std::to_string(code));
    return Dialog_Window(title, message, std::move(answer), useHide, buttons);
}

bool UIWin_DialogSystem::GetWindowMessage(const std::string& source, std::string& title, std::string& message) {
    auto cut = source.find("||");
    if (cut == std::string::npos) {
        title.clear();
        message = source;
        logError("訊息有問題，msg:" + source);
        return false;
    }
    title = source.substr(0, cut);
    // From "A||B||C" this takes "B": cut is 1, the next mark is at 4, and 4 - 1 - 2 leaves one
    // character. Without a second mark the count becomes huge, and substr stops at the end of the
    // text.
    message = source.substr(cut + 2, source.find("||", cut + 2) - cut - 2);
    return true;
}

}  // namespace pelagor
