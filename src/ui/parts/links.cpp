/*
 * Press finds the link under a pixel, keeps the colours of its characters, tints them and raises
 * OnClick; Release gives the colours back. UpdateGetLink drives both from the input of each frame,
 * once it knows that the text can be reached there.
 */
#include "ui/parts/links.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/finding.h"
#include "engine/screens/text_layout.h"

#include <algorithm>

namespace pelagor {

const Fields TextLinks::fields{FIELDS(TextLinks, hoverColor)};

void TextLinks::Press(Vec2 pixel) {
    // A link that is still lit must be restored first, or its hover colour would be kept as the
    // original one.
    Release();
    int index = richText_->linkAt(pixel);
    if (index < 0) return;

    float width = ownRect(*object()).size.x;
    auto link = richText_->laidOut(width).links[std::size_t(index)];
    pressedText_ = richText_->text;
    pressedFirst_ = link.first;
    for (int i = link.first; i < link.first + link.count; ++i) {
        originalColors_.push_back(richText_->tintOf(i));
        richText_->tint(i, hoverColor);
    }

    // Last, so that Release has all it needs if the handler changes the text or disables this
    // component.
    OnClick(link.id);
}

void TextLinks::Release() {
    // The list is emptied even if the text has changed, so a second Release tints nothing.
    auto colors = std::exchange(originalColors_, {});
    if (richText_->text == pressedText_)
        for (int i = pressedFirst_; auto& color : colors) richText_->tint(i++, color);
}

// Whether the finger meets the text or what it stands on: no window in front, and no part that its list has cut off.
static bool isInReach(Object* text, Vec2 pixel) {
    auto elements = elementsOnScreen();
    auto own = std::ranges::find(elements, text, &Element::object);
    if (own == elements.end() || !own->clip.has(pixel)) return false;

    auto hits = castAll(pixel);
    return hits.empty() || isBelow(text, hits.front().object);
}

void UpdateGetLink::update() {
    auto& input = stage().input;
    if (input.down && isInReach(object(), input.position)) Press(input.position);
    if (input.up) Release();
}

}  // namespace pelagor
