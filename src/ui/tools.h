// Small helpers that screens and scripted scenes call by these names.
#pragma once
#include "engine/objects/geometry.h"
#include "engine/screens/controls.h"

#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

// In which order canvases lie over each other, by what they are for. content/data/AllCanvasSort.json says so.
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
    static void Canvas_SortOrder(std::string_view type, Ref<Canvas> canvas) { if (canvas) canvas->order = CanvasSort_Features::CanvasSort_CreateLoad(type); }
};

// Things whose names have parts: "AdjustColor_0@Mask" is a Mask. Those of loaded assets count, too.
struct Tool_SceneObject {
    static Ref<Object> Find(std::string_view name);
    static std::vector<Ref<Object>> FindType(std::string_view type, std::size_t part, std::string_view delimiter);
};

struct Tool_String { static std::string RepeatedAdd(std::string_view text, int repeated, char separator); };  // one behind the last, too
struct Tool_Txt { static void TextMargins(Ref<Text> text, Margins range) { text->margins = range; } };

struct Tool_Texture {  // parts of a colour count from 0 to 255
    static Color Color32Alpha(Color target, int alpha) { return target.with(float(alpha) / 255); }
    static Color Color32Value(Color target, int value) { return (target * (float(value) / 255)).with(1); }
};

struct Tool_Screen { static Box ScreenCut(int proportionalCut); };

// The line around figures.
struct OutLineBool { static void showMessage(bool line, std::optional<float> lineWidth = {}, std::optional<Color> lineColor = {}); };

struct Tool_Transform { static void Shake(Ref<Object> thing, float decay, float intensity); };  // see ObjectShake

// What scripted scenes read from files or remember.
struct ScriptableDictionary {
    struct KeyValue {
        std::string Key, Data;
        static const Fields fields;
    };
    std::vector<KeyValue> Table;
    static const Fields fields;
};
struct SO_RiceSetting {
    float AllRiceAniSpeed = 0;  // of the crops, as they grow
    static const Fields fields;
};
struct saveStatus { static inline int IsStatus = 0; };  // to which stage they have grown, in every field

}  // namespace pelagor
