/*
 * Gives a canvas its order when the component starts, looked up by Type in a table, with 1000
 * where the table or the type is missing.
 */
#include "ui/canvas_order.h"

#include "engine/objects/stage.h"

#include <algorithm>

namespace pelagor {

const Fields SO_CanvasSort_RecordArchive::SortOrder::fields{FIELDS(SortOrder, Type, SortOrder_Layer)};
const Fields SO_CanvasSort_RecordArchive::fields{FIELDS(SO_CanvasSort_RecordArchive, Type)};

int CanvasSort_Features::CanvasSort_CreateLoad(std::string_view type) {
    auto archive = stage().assets.load<SO_CanvasSort_RecordArchive>("AllCanvasSort");
    if (!archive) return DefaultSort;
    // If a type is listed twice, the first entry counts.
    auto found = std::ranges::find(archive->Type, type, &SO_CanvasSort_RecordArchive::SortOrder::Type);
    return found == archive->Type.end() ? DefaultSort : found->SortOrder_Layer;
}

const Fields CanvasSortOrder::fields{FIELDS(CanvasSortOrder, Type)};

// An object without a canvas is passed over.
void CanvasSortOrder::started() { Tool_ScreenUI::Canvas_SortOrder(Type, object()->get<Canvas>()); }

}  // namespace pelagor
