#include "ui/escape_handler.h"

#include "engine/stage.h"
#include "ui/dialog_system.h"

namespace pelagor {

void MonoUI_System_EscapeHandler::created() {
    if (Instance) stage().destroy(object());
    else Instance = this;
}

void MonoUI_System_EscapeHandler::AddAction(Delegate<void()> action) {
    if (action && (actions_.empty() || actions_.back() != action)) actions_.push_back(std::move(action));
}

void MonoUI_System_EscapeHandler::RemoveLastAction(const Delegate<void()>& action) {
    if (!actions_.empty() && actions_.back() == action) actions_.pop_back();
}

void MonoUI_System_EscapeHandler::update() {
    if (!stage().input.backDown || !canEscape_ || actions_.empty()) return;
    auto top = actions_.back();
    if (top) top();                 // it takes its own entry off
    else actions_.pop_back();       // a window that is gone can't, and would block the key for good
}

void MonoUI_System_EscapeHandler::AddReturnHomeAction() { AddAction(bind(this, &MonoUI_System_EscapeHandler::EscapeReturnHome)); }
void MonoUI_System_EscapeHandler::RemoveReturnHomeAction() { RemoveLastAction(bind(this, &MonoUI_System_EscapeHandler::EscapeReturnHome)); }
void MonoUI_System_EscapeHandler::AddExitGameAction() { AddAction(bind(this, &MonoUI_System_EscapeHandler::ExitGame)); }
void MonoUI_System_EscapeHandler::RemoveExitGameAction() { RemoveLastAction(bind(this, &MonoUI_System_EscapeHandler::ExitGame)); }

void MonoUI_System_EscapeHandler::ExitGame() {
    UIWin_DialogSystem::Dialog_Window(PGGameMessage::GetMessage(std::int64_t(9900100032)), PGGameMessage::GetMessage(std::int64_t(9900100033)),
                                      bind(this, &MonoUI_System_EscapeHandler::ExitGame_Callback), false,
                                      {ENUM_DialogButtonType::Cancel, ENUM_DialogButtonType::Confirm});
}

void MonoUI_System_EscapeHandler::ExitGame_Callback(ENUM_DialogButtonType button) {
    if (button == ENUM_DialogButtonType::Confirm) QuitGame();
}

}  // namespace pelagor
