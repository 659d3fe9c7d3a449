// Where roles come out on the map: a gate for soldiers, a whirl for monsters.
// It moves as its asset tells, and is heard when it opens.
#pragma once
#include "engine/objects/component.h"

namespace pelagor {

class BattleDoor : public Component {
public:
    std::string Sound;
    static const Fields fields;
    void SetOpened(bool isOpen);

private:
    bool isOpen_ = false;
};

}  // namespace pelagor
