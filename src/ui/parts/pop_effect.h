// Spare: a picture that is seen only while its animation plays.
#pragma once
#include "engine/objects/component.h"

namespace pelagor {

class uiAni_PopEffect : public Component {
public:
    void created() override;
    void DoAction();
};

}  // namespace pelagor
