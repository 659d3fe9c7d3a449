// How tabs, toggles and cells look when they are chosen, locked or at rest.
//
// A hub stands on the toggle. Looks on its object and below each change one thing, and have a value for each state:
//
//     "toggle_Heroes": { "with": { "ToggleFocusLockMain": {},
//                                "ToggleFocus_ImageColor": { "Focus": "gold", "UnFocus": "steel", "Lock": "faint" } } }
//     hub->SetIsLock(level < 5);
#pragma once
#include "engine/objects/component.h"

#include <vector>

namespace pelagor {

class Toggle;

struct IUIToggleFocus {
    virtual void ShowFocus(bool isFocus) = 0;
    // Without a value for the state, these two change nothing.
    virtual void ShowLock(bool isLock, bool isFocus) = 0;
    virtual void ShowNormal() = 0;
};

class FocusMain : public Component {
public:
    bool IsFocus() const { return isFocus_; }
    void SetIsFocus(bool isFocus) { ShowAllFocus(isFocus); }

protected:
    void created() override;
    virtual void ShowAllFocus(bool isFocus);  // a hub that is off only remembers it

    std::vector<Ref<IUIToggleFocus>> subFocus_;  // some may have gone meanwhile

private:
    bool isFocus_ = true;
};

// Follows the toggle on its own object.
class ToggleFocusMain : public FocusMain {
protected:
    void created() override;
    void enabled() override;

    Ref<Toggle> toggle_;
};

// Shows its looks at rest while it is off.
class ToggleFocusEnableMain : public ToggleFocusMain {
    void disabled() override {
        for (auto& look : subFocus_)
            if (look) look->ShowNormal();
    }
};

// Whatever the toggle says, a lock shows. A locked toggle can't be pressed.
class ToggleFocusLockMain : public ToggleFocusMain {
public:
    bool LockCanClcik = false;  // a locked toggle can be pressed all the same
    static const Fields fields;

    bool IsLock() const { return isLock_; }
    void SetIsLock(bool isLock);

private:
    void ShowAllFocus(bool) override { SetIsLock(isLock_); }

    bool isLock_ = false;
};

void RegisterFocus();

}  // namespace pelagor
