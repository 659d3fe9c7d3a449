// The moment in which a tower falls, and with it the fight: time slows down, the camera glides there,
// and the winners run to the wreck and cheer. Who gives up sees none of this.
#pragma once
#include "engine/objects/stage.h"

#include <limits>

namespace pelagor {

class BattleGameInfo;

class LastBlow : public Component {
public:
    void Show(const BattleGameInfo& info, bool isVictory);
    bool IsOver() const { return past() >= 2.3; }  // then the result may come

private:
    void update() override;
    double past() const { return stage().realTime() - begun_; }

    double begun_ = std::numeric_limits<double>::lowest();
    bool isSlow_ = false;
};

}  // namespace pelagor
