// The music of AudioManager.
#include "base/log.h"
#include "core/audio_manager.h"
#include "core/sound_mixing.h"
#include "engine/sound/audio_source.h"

#include <algorithm>

namespace pelagor {

// Every piece starts through here, on either source. The pitch is held between -3 and 3, so a
// request for 5 plays at 3.
static void playOn(AudioSource& source, const std::shared_ptr<Sound>& clip, float position, float pitch) {
    source.clip = clip;
    source.setTime(position);
    source.pitch = std::clamp(pitch, -3.0f, 3.0f);
    source.play();
}

// Without a recording the music stops. Otherwise a cut starts the piece at once, while a fade only
// notes the piece in backgroundMusic_ and leaves the steps to musicUpdate().
void AudioManager::PlayBGM(const AudioClip& clip, MusicTransition transition, float audiovolume,
                           const MusicOptions& how) {
    auto& music = backgroundMusic_;
    if (!clip.Recording()) return StopBGM();
    atMusicEnd_ = how.AtEnd;
    // While a transition runs even the current piece doesn't count as going on, because the music
    // is already on its way to another.
    bool goesOn = clip.Recording() == music.CurrentClip && !music.NextClip;
    if (goesOn && !how.Position) return ResumeBGM();

    bgmAudiovolume_ = audiovolume;
    // The fade steps divide by the duration, so one of 0 or less has to cut. With no current piece
    // there is nothing to fade from.
    bool cuts = transition == MusicTransition::Swift || how.Duration <= 0 || !music.CurrentClip;
    if (cuts) {
        playBackgroundMusic(clip.Recording(), how.Position.value_or(0), how.Pitch);
        return SetBGMVolume(how.Volume.value_or(musicVolume_));
    }
    if (crossfadeSource_ && clip.Recording() == music.CurrentClip) return endCrossFade();  // it still plays

    music.NextClip = clip.Recording();
    music.NextPosition = how.Position;
    music.Transition = transition;
    music.TransitionDuration = how.Duration;
    if (transition == MusicTransition::CrossFade) beginCrossFade(how.Pitch);
}

// The recording is taken by value, because endCrossFade() empties NextClip, which crossFadeStep()
// passes in.
void AudioManager::playBackgroundMusic(std::shared_ptr<Sound> clip, float position, float pitch) {
    endCrossFade();
    backgroundMusic_.CurrentClip = clip;
    playOn(*musicSource_, clip, position, pitch);
}

// With CurrentClip empty, the next PlayBGM() cuts in, whatever transition it asks for.
void AudioManager::StopBGM() {
    musicSource_->stop();
    endCrossFade();
    backgroundMusic_.CurrentClip = nullptr;
    atMusicEnd_ = nullptr;
}

void AudioManager::PauseBGM() { musicSource_->pause(); }
void AudioManager::ResumeBGM() { musicSource_->resume(); }
bool AudioManager::IsMusicPlaying() const { return musicSource_->isPlaying(); }

void AudioManager::ToggleBGMMute(bool on) {
    musicOn_ = on;
    applyMusicLevel();
}

void AudioManager::SetBGMVolume(float volume) {
    musicVolume_ = std::clamp(volume, 0.0f, 1.0f);
    applyMusicLevel();
}

// During a cross fade both sources share one level. With 0.8 from the player, 0.5 from the piece
// and no retreat it is 0.4; at a fade_ of 0.75 the old piece gets 0.3 and the new one 0.1.
void AudioManager::applyMusicLevel() {
    float level = musicVolume_ * bgmAudiovolume_ * retreat_;
    musicSource_->volume = level * fade_;
    musicSource_->mute = !musicOn_;
    if (!crossfadeSource_) return;
    crossfadeSource_->volume = level * (1 - fade_);
    crossfadeSource_->mute = !musicOn_;
}

// ---- from one piece to the next ----

void AudioManager::musicUpdate(float passed) {
    if (backgroundMusic_.NextClip) {
        float change = passed / backgroundMusic_.TransitionDuration;
        if (crossfadeSource_) crossFadeStep(change);
        else linearFadeStep(change);
    } else if (musicSource_->isPlaying() && musicSource_->clip->length - musicSource_->time() < MusicEndSeconds) {
        // The callback is taken out before it runs, so it runs once, and a PlayBGM() inside it can
        // set the next one without losing it.
        std::exchange(atMusicEnd_, nullptr)();
    }

    stepBack(passed);
    applyMusicLevel();
}

// Lowers the music for a sound that leads, and while somebody speaks.
void AudioManager::stepBack(float passed) {
    constexpr float behindSounds = 0.3f, behindSpeech = 0.5f;
    constexpr float goesIn = 0.2f, returnsIn = 1;  // seconds

    auto leads = [](auto& effect) { return MannersOf(effect->Name()).Leads; };
    float share = 1;
    if (speaker_) share = behindSpeech;
    if (std::ranges::any_of(soundFxPool_, leads)) share = behindSounds;

    // The way from 1 down to 0.3 takes 0.2 seconds, and back a whole one. A frame of 0.02 seconds
    // lowers retreat_ by 0.07 or raises it by 0.014, and neither goes past share.
    float way = (1 - behindSounds) * passed;
    if (share < retreat_) retreat_ = std::max(share, retreat_ - way / goesIn);
    else retreat_ = std::min(share, retreat_ + way / returnsIn);
}

// Asking for another piece in the middle of a fade can turn the fade around, so that the volume never jumps.
void AudioManager::linearFadeStep(float change) {
    auto next = backgroundMusic_.NextClip;
    auto& position = backgroundMusic_.NextPosition;
    // The source still holds the old piece, or has yet to jump to a position. Asking for the old
    // piece again without a position makes this false, so the volume climbs back from where it is
    // and the piece isn't restarted.
    bool fadesOut = musicSource_->clip != next || position;
    fade_ = std::clamp(fade_ + (fadesOut ? -change : change), 0.0f, 1.0f);
    applyMusicLevel();

    if (fadesOut && fade_ == 0) {
        float from = position.value_or(0);
        // With the position gone and the new piece on the source, the next step counts as fading
        // in.
        position.reset();
        playOn(*musicSource_, next, from, 1);
    }
    if (!fadesOut && fade_ == 1) {
        backgroundMusic_.CurrentClip = next;
        backgroundMusic_.NextClip = nullptr;
    }
}

void AudioManager::beginCrossFade(float pitch) {
    if (crossfadeSource_)
        return logWarning("Trying to perform a transition on the background music while one is still active");

    backgroundMusic_.CurrentClip = musicSource_->clip;  // a linear fade may have changed it already
    crossfadeSource_ = object()->add<AudioSource>();
    crossfadeSource_->loop = true;

    // The level is set before the source plays, so the new piece starts at 1 - fade_: silent as a
    // rule, or at 0.4 of the level when a linear fade was left at 0.6.
    applyMusicLevel();
    playOn(*crossfadeSource_, backgroundMusic_.NextClip, backgroundMusic_.NextPosition.value_or(0), pitch);
}

void AudioManager::crossFadeStep(float change) {
    fade_ = std::max(0.0f, fade_ - change);
    // The main source takes over the new piece at the time and pitch that the second source has
    // reached, and the second one is removed. Between cross fades only musicSource_ plays.
    if (fade_ == 0) playBackgroundMusic(backgroundMusic_.NextClip, crossfadeSource_->time(), crossfadeSource_->pitch);
}

// Also ends a linear fade: nothing is awaited any more, and the piece on the main source gets its
// full share.
void AudioManager::endCrossFade() {
    backgroundMusic_.NextClip = nullptr;
    if (crossfadeSource_) crossfadeSource_->remove();
    fade_ = 1;
    applyMusicLevel();
}

}  // namespace pelagor
