// The modal question: a title, a message and a row of buttons. One click answers and destroys it.
#pragma once
#include "ui/dialogs/dialog_button.h"
#include "ui/user_interface.h"

#include <map>
#include <set>
#include <string>
#include <vector>

namespace pelagor {

// Asks one question in a window that the templated Popup fills in completely before it shows it.
// Buttons come either from descriptions or from plain kinds, and each sort has its own SetButtons,
// its own map and its own stored answer, so a click reaches the callback of the sort it was made
// from. The two static AddButton need no window of this class, which lets other windows put the
// same buttons on a bar of their own. The numbers in orderDic_ are shared by all windows of this
// class.
class UIMenu_DialogWindow : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiMenu_DialogWindow";
    using Description = DataUI_DialogWindow_Button::Ref;
    using OnDescription = Delegate<void(Description)>;
    using OnKind = Delegate<void(ENUM_DialogButtonType)>;

    UIMenu_DialogWindow() { escapeHide_ = false; }

    static Ref<UIMenu_DialogWindow> Popup();  // empty and not shown
    template <class Answer, class Buttons>
    static Ref<UIMenu_DialogWindow> Popup(const std::string& title, const std::string& message, Answer answer,
                                          bool useHide, const Buttons& buttons) {
        auto window = Popup();
        if (!window) return {};
        window->SetTitle(title);
        window->SetMessage(message, Align::Center, {}, 40);
        // The types of answer and buttons choose the overload: descriptions go with OnDescription,
        // kinds with OnKind. A braced list can't be passed to Popup, because Buttons couldn't be
        // deduced from it, so the caller needs a real vector.
        window->SetButtons(std::move(answer), buttons);
        window->SetHideClose(useHide);
        window->Show();
        return window;
    }

    void SetTitle(const std::string& title) { SetTitle(title, !title.empty()); }
    virtual void SetTitle(const std::string& title, bool show);
    virtual void SetMessage(const std::string& message, Align align, Color color, int fontSize);
    void SetButtons(OnDescription answer, const std::vector<Description>& descriptions);
    virtual void SetButtons(OnKind answer, const std::vector<ENUM_DialogButtonType>& kinds);
    void SetHideClose(bool useHide);  // before it is shown: whether the player may leave without an answer
    void SetPosition(Vec2 position);

    void Show() override;
    void Release() override;

    static Ref<Button> AddButton(Object* bar, const std::string& name, const DataUI_DialogWindow_Button& looks);
    static Ref<Button> AddButton(Object* bar, ENUM_DialogButtonType kind);

    std::map<Description, Ref<Button>> ButtonDic;
    std::map<ENUM_DialogButtonType, Ref<Button>> ButtonDic_ENUM;

private:
    void onClickEvent(Description description);
    void onEnumClickEvent(ENUM_DialogButtonType kind);

    Ref<Text> txt_Title = child("txt_Title");
    Ref<Text> txt_Message = child("txt_Message");
    Ref<Object> obj_Title = child("obj_Title");
    Ref<Object> obj_BtnLocation = child("obj_BtnLocation");
    Ref<Object> img_Bg = child("img_Bg");
    Ref<Button> btn_Close = child("btn_Close");
    OnDescription onClick_;
    OnKind onEnumClick_;
    int orderID_ = 0;
    static inline std::set<int> orderDic_;  // taken by the windows that are shown
};

}  // namespace pelagor
