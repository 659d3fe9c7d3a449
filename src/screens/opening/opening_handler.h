// What a new player sees before setting foot on the island.
#pragma once
#include "engine/screens/controls.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

struct OpeningGameInfo {};

// A few sentences, one after the other. A press goes on at once.
class MonoUI_OpeningHandler : public SceneHandler<MonoUI_OpeningHandler, OpeningGameInfo>, public IPointerClick {
public:
    Event<> OnPlayEnd;

    void SetupData(OpeningGameInfo&);
    void OnPointerClick(PointerData&) override { pressed_ = true; }

private:
    Routine Play();

    Ref<Text> txt_Words = child("txt_Words");
    bool pressed_ = false;
};

}  // namespace pelagor
