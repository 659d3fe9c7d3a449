// What a thing is, told beside it while it is pressed. The panel looks for room above, below, left or right of the
// thing, and its arrow points there.
//
//     UIWin_Description::ShowWhileHeld(btn_Main, [this] {
//         UIWin_Description::ShowDescription(name, info, btn_Main, {.Icon = "14-01-0004", .PlayerCount = 12});
//     });
#pragma once
#include "engine/screens/controls.h"

#include <optional>
#include <string>

namespace pelagor {

class ButtonStayLongPress;

class UIToolbar_Description : public Component {
public:
    // How far the arrow stands off the panel's edge, on each side.
    float MarkDistance_Top = 0, MarkDistance_Left = 0, MarkDistance_Right = 0, MarkDistance_Down = 0;
    static const Fields fields;

    static Ref<UIToolbar_Description> Create(Object* parent, const std::string& assetName);

    // Returns the height that the panel needs. With neither name nor description the panel hides.
    float SetDescription(const std::string& name, const std::string& desc, const std::string& icon,
                         std::optional<int> playercount, float rectWidth);

    // Put the panel on one side of `pos`, which is given in the units of the panel's parent. The offset moves the panel
    // along that side; the arrow still points at the place.
    void SetTop(Vec2 pos, float distance, float offsetX = 0);
    void SetDown(Vec2 pos, float distance, float offsetX = 0);
    void SetLeft(Vec2 pos, float distance, float offsetY = 0);
    void SetRight(Vec2 pos, float distance, float offsetY = 0);
    void Offset(Vec2 by);

    void Show() { object()->setOn(true); }
    void Hide() { object()->setOn(false); }
    void DestroyMe();

private:
    struct Side;
    void stand(const Side& side, Vec2 pos, Vec2 mark, Vec2 offset, float distance);

    Ref<Text> txt_Name = child("txt_Name");
    Ref<Text> txt_Description = child("txt_Description");
    Ref<Text> txt_PlayerCount = child("txt_PlayerCount");
    Ref<Image> img_BGMark = child("img_BGMark");
    Ref<Image> img_IconCount = child("img_IconCount");
    Ref<Object> obj_PlayerCount = child("obj_PlayerCount");
};

// Shows what a thing is. There is only one such panel on the screen at a time.
struct UIWin_Description {
    enum class ENUM_Style { Normal, Teaching };  // a normal panel keeps the rest of the screen from reacting
    enum class ENUM_SideDirection { Auto, Top, Down, Left, Right };
    struct How {
        std::string Icon = {};
        std::optional<int> PlayerCount = {};
        float Distance = 0, RectWidth = 400;
        ENUM_Style Style = ENUM_Style::Normal;
        ENUM_SideDirection SideDirection = ENUM_SideDirection::Auto;
    };
    static Ref<UIToolbar_Description> ShowDescription(const std::string& name, const std::string& desc,
                                                      const Object* target, const How& how);
    static void HideDescription();

    // A long press on the object shows what "show" shows, for as long as it lasts.
    static Ref<ButtonStayLongPress> ShowWhileHeld(Object* object, Delegate<void()> show);
};

// Spare: explains the object by two messages, while it is held. Stands beside a ButtonStayLongPress.
class Mono_SimpleDescription : public Component {
public:
    std::int64_t NameCode = 0, DesCode = 0;
    static const Fields fields;
    void OnLongClickEvent(bool shows);

private:
    void created() override;
};

}  // namespace pelagor
