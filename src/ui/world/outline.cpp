/*
 * Writes the outline switch into the shared quality settings; width and colour change only when
 * given, so earlier values stay.
 */
#include "ui/world/outline.h"

#include "engine/pictures/quality.h"

namespace pelagor {

void OutLineBool::ShowMessage(bool line, std::optional<float> lineWidth, std::optional<Color> lineColor) {
    quality.features["Outline"] = line;
    if (lineWidth) quality.outlineWidth = *lineWidth;
    if (lineColor) quality.outlineColor = lineColor;
}

}  // namespace pelagor
