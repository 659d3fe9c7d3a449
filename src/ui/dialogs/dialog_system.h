// Everything that the game puts in front of the player: questions, and short notices that go by themselves.
//
//     UIWin_DialogSystem::Dialog_Center(Message::NotEnoughPluck);
//     UIWin_DialogSystem::Ask({Message::SignOutTitle, Message::SignOut}, bind(this, &Settings::logout));
//
//     UIWin_DialogSystem::Tell(Message::TillIsClosed);
//
//     auto answer = bind(this, &Store::OnAnswer);
//     UIWin_DialogSystem::Dialog_Window(Message::NewDay, answer, MustAnswer, {ENUM_DialogButtonType::Confirm});
#pragma once
#include "core/game_message.h"
#include "ui/dialogs/dialog_window.h"

namespace pelagor {

// What a dialog says: {"Title", "Message"}, one text "title||message", or messages: one that holds such a text, or two.
struct DialogText {
    std::string Title, Words;
    DialogText(std::string title, std::string words) : Title(std::move(title)), Words(std::move(words)) {}
    DialogText(const std::string& both);
    DialogText(const char* both) : DialogText(std::string(both)) {}
    DialogText(Message both);
    DialogText(Message title, Message message)
        : DialogText(PGGameMessage::GetMessage(title), PGGameMessage::GetMessage(message)) {}
};

// May the player leave without an answer: by a close button, by the back key or by a press beside the window?
enum ENUM_DialogLeave { MustAnswer, MayLeave };

struct UIWin_DialogSystem {
    using Window = Ref<UIMenu_DialogWindow>;

    static void Dialog_System(const std::vector<std::string>& messages);  // one after the other, each fades away
    static void Dialog_Center(const std::vector<std::string>& messages);  // they rise in the middle of the screen
    static void Dialog_Center(Message message, const std::vector<std::string>& values = {});  // to fill its {0}, {1} …

    // The buttons stand in this order.
    static Window Dialog_Window(const DialogText& text, UIMenu_DialogWindow::OnKind answer, ENUM_DialogLeave leave,
                                const std::vector<ENUM_DialogButtonType>& buttons);
    static Window Dialog_Window(const DialogText& text, UIMenu_DialogWindow::OnDescription answer,
                                ENUM_DialogLeave leave, const std::vector<UIMenu_DialogWindow::Description>& buttons);
    static Window Dialog_Window() { return UIMenu_DialogWindow::Popup(); }  // empty and not shown yet

    // Asks whether something shall be done, with the buttons Cancel and Confirm. Only Confirm calls back.
    static Window Ask(const DialogText& question, Delegate<void()> yes);

    // Shows a text that the player only has to read.
    static Window Tell(const DialogText& notice, ENUM_DialogButtonType button = ENUM_DialogButtonType::Confirm);

    // Splits a text into title and message. False, with the whole text as message, when it has no title.
    static bool GetWindowMessage(const std::string& source, std::string& title, std::string& message);
    static bool GetWindowMessage(Message code, std::string& title, std::string& message);
};

}  // namespace pelagor
