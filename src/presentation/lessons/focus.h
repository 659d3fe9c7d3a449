// A shade over the whole screen, with a hole for the one thing that may be pressed: there the finger goes through to
// it. A glove and a few words say what to do.
//
//     auto focus = MonoUI_Teaching_Focus::Instance();
//     focus->OpenMask();
//     focus->ShowFocus(button);
//     focus->SetClick(MonoUI_Teaching_Focus::Focus, bind(this, &Lesson::goOn));
#pragma once
#include "engine/objects/click_watcher.h"
#include "presentation/lessons/glove.h"
#include "ui/dialogs/description.h"
#include "ui/root_canvas.h"

namespace pelagor {

// Lets the finger through to one thing, and hears when that one is pressed.
class TeachingListenClick : public ClickWatcher, public IHitFilter {
public:
    Ref<Object> ListenObject;
    Box Hole;  // in units of the screen, from its middle
    Delegate<void()> OnClick;

private:
    bool catches(Vec2 pixel) const override;
    void seeClick(const PointerData& data) override;
};

class MonoUI_Teaching_Focus : public Component {
public:
    static constexpr auto Asset = "monoUI_Teaching_Focus";
    enum ENUM_ClickType { Focus, Any };  // which press counts: on the thing itself, or on anything
    struct Words {
        std::string Name, Text, Face;
        UIWin_Description::ENUM_SideDirection Side{};
    };
    static Ref<MonoUI_Teaching_Focus> Instance() { return TheOnly<MonoUI_Teaching_Focus>(); }

    void OpenMask(Color tint = {});
    void CloseMask() { img_Mask->setOn(false); }
    // The hole follows the thing. It is a little larger, or has a size of its own, in units of the screen.
    void ShowFocus(Ref<Object> target, Vec2 size = {}, Vec2 offset = {});
    void HideFocus();
    void ShowPull(Ref<Object> to) { pullTo_ = to; }  // the glove pulls the thing there
    void ShowDescription(Words words);               // beside the hole; without one, at the lower edge
    void HideDescription();
    void SetClick(ENUM_ClickType type, Delegate<void()> callback);
    void CloseTeching();

    Box FocusPixels() const;                              // the hole
    bool NeedsPlaceOf(const Ref<Object>& element) const;  // for the hole, or for the words

private:
    void created() override;
    void lateUpdate() override;
    void place();
    void placeGlove(const Box& thing);
    void placeShade(const Box& hole);
    void placeWords();
    Ref<UIToolbar_Description> showWords();
    Vec2 pastGlove(const Box& words) const;
    bool hasRoom(UIWin_Description::ENUM_SideDirection side) const;

    Ref<Object> img_Mask = child("img_Mask"), img_Place = child("img_Place");
    Ref<Image> img_Focus = child("img_Focus"), img_Base = child("img_Base");
    Ref<Button> btn_AnyClick = child("btn_AnyClick");
    Ref<MonoUIAnimation_Teaching_Troop> Effect_Click = child("Effect_Click");
    Ref<TeachingListenClick> listen_;
    Ref<Object> pullTo_;
    Vec2 size_, offset_;
    Words words_;
    Box wordsPlace_;
};

}  // namespace pelagor
