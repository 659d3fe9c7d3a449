// What was drawn lately, and is wanted again and again. Most of it stands together on a few large textures on the card,
// so that a whole screen takes few calls.
#pragma once
#include "engine/pictures/font.h"
#include "engine/pictures/gl.h"

#include <map>
#include <string>
#include <unordered_map>
#include <vector>

namespace pelagor {

inline constexpr float letterPlace = 2;  // added to a letter's place, by which the painter's program knows letters

class TextureRegion {  // a part of a texture, or all of it
public:
    Vec2 size() const { return {float(width), float(height)}; }
    Vec2 on(Vec2 pixel) const { return corner + pixel * step; }  // from its own upper left corner

    std::shared_ptr<const Texture> texture;
    int width = 0, height = 0;
    Vec2 corner, step;  // in parts of the texture
};

class TextureAtlas {
public:
    void nextPicture();
    long pictures() const { return count_; }
    const TextureRegion* find(const std::string& name) const;
    const TextureRegion& keep(const std::string& name, const Pixels& pixels);

    struct Sign { TextureRegion picture; int left = 0, top = 0; };  // a letter, and where it stands from the pen
    const Sign& sign(const Letter& letter, float size, int quarter, float outline);

private:
    using Key = std::uint64_t;
    struct Row { int top, height, end; };
    struct Open {  // has room left
        std::shared_ptr<Texture> texture;
        std::vector<Row> rows;
    };
    template <class Pixel> TextureRegion add(const Raster<Pixel>& pixels, Open& open);
    Row& rowFor(int width, int height, Texture::Holds holds, Open& open);

    std::vector<std::shared_ptr<Texture>> textures_;
    Open pictures_, letters_;
    std::map<std::string, TextureRegion, std::less<>> kept_;
    std::unordered_map<Key, Sign> signs_;
    long count_ = 0;  // of pictures
};

}  // namespace pelagor
