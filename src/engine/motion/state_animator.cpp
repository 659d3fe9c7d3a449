/*
 * Plays one state at a time: each frame moves the time on, makes the clip's calls, poses the
 * object and then takes the first open way. Every change of state goes through enter(), and
 * current_ points into `states`, so that vector must stay as it is while a state is present.
 */
#include "engine/motion/state_animator.h"

#include "base/text.h"
#include "engine/objects/stage.h"

#include <algorithm>

namespace pelagor {

const Fields StateAnimator::State::fields("", {{"to", &State::to}}, Clip::fields);
const Fields StateAnimator::fields{{"states", &StateAnimator::states}};

bool StateAnimator::get(std::string_view flag) const {
    auto found = flags_.find(flag);
    return found != flags_.end() && found->second;
}

void StateAnimator::play(std::string_view name, float from) {
    auto found = std::ranges::find(states, name, &State::name);
    if (found != states.end()) enter(*found, from * found->length);
}

void StateAnimator::enter(const State& state, float time) {
    current_ = &state;
    time_ = time;

    // Gathered first, each tied to its component's life, as a listener may add or remove
    // components.
    std::vector<Ref<IStateListener>> listeners;
    for (auto& component : object()->components()) {
        auto* listener = dynamic_cast<IStateListener*>(component.get());
        if (listener) listeners.push_back({listener, component->life()});
    }
    for (auto& listener : listeners)
        if (listener) listener->OnStateEnter("Base Layer." + state.name);

    // A listener may have gone to another state meanwhile; then this one's first calls are left
    // out.
    if (current_ == &state && time == 0) state.callFirst();
}

void StateAnimator::animate() {
    if (!current_) return;
    float before = time_;
    time_ += stage().frameTime();
    current_->call(before, time_, current_->wrap);

    if (!puppet_) puppet_ = std::make_unique<Puppet>(*object());
    puppet_->pose(*current_, current_->phase(time_, current_->wrap));
    puppet_->show();

    for (auto& way : current_->to)
        if (isOpen(way)) return play(split(way, " ").front());
}

// Whether this way can be taken now: "Open when IsOpen", "Close unless IsOpen", or "OpenIdle" when the time is over.
bool StateAnimator::isOpen(const std::string& way) const {
    auto words = split(way, " ");
    if (words.size() < 3) return time_ >= current_->length;
    bool isWanted = words[1] == "when";
    // A flag that was never set counts as false, so "Close unless IsOpen" is open at once.
    return get(words[2]) == isWanted;
}

}  // namespace pelagor
