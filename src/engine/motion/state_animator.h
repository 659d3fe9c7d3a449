// An object with a few states, each with its motion; it goes from one to the next by itself or by what it is told.
//
//   "StateAnimator": { "states": [
//       { "name": "Close", "length": 0.5, "moves": ["Wing turn 0: 0 80 0  0.5: 0 0 0"], "to": ["Open when IsOpen"] },
//       { "name": "Open", "length": 0.5, "moves": […], "to": ["Close unless IsOpen", "OpenIdle"] }, … ] }
//
// A way without "when" or "unless" is taken when the state's time is over.
#pragma once
#include "engine/motion/clip.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace pelagor {

// A component beside the animator that is told of each state that begins, as "Base Layer.Open".
struct IStateListener { virtual void OnStateEnter(const std::string& path) = 0; };

class StateAnimator : public Component {
public:
    struct State : Clip {
        std::vector<std::string> to;
        static const Fields fields;
    };
    std::vector<State> states;  // it begins in the first one
    static const Fields fields;

    void set(std::string_view flag, bool value) { flags_.insert_or_assign(std::string(flag), value); }
    bool get(std::string_view flag) const;
    void play(std::string_view state, float from = 0);  // `from` is a part of its time; an unknown state does nothing
    std::string_view state() const { return current_ ? std::string_view(current_->name) : ""; }
    float length() const { return current_ ? current_->length : 0; }  // of the present state

    void started() override { if (!current_ && !states.empty()) enter(states.front(), 0); }
    void animate() override;

private:
    void enter(const State& state, float time);
    bool isOpen(const std::string& way) const;

    const State* current_ = nullptr;
    float time_ = 0;
    std::map<std::string, bool, std::less<>> flags_;
    std::unique_ptr<Puppet> puppet_;
};

}  // namespace pelagor
