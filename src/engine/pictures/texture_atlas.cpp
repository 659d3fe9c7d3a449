#include "engine/pictures/texture_atlas.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace pelagor {

constexpr int side = 2048;             // of a texture that many share
constexpr size_t room = 96u << 20;     // in bytes, for all of them

// When they take too much, one goes with each picture: the one that was not used for longest, or else the oldest. What is
// still wanted from it is drawn again.
void TextureAtlas::nextPicture() {
    ++pictures_;
    size_t bytes = 0;
    for (auto& texture : textures_) bytes += size_t(texture->width) * size_t(texture->height) * 4;
    if (bytes <= room) return;
    auto last = std::ranges::min_element(textures_, {}, [](auto& texture) { return texture->lastUse; });
    auto isThere = [&](const TextureRegion& picture) { return picture.texture == *last; };
    std::erase_if(kept_, [&](auto& entry) { return isThere(entry.second); });
    std::erase_if(signs_, [&](auto& entry) { return isThere(entry.second.picture); });
    if (open_ == *last) {
        open_.reset();
        rows_.clear();
    }
    textures_.erase(last);
}

const TextureRegion* TextureAtlas::find(const std::string& name) const {
    auto found = kept_.find(name);
    return found == kept_.end() ? nullptr : &found->second;
}

const TextureAtlas::Sign& TextureAtlas::sign(const Letter& letter, float size, int quarter, float outline) {
    Key key = Key(letter.glyph) | Key(letter.face) << 20 | Key(std::lround(size * 4)) << 28 | Key(quarter) << 42 | Key(std::lround(outline * 4)) << 44;
    auto [at, isNew] = signs_.try_emplace(key);
    if (!isNew) return at->second;
    auto drawn = fonts().draw(letter, size, float(quarter) / 4, outline);
    Pixels pixels(drawn.width, drawn.height);
    std::ranges::transform(drawn.cover, pixels.data.begin(), [](std::uint8_t cover) { return std::uint32_t(cover) << 24 | 0xFFFFFF; });
    return at->second = {add(pixels), drawn.left, drawn.top};
}

// With a clear line all around it: nothing shines in from what is beside it, or was there before.
static Pixels apart(const Pixels& pixels) {
    Pixels all(pixels.width + 2, pixels.height + 2);
    for (int y = 0; y < pixels.height; ++y) std::copy_n(&pixels.data[size_t(y * pixels.width)], pixels.width, &all.at(1, y + 1));
    return all;
}

TextureRegion TextureAtlas::add(const Pixels& pixels) {
    int width = pixels.width, height = pixels.height;
    if (width <= 0 || height <= 0) return {};
    auto on = [&](const std::shared_ptr<Texture>& texture, int x, int y) {
        Vec2 step{1 / float(texture->width), 1 / float(texture->height)};
        return TextureRegion{texture, width, height, Vec2{float(x), float(y)} * step, step};
    };
    if (width > side / 2 || height > side / 2) {
        textures_.emplace_back(std::make_shared<Texture>(width, height))->set(pixels);
        return on(textures_.back(), 0, 0);
    }

    auto fits = [&](const Row& row) { return row.height >= height && row.height <= height * 5 / 4 + 4 && row.end + width + 2 <= side; };
    auto row = std::ranges::find_if(rows_, fits);
    if (row == rows_.end()) {
        int top = rows_.empty() ? 0 : rows_.back().top + rows_.back().height + 1;  // neighbours share their clear line
        if (!open_ || top + height + 2 > side) {
            open_ = textures_.emplace_back(std::make_shared<Texture>(side, side));
            rows_.clear();
            top = 0;
        }
        row = rows_.insert(rows_.end(), {top, std::min(height * 9 / 8 + 2, side - top - 2), 0});
    }
    int left = std::exchange(row->end, row->end + width + 1);
    open_->set(apart(pixels), left, row->top);
    return on(open_, left + 1, row->top + 1);
}

}  // namespace pelagor
