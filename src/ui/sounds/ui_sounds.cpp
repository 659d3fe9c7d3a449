/*
 * Gives controls their sounds in two ways. playPress hangs on Control::onPress and picks a sound
 * from the kind, state and name of the control; a sound component beside the control plays the one
 * its file asks for, and playPress then keeps out. Presses ask SilentControls first on both ways,
 * while PlaySound and PlayRecordingNamed play regardless. RegisterSounds sets the hook, so until
 * it has run no press reaches playPress.
 */
#include "ui/sounds/ui_sounds.h"

#include "core/audio_manager.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "engine/objects/object_files.h"
#include "engine/screens/controls.h"
#include "ui/parts/presses.h"
#include "ui/sounds/scene_sounds.h"

#include <algorithm>

namespace pelagor {

std::string ENUM_UIAudio_Effect_Extention::GetString(ENUM_UIAudio_Effect audio) {
    constexpr Message codes[] = {
        Message::ClickSound, {}, Message::StoneTapSound, Message::StoneSetSound, Message::HomeTapSound, {}};
    auto number = std::size_t(audio);
    // A number past the table and an effect with an empty code both give an empty name.
    bool isHeard = number < std::size(codes) && codes[number] != Message();
    return isHeard ? PGGameMessage::GetMessage(codes[number]) : "";
}

void PlaySound(ENUM_UIAudio_Effect audio) {
    AudioManager::Instance()->PlayOneShot(ENUM_UIAudio_Effect_Extention::GetString(audio));
}

void PlayRecordingNamed(Message message) {
    AudioManager::Instance()->PlayOneShot(PGGameMessage::GetMessage(message));
}

// ---- sounds that come by themselves ----

static std::string_view soundOf(const Toggle& toggle) {
    // The state is the one before the press: a set toggle is about to go off, and a set tab stays
    // as it is.
    if (toggle.group) return toggle.isSet() ? "" : "tab";
    return toggle.isSet() ? "toggle_off" : "toggle_on";
}

static std::string soundOf(const Control& control) {
    // A control that is interactable but doesn't react stays silent; one that isn't interactable
    // answers with an error.
    if (!control.reacts()) return control.interactable ? "" : "error";
    if (auto* toggle = dynamic_cast<const Toggle*>(&control)) return std::string(soundOf(*toggle));

    constexpr std::string_view leadBack[] = {"btn_Close", "btn_Return", "btn_Back"};
    auto& name = control.object()->name();
    // Only the start counts, so btn_CloseAll goes back as well.
    bool goesBack = std::ranges::any_of(leadBack, [&](auto start) { return name.starts_with(start); });
    return goesBack ? "back" : ENUM_UIAudio_Effect_Extention::GetString(ENUM_UIAudio_Effect::Default);
}

static void playPress(const Control& control) {
    auto object = control.object();
    if (!object->get<UIAudio>() && !object->get<ButtonStayLongPress>()) PlayInterface(soundOf(control));
}

void PlayInterface(std::string_view sound) {
    if (!SilentControls::Any()) AudioManager::Instance()->PlayOneShot(sound);
}

// ---- sounds that files ask for ----

const Fields Button_Audio::fields{FIELDS(Button_Audio, UIAudioEffect, AudioCode)};
const Fields Toggle_Audio::fields{FIELDS(Toggle_Audio, UIAudioEffect, AudioCode, IsFalseCanPlay)};
const Fields Object_Audio::fields{FIELDS(Object_Audio, UIAudioEffect, AudioCode, PlayOccasion)};

void UIAudio::Play() {
    if (UIAudioEffect != ENUM_UIAudio_Effect::Designated) return PlaySound(UIAudioEffect);
    AudioManager::Instance()->PlayOneShot(PGGameMessage::GetMessage(AudioCode));
}

void Button_Audio::enabled() { on(object()->get<Button>()->OnClick, &Button_Audio::PlaySound); }
// Takes away what enabled added, or enabling again would play the sound twice.
void Button_Audio::disabled() { object()->get<Button>()->OnClick -= bind(this, &Button_Audio::PlaySound); }
void Button_Audio::PlaySound() { if (!SilentControls::Any()) Play(); }

void Toggle_Audio::enabled() { on(object()->get<Toggle>()->OnChange, &Toggle_Audio::PlaySound); }
void Toggle_Audio::disabled() { object()->get<Toggle>()->OnChange -= bind(this, &Toggle_Audio::PlaySound); }
// Turning off is silent unless IsFalseCanPlay is set.
void Toggle_Audio::PlaySound(bool isOn) { if (!SilentControls::Any() && (isOn || IsFalseCanPlay)) Play(); }

void RegisterSounds() {
    Control::onPress = playPress;
    REGISTER(Button_Audio, Toggle_Audio, Object_Audio, BGM_Audio, Surrounding_Audio, AudioSchedule);
}

}  // namespace pelagor
