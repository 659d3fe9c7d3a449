// What a new player sees before setting foot on the island.
#pragma once
#include "ui/scene/screen_handler.h"

namespace pelagor {

struct OpeningGameInfo {};

class MonoUI_OpeningHandler : public SceneHandler<MonoUI_OpeningHandler, OpeningGameInfo> {
public:
    Event<> OnPlayEnd;

    void SetupData(OpeningGameInfo&);

private:
    Routine play();
};

}  // namespace pelagor
