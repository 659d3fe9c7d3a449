/*
 * Turns what the game has to say into notices and windows. Notices go one by one to the toast
 * classes. For a window, a DialogText first settles title and message, splitting a text at ||
 * where it has to, and Dialog_Window passes them to UIMenu_DialogWindow::Popup; Ask and Tell are
 * short ways to it with fixed buttons.
 */
#include "ui/dialogs/dialog_system.h"

#include "base/log.h"
#include "base/text.h"
#include "ui/dialogs/toasts.h"

namespace pelagor {

void UIWin_DialogSystem::Dialog_System(const std::vector<std::string>& messages) {
    for (auto& message : messages) MonoUI_Dialog_System::ShowDialog(message);
}

void UIWin_DialogSystem::Dialog_Center(const std::vector<std::string>& messages) {
    for (auto& message : messages) MonoUI_Dialog_Center::ShowDialog(message);
}

bool UIWin_DialogSystem::GetWindowMessage(const std::string& source, std::string& title, std::string& message) {
    // "A||B" gives title "A" and message "B"; a third part would be ignored. A text without ||
    // becomes the message as a whole, with an empty title.
    auto parts = split(source, "||");
    bool both = parts.size() > 1;
    title = both ? parts[0] : "";
    message = both ? parts[1] : source;
    if (!both) logError("訊息有問題，msg:" + source);
    return both;
}

void UIWin_DialogSystem::Dialog_Center(Message message, const std::vector<std::string>& values) {
    // The braces make a list of one, which picks the overload for lists.
    Dialog_Center({PGGameMessage::GetMessage(message, values)});
}

bool UIWin_DialogSystem::GetWindowMessage(Message code, std::string& title, std::string& message) {
    bool both = GetWindowMessage(PGGameMessage::GetMessage(code), title, message);
    // The call above logs only the text; this adds the code, by which the message can be found.
    if (!both) logError(fill("訊息有問題，Code:{0}", {std::to_string(int(code))}));
    return both;
}

// The result is not used: a text without a title is logged and still makes a dialog, with all of
// it as message.
DialogText::DialogText(const std::string& both) { UIWin_DialogSystem::GetWindowMessage(both, Title, Words); }
DialogText::DialogText(Message both) { UIWin_DialogSystem::GetWindowMessage(both, Title, Words); }

auto UIWin_DialogSystem::Dialog_Window(const DialogText& text, UIMenu_DialogWindow::OnKind answer,
                                       ENUM_DialogLeave leave, const std::vector<ENUM_DialogButtonType>& buttons)
    -> Window {
    return UIMenu_DialogWindow::Popup(text.Title, text.Words, std::move(answer), leave == MayLeave, buttons);
}

auto UIWin_DialogSystem::Dialog_Window(const DialogText& text, UIMenu_DialogWindow::OnDescription answer,
                                       ENUM_DialogLeave leave,
                                       const std::vector<UIMenu_DialogWindow::Description>& buttons) -> Window {
    return UIMenu_DialogWindow::Popup(text.Title, text.Words, std::move(answer), leave == MayLeave, buttons);
}

auto UIWin_DialogSystem::Ask(const DialogText& question, Delegate<void()> yes) -> Window {
    using enum ENUM_DialogButtonType;
    // Holds its own copy of yes, because the press comes long after Ask has returned.
    auto hearYes = [yes](ENUM_DialogButtonType button) { if (button == Confirm) yes(); };
    UIMenu_DialogWindow::OnKind answer = always(hearYes);
    return Dialog_Window(question, answer, MayLeave, {Cancel, Confirm});
}

auto UIWin_DialogSystem::Tell(const DialogText& notice, ENUM_DialogButtonType button) -> Window {
    // The declared type picks the overload that answers with a kind of button.
    UIMenu_DialogWindow::OnKind nobody;
    return Dialog_Window(notice, nobody, MayLeave, {button});
}

}  // namespace pelagor
