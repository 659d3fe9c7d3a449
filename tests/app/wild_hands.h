// The hands of somebody who presses, pulls, holds and types whatever there is, and whose game is interrupted in every
// way.
#pragma once
#include "base/random.h"
#include "engine/objects/stage.h"

#include <map>
#include <set>

namespace pelagor {

struct WildHands {
    Random random{0};
    std::set<std::string> seen;  // what was to be seen on the way, by the names of its assets

    void doAnything();  // no time passes
    void letGo();

    static Vec2 middle(const Object& element);
    static bool isInFront(const Object& element);
    static Ref<Object> wayOut();  // what closes or leaves what is open; none where only the back key does

private:
    Vec2 anything();
    void type();
    void interrupt();

    std::map<int, Vec2> fingers_;
    std::map<std::pair<std::string, int>, int> tried_;  // how often: controls, by name and place among the others
};

}  // namespace pelagor
