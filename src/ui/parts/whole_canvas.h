// Spare: covers the outermost canvas, wherever its parent stands.
#pragma once
#include "engine/objects/component.h"

namespace pelagor {

class AlwaysCanvansCenter : public Component {
public:
    void started() override;
    void lateUpdate() override;
};

}  // namespace pelagor
