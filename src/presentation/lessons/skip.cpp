/*
 * Places the button that leaves a lesson, and asks whether to skip this lesson or all. Popup
 * builds the window, hands the callback to SetButtons_Skip and then shows it. The three buttons
 * all end in onClickEvent, which passes the answer on and closes the window.
 */
#include "presentation/lessons/skip.h"

#include "core/game_message.h"
#include "core/messages.h"
#include "engine/screens/placing.h"
#include "ui/root_canvas.h"

namespace pelagor {

struct Corner {
    AnchorPresets anchor;
    PivotPresets pivot;
    Vec2 offset;
};
// Auto is 0 and so shares the place of TopRight. Offsets are negative at the right and the top,
// positive at the left and the bottom.
constexpr Corner corners[] = {  // in the order of ENUM_SkipPosition
    {AnchorPresets::TopRight, PivotPresets::TopRight, {-25, -25}},
    {AnchorPresets::TopRight, PivotPresets::TopRight, {-25, -25}},
    {AnchorPresets::BottomRight, PivotPresets::BottomRight, {-25, 25}},
    {AnchorPresets::TopLeft, PivotPresets::TopLeft, {25, -25}},
    {AnchorPresets::BottomLeft, PivotPresets::BottomLeft, {25, 25}},
};

void UI_Teaching_Skip::SetPostion(ENUM_SkipPosition position) {
    auto& corner = corners[std::size_t(position)];
    SetPivot(*RootUI(), corner.pivot);
    pelagor::SetAnchor(*RootUI(), corner.anchor, corner.offset.x, corner.offset.y);
}

using Question = UIMenu_DialogWindow_TeachingSkip;

Ref<Question> Question::Popup(const std::string& speaker, const std::string& face, CallBack callBack) {
    auto window = CreateNewScreen<Question>(RootCanvas());
    // Without a window nothing is asked: the caller gets an empty reference and callBack never
    // runs.
    if (!window) return {};

    auto root = window->RootUI();
    auto question = PGGameMessage::GetMessage(Message::SkipLesson, {speaker});
    window->SetTitle(PGGameMessage::GetMessage(Message::SkipLessonTitle));
    findUi<Text>(root, "txt_Message", Among::All)->text = question;
    findUi<Image>(root, "img_Friend", Among::All)->sprite = face;

    window->SetButtons_Skip(std::move(callBack));
    window->SetHideClose(false);
    window->Show();
    return window;
}

void Question::SetButtons_Skip(CallBack callBack) {
    callBack_ = std::move(callBack);
    onClick("btn_Cancel", &Question::onClickEvent, Cancel);
    onClick("btn_Skip", &Question::onClickEvent, Skip);
    onClick("btn_SkipAll", &Question::onClickEvent, SkipAll);
}

void Question::onClickEvent(ENUM_SkipButton button) {
    // The callback is a member of this window, so it has to run before DestroyMe.
    callBack_(button);
    DestroyMe();
}

void Question::Show() {
    UIMenu_DialogWindow::Show();
    constexpr int aboveLessons = 220;
    if (auto canvas = RootUI()->get<Canvas>()) canvas->order = aboveLessons;
}

}  // namespace pelagor
