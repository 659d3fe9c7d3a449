/*
 * Looks at the open screens in three window sizes and turns each blemish into a failure of the
 * running test. For each size, lookAt() resizes the stage, lets a fresh Blemishes take the
 * elements on the screen and check them, and then takes a picture if one is wanted. Texts are
 * checked for size, room, place and cover, framed controls for place and cover. The elements are
 * taken to lie in drawing order, so whatever follows an element lies in front of it. Pictures are
 * taken at once but written in the background.
 */
#include "tests/app/blemishes.h"

#include "engine/driver/picture.h"
#include "engine/objects/pointer.h"
#include "engine/objects/stage.h"
#include "engine/pictures/sprites.h"
#include "engine/pictures/theme.h"
#include "engine/screens/canvases.h"
#include "engine/screens/controls.h"
#include "engine/screens/text_layout.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <future>
#include <map>
#include <set>

namespace pelagor {
namespace {

// Takes its elements and the screen's size when it is made, so it has to be made after resizing
// and used before the stage moves on. It serves for one search, as find() gives its findings away.
class Blemishes {
public:
    // The parts of the drawer may stand outside: it is pushed up, say.
    explicit Blemishes(std::string_view drawer = "") : drawer_(drawer) {}

    std::vector<std::string> find() {
        for (auto& element : elements_) {
            auto text = element.object->get<Text>();
            auto control = element.object->get<Control>();
            // Without a mask the clip is as big as the screen. Any other size means that a list or
            // mask may cut the element off, and then it isn't checked itself.
            bool cutOff = element.clip.size != screen_.size;  // by a mask
            // In the scene, things may stand behind others.
            bool isInScene = element.canvas && element.canvas->mode == Canvas::Mode::World;
            if (element.alpha <= 0 || cutOff || isInScene) continue;

            if (shows(text)) {
                check(element, *text);
                checkCover(element, *text);
            }
            if (control && control->running() && showsFrame(element)) check(element);
        }
        return std::move(found_);
    }

private:
    static bool shows(const Ref<Text>& text) {
        return text && text->running() && !text->text->empty() && text->color->a > 0;
    }
    static bool showsFrame(const Element& element) {
        auto image = element.object->get<Image>();
        return image && image->running() && image->color->a > 0 && theme().frame(sprites().find(*image->sprite).frame);
    }
    // The image is used without a check, so the object must have one.
    static bool isLock(const Object& object) {  // lets shine through what it takes the place of
        auto style = theme().frame(sprites().find(*object.get<Image>()->sprite).frame);
        return object.get<Control>() && (!style || style->top.a < 1);
    }
    // Climbs from the object to its ancestors. An object also counts as below itself, and null as
    // below nothing.
    static bool isBelow(const Object* object, const Object* above) {
        for (; object && object != above; object = object->parent()) {}
        return object;
    }
    static std::string name(const Object& object) {
        return (object.parent() ? object.parent()->name() + '/' : "") + object.name();
    }
    bool covers(const Element& element) const { return isInside(screen_, element.bounds()); }
    static bool isInside(const Box& box, const Box& around) {
        // Two pixels are forgiven on each side: on a screen 1280 wide, a box from -2 to 1282 is
        // still inside.
        constexpr float slack = 2;
        Vec2 end = box.corner + box.size, last = around.corner + around.size;
        return box.corner.x >= around.corner.x - slack && box.corner.y >= around.corner.y - slack &&
               end.x <= last.x + slack && end.y <= last.y + slack;
    }
    bool standsOutside(const Element& element, const Box& box) const {
        return !isInside(box, screen_) && !mayStandOutside(element.object);
    }

    Box inkOf(const Element& element, const Text& text) {  // in pixels
        Box inside = text.inside(element.rect);
        float scale = text.fit(inside.size);
        // The text is laid out in its own size and shrunk afterwards, so the room is divided by
        // the scale first: 200 wide at a scale of 0.5 is laid out in 400.
        Vec2 size = text.laidOut(inside.size.x / scale).size * scale, free = inside.size - size;
        // Alignment 0, 1 or 2 puts none, half or all of the free width before the text: 60 free at
        // 1 gives 30. The vertical one is turned round, as y grows upwards.
        Vec2 corner = inside.corner + free * Vec2{float(*text.align) / 2, 1 - float(*text.verticalAlign) / 2};
        Vec2 a = element.toPixels(corner), b = element.toPixels(corner + size);
        return {a, b - a};
    }

    void check(const Element& element, const Text& text) {
        Box inside = text.inside(element.rect);
        float scale = text.fit(inside.size);
        Vec2 size = text.laidOut(inside.size.x / scale).size * scale;
        auto report = [&](const char* what) {
            found_.push_back(name(*element.object) + what + ": \"" + *text.text + '"');
        };

        // A text that is too small isn't also blamed for lack of room. The height has more slack
        // than the width: 40 high allows 52.
        if (scale < 0.7f) report(" is too small to read");
        else if (size.x > inside.size.x + 2 || size.y > inside.size.y * 1.25f + 2) report(" has no room for its text");
        if (standsOutside(element, inkOf(element, text))) report(" stands outside");
    }

    // Frames of other panels on the same canvas may not lie over it. Those of its own cell may: a sold thing is
    // covered.
    void checkCover(const Element& element, const Text& text) {
        Vec2 middle = inkOf(element, text).center();
        // Climbs while the parent is an element smaller than the screen. The last object reached
        // is the text's own panel or cell, and frames below it may cover the text.
        const Object* panel = element.object;
        while (panel->parent() && !coversAll(panel->parent())) panel = panel->parent();

        std::vector<std::string> inFront;
        // Walks on through the vector by address, so the element must be one of elements_ and not
        // a copy.
        for (auto* front = &element + 1; front != &elements_.back() + 1; ++front) {
            if (front->alpha <= 0 || !showsFrame(*front)) continue;
            if (!front->bounds().has(middle) || !front->clip.has(middle)) continue;
            // Returns without a report even if other frames were found before. That is why they
            // are collected first and written down after the loop.
            if (covers(*front)) return;  // it lies behind a darkened screen
            bool mayLieThere = front->canvas != element.canvas || isBelow(front->object, panel);
            if (!mayLieThere) inFront.push_back(name(*front->object));
        }

        auto covered = name(*element.object) + ": \"" + *text.text + '"';
        for (auto& other : inFront) found_.push_back(other + " covers " + covered);
    }
    bool coversAll(const Object* object) const {
        auto element = std::ranges::find(elements_, object, &Element::object);
        return element == elements_.end() || covers(*element);
    }

    void check(const Element& control) {
        if (covers(control)) return;
        if (standsOutside(control, control.bounds())) found_.push_back(name(*control.object) + " stands outside");

        std::map<std::string, int> coveredBy;
        constexpr int side = 5;  // points across and down; a card may lie half behind another one
        // Points lie in the middle of 5 by 5 fields: i = 7 is column 2, row 1, at (0.5, 0.3) of
        // the control.
        for (int i = 0; i < side * side; ++i) {
            Vec2 part{(float(i % side) + 0.5f) / side, (float(i / side) + 0.5f) / side};
            std::set<std::string> inFront;
            for (auto& hit : castOnto(nullptr, control.bounds().corner + control.bounds().size * part)) {
                // Hits come from front to back. Once the control or a part of it is reached,
                // nothing further can cover it.
                if (isBelow(hit.object, control.object)) break;
                auto element = std::ranges::find(elements_, hit.object.get(), &Element::object);
                if (element == elements_.end() || covers(*element)) return;  // it lies behind a darkened screen
                if (!isBelow(control.object, hit.object) && !isLock(*hit.object)) inFront.insert(name(*hit.object));
            }
            for (auto& name : inFront) ++coveredBy[name];
        }

        // 25 * 3 / 4 is 18 in whole numbers, so the same object has to cover at least 19 points.
        for (auto& [other, points] : coveredBy)
            if (points > side * side * 3 / 4) found_.push_back(other + " covers " + name(*control.object));
    }

    bool mayStandOutside(const Object* object) const {
        while (object && object->name() != drawer_) object = object->parent();
        return object;
    }

    std::string_view drawer_;
    std::vector<Element> elements_ = elementsOnScreen();
    Box screen_{{}, stage().input.screen};
    std::vector<std::string> found_;
};

}  // namespace

void lookAt(const std::string& name, std::string_view drawer) {
    std::filesystem::create_directories("pictures");
    // A future from std::async waits for its work when it is destroyed. Kept in a static vector,
    // they don't hold up the loop, and the files are finished before the program ends.
    static std::vector<std::future<void>> saved;  // files are written meanwhile
    Vec2 before = stage().input.screen;
    auto resize = [](Vec2 size) {
        stage().input.screen = size;
        // With three sizes and the way back, a call of lookAt() moves the stage on by 12 steps, or
        // 0.24 seconds.
        for (int i = 0; i < 3; ++i) stage().step(0.02f);  // some look at the screen's size in each frame
    };

    // The order counts: a list that has been taller stands elsewhere afterwards.
    for (Vec2 size : {Vec2{1280, 720}, {1024, 768}, {2340, 1080}}) {
        resize(size);
        std::string title = name + '_' + std::to_string(int(size.x));
        auto blemishes = Blemishes(drawer).find();
        for (auto& blemish : blemishes) ADD_FAILURE() << title << ": " << blemish;
        if (size.x != 1280 && blemishes.empty() && !std::getenv("PICTURES")) continue;

        // The picture is taken here, before the next resize. Just the writing goes to the other
        // thread.
        auto save = [title, picture = takePicture()] { picture.save("pictures/" + title + ".png"); };
        saved.push_back(std::async(std::launch::async, std::move(save)));
    }
    resize(before);
}

}  // namespace pelagor
