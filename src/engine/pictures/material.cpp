/*
 * Reads materials from JSON and works out how their colours look. Each entry becomes a number, a
 * colour or a text, which get() hands out only as the type it is held as; seen() then applies the
 * shader and the hue.
 */
#include "engine/pictures/material.h"

#include "base/json.h"

#include <cmath>
#include <filesystem>
#include <numbers>

namespace pelagor {

Color Material::seen(Color c) const {
    if (shader == "gray") c.r = c.g = c.b = 0.3f * c.r + 0.59f * c.g + 0.11f * c.b;
    float half = get<float>("_Hue") * std::numbers::pi_v<float> / 360;
    if (half == 0) return c;

    // A quaternion takes half the angle. The axis is the line of greys, so greys stay as they are.
    // At 120 degrees all four parts are 0.5, and red becomes green.
    float axis = std::sin(half) / std::sqrt(3.0f);  // from black to white
    Vec3 turned = Quat{axis, axis, axis, std::cos(half)} * Vec3(c.r, c.g, c.b);
    return {turned.x, turned.y, turned.z, c.a};
}

// The new value may have another type than the old one; get() with the old type then gives its
// fallback.
void Material::set(std::string_view name, Value value) {
    auto found = std::ranges::find(values_, name, &Values::value_type::first);
    if (found == values_.end()) values_.emplace_back(name, std::move(value));
    else found->second = std::move(value);
}

static Material::Value valueOf(const Json& json) {
    if (json.kind == Json::Kind::Number) return float(json.number());
    if (json.kind == Json::Kind::List) {
        // Missing parts are 0, alpha too: [1, 0.5] becomes {1, 0.5, 0, 0}. Parts after the fourth
        // are ignored.
        float parts[4] = {};
        for (size_t i = 0; i < std::min(std::size(parts), json.items.size()); ++i)
            parts[i] = float(json.items[i].number());
        return Color{parts[0], parts[1], parts[2], parts[3]};
    }

    Color color;
    if (Color::parse(color, json.text)) return color;
    return json.text;
}

std::shared_ptr<void> AssetKind<Material>::read(const std::string& bytes, const std::string& file) {
    auto material = std::make_shared<Material>();
    material->name = std::filesystem::path(file).stem();

    for (auto& value : Json::parse(bytes).items) {
        if (value.name == "shader") material->shader = value.text;
        else material->set(value.name, valueOf(value));
    }
    return material;
}

}  // namespace pelagor
