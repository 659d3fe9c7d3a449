// Where something of a battle is seen. The battle moves in steps of its own;
// pictures show places between the last two, so that nothing stutters however often the screen is drawn.
#pragma once
#include "battle/context.h"
#include "engine/objects/component.h"
#include "engine/objects/geometry.h"

namespace pelagor {

class BattlePlace : public Component {
public:
    Delegate<void()> OnMoved;  // once a picture
    Vec3 Beside;               // is added to its place, so that those who stand together are seen side by side

    void Follow(const BattleClock& clock);  // of a battle that lasts as long as this is seen
    void Go(Vec3 position, Quat rotation);  // once in each step; the first time it is there at once
    void Stay() { isThere_ = false; }       // as it is seen now; the battle may end
    void animate() override;

private:
    const BattleClock* clock_ = nullptr;
    bool isThere_ = false;
    Vec3 before_, position_;
    Quat rotationBefore_, rotation_;
};

}  // namespace pelagor
