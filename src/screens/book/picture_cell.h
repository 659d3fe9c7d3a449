// A picture of the book: in the row below its page, from where it is pulled into a group,
// and in the air on its way there.
#pragma once
#include "engine/objects/stage.h"
#include "screens/book/book_records.h"
#include "ui/parts/drag_cell.h"
#include "ui/user_interface.h"

namespace pelagor {

void ShowLevel(const Ref<Text>& text, const DataUI_Picture& picture);
std::shared_ptr<Material> InkOf(const DataUI_Picture& picture);  // sepia for a pale one

class UI_Cell_Picture : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Cell_Picture";
    void SetData(const DataUI_Picture& picture);

private:
    Ref<Image> img_Main = child("img_Main");
};

class MonoUI_Cell_Picture_Select : public IMonoUI_DragWayCell_All {
public:
    PictureRef Data;

private:
    bool CanDarg() override;
    void Build_DragCell() override;
    void Release_DragCell() override { stage().destroy(rect_DragCell); }
    void DragEndEvent() override;

    PictureRef held_;  // the servers' answer may change Data while this one is dragged
};

class UI_Cell_Picture_Select : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Cell_Picture_Select";
    Event<> OnFocus;

    void Initial() override;
    void SetToggleGroup(Ref<ToggleGroup> group) { toggle_Main->group = group; }
    void SetData(const PictureRef& picture);
    void SetFocus();

private:
    Ref<Toggle> toggle_Main = object()->get<Toggle>();
    Ref<MonoUI_Cell_Picture_Select> drag_;
    Ref<Image> img_Main = child("img_Main"), img_LevelBG = child("img_LevelBG");
    Ref<Text> txt_Level = child("txt_Level");
    Ref<Object> img_IsNew = child("img_IsNew"), img_Used = child("img_Used");
};

}  // namespace pelagor
