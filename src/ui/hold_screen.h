// Covers everything while an animation or a request runs, so that nothing can be pressed meanwhile.
//
//     UIWin_HoldScreen::Instance()->Show();
#pragma once
#include "ui/user_interface.h"

namespace pelagor {

class UIWin_HoldScreen : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiWin_HoldScreen";

    UIWin_HoldScreen() {
        CanEscape_ = false;
        IsSilent_ = true;
    }
    static Ref<UIWin_HoldScreen> Instance();  // made on first use, and kept
    void Show() override;
};

}  // namespace pelagor
