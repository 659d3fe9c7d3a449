/*
 * Runs an endless slideshow with two images: the present picture lies behind, and the next one
 * waits transparent in front. playAn() waits, fades the front image in and calls change(), which
 * puts that picture behind, loads the following one in front and starts playAn() anew.
 */
#include "account/bundles/slideshow.h"

#include "base/log.h"
#include "engine/objects/stage.h"
#include "engine/screens/layout.h"

#include <algorithm>

namespace pelagor {

constexpr float stays = 5;

void UIToolbar_BundleDownload_Background::ui_BG::SetData(const SpriteRatioSt& picture, bool visible) {
    auto& object = *img_BG->object();
    img_BG->sprite = picture.Name;
    object.get<AspectFitter>()->ratio = picture.Ratio;
    canvasGroup().alpha = visible;

    if (visible) object.moveTo(0);
    else object.moveToFront();
}

void UIToolbar_BundleDownload_Background::Initial() {
    for (auto name : {"img_BG_0", "img_BG_1"}) onClick(name, &UIToolbar_BundleDownload_Background::bgClickEvent);
    onClick("btn_Next", &UIToolbar_BundleDownload_Background::change, 1);
    onClick("btn_Last", &UIToolbar_BundleDownload_Background::change, -1);

    table_ = stage().assets.load<ScriptTable_SceneChange>("ScriptTable_SceneChange");
    if (!table_ || table_->Datas.empty()) logInfo("資料沒有");
    else set_Immediately(0);
}

void UIToolbar_BundleDownload_Background::Show() {
    IUserInterface::Show();
    change(0);
}

void UIToolbar_BundleDownload_Background::set_Immediately(int index) {
    auto& pictures = table_->Datas;
    int count = int(pictures.size());
    // Adding the count keeps a step back from turning negative: of 4 pictures, -1 gives 3 and 4
    // gives 0. The table must not be empty.
    dataIndex_ = (index + count) % count;
    int next = (dataIndex_ + 1) % count;
    shown_.SetData(pictures[size_t(dataIndex_)], true);
    next_.SetData(pictures[size_t(next)], false);
}

void UIToolbar_BundleDownload_Background::change(int by) {
    if (!table_ || table_->Datas.empty()) return;

    // Without this, the old routine would go on beside the new one and change pictures too early.
    stopRoutines();
    set_Immediately(dataIndex_ + by);
    start(playAn());
}

Routine UIToolbar_BundleDownload_Background::playAn() {
    isAnimg_ = false;
    co_await seconds(stays);

    isAnimg_ = true;
    // The extra frame makes sure that full opacity is shown: with frames of 0.3 s, t runs 0, 0.3,
    // 0.6, 0.9, 1.2, and the last gives 1.
    for (float t = 0; t <= 1 + stage().frameTime(); t += stage().frameTime()) {
        next_.canvasGroup().alpha = std::min(t, 1.0f);
        co_await nextFrame();
    }
    // This has to come last, because change() stops the running routines.
    change(1);
}

}  // namespace pelagor
