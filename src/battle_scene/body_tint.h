// The light that colours a role's body: that of a skill which holds it, and for a moment that of each blow.
#pragma once
#include "core/pool_element.h"

namespace pelagor {

class BodyTint {
public:
    explicit BodyTint(Ref<PoolElement> model) : model_(model) {}
    ~BodyTint() { shine({}); }  // the next role takes the model as it was

    void Set(Color color);
    void Flash(Color color, float strength, int milliseconds);
    void Update();              // once a picture

private:
    void shine(Color color);

    const Ref<PoolElement> model_;
    Color color_, flash_;
    float flashLength_ = 0, flashLeft_ = 0;
};

}  // namespace pelagor
