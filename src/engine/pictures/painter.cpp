#include "engine/pictures/painter.h"

#include <SDL2/SDL.h>

#include <cmath>
#include <map>
#include <optional>
#include <unordered_map>
#include <utility>

namespace pelagor {

static_assert(sizeof(Corner) == sizeof(SDL_Vertex) && offsetof(Corner, tint) == offsetof(SDL_Vertex, color) &&
              offsetof(Corner, on) == offsetof(SDL_Vertex, tex_coord));

class Texture {
public:
    Texture(SDL_Renderer* renderer, int width, int height, SDL_TextureAccess access = SDL_TEXTUREACCESS_STATIC)
        : width(width), height(height), sdl(SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, access, width, height)) {
        SDL_SetTextureScaleMode(sdl, SDL_ScaleModeLinear);
    }
    Texture(const Texture&) = delete;
    ~Texture() { SDL_DestroyTexture(sdl); }

    void set(const Pixels& pixels, int x = 0, int y = 0) {
        SDL_Rect part{x, y, pixels.width, pixels.height};
        if (pixels.width && pixels.height) SDL_UpdateTexture(sdl, &part, pixels.data.data(), pixels.width * 4);
    }

    int width, height;
    SDL_Texture* sdl;
    mutable long lastUse = 0;
};

namespace {

// The letters that were drawn lately stand on a few large sheets, in rows.
class Sheets {
public:
    struct Place { const Texture* sheet = nullptr; int x = 0, y = 0, width = 0, height = 0, left = 0, top = 0; };

    const Place& find(SDL_Renderer* renderer, const Letter& letter, float size, int shift, float outline) {
        Key key = Key(letter.glyph) | Key(letter.face) << 20 | Key(std::lround(size * 4)) << 28 | Key(shift) << 42 | Key(std::lround(outline * 4)) << 44;
        auto [at, isNew] = places_.try_emplace(key);
        if (isNew) at->second = draw(renderer, fonts().draw(letter, size, float(shift) / 4, outline));
        return at->second;
    }

    void forgetMost() {  // when there are too many; a letter in use is drawn again
        if (sheets_.size() > 4) sheets_.clear(), places_.clear();
    }

private:
    using Key = std::uint64_t;
    static constexpr int side = 1024;

    Place draw(SDL_Renderer* renderer, const LetterPicture& drawn) {
        Pixels pixels(drawn.width, drawn.height);
        for (std::size_t i = 0; i < pixels.data.size(); ++i) pixels.data[i] = std::uint32_t(drawn.cover[i]) << 24 | 0xFFFFFF;
        if (drawn.width > side || drawn.height > side) return {};
        if (x_ + drawn.width > side) x_ = 0, y_ += row_ + 1, row_ = 0;
        if (sheets_.empty() || y_ + drawn.height > side) {
            sheets_.push_back(std::make_unique<Texture>(renderer, side, side));
            sheets_.back()->set(Pixels(side, side));
            x_ = y_ = row_ = 0;
        }
        sheets_.back()->set(pixels, x_, y_);
        Place place{sheets_.back().get(), x_, y_, drawn.width, drawn.height, drawn.left, drawn.top};
        x_ += drawn.width + 1, row_ = std::max(row_, drawn.height);
        return place;
    }

    std::unordered_map<Key, Place> places_;
    std::vector<std::unique_ptr<Texture>> sheets_;
    int x_ = 0, y_ = 0, row_ = 0;
};

}  // namespace

struct Painter::Inside {
    SDL_Renderer* renderer;
    Shows shows;
    Vec2 size;
    std::unordered_map<int, float> sizes, lastSizes;
    Sheets sheets;
    std::map<std::string, Texture, std::less<>> kept;
    std::unique_ptr<Texture> changing;
    struct Tilt { Vec2 origin, right, up; };
    std::optional<Tilt> tilt;
    std::vector<SDL_Vertex> corners;
    long pictures = 0;

    void forgetUnused() {
        std::size_t bytes = 0;
        for (auto& [name, texture] : kept) bytes += std::size_t(texture.width) * std::size_t(texture.height) * 4;
        if (bytes > 96u << 20) std::erase_if(kept, [&](auto& entry) { return entry.second.lastUse < pictures - 60; });
    }
};

Painter::Painter(SDL_Renderer* renderer, Shows shows) : in_(std::make_unique<Inside>(Inside{renderer, shows})) {}
Painter::~Painter() = default;

void Painter::begin(Vec2 size) {
    in_->size = size;
    ++in_->pictures;
    in_->sheets.forgetMost();
    in_->forgetUnused();
    in_->lastSizes = std::exchange(in_->sizes, {});
    lift();
    clip({{}, size});
}

Vec2 Painter::size() const { return in_->size; }

void Painter::triangles(std::span<const Corner> corners, std::span<const int> order, const Texture* picture) {
    auto& turned = in_->corners;
    turned.resize(corners.size());
    std::memcpy(static_cast<void*>(turned.data()), corners.data(), corners.size_bytes());
    for (auto& corner : turned) {
        Vec2 at{corner.position.x, corner.position.y};
        if (auto& t = in_->tilt) at = t->origin + t->right * at.x + t->up * at.y;
        corner.position = {at.x, in_->size.y - at.y};
    }
    if (picture) SDL_SetTextureBlendMode(picture->sdl, SDL_BLENDMODE_BLEND), SDL_SetTextureColorMod(picture->sdl, 255, 255, 255), SDL_SetTextureAlphaMod(picture->sdl, 255);
    else SDL_SetRenderDrawBlendMode(in_->renderer, SDL_BLENDMODE_BLEND);
    SDL_RenderGeometry(in_->renderer, picture ? picture->sdl : nullptr, turned.data(), int(turned.size()), order.data(), int(order.size()));
}

void Painter::show(const Pixels& picture, const Box& to, const Tint& tint, Blend blend) {
    auto& texture = in_->changing;
    if (!texture || texture->width != picture.width || texture->height != picture.height)
        texture = std::make_unique<Texture>(in_->renderer, picture.width, picture.height, SDL_TEXTUREACCESS_STREAMING);
    texture->set(picture);
    copy(*texture, {{}, {float(picture.width), float(picture.height)}}, to, tint, blend);
}

void Painter::fill(const Box& box, Color color) {
    Tint t(color);
    if (in_->tilt) {
        Vec2 a = box.corner, b = a + box.size;
        const Corner corners[] = {{a, t, {}}, {{b.x, a.y}, t, {}}, {b, t, {}}, {{a.x, b.y}, t, {}}};
        const int order[] = {0, 1, 2, 0, 2, 3};
        return triangles(corners, order);
    }
    SDL_SetRenderDrawBlendMode(in_->renderer, t.a == 255 ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
    SDL_SetRenderDrawColor(in_->renderer, t.r, t.g, t.b, t.a);
    SDL_FRect rect{box.corner.x, in_->size.y - box.corner.y - box.size.y, box.size.x, box.size.y};
    SDL_RenderFillRectF(in_->renderer, &rect);
}

void Painter::clip(const Box& box) {
    int left = int(std::lround(box.corner.x)), bottom = int(std::lround(box.corner.y));
    int right = int(std::lround(box.corner.x + box.size.x)), top = int(std::lround(box.corner.y + box.size.y));
    SDL_Rect rect{left, int(in_->size.y) - top, std::max(right - left, 0), std::max(top - bottom, 0)};
    SDL_RenderSetClipRect(in_->renderer, &rect);
}

void Painter::copy(const Texture& texture, const Box& part, const Box& to, const Tint& tint, Blend blend) {
    texture.lastUse = in_->pictures;
    if (in_->tilt) {
        Vec2 a = to.corner, b = a + to.size, whole{float(texture.width), float(texture.height)};
        Vec2 p{part.corner.x / whole.x, part.corner.y / whole.y}, q{(part.corner.x + part.size.x) / whole.x, (part.corner.y + part.size.y) / whole.y};
        const Corner corners[] = {{a, tint, {p.x, q.y}}, {{b.x, a.y}, tint, q}, {b, tint, {q.x, p.y}}, {{a.x, b.y}, tint, p}};
        const int order[] = {0, 1, 2, 0, 2, 3};
        return triangles(corners, order, &texture);
    }
    SDL_SetTextureBlendMode(texture.sdl, blend == Blend::Replace ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
    SDL_SetTextureColorMod(texture.sdl, tint.r, tint.g, tint.b);
    SDL_SetTextureAlphaMod(texture.sdl, tint.a);
    SDL_Rect from{int(part.corner.x), int(part.corner.y), int(part.size.x), int(part.size.y)};
    SDL_FRect rect{to.corner.x, in_->size.y - to.corner.y - to.size.y, to.size.x, to.size.y};
    SDL_RenderCopyF(in_->renderer, texture.sdl, &from, &rect);
}

const Texture& Painter::kept(const std::string& name, const std::function<Pixels()>& make) {
    auto found = in_->kept.find(name);
    if (found == in_->kept.end()) {
        Pixels pixels = make();
        found = in_->kept.try_emplace(name, in_->renderer, pixels.width, pixels.height).first;
        found->second.set(pixels);
    }
    return found->second;
}

void Painter::letter(const Letter& letter, float size, Vec2 pen, const Tint& tint, float outline) {
    int quarter = 0;
    if (!in_->tilt) {  // sharp on its line, and a quarter of a pixel exact along it
        float x = std::floor(pen.x * 4 + 0.5f) / 4;
        quarter = int((x - std::floor(x)) * 4);
        pen = {std::floor(x), std::round(pen.y)};
    }
    auto& place = in_->sheets.find(in_->renderer, letter, size, quarter, outline);
    if (!place.sheet || !place.width) return;
    Vec2 extent{float(place.width), float(place.height)};
    copy(*place.sheet, {{float(place.x), float(place.y)}, extent}, {{pen.x + float(place.left), pen.y + float(place.top) - extent.y}, extent}, tint);
}

bool Painter::isCalm(int thing, float size) {
    if (in_->shows == Shows::Still) return true;
    in_->sizes[thing] = size;
    auto last = in_->lastSizes.find(thing);
    return last != in_->lastSizes.end() && last->second == size;
}

void Painter::tilt(Vec2 origin, Vec2 right, Vec2 up) { in_->tilt = {origin, right, up}; }
void Painter::lift() { in_->tilt.reset(); }

}  // namespace pelagor
