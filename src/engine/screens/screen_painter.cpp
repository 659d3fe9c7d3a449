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

const Sprite& spriteOf(const Object& o, const Image& image) {
    if (image.sprite == "picture")  // until code gives it one, its name says what it shows
        if (auto& own = sprites().find(o.name()); own.known) return own;
    auto& sprite = sprites().find(image.sprite);
    return sprite.known ? sprite : sprites().find("unknown");
}

// "button" may have a look of its own as "button:pressed" and so on.
const FrameStyle* styleOf(const Object& o, std::string& name) {
    if (auto control = o.get<Control>()) {
        auto toggle = o.get<Toggle>();
        const std::pair<bool, const char*> states[] = {{!control->reacts(), ":off"}, {control->pressed(), ":pressed"},
                                                       {toggle && toggle->isSet(), ":on"}, {control->isHovered(), ":hovered"}};
        for (auto& [isIn, state] : states) {
            auto style = isIn ? theme().frame(name + state) : nullptr;
            if (!style) continue;
            name += state;
            return style;
        }
    }
    return theme().frame(name);
}

// An element in pixels. One that is turned or stretched is drawn upright, in a tilted frame.
class Drawing {
public:
    Drawing(Painter& painter, const Element& element) : painter_(painter), element_(element), zoom_(length(element.up)) {
        upright_ = element.right.y == 0 && element.right.x > 0 && element.up.x == 0 && element.up.y > 0 && element.right.x == element.up.y;
        float usual = unitOf(painter.size()), sharpest = 4 * usual;  // a sign close to the camera would need gigabytes
        bool changes = std::abs(zoom_ / usual - 1) > 0.001f && !painter.isCalm(element.object->id(), zoom_);
        if (changes || zoom_ > sharpest) {
            upright_ = false;
            zoom_ = changes ? usual : sharpest;
        }
        if (!upright_) tilt();
        Box whole{place(element.rect.corner), element.rect.size * zoom_};
        Vec2 corner = onPixel(whole.corner);
        box_ = {corner, onPixel(whole.corner + whole.size) - corner};
        painter.clip(element.clip);
    }
    ~Drawing() { if (!upright_) painter_.lift(); }

    void paint() {
        auto& o = *element_.object;
        auto image = o.get<Image>();
        if (image && image->running()) paint(*image);
        for (auto& component : o.components())
            if (auto* own = as<DrawsItself>(*component); own && component->running()) drawItself(*own);
        if (auto slider = o.get<Slider>(); slider && slider->running() && !isBar(o)) paint(*slider);
        if (auto text = o.get<Text>(); text && text->running()) paint(*text);
    }

private:
    void tilt() { painter_.tilt(element_.at, element_.right / zoom_, element_.up / zoom_); }
    Vec2 place(Vec2 own) const { return upright_ ? element_.toPixels(own) : own * zoom_; }
    Color faded(Color color) const { return color.with(color.a * element_.alpha); }

    static bool isBar(const Object& o) {
        auto image = o.get<Image>();
        return image && !image->sprite->empty();
    }

    void paint(const Image& image) {
        if (image.sprite->empty() || image.color->a <= 0) return;
        auto& sprite = spriteOf(*element_.object, image);
        auto* material = image.material.get();
        auto seen = [&](Color color) { return material ? material->seen(color) : color; };
        Tint tint(faded(material ? seen(image.color) * material->get<Color>("_Color") : image.color));
        auto slider = element_.object->get<Slider>();
        float fill = slider ? slider->part() : *image.fill;
        if (fill < 1 && !beginBar(image, sprite.frame, fill, tint)) return;

        if (sprite.view) paintView(sprite, tint);
        std::string name = sprite.frame;
        style_ = faceOf(*element_.object, name);
        if (style_ && material) paintFrameOf(*material, name, tint);
        else if (style_) paintFrame(painter_, name, *style_, box_, zoom_, tint);
        if (sprite.figure) paint(sprite, *sprite.figure, tint, material);
        float turn = sprite.spin ? float(std::fmod(stage().realTime() * sprite.spin, 1)) : 0;
        if (sprite.rays) paintRays(painter_, box_, sprite.rays, turn, faded(image.color));
        paintIconOf(sprite, seen(style_ && style_->ink.a > 0 ? style_->ink : sprite.tint), turn, tint);
        if (fill < 1) painter_.clip(element_.clip);
    }

    // The empty track, if the theme has one, and then only a part of the picture. False when nothing of it is left to draw.
    bool beginBar(const Image& image, const std::string& name, float fill, Tint tint) {
        auto track = theme().frame(name + ":empty");
        if (track) paintFrame(painter_, name + ":empty", *track, box_, zoom_, tint);
        if (fill <= 0) return false;
        if (track && !image.rises) {
            paintPart(name, filled(box_, fill, std::round(track->line * zoom_)), tint);
            return false;
        }
        Box part = element_.clip, own = element_.bounds();
        Vec2 end = own.corner + own.size * fill - part.corner;
        if (image.rises) part.size.y = std::min(part.size.y, end.y);
        else part.size.x = std::min(part.size.x, end.x);
        painter_.clip(part);
        return true;
    }

    void paintIconOf(const Sprite& sprite, Color ink, float turn, Tint tint) {
        Vec2 side = box_.size * sprite.size, middle = box_.center() + lift();
        bool turnsBare = !upright_ && !style_ && zoom_ == length(element_.up);
        if (!turnsBare) return paintIcon(painter_, sprite.icon, ink, {middle - side / 2, side}, tint, turn);
        painter_.lift();  // it is drawn anew as it is turned: smoother than turning its picture
        middle = element_.toPixels(element_.rect.center());
        turn -= std::atan2(element_.right.y, element_.right.x) / (2 * std::numbers::pi_v<float>);
        paintIcon(painter_, sprite.icon, ink, {middle - side / 2, side}, tint, turn);
        tilt();
    }

    // The face of a button goes down and comes back in a few steps.
    const FrameStyle* faceOf(const Object& o, std::string& name) {
        constexpr int steps = 3;
        auto control = o.get<Control>();
        auto *up = theme().frame(name), *down = theme().frame(name + ":pressed");
        auto* style = styleOf(o, name);
        int step = control ? int(std::lround(control->sunk() * steps)) : 0;
        int end = control && control->pressed() ? steps : 0;
        if (!style || !down || step == end) return style;
        name += ' ' + std::to_string(step);
        between_ = *style;
        between_.lip = up->lip + (down->lip - up->lip) * float(step) / steps;
        between_.drop = up->drop + (down->drop - up->drop) * float(step) / steps;
        return &between_;
    }

    void paintFrameOf(const Material& material, const std::string& name, Tint tint) {
        FrameStyle style = *style_;
        for (auto* color : {&style.top, &style.bottom, &style.rim, &style.lipTint}) *color = material.seen(*color);
        paintFrame(painter_, name + " " + material.shader + std::to_string(material.get<float>("_Hue")), style, box_, zoom_, tint);
    }

    Vec2 lift() const { return style_ ? Vec2{0, std::round((style_->lip - style_->drop) * zoom_ / 2)} : Vec2(); }  // onto the face of a key

    void paintView(const Sprite& sprite, Tint tint) {
        int width = int(box_.size.x), height = int(box_.size.y);
        if (width < 8 || height < 8) return;
        auto size = std::to_string(width) + "x" + std::to_string(height);
        auto name = "view " + std::to_string(int(*sprite.view)) + " " + std::to_string(sprite.seed) + " " + size;
        int part = sprite.blur > 0 ? 4 : 1;  // what is blurred needs few pixels
        width /= part;
        height /= part;
        auto& picture = painter_.kept(name, [&] {
            auto view = drawIslands(width, height, *sprite.view, sprite.seed);
            return sprite.blur > 0 ? blurred(view, sprite.blur * zoom_ / float(part)) : view;
        });
        painter_.copy(picture, {{}, {float(width), float(height)}}, box_, tint);
    }

    // A bar in its track: both have round ends.
    static Box filled(Box track, float part, float line) {
        float height = track.size.y - 2 * line, width = track.size.x - 2 * line;
        return {track.corner + Vec2{line, line}, {height + (width - height) * part, height}};
    }

    void paintPart(const std::string& name, const Box& box, Tint tint) {
        if (auto style = theme().frame(name)) paintFrame(painter_, name, *style, {onPixel(box.corner), onPixel(box.size)}, zoom_, tint);
    }
    void paintPart(const std::string& name, const Box& box) { paintPart(name, box, Tint(faded({}))); }

    void paint(const Sprite& sprite, const Figure& figure, Tint tint, const Material* material) {
        Box room{box_.corner + lift(), box_.size};
        float line = style_ ? std::round(style_->line * zoom_) : 0, lip = style_ ? std::round(style_->lip * zoom_) : 0;
        if (figure.fillsFrame()) room = {box_.corner + Vec2{line, line + lip}, box_.size - Vec2{2 * line, 2 * line + lip}};
        Vec2 size = room.size * sprite.size;
        float corner = style_ ? std::max(0.0f, style_->radius * zoom_ - line) : 25 * zoom_;  // without a frame of its own it lies on a card
        paintFigure(painter_, sprite.name, figure, {room.center() - size / 2, size}, corner, tint, material);
    }

    void drawItself(const DrawsItself& component) {
        if (!upright_) painter_.lift();
        component.draw(painter_, element_);
        if (!upright_) tilt();
    }

    void paint(const Slider& slider) {
        float knob = std::min(44 * zoom_, box_.size.y), track = knob * 0.4f, way = box_.size.x - knob;
        float part = slider.part();
        Vec2 left{box_.corner.x, box_.center().y};
        paintPart("track", {left + Vec2{knob / 2 - track / 2, -track / 2}, {way + track, track}});
        paintPart("bar", {left + Vec2{knob / 2 - track / 2, -track / 2}, {way * part + track, track}});
        paintPart(slider.reacts() ? "knob" : "knob:off", {left + Vec2{way * part, -knob / 2}, {knob, knob}});
    }

    void paint(const Text& text) {
        if (style_ && !style_->sign.empty()) paintSign(text);
        const Object* below = element_.object->parent();
        bool isOnButton = below && !style_ && below->get<Control>();
        if (auto image = isOnButton ? below->get<Image>() : nullptr) {
            std::string name = spriteOf(*below, *image).frame;
            style_ = faceOf(*below, name);
        }
        Box inside = text.inside(element_.rect);
        float scale = text.fit(inside.size);
        auto& layout = text.laidOut(inside.size.x / scale);
        Vec2 start;
        bool hasInk = style_ && style_->ink.a > 0;  // for all that no tag has given a color of its own
        for (int i = 0, line = -1; i < int(layout.characters.size()); ++i) {
            auto& c = layout.characters[size_t(i)];
            if (!c.visible()) continue;
            if (line != c.line) {
                line = c.line;
                start = text.penAt(c, inside) - Vec2{c.x * scale, 0};
            }
            Vec2 pen = place(start + Vec2{c.x * scale, 0}) + lift();
            Color ink = hasInk && text.tintOf(i) == *text.color ? style_->ink : theme().ink(text.tintOf(i));
            float size = c.size * scale * zoom_;
            if (c.sprite >= 0) paintAmongLetters(sprites().find(layout.sprites[size_t(c.sprite)]), size, pen);
            else paintLetter(text, c.letter, size, pen, ink);
        }
    }

    void paintSign(const Text& text) {  // of its panel, in the margin before it
        float side = std::round(std::min(text.margins->left, element_.rect.size.y) * zoom_ * 0.66f);
        Vec2 middle{box_.corner.x + text.margins->left * zoom_ / 2 + 2, box_.center().y};
        paintIcon(painter_, fonts().icon(style_->sign), style_->signTint, {middle - Vec2{side, side} / 2, {side, side}}, Tint(faded({})));
    }

    void paintAmongLetters(const Sprite& sprite, float size, Vec2 pen) {
        Box box{pen - Vec2{0, size * 0.2f}, {size, size}};
        if (sprite.figure) paintFigure(painter_, sprite.name, *sprite.figure, box, 0, Tint(faded({})));
        paintIcon(painter_, sprite.icon, sprite.tint, box, Tint(faded({})));
    }

    // With its outline; light letters without one throw a small shadow.
    void paintLetter(const Text& text, const Letter& letter, float size, Vec2 pen, Color color) {
        constexpr Color shadow{0, 0.02f, 0.1f, 0.45f};
        if (text.outline.a > 0) {
            painter_.letter(letter, size, pen, Tint(faded(text.outline.with(text.outline.a * color.a))), std::max(1.0f, size / 14));
        } else if (color.g > 0.6f) {
            Vec2 below{0, std::max(1.0f, size / 18)};
            painter_.letter(letter, size, pen - below, Tint(faded(shadow.with(shadow.a * color.a))));
        }
        painter_.letter(letter, size, pen, Tint(faded(color)));
    }

    Painter& painter_;
    const Element& element_;
    float zoom_;
    bool upright_;
    Box box_;
    const FrameStyle* style_ = nullptr;  // of the image behind the text
    FrameStyle between_;
};

}  // namespace

// What is about to fade in has its picture made meanwhile.
static bool showsFigure(const Object& o) {
    auto image = o.get<Image>();
    return image && image->running() && !image->sprite->empty() && spriteOf(o, *image).figure;
}

void paintElement(Painter& painter, const Element& element) {
    if (element.alpha <= 0 && !showsFigure(*element.object)) return;
    if (element.up == Vec2{} || element.right == Vec2{}) return;
    Box own = element.bounds(), clip = element.clip;
    Vec2 beyond = clip.corner + clip.size;
    constexpr float shadow = 60;  // a little more than the element itself shows
    if (own.corner.x > beyond.x + shadow || own.corner.y > beyond.y + shadow) return;
    if (own.corner.x + own.size.x < clip.corner.x - shadow || own.corner.y + own.size.y < clip.corner.y - shadow) return;
    Drawing(painter, element).paint();
}

static bool isWhole = true;
bool stageIsWhole() { return isWhole; }

void paintStage(Painter& painter) {
    auto elements = elementsOnScreen();
    paintScenes(painter, std::ranges::any_of(elements, standsStillBehind));
    for (auto& element : elements) {
        painter.partBegins(element.part);
        paintElement(painter, element);
    }
    painter.fadeLostParts(stage().unscaledFrameTime(), stage().activeScene().get());
    isWhole = painter.isWhole();
}

}  // namespace pelagor
