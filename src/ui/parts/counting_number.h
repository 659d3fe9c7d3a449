// A number on the screen that counts to its new value, and looks different while it does. When its subject
// changes, the new number shows at once.
//
//     txt_Count->SetNumber_Animation(Data().PlayerWood(), int(ENUM_UIResourcesType::Wood));
#pragma once
#include "engine/motion/easing.h"
#include "engine/screens/controls.h"

#include <optional>

namespace pelagor {

class MonoUI_TxtNumber : public Component {
public:
    using Subject = std::int64_t;  // a code, an id, a page: whatever the number is of

    struct Txt_AnimationState {    // compared with the text at rest
        Color FontColor;           // times the text's own
        Vec2 AnchoredPosition;     // how far away it stands
        float Scale = 1;
        static const Fields fields;
    };
    Txt_AnimationState BigState, SmallState;  // half-way up, half-way down
    float AnimationTime = 0.5f;
    Easing AnimationEasing = Easing::Linear;
    static const Fields fields;

    void SetNumber(int value, Subject subject);
    void SetNumber(int value) { SetNumber(value, subject_); }
    void SetNumber_Animation(int value, Subject subject);
    void SetNumber_Animation(int value) { SetNumber_Animation(value, subject_); }

protected:
    virtual void SetTextShow(int number);
    Ref<Text> uiText_ = object()->get<Text>();

private:
    void disabled() override { if (ownColor_) SetNumber(end_); }  // the right number is there when it is seen again
    Routine count(int from);
    void look(const Txt_AnimationState& peak, float t);
    void rest();

    Subject subject_ = 0;
    int end_ = 0;
    std::optional<Color> ownColor_;  // while it counts
};

// The amount of a resource: shortened if the player likes that, and with the most that there may be of it.
class MonoUI_TxtNumber_NowMax : public MonoUI_TxtNumber {
public:
    int MaxNumber = 0;
    bool Use_NowMax = false;  // "now/max"
    bool ShowKMB = true;

protected:
    void SetTextShow(int number) override;

private:
    void created() override;
    int shown_ = 0;
};

}  // namespace pelagor
