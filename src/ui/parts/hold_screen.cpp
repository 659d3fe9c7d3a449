/*
 * Each further Show brings the cover to the front again, even while it is visible.
 */
#include "ui/parts/hold_screen.h"

#include "ui/root_canvas.h"

namespace pelagor {

Ref<UIWin_HoldScreen> UIWin_HoldScreen::Instance() { return TheOnly<UIWin_HoldScreen>(); }

void UIWin_HoldScreen::Show() {
    IUserInterface_Window::Show();
    RootUI()->moveToFront();
}

}  // namespace pelagor
