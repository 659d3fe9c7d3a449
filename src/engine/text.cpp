/*
 * Lays text out and answers questions about the result: how much room it wants, where a
 * character's pen stands, which tint it has and which link lies under a pixel. laidOut() is the
 * way to the layout for the others; it keeps the last one in laid_ and makes a new one when the
 * text, the font settings or the width no longer match. Tints set for single characters are stored
 * beside that layout and outlive a new one as long as the text stays the same.
 */
#include "engine/controls.h"
#include "engine/space.h"
#include "engine/text_layout.h"

namespace pelagor {

// A layout together with the settings it was made from, so that laidOut() can tell whether it
// still holds. The tints are keyed by character index and hold just the characters that tint() was
// called for.
struct Text::Laid {
    std::string text;
    float size;
    bool bold, wraps;
    TextLayout layout;
    std::map<int, Corners> tints;
};

// The reference points into laid_ and holds until a call replaces that layout, so take it again
// after a change of text, font or width.
const TextLayout& Text::laidOut(float width) const {
    bool sameText = laid_ && laid_->text == *text;
    if (sameText && laid_->layout.fits(width) && laid_->size == fontSize && laid_->bold == bold && laid_->wraps == wraps) return laid_->layout;
    // Indexes mean the same characters as long as the text does, so a new size or width keeps the
    // tints and a new text drops them. They are moved out first because the next line replaces the
    // old Laid.
    auto tints = sameText ? std::move(laid_->tints) : std::map<int, Corners>();
    laid_ = std::make_shared<Laid>(Laid{text, fontSize, bold, wraps, layOut(*text, {fontSize, width, bold, wraps}), std::move(tints)});
    return laid_->layout;
}

// What tint() set comes first, then the character's own tint from the layout, then the colour of
// the whole text. An index outside the layout, or a call before there is one, gets that last
// colour. Nothing is laid out here.
Text::Corners Text::tintsOf(int i) const {
    if (laid_) if (auto found = laid_->tints.find(i); found != laid_->tints.end()) return found->second;
    Color tint = color;
    if (laid_ && i >= 0 && i < int(laid_->layout.characters.size())) tint = laid_->layout.characters[size_t(i)].tint.value_or(tint);
    return {tint, tint, tint, tint};
}

void Text::tint(int i, const Corners& corners) {
    // The tints live in the Laid, so there has to be one before a corner can be stored.
    if (!laid_) laidOut(ownRect(*object()).size.x);
    laid_->tints[i] = corners;
}

// Margins come off before the lines are broken and are added again afterwards: with 10 left and 10
// right, a limit of 200 lays out at 180, and a text 150 wide reports 170.
Vec2 Text::preferred(float maxWidth) const {
    Vec2 around{margins->left + margins->right, margins->top + margins->bottom};
    return laidOut(maxWidth - around.x).size + around;
}

// The corner is the lower left one, since y grows upwards; that is why the bottom margin moves it
// and the top margin just shortens the box.
Box Text::inside(const Box& own) const {
    return {own.corner + Vec2{margins->left, margins->bottom}, own.size - Vec2{margins->left + margins->right, margins->top + margins->bottom}};
}

Vec2 Text::penAt(const TextCharacter& c, const Box& inside) const {
    auto& layout = laidOut(inside.size.x);
    auto& line = layout.lines[size_t(c.line)];
    // Sideways each line has its own free space, while up and down the whole block shares one.
    // Half of the align value is the share that goes before the text: 0 none, 1 half, 2 all. In a
    // box 100 high with a block of 40, a vertical value of 1 and a baseline at 15, the pen stands
    // at 100 - 30 - 15 = 55 above the corner.
    Vec2 free{inside.size.x - line.width, inside.size.y - layout.size.y};
    float x = inside.corner.x + free.x * float(*align) / 2 + c.x;
    return {x, inside.corner.y + inside.size.y - free.y * float(*verticalAlign) / 2 - line.baseline};
}

int Text::linkAt(Vec2 screenPixel) const {
    if (!object()) return -1;
    Box box = inside(ownRect(*object()));
    Vec2 point = toOwn(*object(), screenPixel).xy();
    auto& layout = laidOut(box.size.x);
    for (int i = 0; i < int(layout.links.size()); ++i) {
        auto& link = layout.links[size_t(i)];
        // A link is tested character by character, because its characters may stand on different
        // lines. If two links overlap, the earlier one wins.
        for (int k = 0; k < link.count; ++k) {
            auto& c = layout.characters[size_t(link.first + k)];
            Vec2 pen = penAt(c, box);
            // The pen stands on the baseline, so the box begins 0.3 of the size below it to take
            // in descenders: 6 units at size 20.
            if (Box{pen - Vec2{0, c.size * 0.3f}, {c.advance, c.size * Fonts::lineHeight}}.has(point)) return i;
        }
    }
    return -1;
}

}  // namespace pelagor
