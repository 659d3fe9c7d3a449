/*
 * Plays one clip at a time on the object's parts. play() looks the clip up, shows its first pose
 * and makes its opening calls; animate() then adds up the time over all runs, poses the parts and
 * reports the end.
 */
#include "engine/motion/armature.h"

#include "base/text.h"
#include "engine/objects/stage.h"
#include "engine/pictures/sprites.h"
#include "engine/screens/controls.h"

namespace pelagor {

const Fields Armature::fields{
    {"clips", &Armature::clips}, {"clip", &Armature::first}, {"playsAtStart", &Armature::playsAtStart}};
const Fields ArmatureTable::fields{FIELDS(ArmatureTable, clips)};

static const Clip* find(const std::vector<Clip>& clips, std::string_view name) {
    for (auto& clip : clips)
        if (starOf(name, clip.name)) return &clip;
    return nullptr;
}

// A name without a clip gets an empty one: maybe it is only a sprite.
std::shared_ptr<Clip> Armature::clipCalled(const std::string& name) const {
    auto table = stage().assets.load<ArmatureTable>("Armatures");
    auto* known = find(clips, name);
    if (!known && table) known = find(table->clips, name);

    // A copy, as it takes the name asked for in place of a pattern with a star, and that name also
    // finds the sprite.
    auto clip = std::make_shared<Clip>(known ? *known : Clip());
    clip->name = name;
    return clip;
}

void Armature::play(std::string_view name, int times) {
    auto played = clipCalled(name.empty() ? first : std::string(name));
    clip_ = played;
    times_ = times < 0 ? played->count : times;
    time_ = 0;
    since_ = stage().steps();
    playing_ = true;

    auto image = object()->get<Image>();
    if (image && sprites().find(played->name).known) image->sprite = played->name;
    pose(0);
    played->callFirst();
}

void Armature::pose(float phase) {
    if (!puppet_) puppet_ = std::make_unique<Puppet>(*object());
    puppet_->pose(*clip_, phase);
    puppet_->show();
}

void Armature::animate() {
    if (!playing_ || since_ == stage().steps()) return;

    auto clip = clip_;  // one of its calls may play another one
    float before = time_;
    float end = clip->length * float(times_);
    time_ += stage().frameTime();
    bool isOver = times_ > 0 && time_ >= end;
    if (isOver) time_ = end;

    // The last pose is asked for directly, as phase() would wrap it: two runs of 1.2 seconds end
    // at 2.4, which is 0 again.
    pose(isOver ? clip->length : clip->phase(time_, Wrap::Loop));
    clip->call(before, time_, Wrap::Loop);
    // Each play() makes a new Clip, so even the same name played again differs here and is not
    // ended by the old one.
    if (!isOver || clip != clip_) return;

    playing_ = false;
    OnComplete();
}

}  // namespace pelagor
