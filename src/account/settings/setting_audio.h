// The page of the settings with a switch and a slider for each volume.
#pragma once
#include "account/settings/audio_volume.h"
#include "ui/user_interface.h"

#include <map>

namespace pelagor {

using AudioEvent = Event<ENUM_AudioType, bool, float>;  // which one, whether it is on, how loud

class UI_Setting_AudioSlider : public IUserInterface {
public:
    AudioEvent OnAudioSetting;

    explicit UI_Setting_AudioSlider(ENUM_AudioType type = {}) : audioSettingType_(type) {}
    void Initial() override;
    void SetData(bool on, float volume);

private:
    void onChangeEvent() { OnAudioSetting(audioSettingType_, toggle->isSet(), slider->value()); }

    ENUM_AudioType audioSettingType_;
    Ref<Toggle> toggle = child("toggle");
    Ref<Slider> slider = child("slider");
};

class UIToolbar_Setting_Audio : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_Setting_Audio";
    AudioEvent OnAudioSetting;

    void Initial() override;
    void SetAudio(ENUM_AudioType type, bool on, float volume) { audioSliderDic_[type]->SetData(on, volume); }

private:
    std::map<ENUM_AudioType, Ref<UI_Setting_AudioSlider>> audioSliderDic_;
};

}  // namespace pelagor
