/*
 * Runs a script against the stage. drive() strips comments from each line, and Driver::run() looks
 * up the first word in a table of methods and hands the chosen one the rest. The methods tell the
 * stage's input what the player does and then play frames, through the window if there is one and
 * through playOn() if not. One that can't go on throws Trouble, which drive() logs with the line's
 * number. A single Driver serves the whole script, as it remembers when the finger was last
 * lifted.
 */
#include "engine/driver/driver.h"

#include "base/awaited.h"
#include "base/files.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/driver/picture.h"
#include "engine/driver/window.h"
#include "engine/objects/pointer.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/controls.h"
#include "engine/screens/finding.h"

#include <chrono>
#include <optional>
#include <stdexcept>
#include <thread>

namespace pelagor {

constexpr float oneFrame = 1.0f / 60;  // in seconds

// The load is judged only after a step has been played. The new scene becomes active before the
// old one is unloaded, so there is an active scene throughout; a failed load returns earlier and
// leaves the old one in place.
static bool openScene(const std::string& name) {
    auto loading = stage().load(name);
    stage().step(oneFrame);
    if (loading->failed) return false;

    auto before = stage().activeScene();
    stage().setActive(loading->scene);
    stage().unload(before);
    stage().step(oneFrame);
    return true;
}

// A name is tried as a screen first, and as a scene only if no such object loads.
bool open(const std::string& name) {
    auto screen = stage().assets.load<Object>(name);
    if (!screen) return openScene(name);

    auto canvas = stage().create("Canvas");
    canvas->add<Canvas>();
    return bool(stage().instantiate(screen, canvas));
}

// While somebody awaits an answer, game time may not outrun real time: if 2 ms have passed since
// the last call, the step is 2 ms and not the 16.7 ms asked for. On the first call `last` is still
// the clock's epoch, and std::min keeps the step at frameTime.
void playOn(float frameTime) {
    using namespace std::chrono;
    static steady_clock::time_point last;
    if (Awaited::anybody()) {
        std::this_thread::sleep_for(1ms);
        duration<float> passed = steady_clock::now() - last;
        frameTime = std::min(frameTime, passed.count());
    }

    // Taken before the step, so that the time the step itself needs counts as passed in the next
    // call.
    last = steady_clock::now();
    stage().step(frameTime);
}

// Asks before the first frame, so a condition that already holds costs none. The minute is real
// time, however much game time the frames play.
bool playUntil(const std::function<bool()>& holds, const std::function<void()>& frame) {
    using namespace std::chrono;
    auto end = steady_clock::now() + 60s;
    while (!holds()) {
        if (steady_clock::now() > end) return false;
        frame();
    }
    return true;
}

namespace {

// What a script can fail with. drive() catches this type alone; other exceptions pass through it.
struct Trouble : std::runtime_error { using runtime_error::runtime_error; };

// Doesn't own the window, which may be null and must outlive it.
class Driver {
public:
    explicit Driver(Window* window) : window_(window) {}

    // The words are views into the caller's text, which has to stay alive until the method
    // returns.
    void run(std::string_view line) {
        auto word = take(line);
        for (auto& [name, act] : words)
            if (name == word) return (this->*act)(line);
        throw Trouble("no word of a script: " + std::string(word));
    }

private:
    // Cuts the word off the front and leaves the trimmed rest in `line`: from `"Take all" 3` it
    // returns `"Take all"` and leaves `3`. Without a space, find() gives npos and the word is the
    // whole line.
    static std::string_view take(std::string_view& line) {  // a word, or a quoted text together with its quotes
        line = trim(line);
        auto end = line.starts_with('"') ? line.find('"', 1) + 1 : line.find(' ');
        auto word = line.substr(0, end);
        line = trim(line.substr(word.size()));
        return word;
    }

    // strtof needs a terminated string, hence the copy. It stops at the first character that
    // doesn't fit and gives 0 where there is no number.
    static float number(std::string_view text) { return std::strtof(std::string(text).c_str(), nullptr); }

    // ---- time ----

    bool playFrame() {  // false once the game has ended
        if (window_) return window_->frame();
        playOn();
        return !stage().quits();
    }
    void step() {
        if (!playFrame()) throw Trouble("the game has ended");
    }
    // Goes by the stage's clock, not the system's, so without a window it can be over at once.
    void wait(float seconds) {
        for (double end = stage().realTime() + seconds; stage().realTime() < end;) step();
    }
    void wait(std::string_view seconds) { wait(number(seconds)); }
    // Its frames go through step(), so a game that ends meanwhile breaks off the wait with its own
    // message.
    void until(std::string_view what) {
        bool hasCome = playUntil([&] { return holds(what); }, [&] { step(); });
        if (!hasCome) throw Trouble("waited a minute for " + std::string(what));
    }

    // ---- finding ----

    static Vec2 middleOf(std::string_view name) {
        auto thing = thingCalled(name);
        auto place = thing ? pixelsOf(*thing) : std::nullopt;
        if (!place) throw Trouble("nothing on the screen is called " + std::string(name));
        return place->center();
    }

    // ---- the finger ----

    static void touch(Touch::Phase phase, Vec2 at) { stage().input.touch(0, phase, at); }

    // Waits until a press on the thing would arrive, and says where. A loading picture goes by itself, and some buttons
    // take no press at first.
    Vec2 awaitPlaceOf(std::string_view name) {
        constexpr double patience = 5;
        for (double end = stage().realTime() + patience;; step()) {
            Vec2 middle = middleOf(name);  // throws when it is gone
            // thingCalled() can be dereferenced here because middleOf() has just thrown if there
            // was nothing by that name.
            auto place = whereToPress(*thingCalled(name));
            if (place) return *place;
            if (stage().realTime() < end) continue;

            // Time is up: the foremost thing hit at the middle is named, as it is the likeliest to
            // be in the way.
            auto hits = castAll(middle);
            std::string taker = hits.empty() ? "nothing" : hits.front().object->name();
            throw Trouble(taker + " takes the press on " + std::string(name));
        }
    }

    // Leaves the finger down; lift() has to follow before the next press.
    void lay(std::string_view name) {
        constexpr double pace = 0.5;  // a quicker one may count as the second half of a double click
        while (stage().seenTime() < liftedAt_ + pace) step();

        touch(Touch::Began, awaitPlaceOf(name));
        step();
    }
    // Lifts where the pointer last was, so it ends a press and a drag alike. The parameter is
    // there for the table of words; other methods call it without one.
    void lift(std::string_view = {}) {
        touch(Touch::Ended, stage().input.position);
        liftedAt_ = stage().seenTime();
        step();
        step();
    }
    void press(std::string_view name) {
        lay(name);
        lift();
    }
    void hold(std::string_view line) {
        lay(take(line));
        wait(line);
        lift();
    }

    // y grows upwards, so "up" adds to it. Distances are scaled by unitOf() to the present screen,
    // while "to" takes the middle of another thing as it is.
    static Vec2 endOf(std::string_view where, Vec2 from) {  // "up 300" or "to img_Slot"
        auto way = take(where);
        if (way == "to") return middleOf(where);

        float far = number(where) * unitOf(stage().input.screen);
        if (way == "up") return from + Vec2{0, far};
        if (way == "down") return from - Vec2{0, far};
        if (way == "right") return from + Vec2{far, 0};
        if (way == "left") return from - Vec2{far, 0};
        throw Trouble("drag where? up, down, left, right or to");
    }

    void carry(std::string_view where) {
        constexpr int steps = 12;
        lay(take(where));
        // Read only after lay(), which chooses the place and may have waited for it.
        Vec2 from = stage().input.position;
        Vec2 to = endOf(where, from);
        // Starts at 1, as lay() has already touched the start; the last move has the fraction
        // 12/12, the end itself. Each move gets a frame of its own, so the game sees a path and
        // not one jump.
        for (int i = 1; i <= steps; ++i) {
            touch(Touch::Moved, blend(from, to, float(i) / steps));
            step();
        }
    }
    void drag(std::string_view where) {
        carry(where);
        lift();
    }

    // The press gives the field the input first; the line break then enters the text. Quotes
    // around the text would be typed as well.
    void type(std::string_view text) {
        press(take(text));
        stage().input.type(std::string(text) + "\n");
        step();
        step();
    }

    // ---- words ----

    static bool holds(std::string_view what) {
        bool isGone = what.starts_with("no ");
        return bool(elementCalled(what.substr(isGone ? 3 : 0))) != isGone;
    }

    // A name alone only has to show. With more on the line, the first Text at or below the element
    // must equal the rest exactly, inner spaces included.
    void expect(std::string_view line) {
        auto name = take(line);
        if (name == "no") {
            if (elementCalled(line)) throw Trouble(std::string(line) + " shows");
            return;
        }

        auto element = elementCalled(name);
        if (!element) throw Trouble(std::string(name) + " doesn't show");
        if (line.empty()) return;

        auto text = getBelow<Text>(element->object);
        if (*text->text != line) throw Trouble(std::string(name) + " reads \"" + *text->text + "\"");
    }

    void picture(std::string_view file) {
        std::string path(file);
        if (!file.ends_with(".png")) path = "pictures/" + path + ".png";
        if (!savePicture(path)) throw Trouble("can't save " + std::string(file));
    }

    // For "960x540", number() stops at the x and gives 960, and the height is read from behind it.
    // A window keeps its own size, so there the word does nothing.
    void size(std::string_view size) {
        if (window_) return;
        auto height = size.substr(size.find('x') + 1);
        stage().input.screen = {number(size), number(height)};
        step();
    }

    void open(std::string_view name) {
        if (!pelagor::open(std::string(name))) throw Trouble("can't open it");
        wait(0.1f);
    }
    void back(std::string_view) {
        stage().input.back();
        step();
        step();
    }

    // The type of `act` picks the overload of wait() that takes text. Default arguments don't work
    // through such a pointer, so run() always passes the rest, even if empty.
    struct Word { std::string_view name; void (Driver::*act)(std::string_view rest); };
    static constexpr Word words[] = {
        {"open", &Driver::open}, {"size", &Driver::size},
        {"press", &Driver::press}, {"hold", &Driver::hold}, {"touch", &Driver::lay}, {"release", &Driver::lift},
        {"carry", &Driver::carry}, {"drag", &Driver::drag}, {"type", &Driver::type}, {"back", &Driver::back},
        {"wait", &Driver::wait}, {"until", &Driver::until}, {"expect", &Driver::expect}, {"picture", &Driver::picture},
    };

    Window* window_;
    double liftedAt_ = 0;
};

}  // namespace

// A # inside a word stays, since only one after a space or at the start begins a comment: "press
// btn#2 # again" becomes "press btn#2".
static std::string_view withoutComment(std::string_view line) {
    line = trim(line.substr(0, line.find(" #")));
    return line.starts_with('#') ? "" : line;
}

bool drive(const std::string& file, Window* window) {
    auto script = readFile(file);
    if (!script) {
        logError(file + ": can't be read");
        return false;
    }

    Driver driver(window);
    int number = 0;
    for (auto& whole : split(*script, "\n")) {
        // Counts empty lines and comments too, so the number in the log is the one an editor
        // shows.
        ++number;
        auto line = withoutComment(whole);
        if (line.empty()) continue;
        try {
            driver.run(line);
        } catch (const Trouble& trouble) {
            logError(file + ":" + std::to_string(number) + ": " + trouble.what());
            return false;
        }
    }
    return true;
}

}  // namespace pelagor
