/*
 * Offers the paths of a stage and reports the one in focus. SetPathNumbers decides which buttons
 * appear and chooses the first. A press, the step button and that first choice all go through a
 * toggle, whose OnChange leads to showFocusPath, so focused_ changes in one place. In every frame,
 * update moves and colours the arrows by it.
 */
#include "battle_scene/controls/paths.h"

#include "engine/motion/easing.h"
#include "engine/objects/stage.h"
#include "engine/screens/placing.h"

#include <algorithm>

namespace pelagor {

const Fields DataUI_Battle_StageFlags::fields{FIELDS(DataUI_Battle_StageFlags, StageCode, Flags)};
const Fields ScriptTable_BattlePath::fields{FIELDS(ScriptTable_BattlePath, Datas)};

static std::vector<int> flaggedPaths(const StageNumbers& at) {
    auto table = stage().assets.load<ScriptTable_BattlePath>("ScriptTable_BattlePath");
    // Without the table, or without an entry for the stage, no path gets a flag.
    if (!table) return {};

    std::vector code{at.Area, at.Line, at.Stage};
    auto found = std::ranges::find(table->Datas, code, &DataUI_Battle_StageFlags::StageCode);
    return found == table->Datas.end() ? std::vector<int>() : found->Flags;
}

void UIToolbar_Battle_Path::Initial() {
    onClick("btn_Main", &UIToolbar_Battle_Path::onButtonMainEvent);
    for (int path = 0; path < most; ++path) {
        arrows_[path] = findChild(ui_paths[path]->object(), "img_Arrow")->get<Image>();
        on(ui_paths[path]->OnChange, [this, path](bool isOn) { if (isOn) showFocusPath(path); });
    }
}

void UIToolbar_Battle_Path::SetPathNumbers(const std::vector<int>& numbers, const StageNumbers& stage) {
    available_ = numbers;
    // From 0, 2 and 3 only 0 and 2 remain, as there are three buttons. With fewer than two left
    // the bar hides and no path is reported.
    std::erase_if(available_, [](int path) { return path >= most; });
    if (available_.size() < 2) return Hide();

    auto flagged = flaggedPaths(stage);
    for (int path = 0; path < most; ++path) {
        auto button = ui_paths[path]->object();
        findChild(button, "img_Flag")->setOn(std::ranges::count(flagged, path));
        button->setOn(std::ranges::count(available_, path));
    }
    ui_paths[available_.front()]->set(true);
}

void UIToolbar_Battle_Path::onButtonMainEvent() {
    // With paths 0 and 2, the focus goes from 0 to 2 and from there back to 0. focused_ has to be
    // among available_, or the step would run past the end.
    auto next = std::ranges::find(available_, focused_) + 1;
    ui_paths[next == available_.end() ? available_.front() : *next]->set(true);
}

void UIToolbar_Battle_Path::showFocusPath(int path) {
    if (path == focused_) return;

    focused_ = path;
    slide_ = 0;
    OnShowFocusPath(path);
}

// The arrow of the chosen path slides the way it points, and begins again.
void UIToolbar_Battle_Path::update() {
    constexpr float nearest = -6, farthest = 12, time = 0.5f;
    slide_ = slide_ < time ? slide_ + stage().frameTime() : 0;
    // Halfway, at 0.25 seconds, the arrow stands at 3.
    float ahead = ease(Easing::Linear, nearest, farthest, slide_ / time);

    for (int path = 0; path < most; ++path) {
        auto& arrow = *arrows_[path];
        bool isFocused = path == focused_;
        Vec2 onwards = (arrow.object()->rotation * Vec3(1, 0, 0)).xy();
        moveTo(*arrow.object(), onwards * (isFocused ? ahead : nearest));
        arrow.color = isFocused ? Color::named("#fa9200") : Color();
    }
}

}  // namespace pelagor
