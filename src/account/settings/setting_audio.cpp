/*
 * Builds a switch and a slider for each audio type and passes every change on with both values, so
 * the receiver gets the full setting each time. Saving is separate and happens here directly.
 */
#include "account/settings/setting_audio.h"

#include "engine/objects/pointer.h"

namespace pelagor {

void UI_Setting_AudioSlider::Initial() {
    on(toggle->OnChange, &UI_Setting_AudioSlider::onChangeEvent);
    on(slider->OnChange, &UI_Setting_AudioSlider::onChangeEvent);

    toggle->OnChange += [](bool) { AudioVolumeControll::Save(); };
    // Dragging reports its changes as they come, but they are saved only when the finger lifts.
    auto finger = slider->object()->add<EventTrigger>();
    (*finger)[PointerKind::Up] += [](PointerData&) { AudioVolumeControll::Save(); };
}

void UI_Setting_AudioSlider::SetData(bool on, float volume) {
    toggle->setSilently(on);
    slider->set(volume);
}

void UIToolbar_Setting_Audio::Initial() {
    // Indexed by the number of the type, so the order must follow ENUM_AudioType.
    constexpr const char* names[] = {"Main", "BGM", "Effect", "Surrounding", "Battle"};
    for (auto type : AllAudioTypes) {
        auto cell = ScreenOver<UI_Setting_AudioSlider>(FindOrAddUIObject(RootUI(), names[int(type)]), type);
        if (!cell) continue;

        cell->OnAudioSetting = bind(this, &UIToolbar_Setting_Audio::OnAudioSetting);
        audioSliderDic_[type] = cell;
    }
}

}  // namespace pelagor
