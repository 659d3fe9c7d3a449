// What a scene sounds like: its music, what is heard around it, and sounds on a schedule.
//
//     "Music": { "with": { "BGM_Audio": { "Scene": 0 } } }               by tables/SceneMusic.json
//     "Birds": { "with": { "Surrounding_Audio": { "TableCode": 1 } } }   by data/ScriptTable_SurroundingAudio.json
#pragma once
#include "engine/objects/assets.h"
#include "engine/objects/component.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace pelagor {

class AudioSource;

// Fades to one of the scene's pieces, and at its end to another one; in a fight the same one begins again. A piece of
// this scene that plays already goes on, or is played from the given second. False for a scene without music.
bool PlaySceneMusic(int scene, int subGroup = -1, std::optional<float> from = {});

class BGM_Audio : public Component {
public:
    int Scene = 0, SubGroup = -1;
    std::string ClipName;  // for scenes that open before there are tables
    int MaxValue = 100;    // how loud that one is, in percent
    static const Fields fields;

private:
    void enabled() override;
};

// ---- sounds that are heard now and then ----

struct StructTime {
    float MinTime = 0, MaxTime = 0;  // seconds
    static const Fields fields;
};

struct DataUI_SurroundingAudio {
    int TableCode = 0;
    std::int64_t AudioCode = 0;  // the message that names the sound
    float Volume = 1;
    StructTime StartWaitTime, SpaceWaitTime;
    static const Fields fields;
};

struct ScriptTable_SurroundingAudio {
    std::vector<DataUI_SurroundingAudio> Datas;
    const DataUI_SurroundingAudio* GetData(int tableCode) const;
    static const Fields fields;
};

using MainVolume = float (*)();  // of the player's settings; none: 1

class Surrounding_Audio : public Component {
public:
    static inline MainVolume FunMainVolume = nullptr;
    int TableCode = 0;
    static const Fields fields;

private:
    void created() override;
    void enabled() override;
    void disabled() override;
    Routine ie_Play(float waitTime);
    void play_NextLoop();

    Asset<ScriptTable_SurroundingAudio> table_;
    const DataUI_SurroundingAudio* data_ = nullptr;
    Ref<AudioSource> tempAudioSource_;
};

// ---- sounds that follow a schedule ----

struct AudioScheduleSt {
    float WaitForSecounds = 0;
    std::string AudioClipPath;
    float Duration = 0;  // 0 plays it once
    float volume = 1;
    static const Fields fields;
};

struct ScriptTable_Audio {
    std::vector<AudioScheduleSt> list;
    static const Fields fields;
};

class AudioSchedule : public Component {
public:
    static inline MainVolume FunMainVolume = nullptr;
    enum class ENUM_AudioActiveState { Never, Created, Enabled } ActiveState = ENUM_AudioActiveState::Created;
    std::string AssetPath;  // a ScriptTable_Audio
    static const Fields fields;

    void Play(const std::vector<AudioScheduleSt>& list);

private:
    void created() override { playAt(ENUM_AudioActiveState::Created); }
    void enabled() override { playAt(ENUM_AudioActiveState::Enabled); }
    void playAt(ENUM_AudioActiveState state);
    Routine ie_Play(AudioScheduleSt sound);
};

}  // namespace pelagor
