// The game's music and sounds. All code plays them through here, by the names of recordings:
//
//     AudioManager::Instance()->PlayOneShot("coins");
//     AudioManager::Instance()->PlayBGM("music_home", MusicTransition::LinearFade, 0.8f);
//
// The levels are the player's; what a caller gives comes on top. Everything runs in real time, also when a battle is
// fast.
#pragma once
#include "engine/objects/component.h"
#include "engine/objects/geometry.h"
#include "engine/sound/sound.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

class AudioSource;
class HttpClient;
struct HttpRequest;

enum class MusicTransition {
    Swift,       // it cuts
    LinearFade,  // one after the other
    CrossFade    // both at once
};
enum class ENUM_PGSoundType {
    Internal,  // follows the player's level for sounds
    Other      // its caller gives the level
};

struct BackgroundMusic {
    std::shared_ptr<Sound> CurrentClip, NextClip;  // the second one while a transition runs
    std::optional<float> NextPosition;             // where NextClip begins, in seconds; none once a fade got there
    MusicTransition Transition = MusicTransition::Swift;
    float TransitionDuration = 0;
};

// One effect that plays. Its object goes when it is over.
class SoundEffect : public Component {
public:
    Ref<AudioSource> Source;
    float OriginalVolume = 1;
    float Duration = 0, Time = 0;  // seconds in all, and those that are left; infinite for endless repeats
    Delegate<void()> Callback;     // when it is over, but not when it was stopped
    bool Singleton = false;
    ENUM_PGSoundType PGSoundType = ENUM_PGSoundType::Internal;

    std::string Name() const;
    float Length() const;
    float PlaybackPosition() const;
    float NormalisedTime() const { return Time / Duration; }
    bool EndsByItself() const;     // when its source has played it, which takes longer at a low pitch
};

// A recording, or the name of one.
class AudioClip {
public:
    AudioClip(std::nullptr_t) {}
    AudioClip(std::shared_ptr<Sound> sound) : sound_(std::move(sound)) {}
    template <class Name> requires std::convertible_to<Name, std::string_view>
    AudioClip(const Name& name) : sound_(load(name)) {}
    const std::shared_ptr<Sound>& Recording() const { return sound_; }

private:
    static std::shared_ptr<Sound> load(std::string_view name);
    std::shared_ptr<Sound> sound_;
};

struct MusicOptions {
    float Duration = 1;                  // of a transition, in seconds: a linear fade takes it twice
    std::optional<float> Volume = {};    // becomes the player's level
    float Pitch = 1;
    std::optional<float> Position = {};  // the second to play from, also when the piece plays already
    Delegate<void()> AtEnd = {};         // called once, MusicEndSeconds before the piece would begin anew
};
constexpr float MusicEndSeconds = 1.5f;  // time enough to fade to another one

struct SoundOptions {
    std::optional<float> Volume = {};  // by default the player's level once more: at 0.5 a sound is a quarter as loud
    Vec3 Location = {};
    float Pitch = 1;
    bool Singleton = false;  // playing it again only prolongs it
    Delegate<void()> Callback = {};
};

// All switches are true when there is sound, also the stored ones and those that Toggle…Mute() takes. Only
// IsMasterMute() is true for silence.
class AudioManager : public Component {
public:
    static Ref<AudioManager> Instance();  // made when it is first asked for; none once the game quits

    // Music. A piece begins anew at its end. Asking for the piece that plays already lets it go on.
    void PlayBGM(const AudioClip& clip, MusicTransition transition = MusicTransition::Swift, float audiovolume = 1,
                 const MusicOptions& how = {});
    void StopBGM();
    void PauseBGM();
    void ResumeBGM();
    const std::shared_ptr<Sound>& CurrentMusicClip() const { return backgroundMusic_.CurrentClip; }
    void StepBackFor(Ref<Living> speaker) { speaker_ = speaker; }  // half as loud, until the speaker is gone

    bool IsMusicPlaying() const;
    bool IsMusicOn() const { return musicOn_; }
    float MusicVolume() const { return musicVolume_; }
    void ToggleBGMMute(bool on);
    void SetBGMVolume(float volume);

    // Effects: for so many seconds, so many times (for ever below 0), or once. None when there is nothing to play, or
    // when it is kept quiet: see sound_mixing.h.
    Ref<AudioSource> PlaySFX(const AudioClip& clip, float duration, const SoundOptions& how = {});
    Ref<AudioSource> RepeatSFX(const AudioClip& clip, int repeat, const SoundOptions& how = {});
    Ref<AudioSource> PlayOneShot(const AudioClip& clip, const SoundOptions& how = {});

    Ref<AudioSource> PlaySFX_Other(const AudioClip& clip, float duration, float mainVolume,
                                   const SoundOptions& how = {});
    Ref<AudioSource> RepeatSFX_Other(const AudioClip& clip, int repeat, float mainVolume, const SoundOptions& how = {});
    Ref<AudioSource> PlayOneShot_Other(const AudioClip& clip, float mainVolume, const SoundOptions& how = {});
    void StopOneShot(const AudioSource* source);

    // These concern only effects that follow the player's level. A paused effect counts as over.
    void PauseAllSFX();
    void ResumeAllSFX();

    bool IsSoundOn() const { return soundFxOn_; }
    float SoundVolume() const { return soundFxVolume_; }
    void ToggleSFXMute(bool on);
    void SetSFXVolume(float volume);
    const std::vector<Ref<SoundEffect>>& SoundFxPool() const { return soundFxPool_; }

    bool IsMasterMute() const { return !musicOn_ && !soundFxOn_; }
    void ToggleMute(bool on);

    // Recordings that were played stay at hand.
    std::shared_ptr<Sound> LoadClip(std::string_view path, bool keep = true);
    void AddToClipDictionary(std::string_view name, std::shared_ptr<Sound> clip);
    void RemoveFromClipDictionary(std::string_view name);
    std::shared_ptr<Sound> GetClipFromClipDictionary(std::string_view name) const;
    void EmptyPlaylist() { clipDictionary_.clear(); }
    using Loaded = Delegate<void(std::shared_ptr<Sound>)>;  // none: it failed
    void LoadAudioClipFromUrl(const std::string& path, bool keep, Loaded callback);

    void SaveBGMPreferences();
    void SaveSFXPreferences();
    void SaveAllPreferences();            // also done by itself at the end
    void ClearAllPreferences();

private:
    void created() override;
    void lateUpdate() override;
    void destroyed() override;
    void loadPreferences();

    void playBackgroundMusic(std::shared_ptr<Sound> clip, float position, float pitch);
    void beginCrossFade(float pitch);
    void endCrossFade();
    void musicUpdate(float passed);
    void linearFadeStep(float change);
    void crossFadeStep(float change);
    void stepBack(float passed);
    void applyMusicLevel();

    struct Plan {                         // of an effect that is about to play
        std::shared_ptr<Sound> clip;
        float duration;
        bool loops;
        std::optional<float> mainVolume;  // of Other ones
    };
    Ref<AudioSource> play(const Plan& plan, const SoundOptions& how);
    Ref<AudioSource> playAgain(const Plan& plan, const SoundOptions& how);
    bool makeRoom(std::string_view name);
    void manageSoundEffects(float passed);
    void applySoundLevel();
    template <class F> void eachInternal(F use);

    bool musicOn_ = true, soundFxOn_ = true;
    float musicVolume_ = 1, soundFxVolume_ = 1;
    float bgmAudiovolume_ = 1;            // of the present piece
    float fade_ = 1;                      // how much of its volume a transition has left
    float retreat_ = 1;                   // how much of its volume is left while a sound leads, or somebody speaks
    Ref<Living> speaker_;
    BackgroundMusic backgroundMusic_;
    Delegate<void()> atMusicEnd_;
    Ref<AudioSource> musicSource_, crossfadeSource_;
    std::vector<Ref<SoundEffect>> soundFxPool_;
    std::map<std::string, std::shared_ptr<Sound>, std::less<>> clipDictionary_;
    std::shared_ptr<HttpClient> web_;
    std::vector<std::shared_ptr<const HttpRequest>> downloads_;
};

}  // namespace pelagor
