/*
 * Waits until loading is over, plays the opening story and then fires OnPlayEnd. The waiting is
 * done frame by frame in a coroutine.
 */
#include "screens/opening/opening_handler.h"

#include "ui/scene/navigation.h"
#include "ui/scene/scene_state_controller.h"
#include "ui/sounds/scene_sounds.h"
#include "ui/story/story.h"

namespace pelagor {

void MonoUI_OpeningHandler::SetupData(OpeningGameInfo&) {
    InitialEnd();
    start(play());
}

Routine MonoUI_OpeningHandler::play() {
    while (Mono_SceneStateController::Instance->IsLoading) co_await nextFrame();  // the loading picture is in front

    auto followWithMusic = [](float second) { PlaySceneMusic(int(ENUM_UIScene::OpeningAnimation), -1, second); };
    // Nothing here resets story: the loop below ends when the reference itself turns false.
    // Without a story OnPlayEnd follows at once.
    auto story = TellStory(object().get(), "opening");
    if (story) story->OnJump = always(followWithMusic);
    while (story) co_await nextFrame();

    OnPlayEnd();
}

}  // namespace pelagor
