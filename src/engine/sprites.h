// Sprites are drawn, not stored: content/sprites.json gives each name an icon of the icon font, a tint and a frame.
//
//     "12_btn_SellCommon": { "frame": "button" },
//     "*@uiIcon": { "icon": "package diamond flask", "tints": ["gold", "leaf"], "frame": "slot" }
//
// A star stands for any letters; names without one come first, then the first that fits. Of several icons or tints a
// name always gets the same one.
#pragma once
#include "base/fields.h"
#include "engine/font.h"
#include "engine/geometry.h"

#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace pelagor {

struct Sprite {
    std::string frame;
    Letter icon;
    Color tint;
    float size = 1;      // of the icon, of the shorter side
    bool known = false;  // in the catalogue
};

class SpriteCatalogue {
public:
    void load(const std::string& path);
    const Sprite& find(const std::string& name);

    struct Entry {
        std::string icon, frame;
        std::vector<Color> tints;
        float size = 0;  // 0: as its frame suggests
        static const Fields fields;
    };

private:
    Sprite make(const std::string& name) const;
    std::map<std::string, Entry, std::less<>> exact_;
    std::vector<std::pair<std::string, Entry>> patterns_;
    std::unordered_map<std::string, Sprite> found_;
};

SpriteCatalogue& sprites();

}  // namespace pelagor
