// What the player does with finger, mouse and keys. A window or a test tells it; all other code reads it.
#pragma once
#include "engine/objects/geometry.h"

#include <optional>
#include <string>
#include <vector>

namespace pelagor {

struct Touch {
    enum Phase { Began, Moved, Still, Ended, Cancelled } phase = Began;
    int finger = 0;
    Vec2 position, movement;  // in pixels, from the lower left corner
    bool over() const { return phase == Ended || phase == Cancelled; }
};

class Input {
public:
    static constexpr int mouse = 0;  // counts as a finger, and stays on the screen when its button goes up

    // What this step found. The primary button or the first finger:
    bool down = false, up = false, held = false;
    Vec2 position;
    bool hovers = false;             // there is a mouse over the screen
    std::vector<Touch> touches;      // each finger on the screen, and those that left it just now
    float wheel = 0;                 // in notches, away from the player is positive
    static constexpr float wheelNotch = 60;  // counts as if two fingers had moved so far apart
    bool backDown = false;
    bool typing = false;             // a field is being edited: the window has a keyboard, and back ends that first
    std::string typed;               // with '\b' for the erase key and '\n' for enter or back
    std::string composed;            // letters that still become others, such as Chinese ones: not typed yet
    Box field;                       // the one that is being edited, in pixels: the system shows its choices beside it
    bool isOverControl = false;      // a screen control lies under the pointer

    // The window reports here what happens between two steps, in pixels. A finger that goes down and up meanwhile does
    // so in two steps, so that code that reads the state misses neither.
    void touch(int finger, Touch::Phase phase, Vec2 at) { next_.touches.push_back({phase, finger, at, {}}); }
    void move(Vec2 position) { next_.hover = position; }     // the mouse, no button held
    void turn(float wheel) { next_.wheel += wheel; }
    void back() { next_.back = true; }
    void type(const std::string& text) { next_.typed += text; }

    void letGo();                    // of everything: the player turned to another program

    void sample();                   // begins a step: takes over what was reported since the last one

    Vec2 screen{1920, 1080};         // the picture's size in pixels

private:
    void take(const Touch& event);

    struct Next {
        std::vector<Touch> touches;
        std::optional<Vec2> hover;
        float wheel = 0;
        bool back = false;
        std::string typed;
    } next_;
};

}  // namespace pelagor
