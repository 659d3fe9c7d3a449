// Covers everything while an animation or a request runs, so that nothing can be pressed meanwhile.
//
//     HeldScreen held;  // in a routine: until it ends, however that comes
#pragma once
#include "ui/user_interface.h"

namespace pelagor {

class UIWin_HoldScreen : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiWin_HoldScreen";

    UIWin_HoldScreen() {
        canEscape_ = false;
        isSilent_ = true;
    }
    static Ref<UIWin_HoldScreen> Instance();  // made on first use, and kept
    void Show() override;

private:
    friend class HeldScreen;
    int holders_ = 0;  // it stays until the last one has ended
};

class HeldScreen {
public:
    HeldScreen() {
        ++screen_->holders_;
        screen_->Show();
    }
    HeldScreen(const HeldScreen&) = delete;
    ~HeldScreen() { if (screen_ && --screen_->holders_ == 0) screen_->Hide(); }

private:
    Ref<UIWin_HoldScreen> screen_ = UIWin_HoldScreen::Instance();
};

}  // namespace pelagor
