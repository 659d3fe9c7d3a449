/*
 * Answers the back key with the newest entry in a list of actions, one for each press, unless
 * something blocks it. Actions are added and taken off at the end of the list, while going home
 * and leaving the game are put at the front, so that they come last. Entries and blockers whose
 * object has ended stop counting by themselves.
 */
#include "ui/escape_handler.h"

#include "core/messages.h"
#include "engine/objects/stage.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/scene/navigation.h"
#include "ui/scene/scene_state_controller.h"

#include <algorithm>

namespace pelagor {

void MonoUI_System_EscapeHandler::created() {
    if (Instance) stage().destroy(object());
    else Instance = this;
}

void MonoUI_System_EscapeHandler::Block(Living& who) {
    // Taken off first, so that somebody who blocks twice is listed once and a single Unblock is
    // enough.
    Unblock(who);
    blocking_.push_back(&who);
}

void MonoUI_System_EscapeHandler::Unblock(const Living& who) {
    std::erase_if(blocking_, [&](auto& other) { return !other || other.get() == &who; });
}

// A blocker that has ended gives null here and no longer counts, even without Unblock.
bool MonoUI_System_EscapeHandler::CanEscape() const { return std::ranges::none_of(blocking_, &Ref<Living>::get); }

void MonoUI_System_EscapeHandler::forgetEnded() {
    std::erase_if(actions_, [](auto& action) { return !action; });
}

void MonoUI_System_EscapeHandler::AddAction(Delegate<void()> action) {
    forgetEnded();
    // Only the newest entry is compared; the same action may stand again further down.
    bool isLast = !actions_.empty() && actions_.back() == action;
    if (action && !isLast) actions_.push_back(std::move(action));
}

void MonoUI_System_EscapeHandler::RemoveLastAction(const Delegate<void()>& action) {
    // An action that another one covers stays in the list.
    if (!actions_.empty() && actions_.back() == action) actions_.pop_back();
}

void MonoUI_System_EscapeHandler::update() {
    if (!stage().input.backDown || !CanEscape()) return;

    forgetEnded();
    if (actions_.empty()) return;

    auto top = actions_.back();  // a copy, because windows take their own entry off
    top();
}

// The back key comes to this action last, because a question that came up during loading may still be open.
void MonoUI_System_EscapeHandler::addBelowAll(Delegate<void()> action) {
    AddAction(std::move(action));
    // The new entry moves from the end to the front: {a, b, home} becomes {home, a, b}. There is a
    // last element to move, since AddAction either added the action or found it there already.
    std::ranges::rotate(actions_, actions_.end() - 1);
}

void MonoUI_System_EscapeHandler::AddReturnHomeAction() {
    addBelowAll(bind(this, &MonoUI_System_EscapeHandler::EscapeReturnHome));
}

void MonoUI_System_EscapeHandler::RemoveReturnHomeAction() {
    std::erase(actions_, bind(this, &MonoUI_System_EscapeHandler::EscapeReturnHome));
}

void MonoUI_System_EscapeHandler::AddExitGameAction() {
    addBelowAll(bind(this, &MonoUI_System_EscapeHandler::ExitGame));
}

void MonoUI_System_EscapeHandler::RemoveExitGameAction() {
    std::erase(actions_, bind(this, &MonoUI_System_EscapeHandler::ExitGame));
}

void MonoUI_System_EscapeHandler::EscapeReturnHome() { UISystem_Scene::ChangeScene(ENUM_UIScene::Home); }

// Staying is the golden button, and what a second press of the back key does.
void MonoUI_System_EscapeHandler::ExitGame() {
    using Button = DataUI_DialogWindow_Button;
    auto leave = Button::Preset(Button::CloseGame);
    auto stay = Button::GetData(ENUM_DialogButtonType::Confirm, Message::StayButton);
    std::vector buttons{leave, stay};

    // Any other answer leaves the game running.
    auto answered = always([](Button::Ref button) {
        if (button->Data == Button::CloseGame) Mono_SceneStateController::Instance->DoQuitGame();
    });
    UIWin_DialogSystem::Dialog_Window({Message::LeaveGameTitle, Message::LeaveGame}, answered, MayLeave, buttons);
}

}  // namespace pelagor
