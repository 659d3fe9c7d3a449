/*
 * Shows the page of one picture and, above it, a window with its notes. Initial has to run first,
 * since it makes the goods cell and the window. SetData keeps the picture in data_, from where the
 * two press handlers read it, so they need an earlier SetData with a picture of the player's. A
 * study isn't carried out here but leaves as OnUpgrade.
 */
#include "screens/book/picture_page.h"

#include "base/numbers.h"
#include "core/messages.h"
#include "core/number_format.h"
#include "engine/pictures/material.h"
#include "screens/book/picture_cell.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/payable.h"
#include "ui/items/stars.h"
#include "ui/parts/focus.h"
#include "ui/rectangles.h"

namespace pelagor {

void UIToolbar_Picture_Detail::SetData(const Data_Illu& illu) {
    // The order matters: the name at i belongs to the condition and the text that lie i after the
    // first ones. A new note has to take the same position in all three.
    constexpr const char* notes[] = {"ui_BodyType",       "ui_LifeTime",     "ui_LivingArea", "ui_Food",
                                     "ui_SurvivalStatus", "ui_NaturalEnemy", "ui_Feature",    "ui_FaceProblem"};
    for (int i = 0; i < int(std::size(notes)); ++i) {
        int level = illu.GetLockCondition(ENUM_IlluLockConditionType(IlluAttr::FirstLockCondition + i));
        // The level itself counts: a note that asks for 3 shows its text at level 3, and at level
        // 2 a message that names the 3.
        bool isKnown = illu.CurrentLevel() >= level;
        auto words = isKnown ? illu.GetLockInfo(ENUM_IlluLockInfoType(IlluAttr::FirstLockInfo + i))
                             : PGGameMessage::GetMessage(Message::NoteNeedsLevel, {numberText(level)});

        auto note = findChild(object(), notes[i], Among::All);
        findUi<Text>(note, "txt_Description", Among::All)->text = words;
        note->get<FocusMain>()->SetIsFocus(isKnown);
    }
}

void UIMenu_Picture_Main::Initial() {
    goods_ = ScreenOver<UI_Exchange_NeedItem>(child("ui_Cell_StageInfo_Item").object);
    // The window is put on the topmost canvas instead of inside the page, and stays hidden until
    // showDetail.
    toolbar_PictureDetail_ = CreateScreen<UIToolbar_Picture_Detail>(GetTopmostCanvas(object())->object());
    toolbar_PictureDetail_->Hide();

    for (auto opener : {"btn_ReviewDetail", "img_Main"}) onClick(opener, &UIMenu_Picture_Main::showDetail);
    on(btn_Upgrade->OnClick, &UIMenu_Picture_Main::onUpgradeEvent);
}

void UIMenu_Picture_Main::SetData(const PictureRef& picture) {
    SetVisible(picture && picture->IsOwn());
    // For no picture, or one that isn't the player's, the page is hidden and data_ keeps the
    // picture from before.
    if (!IsVisible()) return;

    data_ = picture;
    auto& illu = *picture->Illu;
    img_Main->sprite = illu.Icon_Large();
    img_Main->material = InkOf(*picture);
    ShowStars(object(), illu.StarLevel(), picture->IsPale());
    txt_Name->text = illu.Name();
    ShowLevel(txt_Level, *picture);

    bool isMax = picture->IsMaxLevel();
    // Progress runs in percent, the fill from 0 to 1: 40 gives 0.4. At the highest level the bar
    // is full whatever the progress says.
    img_LevelBarMask->fill = isMax ? 1 : illu.CurrentResearchProgress() / 100;
    txt_ExpPercent->text = isMax ? "Max" : PercentText(illu.CurrentResearchProgress());
    txtTitle_MaxLevel->setOn(isMax);
    // These parts speak of the next level, so they go off once there is none, and come back for a
    // picture that can still grow.
    for (auto& part : {txt_Next->object(), img_AscendingStarMark, obj_Item, btn_Upgrade->object()}) part->setOn(!isMax);

    txt_Effect->text = picture->EffectDescription;
    txt_Current->text = picture->CurrentEffect;
    txt_Next->text = picture->NextEffect;
    goods_->SetData(picture->UpgradeItem, 1);
    ShowPayable(btn_Upgrade, CanUpgrade(illu));
}

void UIMenu_Picture_Main::showDetail() {
    // Filled at each opening, so the notes fit the picture and level shown now.
    toolbar_PictureDetail_->SetData(*data_->Illu);
    toolbar_PictureDetail_->Show();
}

void UIMenu_Picture_Main::onUpgradeEvent() {
    // Asked again at the press instead of remembered from SetData. A no brings a message, and no
    // event goes out.
    if (CanUpgrade(*data_->Illu)) OnUpgrade(*data_->Illu);
    else UIWin_DialogSystem::Dialog_Center(Message::TooFewNotes);
}

}  // namespace pelagor
