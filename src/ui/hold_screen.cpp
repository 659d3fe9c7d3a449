/*
 * Keeps one covering window for all callers and makes a new one if the old has ended.
 */
#include "ui/hold_screen.h"

#include "ui/root_canvas.h"

namespace pelagor {

Ref<UIWin_HoldScreen> UIWin_HoldScreen::Instance() {
    static Ref<UIWin_HoldScreen> instance;
    if (!instance) instance = createNewScreen<UIWin_HoldScreen>(rootCanvas());
    return instance;
}

void UIWin_HoldScreen::Show() {
    IUserInterface_Window::Show();
    // Windows opened since the last Show may otherwise lie above it.
    RootUI()->moveToFront();
}

}  // namespace pelagor
