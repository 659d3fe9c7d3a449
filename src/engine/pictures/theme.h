// The look of everything: tints, inks, text sizes, frames and fonts, from content/theme.json. A state of a frame, such
// as "button:pressed", says only what it changes.
#pragma once
#include "engine/objects/geometry.h"
#include "engine/pictures/frames.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace pelagor {

class Theme {
public:
    void load(const std::string& content);  // the folder; its sprites and looks too
    std::optional<Color> tint(std::string_view name) const;  // none for a name that the theme doesn't have
    Color ink(Color letter) const;                           // what letters of this colour are drawn in
    std::optional<float> size(std::string_view name) const;  // "normal", "title", in units of the reference screen
    const FrameStyle* frame(std::string_view name) const;    // "button", or "button:pressed" for a state of it

private:
    std::map<std::string, Color, std::less<>> tints_, inks_;
    std::map<std::string, float, std::less<>> sizes_;
    std::map<std::string, FrameStyle, std::less<>> frames_;
};

Theme& theme();

}  // namespace pelagor
