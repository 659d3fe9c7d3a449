// What the player does with finger, mouse and keys. A window or a test tells it; everybody else reads it.
#pragma once
#include "engine/geometry.h"

#include <string>
#include <vector>

namespace pelagor {

struct Touch {
    enum Phase { Began, Moved, Still, Ended, Cancelled } phase = Began;
    int finger = 0;
    Vec2 position, movement;  // in pixels, from the lower left corner
};

class Input {
public:
    // What this step found. The primary button or the first finger:
    bool down = false, up = false, held = false;
    Vec2 position;
    std::vector<Touch> touches;  // on the desktop the mouse counts as one
    float wheel = 0;
    bool backDown = false;
    std::string typed;           // with '\b' for the erase key and '\n' for enter
    bool overControl = false;    // a screen control lies under the pointer

    // What happened since the last one, in pixels.
    void touch(int finger, Touch::Phase phase, Vec2 position);
    void move(Vec2 position);    // the mouse, no button held
    void turn(float wheel) { next_.wheel += wheel; }
    void back() { next_.back = true; }
    void type(std::string text) { next_.typed += text; }

    void sample();               // the step's turn

    Vec2 screen{1920, 1080};     // the picture's size in pixels

private:
    struct Next { std::vector<Touch> touches; float wheel = 0; bool back = false; std::string typed; } next_;
};

}  // namespace pelagor
