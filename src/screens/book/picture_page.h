// The open page of the book: a picture, what it does for the island, and what it takes to study it further. The notes
// say what has been found out by then.
#pragma once
#include "screens/book/book_records.h"
#include "ui/items/goods_cells.h"

namespace pelagor {

class UIToolbar_Picture_Detail : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_Picture_Detail";
    void Initial() override { ClosesOnPress(); }
    void SetData(const Data_Illu& illu);
};

class UIMenu_Picture_Main : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_Picture_Main";
    Event<const Data_Illu&> OnUpgrade;

    void Initial() override;
    void SetData(const PictureRef& picture);  // an empty page for none, and for one that isn't the player's

private:
    void showDetail();
    void onUpgradeEvent();

    PictureRef data_;
    Ref<UIToolbar_Picture_Detail> toolbar_PictureDetail_;
    Ref<UI_Exchange_NeedItem> goods_;
    Ref<Image> img_Main = child("img_Main"), img_LevelBarMask = child("img_LevelBarMask");
    Ref<Text> txt_Name = child("txt_Name"), txt_Level = child("txt_Level"), txt_ExpPercent = child("txt_ExpPercent");
    Ref<Text> txt_Effect = child("txt_Effect"), txt_Current = child("txt_Current"), txt_Next = child("txt_Next");
    Ref<Button> btn_Upgrade = child("btn_Upgrade");
    Ref<Object> obj_Item = child("obj_Item"), img_AscendingStarMark = child("img_AscendingStarMark");
    Ref<Object> txtTitle_MaxLevel = child("txtTitle_MaxLevel");
};

}  // namespace pelagor
