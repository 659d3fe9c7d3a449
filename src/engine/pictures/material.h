// The named values that say how a surface looks. Names that the picture doesn't know are ignored.
//
//     renderer->materials().front()->set("_EmissionColor", Color::named("#808080"));
#pragma once
#include "engine/objects/assets.h"
#include "engine/objects/geometry.h"

#include <algorithm>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace pelagor {

class Material {
public:
    using Value = std::variant<float, Color, std::string>;  // vectors are colours too; a text names a picture

    std::string name, shader;

    bool has(std::string_view value) const { return find(value) != values_.end(); }
    template <class T> T get(std::string_view value, T otherwise = {}) const {
        auto found = find(value);
        auto* held = found == values_.end() ? nullptr : std::get_if<T>(&found->second);
        return held ? *held : otherwise;
    }

    // A colour as this material shows it: the shader "gray" takes colours away, "_Hue" turns them, in degrees.
    Color seen(Color color) const;
    void set(std::string_view name, Value value);

private:
    using Values = std::vector<std::pair<std::string, Value>>;  // so few that to look at each is quickest
    Values::const_iterator find(std::string_view name) const {
        return std::ranges::find(values_, name, &Values::value_type::first);
    }
    Values values_;
};

// { "shader": "gray", "_Color": "#9aa5b5" }
template <> struct AssetKind<Material> {
    static constexpr std::string_view folders[] = {"materials"};
    static std::shared_ptr<void> read(const std::string& bytes, const std::string& file);
};

}  // namespace pelagor
