#include "engine/pictures/texture_atlas.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace pelagor {

constexpr int side = 2048;          // of a texture that many share
constexpr size_t room = 96u << 20;  // in bytes, for all of them

// When the textures take too much room, one goes with each new picture: the one that was unused for longest. What is
// still wanted from it is drawn again.
void TextureAtlas::nextPicture() {
    ++count_;
    size_t bytes = 0;
    for (auto& texture : textures_) bytes += texture->bytes();
    if (bytes <= room) return;

    auto last = std::ranges::min_element(textures_, {}, [](auto& texture) { return texture->lastUse; });
    auto isThere = [&](const TextureRegion& picture) { return picture.texture == *last; };
    std::erase_if(kept_, [&](auto& entry) { return isThere(entry.second); });
    std::erase_if(signs_, [&](auto& entry) { return isThere(entry.second.picture); });
    for (auto* open : {&pictures_, &letters_})
        if (open->texture == *last) *open = {};
    textures_.erase(last);
}

const TextureRegion* TextureAtlas::find(const std::string& name) const {
    auto found = kept_.find(name);
    return found == kept_.end() ? nullptr : &found->second;
}

const TextureRegion& TextureAtlas::keep(const std::string& name, const Pixels& pixels) {
    auto region = add(pixels, pictures_);
    auto& kept = kept_[name];
    kept = region;
    return kept;
}

const TextureAtlas::Sign& TextureAtlas::sign(const Letter& letter, float size, int quarter, float outline) {
    Key key = Key(letter.glyph) | Key(letter.face) << 20 | Key(std::lround(size * 4)) << 28 | Key(quarter) << 42
              | Key(std::lround(outline * 4)) << 44;
    auto [at, isNew] = signs_.try_emplace(key);
    if (!isNew) return at->second;

    auto drawn = fonts().draw(letter, size, float(quarter) / 4, outline);
    at->second = {add(drawn.cover, letters_), drawn.left, drawn.top};
    at->second.picture.corner.x += letterPlace;
    return at->second;
}

// The picture with a transparent line all around it, so that nothing bleeds in from its neighbours or from what was
// there before.
template <class Pixel> static Raster<Pixel> apart(const Raster<Pixel>& pixels) {
    Raster<Pixel> all(pixels.width + 2, pixels.height + 2);
    for (int y = 0; y < pixels.height; ++y)
        std::copy_n(&pixels.data[size_t(y * pixels.width)], pixels.width, &all.at(1, y + 1));
    return all;
}

// A row with room at its end that is hardly higher, or else a new row below the others, if need be on a new texture.
TextureAtlas::Row& TextureAtlas::rowFor(int width, int height, Texture::Holds holds, Open& open) {
    auto& [texture, rows] = open;
    auto fits = [&](const Row& row) {
        return row.height >= height && row.height <= height * 5 / 4 + 4 && row.end + width + 2 <= side;
    };
    auto found = std::ranges::find_if(rows, fits);
    if (found != rows.end()) return *found;

    int top = rows.empty() ? 0 : rows.back().top + rows.back().height + 1;  // neighbours share their clear line
    if (!texture || top + height + 2 > side) {
        texture = textures_.emplace_back(std::make_shared<Texture>(side, side, holds));
        rows.clear();
        top = 0;
    }
    rows.push_back({top, std::min(height * 9 / 8 + 2, side - top - 2), 0});
    return rows.back();
}

template <class Pixel> TextureRegion TextureAtlas::add(const Raster<Pixel>& pixels, Open& open) {
    constexpr auto holds = sizeof(Pixel) == 1 ? Texture::Holds::Cover : Texture::Holds::Colors;
    int width = pixels.width, height = pixels.height;
    if (width <= 0 || height <= 0) return {};

    auto on = [&](const std::shared_ptr<Texture>& texture, int x, int y) {
        Vec2 step{1 / float(texture->width), 1 / float(texture->height)};
        return TextureRegion{texture, width, height, Vec2{float(x), float(y)} * step, step};
    };
    if (width > side / 2 || height > side / 8) {  // a few tall ones would open wide rows, and leave them empty
        auto& own = textures_.emplace_back(std::make_shared<Texture>(width, height, holds));
        own->set(pixels, 0, 0);
        return on(own, 0, 0);
    }

    auto& row = rowFor(width, height, holds, open);
    int left = row.end;
    row.end += width + 1;
    open.texture->set(apart(pixels), left, row.top);
    return on(open.texture, left + 1, row.top + 1);
}

}  // namespace pelagor
