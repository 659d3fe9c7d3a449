// The line around figures.
#pragma once
#include "engine/objects/geometry.h"

#include <optional>

namespace pelagor {

struct OutLineBool {
    static void ShowMessage(bool line, std::optional<float> lineWidth = {}, std::optional<Color> lineColor = {});
};

}  // namespace pelagor
