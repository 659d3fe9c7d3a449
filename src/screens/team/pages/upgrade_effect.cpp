/*
 * Plays a short animation with a number above a page and hides it when it is complete.
 */
#include "screens/team/pages/upgrade_effect.h"

#include "base/numbers.h"
#include "ui/rectangles.h"

namespace pelagor {

void UpgradeEffect::View::Initial() { on(armature->OnComplete, &IUserInterface::Hide); }

void UpgradeEffect::Play(Object* page, std::string_view asset, int number, const std::string& icon) {
    // The asset counts until a view is made; later calls reuse that view, so each kind needs its
    // own UpgradeEffect.
    if (!view_) view_ = ScreenOver<View>(LoadScreen(GetTopmostCanvas(page)->object(), asset));
    if (!view_) return;

    view_->page = page;
    view_->txt_Number->text = numberText(number);
    if (!icon.empty()) view_->img_Sign->sprite = icon;

    constexpr int once = 1;
    view_->Hide();  // one that still plays begins anew
    view_->Show();
    view_->armature->play({}, once);
}

}  // namespace pelagor
