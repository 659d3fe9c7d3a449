/*
 * Shows growth in two ways. statusPlay switches on as many children as the stage says and
 * remembers the last one in a number shared by all its instances; AnimatorPlay runs a clip and
 * sets its speed to 0 after each part.
 */
#include "ui/world/growth_stages.h"

#include "engine/objects/object.h"

#include <algorithm>

namespace pelagor {

const Fields AnimatorPlay::fields{FIELDS(AnimatorPlay, animationClip, IntervalsTime, AllRiceAniSpeed)};
const Operations AnimatorPlay::operations{
    {"StartPlay", &AnimatorPlay::StartPlay}, {"Teststatus", &AnimatorPlay::Teststatus}};

void statusPlay::PlayStatus(int status) {
    int most = int(object()->children().size());
    // With 4 children 0 to 4 are known. Stage 0 hides them all but isn't remembered; 7 shows the
    // remembered stage, at most 4, as another object may have had more children.
    bool isKnown = status >= 0 && status <= most;
    if (isKnown && status > 0) IsStatus = status;
    show(isKnown ? status : std::min(IsStatus, most));
}

void statusPlay::show(int count) {
    for (int i = 0; auto& thing : object()->children()) thing->setOn(i++ < count);
}

void AnimatorPlay::StartPlay() {
    stopRoutines();
    model_->stop();
    model_->play(animationClip);
    start(play());
}

Routine AnimatorPlay::play() {
    for (float interval : IntervalsTime) {
        co_await seconds(interval);
        part_->stop();  // or its end would stop the clip in the middle of the next part
        part_ = start(part(AllRiceAniSpeed, 1));
    }
}

void AnimatorPlay::Teststatus(int status) {
    stopRoutines();
    model_->setSpeed(1);
    model_->stop();
    model_->play(animationClip);
    part_ = start(part(1, status + 1));
}

Routine AnimatorPlay::part(float speed, int parts) {
    auto& name = animationClip.empty() ? model_->first : animationClip;
    model_->setSpeed(speed);
    // A clip of 6 s with three intervals has parts of 2 s; Teststatus(1) runs two of them, 4 s,
    // and then holds the clip there.
    auto length = model_->state(name)->length() / float(IntervalsTime.size());
    co_await seconds(length * float(parts));
    model_->setSpeed(0);
}

}  // namespace pelagor
