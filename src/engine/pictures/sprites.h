// Sprites are drawn, not stored: content/sprites.json gives each name an icon of the icon font, a tint and a frame.
// For the names of the icons:   build/dev/pelagor --icons
//
//     "12_btn_SellCommon": { "frame": "button" },
//     "*@icon": { "icon": "* package diamond flask", "tints": ["gold", "leaf"], "frame": "slot" }
//
// A star stands for any letters. Names without one come first, then frames of the theme, then the first pattern that fits.
// Of several icons or tints a name always gets the same one; a star among the icons is what the pattern's star stood for,
// if there is such an icon: "sword@icon" shows a sword.
#pragma once
#include "base/fields.h"
#include "engine/objects/geometry.h"
#include "engine/pictures/font.h"
#include "engine/pictures/landscape.h"

#include <map>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace pelagor {

struct Sprite {
    std::string frame;
    Letter icon;
    Color tint;
    float size = 1;      // of the icon, of the shorter side
    float spin = 0;      // turns in a second: something is going on
    Vec2 native{96, 96}; // its own size
    std::optional<Daytime> view;  // a painted landscape behind it all
    unsigned seed = 0;
    bool known = false;  // in the catalogue
};

class SpriteCatalogue {
public:
    void load(const std::string& path);
    const Sprite& find(const std::string& name);

    struct Entry {
        std::string icon, frame;
        std::vector<Color> tints;
        float size = 0, spin = 0;  // size 0: as its frame suggests
        Vec2 native{96, 96};
        std::optional<Daytime> view;
        static const Fields fields;
    };

private:
    void check(const std::string& where, const Entry& entry) const;
    Sprite make(const std::string& name) const;
    std::map<std::string, Entry, std::less<>> exact_;
    std::vector<std::pair<std::string, Entry>> patterns_;
    std::unordered_map<std::string, Sprite> found_;
};

SpriteCatalogue& sprites();

}  // namespace pelagor
