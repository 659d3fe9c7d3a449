/*
 * Plays what belongs to a scene along three separate paths that end in AudioManager. Music picks a
 * playlist by scene and hands over a callback that starts the next piece at the end of the last.
 * Surrounding sounds alternate between a random wait and a sound, again by a callback, while the
 * component is enabled. Scheduled sounds run once through a list, with a routine for each entry.
 */
#include "ui/sounds/scene_sounds.h"

#include "base/random.h"
#include "config/all_tables.h"
#include "config/scene_music.h"
#include "core/audio_manager.h"
#include "core/game_message.h"
#include "data/data_center.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/sound/audio_source.h"
#include "ui/scene/navigation.h"

#include <algorithm>

namespace pelagor {

const Fields BGM_Audio::fields{FIELDS(BGM_Audio, Scene, SubGroup, ClipName, MaxValue)};
const Fields StructTime::fields{FIELDS(StructTime, MinTime, MaxTime)};
const Fields DataUI_SurroundingAudio::fields{
    FIELDS(DataUI_SurroundingAudio, TableCode, AudioCode, Volume, StartWaitTime, SpaceWaitTime)};
const Fields ScriptTable_SurroundingAudio::fields{FIELDS(ScriptTable_SurroundingAudio, Datas)};
const Fields Surrounding_Audio::fields{FIELDS(Surrounding_Audio, TableCode)};
const Fields AudioScheduleSt::fields{FIELDS(AudioScheduleSt, WaitForSecounds, AudioClipPath, Duration, volume)};
const Fields ScriptTable_Audio::fields{FIELDS(ScriptTable_Audio, list)};
const Fields AudioSchedule::fields{FIELDS(AudioSchedule, ActiveState, AssetPath)};

// ---- music ----

static void fadeTo(const Data_Music& music, const MusicOptions& how = {}) {
    if (music.FileName.empty()) return;
    // MaxVolume is in percent, so 80 is handed on as 0.8.
    AudioManager::Instance()->PlayBGM(music.FileName, MusicTransition::LinearFade, float(music.MaxVolume) / 100, how);
}

static void takeTurns(const std::shared_ptr<const ScenePlaylist>& playlist, const Data_Music& first, float fade,
                      std::optional<float> from = {}) {
    // Captures copies, so the playlist lives as long as the callback does.
    auto next = [=] {
        // In a fight the same piece begins again: a tower may fall in the silence between two.
        if (playlist->SceneCode == int(ENUM_UIScene::Battle)) return;
        // The new piece brings its own callback, which keeps the turns going; from isn't passed on
        // and counts for the first piece only.
        if (auto music = playlist->Draw(first.FileName)) takeTurns(playlist, *music, MusicEndSeconds);
    };
    fadeTo(first, {.Duration = fade, .Position = from, .AtEnd = always(next)});
}

bool PlaySceneMusic(int scene, int subGroup, std::optional<float> from) {
    auto playlist = Data().Tables.BasicSceneMusic.GetPlaylist(scene, subGroup);
    // An empty list stops here, since the result of Draw is used unchecked below.
    if (!playlist || playlist->Music.empty()) return false;

    auto playing = AudioManager::Instance()->CurrentMusicClip();
    auto own = std::ranges::find(playlist->Music, playing ? playing->name : "", &Data_Music::FileName);
    bool goesOn = own != playlist->Music.end();
    float fade = from ? 0.1f : 1;  // seconds
    // A piece of this playlist that already plays is kept as the first, so its successor is drawn
    // from here as well.
    takeTurns(playlist, goesOn ? *own : *playlist->Draw(), fade, from);
    return true;
}

void BGM_Audio::enabled() {
    if (ClipName.empty()) PlaySceneMusic(Scene, SubGroup);
    else fadeTo({ClipName, MaxValue});
}

// ---- sounds that are heard now and then ----

static float volumeOf(MainVolume volume) { return volume ? volume() : 1; }
static float oneOf(const StructTime& time) { return chance().between(time.MinTime, time.MaxTime); }

const DataUI_SurroundingAudio* ScriptTable_SurroundingAudio::GetData(int tableCode) const {
    auto found = std::ranges::find(Datas, tableCode, &DataUI_SurroundingAudio::TableCode);
    return found == Datas.end() ? nullptr : &*found;
}

void Surrounding_Audio::created() {
    table_ = stage().assets.load<ScriptTable_SurroundingAudio>("ScriptTable_SurroundingAudio");
    // data_ points into the table, so table_ has to be held as long.
    if (table_) data_ = table_->GetData(TableCode);
}

void Surrounding_Audio::enabled() { if (data_) start(ie_Play(oneOf(data_->StartWaitTime))); }

void Surrounding_Audio::disabled() {
    stopRoutines();
    // Stopping the routines ends only a wait; a sound already begun is stopped by its source.
    if (tempAudioSource_) AudioManager::Instance()->StopOneShot(tempAudioSource_);
}

Routine Surrounding_Audio::ie_Play(float waitTime) {
    co_await seconds(waitTime);
    auto name = PGGameMessage::GetMessage(data_->AudioCode);
    SoundOptions how{.Volume = data_->Volume, .Callback = bind(this, &Surrounding_Audio::play_NextLoop)};
    tempAudioSource_ = AudioManager::Instance()->PlayOneShot_Other(name, volumeOf(FunMainVolume), how);
}

// With SpaceWaitTime 10 to 20 the next sound comes that many seconds after the callback, not after
// the last start.
void Surrounding_Audio::play_NextLoop() { start(ie_Play(oneOf(data_->SpaceWaitTime))); }

// ---- sounds that follow a schedule ----

void AudioSchedule::playAt(ENUM_AudioActiveState state) {
    if (ActiveState != state || AssetPath.empty()) return;
    if (auto table = stage().assets.load<ScriptTable_Audio>(AssetPath)) Play(table->list);
}

void AudioSchedule::Play(const std::vector<AudioScheduleSt>& list) {
    // The waits run side by side from now: entries with 1 and 3 seconds are heard at 1 and 3, not
    // at 1 and 4.
    for (auto& sound : list) start(ie_Play(sound));
}

// Takes a copy, because the routine waits on after playAt has let go of the table.
Routine AudioSchedule::ie_Play(AudioScheduleSt sound) {
    co_await seconds(sound.WaitForSecounds);

    SoundOptions how{.Volume = sound.volume, .Location = worldPosition(*object())};
    float mainVolume = volumeOf(FunMainVolume);
    auto manager = AudioManager::Instance();
    if (sound.Duration != 0) manager->PlaySFX_Other(sound.AudioClipPath, sound.Duration, mainVolume, how);
    else manager->PlayOneShot_Other(sound.AudioClipPath, mainVolume, how);
}

}  // namespace pelagor
