// Sparks where the screen is tapped, in every scene. The canvas holds an effect, and that one the particles.
#pragma once
#include "engine/pictures/veils.h"

namespace pelagor {

class TapParticle : public Component {
public:
    static constexpr auto Asset = "TapParticle";
    void created() override;
    void update() override;

private:
    Ref<Object> effect_;
    Ref<ParticleSystem> particles_;
};

}  // namespace pelagor
