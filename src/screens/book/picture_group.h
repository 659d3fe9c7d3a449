// Who gets along: a group of pictures with a place for each, and the question before one is taken out again.
#pragma once
#include "screens/book/book_records.h"
#include "ui/parts/focus.h"
#include "ui/user_interface.h"

namespace pelagor {

using PicturePlace = DataUI_Picture_Combination::Combination;

class UI_Cell_Picture_Combination : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Cell_Picture_Combination";
    Event<int> OnAdd;  // a picture, by ID
    Event<> OnRemove;

    void Initial() override { on(btn_Root->OnClick, &UI_Cell_Picture_Combination::OnRemove); }
    void SetData(const PicturePlace& place);
    void CombinationEvent(const DataUI_Picture& picture);  // the picture is dropped here

private:
    PicturePlace data_;
    Ref<Button> btn_Root = object()->get<Button>();
    Ref<Image> img_Main = child("img_Main");
    Ref<Object> img_Plus = child("img_Plus");
};

class UI_Picture_CombinationGroup : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Picture_CombinationGroup";
    Event<int, int, int> OnAdd;  // into the group, at this place, a picture
    Event<const DataUI_Picture_Combination&, const PicturePlace&> OnRemove;

    void SetData(const DataUI_Picture_Combination& group);

private:
    Ref<FocusMain> focusMain_ = object()->get<FocusMain>();
    Ref<Object> obj_Box = child("obj_Box");
    Ref<Text> txt_Effects = child("txt_Effects");
    std::vector<Ref<UI_Cell_Picture_Combination>> cellList_;
};

class UIToolbar_Picture_Remove : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_Picture_Remove";
    Event<int, int, int> OnRemove;  // from the group, at this place, the picture

    void Initial() override;
    void SetData(const DataUI_Picture_Combination& group, const PicturePlace& place);

private:
    void onRemoveEvent();

    DataUI_Picture_Combination group_;
    PicturePlace place_;
    Ref<Image> img_Icon = child("img_Icon");
};

}  // namespace pelagor
