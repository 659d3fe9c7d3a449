/*
 * Carries out small jobs for screens and scenes: it looks up canvas orders and named objects,
 * repeats text, cuts the screen, and hands outline and shake settings to the engine. The helpers
 * keep no state of their own; what lasts is in quality or in an object's ObjectShake.
 */
#include "ui/tools.h"

#include "base/text.h"
#include "engine/objects/stage.h"
#include "engine/pictures/quality.h"
#include "ui/world/scene_widgets.h"

#include <algorithm>

namespace pelagor {

const Fields SO_CanvasSort_RecordArchive::SortOrder::fields{FIELDS(SortOrder, Type, SortOrder_Layer)};
const Fields SO_CanvasSort_RecordArchive::fields{FIELDS(SO_CanvasSort_RecordArchive, Type)};

// A missing archive and an unknown type both give DefaultSort. If a type is listed twice, the
// first entry counts.
int CanvasSort_Features::CanvasSort_CreateLoad(std::string_view type) {
    auto archive = stage().assets.load<SO_CanvasSort_RecordArchive>("AllCanvasSort");
    if (!archive) return DefaultSort;
    auto found = std::ranges::find(archive->Type, type, &SO_CanvasSort_RecordArchive::SortOrder::Type);
    return found == archive->Type.end() ? DefaultSort : found->SortOrder_Layer;
}

std::vector<Ref<Object>> Tool_SceneObject::FindType(std::string_view type, std::size_t part, std::string_view delimiter) {
    auto all = stage().allKnown();
    std::erase_if(all, [&](auto& object) {
        auto parts = split(object->name(), delimiter);
        // Parts count from 0, so "AdjustColor_0@Mask" split at "@" has "Mask" as part 1. The size
        // is checked first, as a shorter name has no such part.
        return parts.size() <= part || parts[part] != type;
    });
    return all;
}

Ref<Object> Tool_SceneObject::Find(std::string_view name) {
    auto parts = split(name, "@");
    // A name without "@" is never found, even if an object is called so.
    if (parts.size() < 2) return {};
    for (auto& object : FindType(parts[1], 1, "@"))
        if (object->name() == name) return object;
    return {};
}

// "ab" twice with a comma gives "ab,ab,"; 0 or less gives an empty string.
std::string Tool_String::RepeatedAdd(std::string_view text, int repeated, char separator) {
    std::string all;
    for (; repeated > 0; --repeated) (all += text) += separator;
    return all;
}

Box Tool_Screen::ScreenCut(int proportionalCut) {
    Vec2 screen = stage().input.screen;
    // Divides whole numbers and drops the rest: 1920 by 1080 cut by 7 gives 274 by 154, with the
    // corner at 7, 7. The cut must not be 0.
    auto part = [=](float size) { return float(int(size) / proportionalCut); };
    float corner = float(proportionalCut);
    return {{corner, corner}, {part(screen.x), part(screen.y)}};
}

void OutLineBool::showMessage(bool line, std::optional<float> lineWidth, std::optional<Color> lineColor) {
    quality.features["Outline"] = line;
    // A width or colour that isn't given stays as it was set before.
    if (lineWidth) quality.outlineWidth = *lineWidth;
    if (lineColor) quality.outlineColor = lineColor;
}

void Tool_Transform::Shake(Ref<Object> thing, float decay, float intensity) {
    // An object keeps one ObjectShake, so a new shake overwrites the values of the last.
    auto shake = thing->getOrAdd<ObjectShake>();
    shake->shake_decay = decay;
    shake->shake_intensity = intensity;
    shake->Shake();
}

const Fields ScriptableDictionary::KeyValue::fields{FIELDS(KeyValue, Key, Data)};
const Fields ScriptableDictionary::fields{FIELDS(ScriptableDictionary, Table)};
const Fields SO_RiceSetting::fields{FIELDS(SO_RiceSetting, AllRiceAniSpeed)};

}  // namespace pelagor
