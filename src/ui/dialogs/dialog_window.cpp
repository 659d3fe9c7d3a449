/*
 * Builds and runs the message window. The setters fill in title, message and buttons; each button
 * is bound to its own description or kind, and a press passes that to the stored answer and then
 * destroys the window. Show puts the window above those whose orders are in orderDic_, and Release
 * takes its order out again.
 */
#include "ui/dialogs/dialog_window.h"

#include "engine/screens/layout.h"
#include "ui/root_canvas.h"

namespace pelagor {

// Indexed by the number of the kind, so it has to keep the order of ENUM_DialogButtonType.
// AddButton reads it only for kinds that GetData knows, and those end at Cancel.
constexpr const char* kindNames[] = {"OK", "Yes", "Confirm", "Close", "Cancel"};
constexpr int firstOrder = 150;

Ref<UIMenu_DialogWindow> UIMenu_DialogWindow::Popup() { return CreateNewScreen<UIMenu_DialogWindow>(RootCanvas()); }

void UIMenu_DialogWindow::SetTitle(const std::string& title, bool show) {
    txt_Title->text = title;
    obj_Title->setOn(show);
}

void UIMenu_DialogWindow::SetMessage(const std::string& message, Align align, Color color, int fontSize) {
    txt_Message->text = message;
    txt_Message->align = align;
    txt_Message->color = color;
    txt_Message->fontSize = float(fontSize);
}

Ref<Button> UIMenu_DialogWindow::AddButton(Object* bar, const std::string& name,
                                           const DataUI_DialogWindow_Button& looks) {
    auto object = LoadScreen(bar, "ui_DialogWindow_Button");
    object->rename("ui_DialogWindow_Button_" + name);
    // Without a sprite of its own the button keeps the picture from the asset.
    if (!looks.ButtonSprite.empty()) object->get<Image>()->sprite = looks.ButtonSprite;
    findUi<Text>(object, "txt_Name")->text = looks.Text;
    return object->get<Button>();
}

Ref<Button> UIMenu_DialogWindow::AddButton(Object* bar, ENUM_DialogButtonType kind) {
    auto looks = DataUI_DialogWindow_Button::GetData(kind);
    return looks ? AddButton(bar, kindNames[int(kind)], *looks) : nullptr;
}

void UIMenu_DialogWindow::SetButtons(OnDescription answer, const std::vector<Description>& descriptions) {
    onClick_ = std::move(answer);
    for (size_t i = 0; i < descriptions.size(); ++i) {
        auto& description = descriptions[i];
        // Named by its place in the list, from 0. The description is dereferenced here, so the
        // list must hold no null.
        auto button = AddButton(obj_BtnLocation, std::to_string(i), *description);
        ButtonDic[description] = button;
        on(button->OnClick, &UIMenu_DialogWindow::onClickEvent, description);
    }
}

void UIMenu_DialogWindow::SetButtons(OnKind answer, const std::vector<ENUM_DialogButtonType>& kinds) {
    onEnumClick_ = std::move(answer);
    for (auto kind : kinds) {
        auto button = AddButton(obj_BtnLocation, kind);
        // A kind without a preset gets no button, and the others still do.
        if (!button) continue;
        ButtonDic_ENUM[kind] = button;
        on(button->OnClick, &UIMenu_DialogWindow::onEnumClickEvent, kind);
    }
}

void UIMenu_DialogWindow::onClickEvent(Description description) {
    // The answer is called while the window still exists, and only then is the window destroyed;
    // both kinds of buttons keep this order.
    onClick_(description);
    DestroyMe();
}

void UIMenu_DialogWindow::onEnumClickEvent(ENUM_DialogButtonType kind) {
    onEnumClick_(kind);
    DestroyMe();
}

// With false the close button goes and canEscape_ is off, so the player has to press one of the
// answer buttons.
void UIMenu_DialogWindow::SetHideClose(bool useHide) {
    canEscape_ = useHide;
    if (useHide) ClosesOnPress();
    else btn_Close->object()->setOn(false);
}

void UIMenu_DialogWindow::SetPosition(Vec2 position) { moveTo(*img_Bg, position); }

void UIMenu_DialogWindow::Show() {
    IUserInterface_Window::Show();
    rebuildNow(RootUI());
    auto canvas = RootUI()->get<Canvas>();
    if (!canvas) return;

    // One above the highest order in the set, or 150 if it is empty. With 150 and 151 taken the
    // next is 152, even if 150 is released in between, so a new window never lands below an open
    // one.
    orderID_ = orderDic_.empty() ? firstOrder : *orderDic_.rbegin() + 1;
    orderDic_.insert(orderID_);
    canvas->order = orderID_;
}

void UIMenu_DialogWindow::Release() {
    // Frees the number: once the set is empty, counting starts at 150 again.
    orderDic_.erase(orderID_);
    IUserInterface_Window::Release();
}

}  // namespace pelagor
