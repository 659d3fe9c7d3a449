/*
 * Plays a film as an animated stage far above the scene, which its own camera draws into a texture
 * for a window to show. PlayAds picks the film and makes the window, Play builds the stage and
 * starts run, and run moves the clip on frame by frame until it destroys the window. Release then
 * clears the stage away, gives the scene back its camera and music, and passes on the result.
 */
#include "app/own_films.h"

#include "config/trade/ads.h"
#include "core/audio_manager.h"
#include "engine/motion/clip_player.h"
#include "engine/objects/space.h"
#include "ui/root_canvas.h"
#include "ui/scene/navigation.h"
#include "ui/sounds/scene_sounds.h"

namespace pelagor {

constexpr Vec3 farAbove{0, 300, 0};
constexpr float musicBegins = 1.5f;
constexpr float musicFrom = 22.5f;  // so that it ends with the film
constexpr float musicVolume = 0.6f;

UIWin_Film::UIWin_Film() {
    escapeHide_ = false;
    isSilent_ = true;
}

bool UIWin_Film::Play(const std::string& film) {
    stage_ = stage().instantiate("film_stage");
    stage().survive(stage_);
    stage_->position = farAbove;
    if (!stage().instantiate(film, stage_)) return false;

    hidden_ = mainCamera();
    hidden_->setOn(false);
    Vec2 screen = stage().input.screen;
    // The picture takes the screen's width at 16 to 9, but is no higher than the screen: 1600 by
    // 1200 gives min(1200, 900), so 1600 by 900.
    Vec2 size{screen.x, std::min(screen.y, screen.x * 9 / 16)};
    auto camera = getBelow<Camera>(stage_);
    camera->texture = rimg_Film->texture = std::make_shared<CameraPicture>(int(size.x), int(size.y));
    rimg_Film->object()->rect.sizeDelta = size / unitOf(screen);

    Show();
    start(run());
    return true;
}

// The game's own time stands meanwhile.
Routine UIWin_Film::run() {
    auto player = getBelow<ClipPlayer>(stage_);
    player->play("film");  // at once, or figures would be seen before their turn
    auto clip = player->state("film");
    auto audio = AudioManager::Instance();
    audio->PlayOneShot("film_begins");

    bool hasMusic = false;
    for (float time = 0; time < clip->length(); time += stage().unscaledFrameTime()) {
        clip->time = time;
        img_Time->fill = 1 - time / clip->length();
        if (time >= musicBegins && !hasMusic) {
            hasMusic = true;
            audio->PlayBGM("music_film", MusicTransition::Swift, musicVolume, {.Position = musicFrom});
        }
        co_await nextFrame();
    }

    audio->PlayOneShot("film_ends");
    // Set after the last frame, so a film that is broken off earlier still reports Skipped.
    result_ = ENUM_Ads_ShowResult::Finished;
    DestroyMe();
}

void UIWin_Film::Release() {
    IUserInterface_Window::Release();
    stage().destroy(stage_);
    hidden_->setOn(true);

    auto own = stage().allOfKind<BGM_Audio>();  // the scene's music begins anew
    for (auto& music : own) {
        music->setOn(false);
        music->setOn(true);
    }
    if (own.empty()) PlaySceneMusic(int(ENUM_UIScene::Home));  // scenes without any go on with the island's

    OnShowEnd(result_, "");
}

// Each station has a film of its own; players in the attic see them all in turn.
void OwnFilms::PlayAds(int code, OnStart start, OnShowEnd showEnd) {
    constexpr const char* films[] = {"film_metal", "film_rubble", "film_wires", "film_tops"};
    constexpr int first = int(ENUM_AdsTypeCode::MetalRecycling);
    // Codes from MetalRecycling on pick a film by their distance from it, so first + 2 gives
    // film_wires. Lower codes take next_ and move it on. The remainder by 4 below brings either
    // round again.
    std::size_t number = code < first ? next_++ : std::size_t(code - first);

    window_ = CreateNewScreen<UIWin_Film>(RootCanvas());
    bool plays = window_->Play(films[number % std::size(films)]);
    start(plays);
    if (plays) {
        window_->OnShowEnd = showEnd;
        return;
    }

    window_->DestroyMe();
    showEnd(ENUM_Ads_ShowResult::LoadFaild, "");
}

}  // namespace pelagor
