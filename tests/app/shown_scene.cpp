/*
 * Runs a scene of the game inside a test. The constructor sets up stage, clock and content,
 * enter() opens a scene and begins its state, and only then can play() move state and stage
 * forward together. Both kinds of touch let frames pass afterwards, so that sees(), hears() and
 * read() find what the finger has set off.
 */
#include "tests/app/shown_scene.h"

#include "app/game.h"
#include "core/audio_manager.h"
#include "ui/escape_handler.h"

namespace pelagor {

ShownScene::ShownScene() : theStage(CONTENT) {
    RegisterComponents();
    PGTime::SetTimeBridge(&clock);
    theStage.assets.add(std::make_shared<Container>(PACKS));
    theStage.input.screen = {1280, 720};
    auto lasting = theStage.create("System");
    lasting->add<MonoUI_System_EscapeHandler>();
    theStage.survive(lasting.get());
}

ShownScene::~ShownScene() {
    if (state) state->StateEnd();
    // PGTime was given a pointer to the member clock, so it has to let go before the fixture is
    // gone.
    PGTime::SetTimeBridge(nullptr);
}

void ShownScene::enter(std::shared_ptr<ISceneState> next) {
    ASSERT_TRUE(open(next->SceneName));
    state = std::move(next);
    state->StateBegin();
    play(0.1f);
}

void ShownScene::play(float seconds) {
    // Time passes in whole frames, at least one for anything above zero: 0.03 seconds give one
    // frame.
    for (float time = 0; time < seconds; time += 1 / 30.0f) {
        state->StateUpdate();
        theStage.step(1 / 30.0f);
    }
}

void ShownScene::touch(std::string_view name) {
    auto control = stage().findAnywhere(name);
    ASSERT_TRUE(control) << name;
    tap(*control);
    play(0.1f);
}

void ShownScene::touch(Touch::Phase phase, Vec2 pixel, int finger) {
    theStage.input.touch(finger, phase, pixel);
    play(0.03f);
}

bool ShownScene::sees(std::string_view words) {
    return std::ranges::any_of(elementsOnScreen(), [&](auto& element) {
        auto text = element.object->template get<Text>();
        return element.alpha > 0 && text && text->text->find(words) != std::string::npos;
    });
}

bool ShownScene::shows(std::string_view name) { return stage().findAnywhere(name)->active(); }

bool ShownScene::hears(std::string_view sound) {
    auto isIt = [&](auto& effect) { return effect->Name() == sound; };
    return std::ranges::any_of(AudioManager::Instance()->SoundFxPool(), isIt);
}

std::string ShownScene::read(std::string_view name) { return stage().findAnywhere(name)->get<Text>()->text; }

Vec2 ShownScene::middleOf(const Object& element) { return toWorld(element, ownRect(element).center()).xy(); }

}  // namespace pelagor
