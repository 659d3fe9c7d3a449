/*
 * Works out frames and icons pixel by pixel and copies them to the screen through the painter,
 * which keeps each picture under a name. A frame is built from distances to rounded boxes, whose
 * layers are laid one over the other; a wide one is drawn with a short middle that is repeated
 * when copied. An icon is a letter with a soft shadow and a slight gradient, drawn once for each
 * color, size and step of turning. Both pictures are larger than their box by a margin, which has
 * to be the same in drawing and in copying.
 */
#include "engine/pictures/frames.h"

#include "engine/pictures/landscape.h"

#include <cmath>

namespace pelagor {

const Fields FrameStyle::fields{FIELDS(FrameStyle, radius, top, bottom, rim, line, shine, around, lip, lipTint, shadow,
                                       spread, inset, drop, ink, sign, signTint, pad)};

// How much of a pixel an edge covers, by the distance of its middle: all at -0.5, half at 0,
// nothing from 0.5 on. This smooths the edges.
static float inside(float distance) { return std::clamp(0.5f - distance, 0.0f, 1.0f); }
static float fade(float distance, float reach) {
    float near = std::clamp(1 - distance / reach, 0.0f, 1.0f);
    // Squared, so that it falls fast and ends softly: with a reach of 8, a distance of 4 leaves a
    // quarter.
    return near * near;
}

namespace {

// A frame at one size: a body with a face on it. Places count from the middle of the whole, to the right and down.
class Plate {
public:
    Plate(const FrameStyle& style, Vec2 size, float zoom)
        : style_(style), reach_(style.spread * zoom), line_(std::max(1.0f, style.line * zoom)) {
        Vec2 half = size / 2;
        float lip = std::round(style.lip * zoom);
        float sunk = std::round(style.drop * zoom);

        // Face and body share their upper edge, and the body goes on below by the lip. For a
        // height of 50, a lip of 4 and a drop of 2, the face reaches from -23 to 21 and the body
        // from -23 to 25.
        face_ = {{0, (sunk - lip) / 2}, {half.x, half.y - (lip + sunk) / 2}};
        // No radius is larger than half a side; a huge one makes round ends.
        face_.radius = std::min({style.radius * zoom, face_.half.x, face_.half.y});
        body_ = {{0, sunk / 2}, {half.x, half.y - sunk / 2}, face_.radius};

        // The gloss fills the upper half of the face inside the line. In that example, with line
        // and zoom 1, it reaches from -21 to -1.
        Vec2 gloss{face_.half.x - line_ - zoom, (face_.half.y - line_ - zoom) / 2};
        gloss_ = {face_.middle - Vec2{0, gloss.y}, gloss, std::min(face_.radius - line_, gloss.y)};
    }

    Color at(Vec2 p) const {  // one layer over the other
        Color color{0, 0, 0, 0};
        Vec2 lower = p - Vec2{0, reach_ / 4};  // shadows fall a little downwards
        float beyond = body_.outside(p);
        // Further inside, the body will cover the shadow, so it isn't worked out there.
        if (style_.shadow > 0 && beyond > -1) {
            float dark = style_.shadow * fade(body_.outside(lower), reach_);
            lay(color, {0, 0.02f, 0.08f, dark});
        }
        if (style_.around.a > 0) lay(color, style_.around, 1 - inside(beyond));
        // Beyond half a pixel the body covers nothing, and only shadow and surroundings are left.
        if (beyond > 0.5f) return color;

        float beyondFace = face_.outside(p);
        float onFace = inside(beyondFace);
        float down = std::clamp((p.y - face_.middle.y) / (2 * face_.half.y) + 0.5f, 0.0f, 1.0f);
        // Colors the whole body; the face then covers it except for the strip below.
        if (face_.half.y < body_.half.y) lay(color, style_.lipTint, inside(beyond));
        lay(color, blend(style_.top, style_.bottom, down), onFace);

        if (style_.inset > 0) {
            // Measured from a point a little higher, so it is stronger along the upper edge. With
            // a reach of 8 it is full for 2 pixels from above and gone after 6, while the lower
            // edge starts at a quarter.
            float dark = style_.inset * fade(-face_.outside(lower), reach_ / 2);
            lay(color, {0, 0, 0.05f, dark}, onFace);
        }
        if (style_.shine > 0) {
            float bright = style_.shine * (1 - 0.6f * down);
            lay(color, {1, 1, 1, bright}, inside(gloss_.outside(p)));
        }
        // Shows where the depth in the face is less than the line's width, which is at least one
        // pixel.
        if (style_.rim.a > 0) lay(color, style_.rim, onFace * inside(-beyondFace - line_));
        return color;
    }

private:
    struct Part {
        Vec2 middle, half;
        float radius = 0;
        float outside(Vec2 p) const { return pelagor::outside(p - middle, half, radius); }
    };

    const FrameStyle& style_;
    const float reach_, line_;
    Part body_, face_, gloss_;
};

}  // namespace

// Both sides of a frame are alike, and so is all between its corners: few pixels of each row have to be worked out.
Pixels FrameStyle::draw(int width, int height, float zoom) const {
    Plate plate(*this, {float(width), float(height)}, zoom);
    int around = margin(zoom);
    Pixels pixels(width + 2 * around, height + 2 * around);
    Vec2 middle = Vec2{float(pixels.width), float(pixels.height)} / 2;

    int corner = around + int(std::max(radius, spread) * zoom) + 4;
    // Rounded up, so that an odd width has its middle column too: 101 pixels need 51. If the
    // corners end earlier, the last column stands for the rest.
    std::vector<Color> side(size_t(std::min((pixels.width + 1) / 2, corner)));
    for (int y = 0; y < pixels.height; ++y) {
        for (size_t x = 0; x < side.size(); ++x)
            side[x] = plate.at(Vec2{float(x) + 0.5f, float(y) + 0.5f} - middle);

        for (int x = 0; x < pixels.width; ++x) {
            // Counts from the nearer side, which mirrors the right half: of 101 columns, the last
            // one takes column 0.
            auto fromSide = size_t(std::min(x, pixels.width - 1 - x));
            Color color = side[std::min(fromSide, side.size() - 1)];
            float grain = (noiseAt(x, y) - 0.5f) / 255;  // breaks up the steps of a large, faint gradient
            pixels.at(x, y) = pack({color.r + grain, color.g + grain, color.b + grain, color.a});
        }
    }
    return pixels;
}

void paintFrame(Painter& painter, const std::string& name, const FrameStyle& style, const Box& box, float zoom,
                Tint tint) {
    int width = int(box.size.x), height = int(box.size.y);
    if (width <= 0 || height <= 0) return;

    // Wide frames repeat a short middle, because it looks the same all along.
    constexpr int middle = 64;
    int cap = int(style.radius * zoom) + 3;
    // A radius of 12 at zoom 2 gives caps of 27, so a frame 300 wide is drawn 118 wide, and one of
    // 100 as it is. The height isn't shortened, because the colors change from top to bottom.
    int drawn = std::min(width, 2 * cap + middle);
    auto size = std::to_string(drawn) + "x" + std::to_string(height) + "@" + std::to_string(int(zoom * 100));
    auto draw = [&] { return style.draw(drawn, height, zoom); };
    // The name stands for the style, of which nothing else is in the key: different styles need
    // different names.
    auto& picture = painter.kept("frame " + name + " " + size, draw);

    int margin = style.margin(zoom);
    Vec2 corner = box.corner - Vec2{float(margin), float(margin)};
    auto copyColumns = [&](int from, int count, int to) {
        Vec2 size{float(count), float(height + 2 * margin)};
        painter.copy(picture, {{float(from), 0}, size}, {{corner.x + float(to), corner.y}, size}, tint);
    };
    if (drawn == width) return copyColumns(0, width + 2 * margin, 0);

    int start = margin + cap, end = margin + width - cap;  // of what repeats
    copyColumns(0, start, 0);
    copyColumns(start + middle, cap + margin, end);
    // Fills what lies between the caps, with a shorter last piece: 300 - 2 * 27 = 246 is three
    // times 64 and once 54.
    for (int x = start; x < end; x += middle) copyColumns(start, std::min(middle, end - x), x);
}

static int iconMargin(int side) { return side / 12 + 1; }

static Pixels drawIcon(const Letter& icon, Color color, int side, float turn) {
    auto drawn = turn ? fonts().drawTurned(icon, float(side), turn) : fonts().draw(icon, float(side));
    auto& letter = drawn.cover;
    int margin = iconMargin(side);
    // Centers the drawn shape itself, so the letter's place on the baseline doesn't matter.
    int left = margin + (side - letter.width) / 2;
    int top = margin + (side - letter.height) / 2;
    auto cover = [&](int x, int y) {
        x -= left;
        y -= top;
        bool isOn = x >= 0 && y >= 0 && x < letter.width && y < letter.height;
        // Places outside the letter count as empty, since the shadow also asks for neighbors
        // beyond its edge.
        return isOn ? float(letter.at(x, y)) / 255 : 0.0f;
    };

    int drop = std::max(1, side / 24);
    auto shadow = [&](int x, int y) {  // a soft one, of what is a little higher
        float sum = 0;
        for (int dy = -1; dy <= 1; ++dy)
            for (int dx = -1; dx <= 1; ++dx) sum += cover(x + dx * drop, y - drop + dy * drop);
        return sum / 9;
    };

    // Lighter at the top and darker at the bottom; the alpha is put back, because only the color
    // should change.
    Color light = blend(color, {1, 1, 1}, 0.35f).with(color.a);
    Color dark = blend(color, {0, 0, 0.1f}, 0.12f).with(color.a);
    Pixels pixels(side + 2 * margin, side + 2 * margin);
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x) {
            pixels.lay(x, y, {0, 0, 0.08f, 0.35f * color.a}, shadow(x, y));
            pixels.lay(x, y, blend(light, dark, float(y - margin) / float(side)), cover(x, y));
        }
    return pixels;
}

void paintIcon(Painter& painter, const Letter& icon, Color color, const Box& box, Tint tint, float turn) {
    int side = int(std::min(box.size.x, box.size.y));
    if (side <= 0 || !icon.face) return;

    constexpr int steps = 60;  // of a full turn, each of which is drawn once
    // Turns may be negative or more than one: -0.25 becomes 0.75, which is step 45. The remainder
    // catches a part that rounds up to 1, which would give step 60.
    int step = int((turn - std::floor(turn)) * steps) % steps;
    std::string name = "icon";
    // Each number that shapes the picture is in its name. The tint is not: it is applied in
    // copying, so one picture serves different tints.
    for (auto number : {std::uint32_t(icon.face), icon.glyph, pack(color), std::uint32_t(side), std::uint32_t(step)})
        name += " " + std::to_string(number);
    auto draw = [&] { return drawIcon(icon, color, side, float(step) / steps); };
    auto& picture = painter.kept(name, draw);

    float whole = float(side + 2 * iconMargin(side));
    Vec2 size{whole, whole};
    // Centered with its margin, so the shadow may reach over the edge of the box.
    painter.copy(picture, {{}, size}, {onPixel(box.center() - size / 2), size}, tint);
}

}  // namespace pelagor
