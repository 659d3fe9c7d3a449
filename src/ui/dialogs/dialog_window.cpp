#include "ui/dialogs/dialog_window.h"

#include "engine/screens/layout.h"
#include "ui/root_canvas.h"

namespace pelagor {

constexpr const char* kindNames[] = {"OK", "Yes", "Confirm", "Close", "Cancel"};
constexpr int firstOrder = 150;

Ref<UIMenu_DialogWindow> UIMenu_DialogWindow::Popup() { return createNewScreen<UIMenu_DialogWindow>(rootCanvas()); }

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

Ref<Button> UIMenu_DialogWindow::AddButton(Object* bar, const std::string& name, const DataUI_DialogWindow_Button& looks) {
    auto object = loadScreen(bar, "ui_DialogWindow_Button");
    object->rename("ui_DialogWindow_Button_" + name);
    if (!looks.ButtonSprite.empty()) object->get<Image>()->sprite = looks.ButtonSprite;
    findUi<Text>(object, "txt_Name")->text = looks.Text;
    return object->get<Button>();
}

Ref<Button> UIMenu_DialogWindow::AddButton(Object* bar, ENUM_DialogButtonType kind) {
    auto looks = DataUI_DialogWindow_Button::GetData(kind);
    return looks ? AddButton(bar, kindNames[static_cast<int>(kind)], *looks) : nullptr;
}

void UIMenu_DialogWindow::SetButtons(OnDescription answer, const std::vector<Description>& descriptions) {
    OnClick_ = std::move(answer);
    for (size_t i = 0; i < descriptions.size(); ++i) {
        auto button = ButtonDic[descriptions[i]] = AddButton(obj_BtnLocation, std::to_string(i), *descriptions[i]);
        on(button->OnClick, &UIMenu_DialogWindow::OnClickEvent, descriptions[i]);
    }
}

void UIMenu_DialogWindow::SetButtons(OnKind answer, const std::vector<ENUM_DialogButtonType>& kinds) {
    OnEnumClick_ = std::move(answer);
    for (auto kind : kinds)
        if (auto button = AddButton(obj_BtnLocation, kind)) {
            ButtonDic_ENUM[kind] = button;
            on(button->OnClick, &UIMenu_DialogWindow::OnEnumClickEvent, kind);
        }
}

void UIMenu_DialogWindow::OnClickEvent(Description description) {
    OnClick_(description);
    DestroyMe();
}

void UIMenu_DialogWindow::OnEnumClickEvent(ENUM_DialogButtonType kind) {
    OnEnumClick_(kind);
    DestroyMe();
}

void UIMenu_DialogWindow::SetHideClose(bool useHide) {
    CanEscape_ = useHide;
    if (useHide) ClosesOnPress();
    else btn_Close->object()->setOn(false);
}

void UIMenu_DialogWindow::SetPosition(Vec2 position) { moveTo(*img_Bg, position); }

void UIMenu_DialogWindow::Show() {
    IUserInterface_Window::Show();
    rebuildNow(RootUI());
    if (auto canvas = RootUI()->get<Canvas>()) {
        canvas->order = OrderID_ = s_OrderDic.empty() ? firstOrder : *s_OrderDic.rbegin() + 1;
        s_OrderDic.insert(OrderID_);
    }
}

void UIMenu_DialogWindow::Release() {
    s_OrderDic.erase(OrderID_);
    IUserInterface_Window::Release();
}

}  // namespace pelagor
