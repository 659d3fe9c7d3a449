// What moves on the screens of the way in: a text whose dots come and go, a mark that turns, and the game's title.
#pragma once
#include "engine/screens/controls.h"

namespace pelagor {

class MonoUI_Loading : public Component {
public:
    std::int64_t MsgCode = 0;  // of the text
    std::string TestString;    // in its place while the message is unknown
    int ShowDotLength = 3;
    float WaitTime = 0.5f;     // between two dots
    static const Fields fields;

private:
    void enabled() override;
    Routine run();
};

class MonoUI_LoadingWait : public Component {
public:
    Color StarColor, EndColor{0.5f, 0.5f, 0.5f};
    float CircleTime = 2;      // of one turn
    static const Fields fields;

private:
    void animate() override;
};

// Comes in with one clip of the armature beside it, and goes on with another.
class MonoUI_SignIn_Logo : public Component {
public:
    std::string FirstClipName, LoopClipName;
    static const Fields fields;

private:
    void created() override;
    void enabled() override;
    void playLoop();
};

}  // namespace pelagor
