// What is heard of buttons, toggles and windows.
// Shared parts bring their sounds along, so a screen only names its parts:
//
//     btn_Close and btn_Return go back, every other button clicks, a locked one grumbles;
//     toggles of a group are tabs, others switch on and off; windows open and close
//
// Where a file wants another one, it says so:
//
//     "with": { "Button_Audio": { "UIAudioEffect": 5, "AudioCode": 9909000132 } }
#pragma once
#include "engine/objects/component.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace pelagor {

enum class Message : int;

class Control;

// Designated: whatever its AudioCode names.
enum class ENUM_UIAudio_Effect { Default, None, SouleStone_Base_3D, SouleStone_Add, Home, Designated };

struct ENUM_UIAudio_Effect_Extention {
    static std::string GetString(ENUM_UIAudio_Effect audio);  // the sound's name; empty for silence
};

// Controls are silent as long as there is one of these:
// while a scene loads, or code sets toggles, nobody has pressed anything.
class SilentControls {
public:
    SilentControls() { ++present_; }
    SilentControls(const SilentControls&) = delete;
    ~SilentControls() { --present_; }
    static bool Any() { return present_ > 0; }

private:
    static inline int present_ = 0;
};

void PlaySound(ENUM_UIAudio_Effect audio);
void PlayRecordingNamed(Message message);    // its text is the name of a recording
void PlayInterface(std::string_view sound);  // of a shared part: only while controls may be heard

// Says what is heard of its object. Where one stands, the object makes no sound by itself.
class UIAudio : public Component {
public:
    ENUM_UIAudio_Effect UIAudioEffect = ENUM_UIAudio_Effect::Default;
    std::int64_t AudioCode = 0;  // a message
    void Play();
};

class Button_Audio : public UIAudio {
public:
    static const Fields fields;
    void PlaySound();

private:
    void enabled() override;
    void disabled() override;
};

class Toggle_Audio : public UIAudio {
public:
    bool IsFalseCanPlay = false;  // also when it is turned off
    static const Fields fields;
    void PlaySound(bool isOn);

private:
    void enabled() override;
    void disabled() override;
};

class Object_Audio : public UIAudio {
public:
    enum class ENUM_PlayOccasion { Never, Created, Started, Enabled } PlayOccasion = ENUM_PlayOccasion::Enabled;
    static const Fields fields;

private:
    void playAt(ENUM_PlayOccasion occasion) { if (PlayOccasion == occasion) Play(); }
    void created() override { playAt(ENUM_PlayOccasion::Created); }
    void started() override { playAt(ENUM_PlayOccasion::Started); }
    void enabled() override { playAt(ENUM_PlayOccasion::Enabled); }
};

void RegisterSounds();

}  // namespace pelagor
