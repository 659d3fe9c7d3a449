// Leaving a lesson: a button in a corner, and the question whether to skip this one or all.
#pragma once
#include "ui/dialogs/dialog_window.h"

namespace pelagor {

enum class ENUM_SkipPosition { Auto, TopRight, BottomRight, TopLeft, BottomLeft };

class UI_Teaching_Skip : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Teaching_Skip";
    Event<> OnSkip;
    void Initial() override { onClick("btn_Skip", &UI_Teaching_Skip::OnSkip); }
    void SetPostion(ENUM_SkipPosition position);
};

class UIMenu_DialogWindow_TeachingSkip : public UIMenu_DialogWindow {
public:
    static constexpr auto Asset = "uiMenu_DialogWindow_TeachingSkip";
    enum ENUM_SkipButton { Cancel, Skip, SkipAll };
    using CallBack = Delegate<void(ENUM_SkipButton)>;

    static Ref<UIMenu_DialogWindow_TeachingSkip> Popup(const std::string& speaker, const std::string& face,
                                                       CallBack callBack);
    void SetButtons_Skip(CallBack callBack);
    void Show() override;

private:
    void onClickEvent(ENUM_SkipButton button);
    CallBack callBack_;
};

}  // namespace pelagor
