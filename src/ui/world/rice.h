// The crops of the terraces.
#pragma once
#include "base/fields.h"

namespace pelagor {

struct SO_RiceSetting {
    float AllRiceAniSpeed = 0;  // as they grow
    static const Fields fields;
};

// To which stage they have grown, in every field.
struct saveStatus { static inline int IsStatus = 0; };

}  // namespace pelagor
