// The look of everything: tints, text sizes and fonts, from content/theme.json.
#pragma once
#include "engine/geometry.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace pelagor {

class Theme {
public:
    void load(const std::string& path);
    std::optional<Color> tint(std::string_view name) const;  // none for a name that the theme doesn't have
    float size(std::string_view name) const;                 // "small", "normal", "large", in units of the reference screen

private:
    std::map<std::string, Color, std::less<>> tints_;
    std::map<std::string, float, std::less<>> sizes_;
};

Theme& theme();

}  // namespace pelagor
