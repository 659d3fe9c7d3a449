// The effects of AudioManager.
#include "base/random.h"
#include "core/audio_manager.h"
#include "core/sound_mixing.h"
#include "engine/objects/stage.h"
#include "engine/sound/audio_source.h"

#include <algorithm>
#include <limits>

namespace pelagor {

std::string SoundEffect::Name() const { return Source->clip ? Source->clip->name : ""; }
float SoundEffect::Length() const { return Source->clip ? Source->clip->length : 0; }
float SoundEffect::PlaybackPosition() const { return Source->time(); }
// Such an effect may outlast its Time, so that its end isn't cut off: at pitch 0.94 a recording of
// 3 seconds needs about 3.2. A looping one never stops by itself, and one with a shorter Duration
// is meant to be cut.
bool SoundEffect::EndsByItself() const { return !Source->loop && Duration >= Length(); }

static float lengthOf(const AudioClip& clip) { return clip.Recording() ? clip.Recording()->length : 0; }
static float lengthOf(const AudioClip& clip, int repeat) {
    // A negative count repeats without end. Otherwise 3 times a recording of 2 seconds makes 6
    // seconds, after which manageSoundEffects() stops the loop.
    return repeat < 0 ? std::numeric_limits<float>::infinity() : lengthOf(clip) * float(repeat);
}

Ref<AudioSource> AudioManager::PlaySFX(const AudioClip& clip, float duration, const SoundOptions& how) {
    // Loops only if the recording is too short: 2 seconds loop to fill 5, while 8 seconds play
    // once and are cut at 5. The empty last field means no main volume of its own, which makes the
    // effect an internal one.
    return playAgain({clip.Recording(), duration, lengthOf(clip) < duration, {}}, how);
}
Ref<AudioSource> AudioManager::PlaySFX_Other(const AudioClip& clip, float duration, float mainVolume,
                                             const SoundOptions& how) {
    return playAgain({clip.Recording(), duration, lengthOf(clip) < duration, mainVolume}, how);
}
Ref<AudioSource> AudioManager::RepeatSFX(const AudioClip& clip, int repeat, const SoundOptions& how) {
    // Zero repeats would give a duration of 0, which playAgain() refuses; here it means to play
    // once.
    if (repeat == 0) return PlayOneShot(clip, how);
    return playAgain({clip.Recording(), lengthOf(clip, repeat), true, {}}, how);
}
Ref<AudioSource> AudioManager::RepeatSFX_Other(const AudioClip& clip, int repeat, float mainVolume,
                                               const SoundOptions& how) {
    if (repeat == 0) return PlayOneShot_Other(clip, mainVolume, how);
    return playAgain({clip.Recording(), lengthOf(clip, repeat), true, mainVolume}, how);
}
Ref<AudioSource> AudioManager::PlayOneShot(const AudioClip& clip, const SoundOptions& how) {
    // Goes straight to play(), so a running singleton isn't looked for and a second source may
    // start.
    return play({clip.Recording(), lengthOf(clip), false, {}}, how);
}
Ref<AudioSource> AudioManager::PlayOneShot_Other(const AudioClip& clip, float mainVolume, const SoundOptions& how) {
    return play({clip.Recording(), lengthOf(clip), false, mainVolume}, how);
}

// An effect that was played as a singleton isn't played again but prolonged, whatever this call says.
Ref<AudioSource> AudioManager::playAgain(const Plan& plan, const SoundOptions& how) {
    if (!plan.clip || plan.duration <= 0) return {};

    auto isSame = [&](auto& effect) { return effect->Singleton && effect->Name() == plan.clip->name; };
    auto same = std::ranges::find_if(soundFxPool_, isSame);
    // Prolonging sets Duration and Time to the same value, so for makeRoom() the effect has only
    // just begun.
    if (same == soundFxPool_.end()) return play(plan, how);

    (*same)->Duration = (*same)->Time = plan.duration;
    return (*same)->Source;
}

Ref<AudioSource> AudioManager::play(const Plan& plan, const SoundOptions& how) {
    // makeRoom() comes last because it may stop another effect, which mustn't happen for one that
    // can't be played anyway.
    if (!plan.clip || !running() || !makeRoom(plan.clip->name)) return {};

    // Each effect gets an object of its own below the manager's; StopOneShot() destroys it, and
    // the source goes with it.
    auto temp = stage().create("TempAudio", object());
    temp->position = how.Location;
    auto effect = temp->add<SoundEffect>();
    Ref<AudioSource> source = temp->add<AudioSource>();

    auto manners = MannersOf(plan.clip->name);
    float familyVolume = manners.Family ? manners.Family->Volume : 1;
    effect->Source = source;
    // Kept without the main volume, so that applySoundLevel() can work out the level anew. With
    // 0.8 asked for and a family at 0.5 it is 0.4; a main volume of 0.5 then makes 0.2.
    effect->OriginalVolume = how.Volume.value_or(soundFxVolume_) * familyVolume;
    effect->Duration = effect->Time = plan.duration;
    effect->Callback = how.Callback;
    effect->Singleton = how.Singleton;
    effect->PGSoundType = plan.mainVolume ? ENUM_PGSoundType::Other : ENUM_PGSoundType::Internal;

    source->clip = plan.clip;
    source->loop = plan.loops;
    source->pitch = how.Pitch * (manners.Varies ? chance().between(0.94f, 1.06f) : 1);
    source->volume = effect->OriginalVolume * plan.mainVolume.value_or(soundFxVolume_);
    source->mute = !plan.mainVolume && !soundFxOn_;  // others have a switch of their own

    // Added at the end, which keeps the pool ordered by age; makeRoom() relies on that to find the
    // oldest.
    soundFxPool_.push_back(effect);
    source->play();
    return source;
}

// Says whether the effect may start, and may stop a relative to allow it. Names without a family
// are never limited.
bool AudioManager::makeRoom(std::string_view name) {
    auto* family = MannersOf(name).Family;
    if (!family) return true;

    std::vector<Ref<SoundEffect>> relatives;  // the oldest first
    for (auto& effect : soundFxPool_) {
        if (MannersOf(effect->Name()).Family != family) continue;
        float sinceItBegan = effect->Duration - effect->Time;
        // Keeps the same sound from piling up: with a Duration of 3 and 2.9 left it began 0.1
        // seconds ago, too soon if Apart is 0.2. Relatives with other names don't count for this.
        if (effect->Name() == name && sinceItBegan < family->Apart) return false;
        relatives.push_back(effect);
    }

    // Stopped after the loop, since StopOneShot() erases from the pool that the loop walks
    // through. One is enough, as play() adds one at a time.
    if (relatives.size() >= family->AtOnce) StopOneShot(relatives.front()->Source);
    return true;
}

void AudioManager::StopOneShot(const AudioSource* source) {
    auto found = std::ranges::find_if(soundFxPool_, [source](auto& effect) { return effect->Source == source; });
    if (!source || found == soundFxPool_.end()) return;

    // Held by a reference of its own, because erasing makes `found` invalid. The callback isn't
    // called from here.
    auto effect = *found;
    soundFxPool_.erase(found);
    stage().destroy(effect->object());
}

// Ends one effect a frame at most, the latest first. Its callback may play and stop others, so it is called last.
void AudioManager::manageSoundEffects(float passed) {
    for (auto i = soundFxPool_.size(); i-- > 0;) {
        auto effect = soundFxPool_[i];
        bool plays = effect->Source->isPlaying();
        effect->Time -= passed;
        // Goes on while the source plays and either time is left or the recording may run to its
        // own end.
        if (plays && (effect->Time > 0 || effect->EndsByItself())) continue;

        // Copied first: the effect that holds it is destroyed in the next step.
        auto callback = effect->Callback;
        StopOneShot(effect->Source);
        return callback();
    }
}

// ---- all at once ----

template <class F> void AudioManager::eachInternal(F use) {
    // Passes over effects with a main volume of their own, so pausing, muting and the volume
    // setting leave those alone.
    for (auto& effect : soundFxPool_)
        if (effect->PGSoundType == ENUM_PGSoundType::Internal) use(*effect);
}

void AudioManager::PauseAllSFX() {
    eachInternal([](auto& effect) { effect.Source->pause(); });
}
void AudioManager::ResumeAllSFX() {
    eachInternal([](auto& effect) { effect.Source->resume(); });
}

void AudioManager::ToggleSFXMute(bool on) {
    soundFxOn_ = on;
    applySoundLevel();
}

void AudioManager::SetSFXVolume(float volume) {
    soundFxVolume_ = std::clamp(volume, 0.0f, 1.0f);
    applySoundLevel();
}

void AudioManager::applySoundLevel() {
    eachInternal([this](auto& effect) {
        // The same sum as in play(); the two must agree, or running effects would differ from new
        // ones after a change of volume.
        effect.Source->volume = effect.OriginalVolume * soundFxVolume_;
        effect.Source->mute = !soundFxOn_;
    });
}

}  // namespace pelagor
