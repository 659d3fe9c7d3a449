#include "screens/opening/opening_handler.h"

#include "core/game_message.h"
#include "core/messages.h"
#include "engine/objects/object_files.h"
#include "engine/objects/stage.h"

namespace pelagor {

constexpr float fadeTime = 0.6f, readTime = 3.2f;

void MonoUI_OpeningHandler::SetupData(OpeningGameInfo&) {
    txt_Words->color = (*txt_Words->color).with(0);
    InitialEnd();
    start(Play());
}

Routine MonoUI_OpeningHandler::Play() {
    for (auto words = Message::OpeningBegins; words <= Message::OpeningEnds; words = words + 1) {
        txt_Words->text = PGGameMessage::GetMessage(words);
        pressed_ = false;
        for (float t = 0; t < readTime && !pressed_; t += stage().frameTime()) {
            float alpha = std::min(t, readTime - t) / fadeTime;
            txt_Words->color = (*txt_Words->color).with(std::clamp(alpha, 0.0f, 1.0f));
            co_await nextFrame();
        }
    }
    OnPlayEnd();
}

}  // namespace pelagor
