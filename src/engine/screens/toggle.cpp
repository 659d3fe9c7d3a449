#include "engine/screens/controls.h"

#include <algorithm>

namespace pelagor {

// Toggles name their group and may change it at any time, so a group finds its members among all toggles.
static std::vector<Toggle*>& toggles() {
    static std::vector<Toggle*> all;
    return all;
}
Toggle::Toggle() { toggles().push_back(this); }
Toggle::~Toggle() { std::erase(toggles(), this); }

static std::vector<Ref<Toggle>> chosenIn(const ToggleGroup* group) {
    std::vector<Ref<Toggle>> chosen;
    for (auto* toggle : toggles())
        if (toggle->life().lasts() && toggle->isSet() && toggle->group.get() == group) chosen.push_back(toggle);
    return chosen;
}

bool ToggleGroup::isAnyOn() const {
    return std::ranges::any_of(chosenIn(this), [](auto& toggle) { return toggle->running(); });
}

static void turnOffOthers(const ToggleGroup* group, const Toggle* chosen) {
    for (auto& toggle : chosenIn(group)) {
        if (!toggle || toggle == chosen) continue;  // a listener of another one may have ended it
        toggle->setSilently(false);
        toggle->OnChange(false);
    }
}

void Toggle::set(bool on) {
    if (set_ == on) return;

    set_ = on;
    ToggleGroup* group = this->group;
    bool mustStayOn = !on && group && group->strict && running() && !group->isAnyOn();
    if (mustStayOn) {
        on = true;
        set_ = true;
    }

    if (on && group) turnOffOthers(group, this);
    OnChange(on);
}

void Toggle::setAgain() {
    set(false);
    set(true);
}

}  // namespace pelagor
