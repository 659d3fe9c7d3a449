/*
 * Holds the screen while an answer is awaited, and gives up in steps. ShowConnect blocks the back
 * key and starts the routine wait, which first shows the busy sign and at last opens a window
 * whose one button leads through window_Check to the sign-in. HideConnect ends a wait: it closes
 * that window and lifts the block.
 */
#include "ui/dialogs/connect_hold.h"

#include "base/log.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/messages.h"
#include "engine/objects/stage.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/escape_handler.h"
#include "ui/root_canvas.h"
#include "ui/scene/navigation.h"

namespace pelagor {

Ref<MonoUI_ConnectHold> MonoUI_ConnectHold::Instance() { return TheOnly<MonoUI_ConnectHold>(); }
Ref<MonoUI_ConnectHold_Center> MonoUI_ConnectHold_Center::Instance() { return TheOnly<MonoUI_ConnectHold_Center>(); }

void MonoUI_ConnectHold::ShowConnect(float waitTime, float waitBreakTime) {
    MonoUI_System_EscapeHandler::Instance->Block(*this);
    object()->moveToFront();
    object()->setOn(true);
    obj_Anim->setOn(false);
    // A second call during a wait starts the time anew instead of leaving two routines at work.
    stopRoutines();
    start(wait(waitTime, waitBreakTime));
}

// Counts in real time, because a battle may stand still meanwhile.
Routine MonoUI_ConnectHold::wait(float waitTime, float waitBreakTime) {
    co_await realSeconds(waitTime);
    obj_Anim->setOn(true);

    // Starts after the first wait, so with the defaults the window comes after about 0.5 + 15 =
    // 15.5 seconds.
    for (float t = 0; t < waitBreakTime; t += stage().unscaledFrameTime()) {
        if (stage().input.backDown) UIWin_DialogSystem::Dialog_Center(Message::StillAnswering);
        co_await nextFrame();
    }

    logError(fill("超過{0}時間", {numberText(waitBreakTime)}));
    auto answer = bind(this, &MonoUI_ConnectHold::window_Check);
    std::vector<ENUM_DialogButtonType> buttons{ENUM_DialogButtonType::Confirm};
    dialogWindow_ = UIWin_DialogSystem::Dialog_Window(Message::NoAnswerForLong, answer, MustAnswer, buttons);
}

void MonoUI_ConnectHold::window_Check() {
    // HideConnect is virtual and destroys the object in the Center class, so the next line uses no
    // member.
    HideConnect();
    if (UISystem_Scene::ReturnToSignIn) UISystem_Scene::ReturnToSignIn();
}

void MonoUI_ConnectHold::HideConnect() {
    if (auto window = std::exchange(dialogWindow_, {})) window->DestroyMe();
    object()->setOn(false);
    MonoUI_System_EscapeHandler::Instance->Unblock(*this);
}

void MonoUI_ConnectHold_Center::HideConnect() {
    // The base goes first, because it still needs the object to switch it off and to lift the
    // block held under *this.
    MonoUI_ConnectHold::HideConnect();
    stage().destroy(object());
}

}  // namespace pelagor
