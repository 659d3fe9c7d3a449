// Spare: lets only one thing be pressed, once, without a word. Its callback hears when that has happened.
//
//     MonoUI_GuideMask::Play(button, 1.2f, bind(this, &Shop::goOn));
#pragma once
#include "presentation/lessons/focus.h"

namespace pelagor {

struct MonoUI_GuideMask {
    // The hole is about `sizeExtendRate` times as large as the thing.
    static void Play(Ref<Object> target, float sizeExtendRate, Delegate<void()> callback);
    static void Close() { MonoUI_Teaching_Focus::Instance()->CloseTeching(); }
};

}  // namespace pelagor
