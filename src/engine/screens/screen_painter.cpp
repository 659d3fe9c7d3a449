/*
 * Paints the scenes and then, in the order of elementsOnScreen(), the elements above them.
 * paintElement() drops what has no extent or lies outside its clip, and gives the rest to a
 * Drawing that lives for one element. Its constructor settles zoom, tilt, box and clip; paint()
 * then draws the image, the components that draw themselves, the slider and the text; the
 * destructor takes the tilt away. The image has to come first, because it leaves its frame style
 * in style_, where icon, figure and text find their ink and their height on a key.
 */
#include "engine/screens/screen_painter.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/pictures/landscape.h"
#include "engine/pictures/material.h"
#include "engine/pictures/rays.h"
#include "engine/pictures/sprites.h"
#include "engine/pictures/theme.h"
#include "engine/screens/backdrop.h"
#include "engine/screens/canvases.h"
#include "engine/screens/controls.h"
#include "engine/screens/scene_painter.h"
#include "engine/screens/text_layout.h"

#include <numbers>

namespace pelagor {

namespace {

// Looks up the object's own name, for the placeholder "picture" only, then the image's sprite, and
// last "unknown", so a name that nobody knows still gives a sprite.
const Sprite& spriteOf(const Object& o, const Image& image) {
    if (image.sprite == "picture") {  // until code gives it one, its name says what it shows
        auto& own = sprites().find(o.name());
        if (own.known) return own;
    }

    auto& sprite = sprites().find(image.sprite);
    return sprite.known ? sprite : sprites().find("unknown");
}

// A frame as it looks at this moment: "button" may have a look of its own as "button:pressed" and so on.
struct Face {
    std::string name;
    const FrameStyle* style;  // none if the theme has no such frame
};

// The first state that both holds and has a frame in the theme wins. A button that is pressed and
// hovered looks for "button:pressed" and, if the theme lacks it, for "button:hovered"; with
// neither it keeps the plain frame.
Face faceOf(const Object& o, const std::string& frame) {
    Face plain{frame, theme().frame(frame)};
    auto control = o.get<Control>();
    if (!control) return plain;

    auto toggle = o.get<Toggle>();
    const std::pair<bool, const char*> states[] = {
        {!control->reacts(), ":off"},
        {control->pressed(), ":pressed"},
        {toggle && toggle->isSet(), ":on"},
        {control->isHovered(), ":hovered"},
    };
    for (auto& [isIn, state] : states) {
        auto style = isIn ? theme().frame(frame + state) : nullptr;
        if (style) return {frame + state, style};
    }
    return plain;
}

// Right {2, 0} with up {0, 2} is upright. With up {0, 1} it is stretched, and a negative length
// mirrors it; a single zoom can't express either, so both need the tilted frame.
bool standsUpright(const Element& element) {
    Vec2 right = element.right, up = element.up;
    bool isStraight = right.y == 0 && right.x > 0 && up.x == 0 && up.y > 0;
    return isStraight && right.x == up.y;
}

// An element in pixels. One that is turned or stretched is drawn upright, in a tilted frame.
class Drawing {
public:
    Drawing(Painter& painter, const Element& element)
        : painter_(painter), element_(element), zoom_(length(element.up)), isUpright_(standsUpright(element)) {
        // Comes first, because it may change zoom_ and isUpright_, on which tilt(), place() and
        // the box depend.
        limitZoom();
        if (!isUpright_) tilt();

        Box whole{place(element.rect.corner), element.rect.size * zoom_};
        // Both ends are put on pixels and the size follows from them, so that edges which meet
        // still meet afterwards.
        Vec2 corner = onPixel(whole.corner), end = onPixel(whole.corner + whole.size);
        box_ = {corner, end - corner};
        painter.clip(element.clip);
    }
    // drawItself() and paintIconOf() lift and tilt in pairs, so exactly one tilt is left to undo
    // here.
    ~Drawing() { if (!isUpright_) painter_.lift(); }

    void paint() {
        auto& o = *element_.object;
        auto image = o.get<Image>();
        if (image && image->running()) paint(*image);

        for (auto& component : o.components()) {
            auto* own = as<DrawsItself>(*component);
            if (own && component->running()) drawItself(*own);
        }

        auto slider = o.get<Slider>();
        // With a sprite it is the image that shows the slider's part, as a bar, and needs no knob
        // on top.
        if (slider && slider->running() && !isBar(o)) paint(*slider);

        auto text = o.get<Text>();
        if (text && text->running()) paint(*text);
    }

private:
    // What grows or shrinks is drawn in its usual size, and stretched. So is a sign close to the camera: it would need
    // gigabytes.
    void limitZoom() {
        // With a usual zoom of 2, an element that is changing at zoom 3 is drawn at 2 and
        // stretched by 1.5; a calm one at zoom 12 is drawn at 8 and stretched by 1.5 too.
        float usual = unitOf(painter_.size()), sharpest = 4 * usual;
        bool isUnusual = std::abs(zoom_ / usual - 1) > 0.001f;
        bool changes = isUnusual && !painter_.isCalm(element_.object->id(), zoom_);
        bool isTooLarge = zoom_ > sharpest;
        if (!changes && !isTooLarge) return;

        // From here on zoom_ isn't the element's own, and only the tilted frame makes up the
        // difference, even for an element that stands straight.
        isUpright_ = false;
        zoom_ = changes ? usual : sharpest;
    }

    void tilt() { painter_.tilt(element_.at, element_.right / zoom_, element_.up / zoom_); }
    Vec2 place(Vec2 own) const { return isUpright_ ? element_.toPixels(own) : own * zoom_; }
    Color faded(Color color) const { return color.with(color.a * element_.alpha); }

    // ---- pictures ----

    static bool isBar(const Object& o) {
        auto image = o.get<Image>();
        return image && !image->sprite->empty();
    }

    void paint(const Image& image) {
        if (image.sprite->empty() || image.color->a <= 0) return;

        auto& o = *element_.object;
        auto& sprite = spriteOf(o, image);
        auto* material = image.material.get();
        auto seen = [&](Color color) { return material ? material->seen(color) : color; };
        Tint tint(faded(material ? seen(image.color) * material->get<Color>("_Color") : image.color));

        auto slider = o.get<Slider>();
        float fill = slider ? slider->part() : *image.fill;
        // False means that the bar is empty or that beginBar() has drawn it completely; style_
        // then stays unset.
        if (fill < 1 && !beginBar(image, sprite.frame, fill, tint)) return;

        if (sprite.view) paintView(sprite, tint);
        Face face = movingFaceOf(o, sprite.frame);
        style_ = face.style;
        if (style_ && material) paintFrameOf(*material, face.name, tint);
        else if (style_) paintFrame(painter_, face.name, *style_, box_, zoom_, tint);
        if (sprite.figure) paint(sprite, *sprite.figure, tint, material);

        float turn = sprite.spin ? float(std::fmod(stage().realTime() * sprite.spin, 1)) : 0;
        if (sprite.rays) paintRays(painter_, box_, sprite.rays, turn, faded(image.color));
        Color ink = style_ && style_->ink.a > 0 ? style_->ink : sprite.tint;
        paintIconOf(sprite, seen(ink), turn, tint);
        if (fill < 1) painter_.clip(element_.clip);
    }

    // Paints the bar's empty track, if the theme has one, and lets only a part of the picture show. False when nothing
    // of it is left to draw.
    bool beginBar(const Image& image, const std::string& name, float fill, Tint tint) {
        auto track = theme().frame(name + ":empty");
        if (track) paintFrame(painter_, name + ":empty", *track, box_, zoom_, tint);
        if (fill <= 0) return false;

        // Across a track, the filled part is a shorter frame of its own instead of a clipped one,
        // so its end stays round. Nothing is left for the caller to draw.
        if (track && !image.rises) {
            float line = std::round(track->line * zoom_);
            paintPart(name, filled(box_, fill, line), tint);
            return false;
        }

        Box part = element_.clip, own = element_.bounds();
        // Measured from the corner of the clip, as part.size is. A bar from x = 100, 200 wide and
        // a quarter full, in a clip from x = 0, ends at 100 + 50 - 0 = 150.
        Vec2 end = own.corner + own.size * fill - part.corner;
        if (image.rises) part.size.y = std::min(part.size.y, end.y);
        else part.size.x = std::min(part.size.x, end.x);
        painter_.clip(part);
        return true;
    }

    // A bar in its track: both have round ends.
    static Box filled(Box track, float part, float line) {
        // In a track of 200 by 40 with a line of 4, the room is 192 by 32. Half full, the bar is
        // 32 + (192 - 32) * 0.5 = 112 long; near 0 it is still 32, as long as it is high.
        float height = track.size.y - 2 * line, width = track.size.x - 2 * line;
        return {track.corner + Vec2{line, line}, {height + (width - height) * part, height}};
    }

    void paintIconOf(const Sprite& sprite, Color ink, float turn, Tint tint) {
        Vec2 side = box_.size * sprite.size;
        Vec2 middle = box_.center() + lift();
        // The last condition leaves out elements whose zoom limitZoom() has changed: they are
        // stretched as a picture, not drawn anew in their true size.
        bool isTurnedBare = !isUpright_ && !style_ && zoom_ == length(element_.up);
        if (!isTurnedBare) {
            paintIcon(painter_, sprite.icon, ink, {middle - side / 2, side}, tint, turn);
            return;
        }

        painter_.lift();  // it is drawn anew as it is turned: smoother than turning its picture
        middle = element_.toPixels(element_.rect.center());
        turn -= std::atan2(element_.right.y, element_.right.x) / (2 * std::numbers::pi_v<float>);
        paintIcon(painter_, sprite.icon, ink, {middle - side / 2, side}, tint, turn);
        tilt();
    }

    // The face of a button goes down and comes back in a few steps.
    Face movingFaceOf(const Object& o, const std::string& frame) {
        Face face = faceOf(o, frame);
        auto *up = theme().frame(frame), *down = theme().frame(frame + ":pressed");
        if (!face.style || !down) return face;

        constexpr int steps = 3;
        auto control = o.get<Control>();
        // Gives 0 to 3 while sunk() goes from 0 to 1. At 0.4 it is step 1, and a lip that shrinks
        // from 12 to 3 measures 12 - 9 / 3 = 9. Once the step has reached its end, the theme's own
        // face is used.
        int step = control ? int(std::lround(control->sunk() * steps)) : 0;
        int end = control && control->pressed() ? steps : 0;
        if (step == end) return face;

        auto between = [&](float from, float to) { return from + (to - from) * float(step) / steps; };
        // A member, because the face that is returned points to it. The next call for a button in
        // motion overwrites it.
        between_ = *face.style;
        between_.lip = between(up->lip, down->lip);
        between_.drop = between(up->drop, down->drop);
        return {face.name + ' ' + std::to_string(step), &between_};
    }

    void paintFrameOf(const Material& material, const std::string& frame, Tint tint) {
        FrameStyle style = *style_;
        for (auto* color : {&style.top, &style.bottom, &style.rim, &style.lipTint}) *color = material.seen(*color);

        auto name = frame + " " + material.shader + std::to_string(material.get<float>("_Hue"));
        paintFrame(painter_, name, style, box_, zoom_, tint);
    }

    Vec2 lift() const {  // onto the face of a key
        // With a lip of 8, a drop of 2 and a zoom of 2 that is (8 - 2) * 2 / 2 = 6 pixels up. A
        // smaller lip or a larger drop lowers picture and text along with the key.
        return style_ ? Vec2{0, std::round((style_->lip - style_->drop) * zoom_ / 2)} : Vec2();
    }

    void paintView(const Sprite& sprite, Tint tint) {
        int width = int(box_.size.x), height = int(box_.size.y);
        if (width < 8 || height < 8) return;

        auto size = std::to_string(width) + "x" + std::to_string(height);
        auto name = "view " + std::to_string(int(*sprite.view)) + " " + std::to_string(sprite.seed) + " " + size;
        int coarse = sprite.blur > 0 ? 4 : 1;  // what is blurred needs few pixels
        width /= coarse;
        height /= coarse;

        auto& picture = painter_.kept(name, [&] {
            auto view = drawIslands(width, height, *sprite.view, sprite.seed);
            // The blur shrinks with the picture: 8 at zoom 2 are 16 pixels on the screen, so 4 in
            // a picture of a quarter of the width, which copy() stretches back to the box.
            return sprite.blur > 0 ? blurred(view, sprite.blur * zoom_ / float(coarse)) : view;
        });
        painter_.copy(picture, {{}, {float(width), float(height)}}, box_, tint);
    }

    void paintPart(const std::string& name, const Box& box, Tint tint) {
        auto style = theme().frame(name);
        Box rounded{onPixel(box.corner), onPixel(box.size)};
        if (style) paintFrame(painter_, name, *style, rounded, zoom_, tint);
    }
    void paintPart(const std::string& name, const Box& box) { paintPart(name, box, Tint(faded({}))); }

    void paint(const Sprite& sprite, const Figure& figure, Tint tint, const Material* material) {
        float line = style_ ? std::round(style_->line * zoom_) : 0;
        float lip = style_ ? std::round(style_->lip * zoom_) : 0;
        Box room{box_.corner + lift(), box_.size};
        if (figure.fillsFrame()) {
            // Inside the line, and above the lip at the bottom: a frame 100 high with a line of 2
            // and a lip of 6 leaves 100 - 4 - 6 = 90, from 8 upwards.
            room.corner = box_.corner + Vec2{line, line + lip};
            room.size = box_.size - Vec2{2 * line, 2 * line + lip};
        }

        constexpr float cornerOfCard = 25;  // on which it lies without a frame of its own
        float corner = style_ ? std::max(0.0f, style_->radius * zoom_ - line) : cornerOfCard * zoom_;
        Vec2 size = room.size * sprite.size;
        paintFigure(painter_, sprite.name, figure, {room.center() - size / 2, size}, corner, tint, material);
    }

    void drawItself(const DrawsItself& component) {
        if (!isUpright_) painter_.lift();
        component.draw(painter_, element_);
        if (!isUpright_) tilt();
    }

    void paint(const Slider& slider) {
        // In a box of 300 by 40 at zoom 1 the knob is 40, the track 16 high and the way 260. The
        // track is 276 long and leaves 12 at both ends. Half way, the knob covers 130 to 170, and
        // the bar ends behind it at 12 + 146 = 158.
        float knob = std::min(44 * zoom_, box_.size.y);
        float track = knob * 0.4f;
        float way = box_.size.x - knob;
        float part = slider.part();

        Vec2 left{box_.corner.x, box_.center().y};
        Vec2 start = left + Vec2{knob / 2 - track / 2, -track / 2};
        paintPart("track", {start, {way + track, track}});
        paintPart("bar", {start, {way * part + track, track}});
        paintPart(slider.reacts() ? "knob" : "knob:off", {left + Vec2{way * part, -knob / 2}, {knob, knob}});
    }

    // ---- texts ----

    void paint(const Text& text) {
        // Asked before the style of a control behind is taken over, so only the frame of this very
        // object puts its sign here.
        if (style_ && !style_->sign.empty()) paintSign(text);
        if (!style_) style_ = styleOfControlBehind();

        Box inside = text.inside(element_.rect);
        float scale = text.fit(inside.size);
        // Laid out in a larger room and drawn smaller: with a scale of 0.5, a width of 200 holds
        // lines of 400. Without the division the lines would break too early.
        auto& layout = text.laidOut(inside.size.x / scale);
        Vec2 start;
        for (int i = 0, line = -1; i < int(layout.characters.size()); ++i) {
            auto& c = layout.characters[size_t(i)];
            if (!c.visible()) continue;
            if (line != c.line) {
                line = c.line;
                // Where x = 0 of the line lies, found from its first visible character; the others
                // only add their own x.
                start = text.penAt(c, inside) - Vec2{c.x * scale, 0};
            }

            Vec2 pen = place(start + Vec2{c.x * scale, 0}) + lift();
            float size = c.size * scale * zoom_;
            if (c.sprite >= 0) paintAmongLetters(sprites().find(layout.sprites[size_t(c.sprite)]), size, pen);
            else paintLetter(text, c.letter, size, pen, inkOf(text, i));
        }
    }

    // A text on a button goes down with it, and has its ink.
    const FrameStyle* styleOfControlBehind() {
        // Only the direct parent counts. Its style comes through movingFaceOf(), so the text sinks
        // in the same steps as the button.
        const Object* behind = element_.object->parent();
        if (!behind || !behind->get<Control>()) return nullptr;

        auto image = behind->get<Image>();
        return image ? movingFaceOf(*behind, spriteOf(*behind, *image).frame).style : nullptr;
    }

    // The frame's own ink is for all letters to which no tag has given a colour.
    Color inkOf(const Text& text, int character) const {
        Color tint = text.tintOf(character);
        // A tag that gives the text's own colour can't be told from no tag.
        bool isPlain = tint == *text.color;
        return isPlain && style_ && style_->ink.a > 0 ? style_->ink : theme().ink(tint);
    }

    void paintSign(const Text& text) {  // of its panel, in the margin before it
        float margin = text.margins->left;
        float side = std::round(std::min(margin, element_.rect.size.y) * zoom_ * 0.66f);
        Vec2 middle{box_.corner.x + margin * zoom_ / 2 + 2, box_.center().y};
        Box box{middle - Vec2{side, side} / 2, {side, side}};
        paintIcon(painter_, fonts().icon(style_->sign), style_->signTint, box, Tint(faded({})));
    }

    void paintAmongLetters(const Sprite& sprite, float size, Vec2 pen) {
        Box box{pen - Vec2{0, size * 0.2f}, {size, size}};
        if (sprite.figure) paintFigure(painter_, sprite.name, *sprite.figure, box, 0, Tint(faded({})));
        paintIcon(painter_, sprite.icon, sprite.tint, box, Tint(faded({})));
    }

    // With its outline. Light letters without one throw a small shadow.
    void paintLetter(const Text& text, const Letter& letter, float size, Vec2 pen, Color color) {
        if (text.outline.a > 0) {
            Tint tint(faded(text.outline.with(text.outline.a * color.a)));
            painter_.letter(letter, size, pen, tint, std::max(1.0f, size * text.outlineWidth));
        } else if (color.g > 0.6f) {
            constexpr Color shadow{0, 0.02f, 0.1f, 0.45f};
            Vec2 below{0, std::max(1.0f, size / 18)};
            painter_.letter(letter, size, pen - below, Tint(faded(shadow.with(shadow.a * color.a))));
        }

        painter_.letter(letter, size, pen, Tint(faded(color)));
    }

    Painter& painter_;
    const Element& element_;
    // Pixels for one unit of the element as it is drawn; limitZoom() may set it apart from the
    // element's own.
    float zoom_;
    bool isUpright_;
    Box box_;
    const FrameStyle* style_ = nullptr;  // of the image behind the text
    FrameStyle between_;
};

}  // namespace

// Whether the object shows a figure. That takes time to draw, so it is made before the object has begun to fade in.
static bool showsFigure(const Object& o) {
    auto image = o.get<Image>();
    return image && image->running() && !image->sprite->empty() && spriteOf(o, *image).figure;
}

static bool isWithinClip(const Element& element) {
    // With a clip that ends at x = 1000, an element that starts at 1060 is still drawn, one that
    // starts at 1061 isn't.
    constexpr float shadow = 60;  // a little more than the element itself shows
    Box own = element.bounds(), clip = element.clip;
    Vec2 end = own.corner + own.size, endOfClip = clip.corner + clip.size;

    bool isBeyond = own.corner.x > endOfClip.x + shadow || own.corner.y > endOfClip.y + shadow;
    bool isBefore = end.x < clip.corner.x - shadow || end.y < clip.corner.y - shadow;
    return !isBeyond && !isBefore;
}

void paintElement(Painter& painter, const Element& element) {
    if (element.alpha <= 0 && !showsFigure(*element.object)) return;
    // Has to come before the Drawing, whose tilt() divides by a zoom taken from up.
    if (element.up == Vec2{} || element.right == Vec2{}) return;
    // The temporary ends with this statement, and its tilt with it, before the next element is
    // drawn.
    if (isWithinClip(element)) Drawing(painter, element).paint();
}

static bool isWhole = true;
bool stageIsWhole() { return isWhole; }

void paintStage(Painter& painter) {
    auto elements = elementsOnScreen();
    bool standsStill = std::ranges::any_of(elements, standsStillBehind);
    paintScenes(painter, standsStill);

    for (auto& element : elements) {
        painter.partBegins(element.part);
        paintElement(painter, element);
    }

    // After the loop, when the painter has been told of each part that is still there.
    painter.fadeLostParts(stage().unscaledFrameTime(), stage().activeScene().get());
    isWhole = painter.isWhole();
}

}  // namespace pelagor
