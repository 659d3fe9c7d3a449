#include "engine/motion/armature.h"

#include "base/text.h"
#include "engine/objects/stage.h"
#include "engine/pictures/sprites.h"
#include "engine/screens/controls.h"

namespace pelagor {

const Fields Armature::fields{{"clips", &Armature::clips}, {"clip", &Armature::first}, {"playsAtStart", &Armature::playsAtStart}};
const Fields ArmatureTable::fields{FIELDS(ArmatureTable, clips)};

static const Clip* find(const std::vector<Clip>& clips, std::string_view name) {
    for (auto& clip : clips)
        if (starOf(name, clip.name)) return &clip;
    return nullptr;
}

void Armature::play(std::string_view name, int times) {
    std::string chosen(name.empty() ? std::string_view(first) : name);
    auto table = stage().assets.load<ArmatureTable>("Armatures");
    auto* clip = find(clips, chosen);
    if (!clip && table) clip = find(table->clips, chosen);
    auto played = std::make_shared<Clip>(clip ? *clip : Clip());
    played->name = chosen;
    clip_ = played;
    times_ = times < 0 ? clip_->count : times;
    time_ = 0;
    since_ = stage().steps();
    playing_ = true;
    if (auto image = object()->get<Image>(); image && sprites().find(chosen).known) image->sprite = chosen;
    if (!puppet_) puppet_ = std::make_unique<Puppet>(*object());
    puppet_->pose(*clip_, 0);
    puppet_->show();
    played->callFirst();
}

void Armature::animate() {
    if (!playing_ || since_ == stage().steps()) return;
    auto clip = clip_;  // one of its calls may play another one
    float before = time_, end = clip->length * float(times_);
    time_ += stage().frameTime();
    bool over = times_ > 0 && time_ >= end;
    if (over) time_ = end;
    puppet_->pose(*clip, over ? clip->length : clip->phase(time_, Wrap::Loop));
    puppet_->show();
    clip->call(before, time_, Wrap::Loop);
    if (!over || clip != clip_) return;
    playing_ = false;
    OnComplete();
}

}  // namespace pelagor
