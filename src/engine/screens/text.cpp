/*
 * Lays out a text, shrinks it to its room and finds where its characters stand. laidOut keeps one
 * layout in laid_ and replaces it when the text, its style or an unsuitable width asks for that;
 * measuring, fitting and finding links go through it. A new layout may end the one that an earlier
 * reference points to, so penAt and linkAt ask for the fit first and for the layout after it.
 */
#include "engine/objects/space.h"
#include "engine/screens/controls.h"
#include "engine/screens/text_layout.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace pelagor {

struct Text::Laid {
    std::string text;
    float size, width;  // the width is what its lines were broken for
    bool bold, wraps;
    TextLayout layout;
    std::map<int, Color> tints = {};
    Vec2 room = {-1, -1};  // what the last fit was for
    float fit = 1;
};

bool Text::isCurrent() const {
    return laid_ && laid_->text == written() && laid_->size == fontSize && laid_->bold == bold && laid_->wraps == wraps;
}

const TextLayout& Text::laidOut(float width) const {
    bool isSameText = isCurrent();
    if (isSameText && (laid_->width == width || laid_->layout.fits(width))) return laid_->layout;

    Laid laid{written(), fontSize, width, bold, wraps, layOut(written(), {fontSize, width, bold, wraps})};
    auto before = laid_;
    laid_ = std::make_shared<Laid>(std::move(laid));
    // Tints go by character index, so they outlive a new size or width, but not another text.
    if (before && before->text == written()) laid_->tints = std::move(before->tints);
    // The fit depends on text, style and room, not on this width, so trying other widths must not
    // lose it.
    if (isSameText) {
        laid_->room = before->room;
        laid_->fit = before->fit;
    }
    return laid_->layout;
}

float Text::fit(Vec2 room) const {
    if (isCurrent() && laid_->room == room) return laid_->fit;

    constexpr float smallest = 0.5f, step = 0.05f;
    float fit = 1;
    auto fits = [&] {
        // A smaller scale gives the lines more width: in a room 300 wide, a fit of 0.75 breaks
        // them at 400, which shrinks back to 300.
        Vec2 size = laidOut(room.x / fit).size * fit;
        return size.x <= room.x + 1 && size.y <= room.y * 1.1f + 1;
    };
    if (room.x > 0 && room.y > 0)
        while (fit > smallest && !fits()) fit -= step;

    // The loop doesn't run for an empty room and may end before it tries the last scale, yet laid_
    // has to exist before the fit is stored in it.
    laidOut(room.x / fit);
    laid_->room = room;
    laid_->fit = fit;
    return fit;
}

Color Text::tintOf(int i) const {
    if (!laid_) return color;

    auto chosen = laid_->tints.find(i);
    if (chosen != laid_->tints.end()) return chosen->second;

    auto& all = laid_->layout.characters;
    bool isThere = i >= 0 && i < int(all.size());
    return isThere ? all[size_t(i)].tint.value_or(color) : color;
}

void Text::tint(int i, Color color) {
    if (!laid_) laidOut(ownRect(*object()).size.x);
    laid_->tints[i] = color;
}

Vec2 Text::preferred(float maxWidth) const {
    Vec2 around{margins->left + margins->right, margins->top + margins->bottom};
    return laidOut(maxWidth - around.x).size + around;
}

Box Text::inside(const Box& own) const {
    Vec2 size = own.size - Vec2{margins->left + margins->right, margins->top + margins->bottom};

    // An unknown length is NaN, which never equals itself: the text would be laid out anew each time.
    auto known = [](float length) { return std::isnan(length) ? 0 : length; };
    return {own.corner + Vec2{margins->left, margins->bottom}, {known(size.x), known(size.y)}};
}

Vec2 Text::penAt(const TextCharacter& c, const Box& inside) const {
    float scale = fit(inside.size);
    auto& layout = laidOut(inside.size.x / scale);
    auto& line = layout.lines[size_t(c.line)];

    // Lines are aligned one by one, the height as a whole. At scale 1, a line of 200 in a room of
    // 300 starts at 0, 50 or 100 for an align of 0, 1 or 2.
    Vec2 free = inside.size - Vec2{line.width, layout.size.y} * scale;
    float x = inside.corner.x + free.x * float(*align) / 2 + c.x * scale;
    float top = inside.corner.y + inside.size.y - free.y * float(*verticalAlign) / 2;
    return {x, top - line.baseline * scale};
}

int Text::linkAt(Vec2 screenPixel) const {
    if (!object()) return -1;

    Box box = inside(ownRect(*object()));
    Vec2 point = toOwn(*object(), screenPixel).xy();
    float scale = fit(box.size);
    auto& layout = laidOut(box.size.x / scale);
    auto isMet = [&](const TextCharacter& c) {
        Vec2 low = penAt(c, box) - Vec2{0, c.size * scale * 0.3f};
        Vec2 size = Vec2{c.advance, c.size * Fonts::lineHeight} * scale;
        return Box{low, size}.has(point);
    };

    for (int i = 0; i < int(layout.links.size()); ++i) {
        auto& link = layout.links[size_t(i)];
        auto first = layout.characters.begin() + link.first;
        // Characters are tested singly, so a link broken over two lines answers in both, but not
        // in the blank space beside them.
        if (std::any_of(first, first + link.count, isMet)) return i;
    }
    return -1;
}

}  // namespace pelagor
