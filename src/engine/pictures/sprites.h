// Sprites are drawn, not stored: content/sprites.json gives each name an icon of the icon font, a tint and a frame, or
// a figure (see figures.h). For the names of the icons:
//
//     ./play --icons
//
//     "12_btn_SellCommon": { "frame": "button" },
//     "*@icon": { "icon": "* package diamond flask", "tints": ["gold", "leaf"], "frame": "slot" }
//     "00_btn_Letter": { "as": "island mail" }
//
// A star stands for any letters. Names without one come first, then frames of the theme, then the first pattern that
// fits. Of several icons or tints a name always gets the same one; a star among the icons is what the pattern's star
// stood for, if there is such an icon: "sword@icon" shows a sword. In a figure's model and pose it stands for the same.
#pragma once
#include "base/fields.h"
#include "engine/objects/geometry.h"
#include "engine/pictures/figures.h"
#include "engine/pictures/font.h"
#include "engine/pictures/landscape.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace pelagor {

struct Sprite {
    std::string name, frame;
    Letter icon;
    Color tint;
    std::shared_ptr<const Figure> figure;
    float size = 1;      // of the icon or figure, as a part of the sprite's
    float spin = 0;      // turns in a second: something is going on
    int rays = 0;        // of light, from its middle
    Vec2 native{96, 96};  // its own size
    std::optional<Daytime> view;  // a painted landscape behind it all
    float blur = 0;      // of the landscape, in units of the reference screen
    unsigned seed = 0;
    bool known = false;  // in the catalogue
};

class SpriteCatalogue {
public:
    void load(const std::string& path);
    const Sprite& find(const std::string& name);

    struct Entry {
        std::string icon, frame, as;  // as: another entry's picture
        std::vector<Color> tints;
        std::optional<Figure> figure;
        float size = 0, spin = 0, blur = 0;  // size 0: as its frame suggests
        int rays = 0;
        Vec2 native{96, 96};
        std::optional<Daytime> view;
        static const Fields fields;
    };

private:
    void check(const std::string& where, const Entry& entry) const;
    const Entry* entry(const std::string& name, std::string& star) const;
    Sprite make(const std::string& name) const;

    std::map<std::string, Entry, std::less<>> exact_;
    std::vector<std::pair<std::string, Entry>> patterns_;
    std::unordered_map<std::string, Sprite> found_;
};

SpriteCatalogue& sprites();

}  // namespace pelagor
