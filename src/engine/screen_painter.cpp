/*
 * Paints one frame from back to front: first what lies behind, through DrawScenes if it is set and
 * as a plain sky otherwise, then the elements in the order that elementsOnScreen() gives. Every
 * element gets a short-lived Drawing, which works out its box in pixels, sets the clip and paints
 * the picture before the text. Its constructor may tilt the painter and its destructor takes that
 * back, so an element has to be finished before the next one begins.
 */
#include "engine/screen_painter.h"

#include "engine/canvases.h"
#include "engine/controls.h"
#include "engine/sprites.h"
#include "engine/text_layout.h"
#include "engine/theme.h"

namespace pelagor {

namespace {

// An element in pixels. One that is turned or stretched is drawn upright, in a tilted frame.
class Drawing {
public:
    // Upright means no turn and the same scale both ways. Anything else gets a tilted frame whose
    // axes are divided by zoom_, so the frame keeps the turn and the uneven stretch while sizes
    // still grow by zoom_. paintElement() keeps out an `up` of zero, which would be a division by
    // zero here.
    Drawing(Painter& painter, const Element& element) : painter_(painter), element_(element), zoom_(length(element.up)) {
        upright_ = element.right.y == 0 && element.right.x > 0 && element.up.x == 0 && element.up.y > 0 && element.right.x == element.up.y;
        if (!upright_) painter.tilt(element.at, element.right / zoom_, element.up / zoom_);
        // place() reads upright_, so this has to come after it is set.
        Box whole{place(element.rect.corner), element.rect.size * zoom_};
        auto round = [](Vec2 v) { return Vec2{std::round(v.x), std::round(v.y)}; };
        Vec2 corner = round(whole.corner);
        // Both edges are rounded, not the size: a corner at 10.4 with a size of 20.3 runs from 10
        // to 31. Neighbours that share an edge therefore meet without a gap.
        box_ = {corner, round(whole.corner + whole.size) - corner};
        painter.clip(element.clip);
    }
    ~Drawing() { if (!upright_) painter_.lift(); }

    void paint() {
        auto& o = *element_.object;
        auto image = o.get<Image>();
        if (image && image->running()) paint(*image);
        if (auto text = o.get<Text>(); text && text->running()) paint(*text);
    }

private:
    // The tilted frame has its origin at the element's pivot, so only the scale is left to apply
    // there.
    Vec2 place(Vec2 own) const { return upright_ ? element_.toPixels(own) : own * zoom_; }
    Color faded(Color color) const { return color.with(color.a * element_.alpha); }

    // "button" has looks of its own for "button:pressed" and so on, where the theme gives them.
    std::string stateOf(const Object& o) const {
        auto button = o.get<Button>();
        auto toggle = o.get<Toggle>();
        // A toggle that is set looks ":on" even while it is locked, since this is asked first.
        if (toggle && toggle->isSet()) return ":on";
        if ((button && !button->interactable) || (toggle && !toggle->interactable) || ((button || toggle) && !element_.interactable)) return ":off";
        return {};
    }

    void paint(const Image& image) {
        auto& o = *element_.object;
        if (image.sprite->empty() || image.fill <= 0) return;
        const Sprite* sprite = &sprites().find(image.sprite);
        if (image.sprite == "picture")  // until code gives it one, its name says what it shows
            if (auto& own = sprites().find(o.name()); own.known) sprite = &own;
        // A part is shown by narrowing the clip, so frame and icon keep their full size instead of
        // being squeezed. A box from 100 that is 200 wide with a fill of 0.25 ends at 150.
        if (image.fill < 1) {
            Box part = element_.clip;
            part.size.x = std::min(part.size.x, box_.corner.x + box_.size.x * image.fill - part.corner.x);
            painter_.clip(part);
        }
        Tint tint(faded(image.color));
        std::string name = sprite->known ? sprite->frame : "unknown", state = stateOf(o);
        // The look for the state is tried first, then the plain one. `name` has to follow the
        // style that was found, as both go to paintFrame(). With neither, only the icon is
        // painted.
        auto* style = theme().frame(name + state);
        if (style) name += state;
        else style = theme().frame(name);
        if (style) paintFrame(painter_, name, *style, box_, zoom_, tint);
        Vec2 side = box_.size * sprite->size;
        paintIcon(painter_, sprite->icon, sprite->tint, {box_.center() - side / 2, side}, tint);
        // The text of the same object is painted next and must not be cut by the fill.
        if (image.fill < 1) painter_.clip(element_.clip);
    }

    void paint(const Text& text) {
        Box inside = text.inside(element_.rect);
        float scale = text.fit(inside.size);
        // Lines are broken at the width they have before shrinking: 200 units at a scale of 0.5
        // are laid out as 400.
        auto& layout = text.laidOut(inside.size.x / scale);
        for (int i = 0; i < int(layout.characters.size()); ++i) {
            auto& c = layout.characters[size_t(i)];
            // Skipped characters still count, because `i` is also the index for tintsOf().
            if (!c.visible()) continue;
            Vec2 pen = place(text.penAt(c, inside));
            float size = c.size * scale * zoom_;
            if (c.sprite >= 0) {
                auto& sprite = sprites().find(layout.sprites[size_t(c.sprite)]);
                // The icon reaches a fifth of its size below the baseline, 6 pixels at a size of
                // 30.
                paintIcon(painter_, sprite.icon, sprite.tint, {pen - Vec2{0, size * 0.2f}, {size, size}}, Tint(faded({})));
                continue;
            }
            // The outline goes first, so that the letter lies over it. It is a fourteenth of the
            // size but at least one pixel: 3 at a size of 42, 1 at 10.
            if (text.outline.a > 0) painter_.letter(c.letter, size, pen, Tint(faded(text.outline)), std::max(1.0f, size / 14));
            painter_.letter(c.letter, size, pen, Tint(faded(text.tintsOf(i)[0])));
        }
    }

    Painter& painter_;
    const Element& element_;
    float zoom_;
    bool upright_;
    Box box_;
};

// Two blends meet at 0.6 of the height. Of 100 rows, row 30 is halfway from above to middle, and
// row 80 halfway from middle to below.
Pixels drawSky(int width, int height) {
    Pixels sky(width, height);
    Color above = Color::named("skyAbove"), middle = Color::named("sky"), below = Color::named("skyBelow");
    for (int y = 0; y < height; ++y) {
        float down = float(y) / float(height);
        Color row = down < 0.6f ? blend(above, middle, down / 0.6f) : blend(middle, below, (down - 0.6f) / 0.4f);
        for (int x = 0; x < width; ++x) sky.at(x, y) = pack(row);
    }
    return sky;
}

}  // namespace

void paintSky(Painter& painter) {
    Vec2 size = painter.size();
    // The size is part of the name, so another screen size asks for a picture of its own.
    auto& sky = painter.kept("sky " + std::to_string(int(size.x)) + "x" + std::to_string(int(size.y)), [&] { return drawSky(int(size.x), int(size.y)); });
    painter.copy(sky, {{}, size}, {{}, size}, {}, Painter::Blend::Replace);
}

void paintElement(Painter& painter, const Element& element) {
    // The Drawing lives until the end of this statement, so a tilt is lifted only after paint() is
    // done.
    if (element.alpha > 0 && element.up != Vec2{} && element.right != Vec2{}) Drawing(painter, element).paint();
}

void paintStage(Painter& painter) {
    if (DrawScenes) DrawScenes(painter);
    else paintSky(painter);
    for (auto& element : elementsOnScreen()) paintElement(painter, element);
}

}  // namespace pelagor
