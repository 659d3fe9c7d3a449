/*
 * Shows a number at once, or counts to it in a routine that writes one value per frame and tints,
 * shifts and swells the text on the way. end_ is the number aimed at, and ownColor_ is set just
 * while the look is altered, so that rest can undo a count cut short. SetNumber is the way back to
 * calm: it stops the routine before it resets the look.
 */
#include "ui/parts/counting_number.h"

#include "base/numbers.h"
#include "core/number_format.h"
#include "engine/objects/stage.h"

namespace pelagor {

using State = MonoUI_TxtNumber::Txt_AnimationState;
const Fields State::fields{FIELDS(State, FontColor, AnchoredPosition, Scale)};
const Fields MonoUI_TxtNumber::fields{FIELDS(MonoUI_TxtNumber, BigState, SmallState, AnimationTime, AnimationEasing)};

void MonoUI_TxtNumber::SetNumber(int value, Subject subject) {
    stopRoutines();
    rest();
    subject_ = subject;
    end_ = value;
    SetTextShow(value);
}

void MonoUI_TxtNumber::SetNumber_Animation(int value, Subject subject) {
    if (subject != subject_) return SetNumber(value, subject);

    int from = end_;
    SetNumber(from);  // a count that still runs is cut short
    if (value == from) return;

    end_ = value;
    // A time of 0 never reaches the division in count, and a count that can't start is replaced by
    // the final number.
    if (AnimationTime <= 0 || !start(count(from))) SetNumber(value);
}

Routine MonoUI_TxtNumber::count(int from) {
    auto& peak = end_ > from ? BigState : SmallState;
    // Kept before look changes the colour, since rest needs it to get back.
    ownColor_ = uiText_->color;

    for (float t = 0; t < AnimationTime; t += stage().frameTime()) {
        float part = t / AnimationTime;
        look(peak, part);
        // Linear from 10 to 20, 0.25 s into 0.5 s: part is 0.5 and 15 is shown.
        double now = ease(AnimationEasing, double(from), double(end_), part);
        SetTextShow(saturate<int>(now));  // some curves swing beyond the end
        co_await nextFrame();
    }

    rest();
    SetTextShow(end_);
}

void MonoUI_TxtNumber::look(const State& peak, float t) {
    uiText_->color = *ownColor_ * easeBack(AnimationEasing, Color(), peak.FontColor, t);
    auto& rect = object()->rect;
    rect.shift = easeBack(AnimationEasing, Vec2(), peak.AnchoredPosition, t);
    rect.swell = easeBack(AnimationEasing, 1.0f, peak.Scale, t);
}

void MonoUI_TxtNumber::rest() {
    if (!ownColor_) return;
    look({}, 0);
    ownColor_.reset();
}

void MonoUI_TxtNumber::SetTextShow(int number) { uiText_->text = groupedText(number); }

void MonoUI_TxtNumber_NowMax::created() {
    auto refresh = [this] { SetTextShow(shown_); };
    on(MultinationalUnit::OnlimitedSwitch, refresh);
}

void MonoUI_TxtNumber_NowMax::SetTextShow(int number) {
    // Remembered so that the switch's handler can write the same number in the new format.
    shown_ = number;

    auto written = [this](int n) {
        int mostCharacters = ShowKMB ? 4 : 10;
        auto digits = MultinationalUnit::FormatNumberClass(n, mostCharacters);
        return MultinationalUnit::SetColor(digits, UnitData::Orange).Current;
    };
    uiText_->text = Use_NowMax ? written(number) + "/" + written(MaxNumber) : written(number);
}

}  // namespace pelagor
