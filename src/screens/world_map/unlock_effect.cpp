/*
 * Switches an island between three looks and animates the two steps from one to the next. Each
 * transition starts by setting the look it comes from and ends by setting the one it leads to, so
 * the frames between need not be exact. show() raises look_, and a running transition compares it
 * with its own copy after each wait; when they differ, another look has been set and the
 * transition returns.
 */
#include "screens/world_map/unlock_effect.h"

#include "core/messages.h"
#include "engine/objects/stage.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

constexpr float cloudSpace = 0.1f;  // seconds from one to the next
constexpr float cloudWay = 5;       // units

const Fields SpriteMaskAction::fields{FIELDS(SpriteMaskAction, CloudTime, PuddleTime, TreeTime)};

static std::vector<Ref<Object>> childrenOf(Object* parent) {
    std::vector<Ref<Object>> all;
    // An island without such a group gets an empty list, and the loops over it do nothing.
    if (parent)
        for (auto& child : parent->children()) all.push_back(child.get());
    return all;
}

// A size of zero or less becomes 0.001, so the scale never reaches zero.
static void setSize(Object& object, float size) { object.scale = Vec3(std::max(size, 0.001f)); }

void SpriteMaskAction::created() {
    // The first place is kept because part() reckons from it; going from the current position
    // would add up frame by frame.
    for (auto& cloud : childrenOf(findChild(obj_Lock, "Clouds"))) clouds_.push_back({cloud, cloud->position});
    puddles_ = childrenOf(findChild(object(), "Pollution"));
    trees_ = childrenOf(findChild(object(), "Cleared"));
}

void SpriteMaskAction::show(bool clouds, bool puddles) {
    ++look_;
    obj_Lock->setOn(clouds);
    spr_Lock->setOn(true);
    for (auto& cloud : clouds_) part(cloud, 0);

    for (auto& puddle : puddles_) {
        puddle->setOn(puddles);
        // A transition that was broken off may have left it shrunken.
        setSize(*puddle, 1);
    }
    for (auto& tree : trees_) {
        tree->setOn(!puddles);
        setSize(*tree, 1);
    }
}

// Moves a cloud to the side on which it lies, and makes it smaller on the way.
void SpriteMaskAction::part(const Cloud& cloud, float way) {
    float side = cloud.place.x < 0 ? -1 : 1;
    // At half its time a cloud has gone a quarter of the way, 1.25 of 5 units, and its size is
    // 0.75.
    float gone = ease(Easing::QuadIn, 0.0f, cloudWay, way);
    cloud.object->position = cloud.place + Vec3(side * gone, 0, 0);
    setSize(*cloud.object, ease(Easing::QuadIn, 1.0f, 0.0f, way));
}

Routine SpriteMaskAction::Play_DarkToPollution() {
    Initial_Dark();
    // Copied after Initial_Dark(), which raises look_ itself; an earlier copy would end the
    // transition at the first check.
    int look = look_;
    co_await seconds(0.5);
    if (look != look_) co_return;

    PlayRecordingNamed(Message::CloudSound);
    // Only spr_Lock goes now. obj_Lock stays on, as the clouds under it still have to move.
    spr_Lock->setOn(false);
    float whole = CloudTime + cloudSpace * float(clouds_.size());
    for (float time = 0; time < whole; time += stage().frameTime()) {
        for (size_t i = 0; i < clouds_.size(); ++i) {
            // Cloud 3 sets out after 0.3 seconds: at 0.5 it has used 0.2 of its 1.2 seconds, a
            // sixth.
            float since = time - cloudSpace * float(i);
            part(clouds_[i], since / CloudTime);
        }
        co_await nextFrame();
        if (look != look_) co_return;
    }

    Initial_Pollution();
}

Routine SpriteMaskAction::resize(const Ref<Object>& object, Easing curve, float from, float to, float time) {
    int look = look_;
    // The last frame falls just short of the final size; the caller hides the puddle, and the
    // closing look sets the trees to 1.
    for (float t = 0; t < time && look == look_; t += stage().frameTime()) {
        setSize(*object, ease(curve, from, to, t / time));
        co_await nextFrame();
    }
}

Routine SpriteMaskAction::Play_PollutionToPurification() {
    Initial_Pollution();
    int look = look_;
    for (size_t i = 0; i < puddles_.size(); ++i) {
        co_await resize(puddles_[i], Easing::BackIn, 1, 0, PuddleTime);
        if (look != look_) co_return;
        puddles_[i]->setOn(false);
        if (i == 0) PlayRecordingNamed(Message::ClearedTreeSound);

        // Puddles and trees pair up by their order. Trees beyond the last puddle appear with the
        // closing look.
        if (i >= trees_.size()) continue;
        trees_[i]->setOn(true);
        co_await resize(trees_[i], Easing::BackOut, 0, 1, TreeTime);
        if (look != look_) co_return;
    }

    Initial_Purification();
}

}  // namespace pelagor
