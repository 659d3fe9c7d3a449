// In which order canvases lie over each other, by what they are for. content/data/AllCanvasSort.json says so.
#pragma once
#include "engine/screens/controls.h"

#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

struct SO_CanvasSort_RecordArchive {
    struct SortOrder {
        std::string Type;
        int SortOrder_Layer = 0;
        static const Fields fields;
    };
    std::vector<SortOrder> Type;
    static const Fields fields;
};
struct CanvasSort_Features {
    static constexpr int DefaultSort = 1000;
    static int CanvasSort_CreateLoad(std::string_view type);
};
struct Tool_ScreenUI {
    static void Canvas_SortOrder(std::string_view type, Ref<Canvas> canvas) {
        if (canvas) canvas->order = CanvasSort_Features::CanvasSort_CreateLoad(type);
    }
};

// Gives its object's canvas the order that the game's table has for Type.
class CanvasSortOrder : public Component {
public:
    std::string Type;
    static const Fields fields;
    void started() override;
};

}  // namespace pelagor
