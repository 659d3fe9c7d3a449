#include "ui/world/growth_stages.h"

#include "engine/objects/object.h"

#include <algorithm>

namespace pelagor {

const Fields AnimatorPlay::fields{FIELDS(AnimatorPlay, animationClip, IntervalsTime, AllRiceAniSpeed)};
const Operations AnimatorPlay::operations{{"StartPlay", &AnimatorPlay::StartPlay}, {"Teststatus", &AnimatorPlay::Teststatus}};

void statusPlay::PlayStatus(int status) {
    int most = int(object()->children().size());
    bool isKnown = status >= 0 && status <= most;
    if (isKnown && status > 0) IsStatus = status;
    Show(isKnown ? status : std::min(IsStatus, most));
}

void statusPlay::Show(int count) {
    for (int i = 0; auto& thing : object()->children()) thing->setOn(i++ < count);
}

void AnimatorPlay::StartPlay() {
    stopRoutines();
    Model_->stop();
    Model_->play(animationClip);
    start(Play());
}

Routine AnimatorPlay::Play() {
    for (float interval : IntervalsTime) {
        co_await seconds(interval);
        part_->stop();  // its pause would come too late
        part_ = start(Part(AllRiceAniSpeed, 1));
    }
}

void AnimatorPlay::Teststatus(int status) {
    stopRoutines();
    Model_->setSpeed(1);
    Model_->stop();
    Model_->play(animationClip);
    part_ = start(Part(1, status + 1));
}

Routine AnimatorPlay::Part(float speed, int parts) {
    auto& name = animationClip.empty() ? Model_->first : animationClip;
    Model_->setSpeed(speed);
    co_await seconds(Model_->state(name)->length() / float(IntervalsTime.size()) * float(parts));
    Model_->setSpeed(0);
}

}  // namespace pelagor
