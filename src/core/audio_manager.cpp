/*
 * Manages the single audio manager, its recordings and the player's sound settings. Instance()
 * makes the manager when first asked, created() loads the settings before the music source uses
 * them, and lateUpdate() moves effects and music on each frame. Recordings from assets or the web
 * share one dictionary, keyed by path. Settings are written when a save method is called and when
 * the manager is destroyed.
 */
#include "core/audio_manager.h"

#include "base/log.h"
#include "core/settings.h"
#include "engine/objects/stage.h"
#include "engine/sound/audio_source.h"
#include "platform/http.h"

#include <algorithm>

namespace pelagor {

// ---- its life ----

static Ref<AudioManager> instance;

Ref<AudioManager> AudioManager::Instance() {
    if (instance) return instance;
    // While the program quits no new manager is made, so callers get an empty reference and have
    // to expect it.
    if (stage().quits()) {
        logWarning("AudioSystem.AudioManager' is already destroyed on application quit.");
        return {};
    }
    return stage().create("AudioManager")->add<AudioManager>();
}

void AudioManager::created() {
    // A second manager removes itself before it loads or changes anything; the first stays in
    // charge.
    if (instance) return stage().destroy(object());
    instance = this;
    stage().survive(object());

    loadPreferences();
    musicSource_ = object()->getOrAdd<AudioSource>();
    musicSource_->loop = true;
    // Comes last, when both the settings and the source are there.
    applyMusicLevel();
}

void AudioManager::destroyed() {
    // A surplus manager never loaded the settings, so it mustn't write its own over the stored
    // ones.
    if (instance == this) SaveAllPreferences();
}

void AudioManager::lateUpdate() {
    // Unscaled time, so sounds run out at their normal pace even when game time is slowed or
    // halted.
    float passed = stage().unscaledFrameTime();
    manageSoundEffects(passed);
    musicUpdate(passed);
}

// ---- recordings ----

std::shared_ptr<Sound> AudioClip::load(std::string_view name) { return AudioManager::Instance()->LoadClip(name); }

static void logMissing(std::string_view name) { logWarning(std::string(name) + " does not exist in the playlist."); }

std::shared_ptr<Sound> AudioManager::GetClipFromClipDictionary(std::string_view name) const {
    auto found = clipDictionary_.find(name);
    if (found != clipDictionary_.end()) return found->second;
    logMissing(name);
    return nullptr;
}

std::shared_ptr<Sound> AudioManager::LoadClip(std::string_view path, bool keep) {
    if (path.empty()) return nullptr;
    if (auto known = clipDictionary_.find(path); known != clipDictionary_.end()) return known->second;

    auto clip = stage().assets.load<Sound>(path);
    // A failure isn't remembered: the next call for this path tries to load it again.
    if (!clip) logMissing(path);
    else if (keep) AddToClipDictionary(path, clip);
    return clip;
}

void AudioManager::AddToClipDictionary(std::string_view name, std::shared_ptr<Sound> clip) {
    // Keeps a recording that is already there under this name; to replace it, remove it first.
    clipDictionary_.try_emplace(std::string(name), std::move(clip));
}

void AudioManager::RemoveFromClipDictionary(std::string_view name) {
    auto found = clipDictionary_.find(name);
    if (found == clipDictionary_.end()) return logError("ClipDictionary No ContainsKey :" + std::string(name));
    clipDictionary_.erase(found);
}

// Turns a failed request and unusable data into the same result, a log entry and null, so the
// caller has one case to handle.
static std::shared_ptr<Sound> soundIn(const HttpRequest& answer, const std::string& path) {
    try {
        if (answer.failed()) throw DataError(answer.error);
        return std::make_shared<Sound>(path, answer.body);
    } catch (const DataError& error) {
        logError("Error downloading audio clip at " + path + " : " + error.what());
        return nullptr;
    }
}

void AudioManager::LoadAudioClipFromUrl(const std::string& path, bool keep, Loaded callback) {
    if (!web_) web_ = webClient();
    auto arrived = [this, path, keep, callback](const HttpRequest& answer) {
        auto clip = soundIn(answer, path);
        if (clip && keep) AddToClipDictionary(path, clip);
        // Called after a failure too, with null. The callback gets the recording just loaded, even
        // if the dictionary kept an earlier one for this path.
        callback(clip);
    };

    // Finished downloads are cleared when the next one starts, so the list doesn't keep growing.
    std::erase_if(downloads_, [](auto& download) { return download->done; });
    downloads_.push_back(web_->get(path, bind(this, arrived)));
}

// ---- what the player has set ----

constexpr auto musicSwitch = "BGMMute", soundSwitch = "SFXMute";  // 1 for on
constexpr auto musicLevel = "BGMVol", soundLevel = "SFXVol";

void AudioManager::loadPreferences() {
    auto& settings = StoredSettings::Instance();
    musicOn_ = settings.GetInt(musicSwitch, 1) != 0;
    soundFxOn_ = settings.GetInt(soundSwitch, 1) != 0;
    // Stored values outside 0 to 1 are brought into that range; with nothing stored the level is
    // full.
    musicVolume_ = std::clamp(settings.GetFloat(musicLevel, 1), 0.0f, 1.0f);
    soundFxVolume_ = std::clamp(settings.GetFloat(soundLevel, 1), 0.0f, 1.0f);
}

void AudioManager::SaveBGMPreferences() {
    if (instance != this) return;  // a stand-in: the game has quit
    auto& settings = StoredSettings::Instance();
    settings.SetInt(musicSwitch, musicOn_);
    settings.SetFloat(musicLevel, musicVolume_);
    settings.Save();
}

void AudioManager::SaveSFXPreferences() {
    if (instance != this) return;
    auto& settings = StoredSettings::Instance();
    settings.SetInt(soundSwitch, soundFxOn_);
    settings.SetFloat(soundLevel, soundFxVolume_);
    settings.Save();
}

void AudioManager::SaveAllPreferences() {
    SaveSFXPreferences();
    SaveBGMPreferences();
}

void AudioManager::ClearAllPreferences() {
    auto& settings = StoredSettings::Instance();
    // Removes the stored values only. The manager's present ones stay in use, and a later save
    // stores them again.
    for (auto key : {musicLevel, soundLevel, musicSwitch, soundSwitch}) settings.DeleteKey(key);
    settings.Save();
}

// True switches the sound on, in spite of the name.
void AudioManager::ToggleMute(bool on) {
    ToggleBGMMute(on);
    ToggleSFXMute(on);
}

}  // namespace pelagor
