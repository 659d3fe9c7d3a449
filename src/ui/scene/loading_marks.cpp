/*
 * Drives a dotted text by a routine, a turning mark by game time, and a title by its armature's
 * completion event.
 */
#include "ui/scene/loading_marks.h"

#include "base/text.h"
#include "core/game_message.h"
#include "engine/motion/armature.h"
#include "engine/motion/easing.h"
#include "engine/objects/stage.h"

#include <cmath>

namespace pelagor {

const Fields MonoUI_Loading::fields{FIELDS(MonoUI_Loading, MsgCode, TestString, ShowDotLength, WaitTime)};
const Fields MonoUI_LoadingWait::fields{FIELDS(MonoUI_LoadingWait, StarColor, EndColor, CircleTime)};
const Fields MonoUI_SignIn_Logo::fields{FIELDS(MonoUI_SignIn_Logo, FirstClipName, LoopClipName)};

void MonoUI_Loading::enabled() {
    // Stopping first keeps a second enable from leaving two routines that write the same text.
    stopRoutines();
    start(run());
}

Routine MonoUI_Loading::run() {
    auto text = object()->get<Text>();
    // With ShowDotLength 3 the count goes 0, 1, 2, 3 and back to 0.
    for (int dots = 0;; dots = dots < ShowDotLength ? dots + 1 : 0) {
        // Asked for again in each round, so a message that arrives late replaces TestString.
        auto message = PGGameMessage::GetMessage(MsgCode);
        if (trim(message).empty()) message = TestString;
        text->text = message + std::string(size_t(std::max(dots, 0)), '.');
        co_await seconds(WaitTime);
    }
}

void MonoUI_LoadingWait::animate() {
    if (CircleTime <= 0) return;

    // At game time 5 with CircleTime 2 the remainder is 1, t is 0.5 and the mark has turned by 180
    // degrees.
    float t = float(std::fmod(stage().gameTime(), CircleTime)) / CircleTime;
    object()->rotation = Quat::euler({0, 0, -360 * t});
    object()->get<Image>()->color = easeBack(Easing::Linear, StarColor, EndColor, t);
}

void MonoUI_SignIn_Logo::created() {
    auto armature = object()->get<Armature>();
    on(armature->OnComplete, &MonoUI_SignIn_Logo::playLoop);  // which never completes
}

void MonoUI_SignIn_Logo::enabled() { object()->get<Armature>()->play(FirstClipName, 1); }
void MonoUI_SignIn_Logo::playLoop() { object()->get<Armature>()->play(LoopClipName, 0); }

}  // namespace pelagor
