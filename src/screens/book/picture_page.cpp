#include "screens/book/picture_page.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/messages.h"
#include "core/number_format.h"
#include "engine/pictures/material.h"
#include "screens/book/picture_cell.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/payable.h"
#include "ui/parts/focus.h"
#include "ui/rectangles.h"

namespace pelagor {

void UIToolbar_Picture_Detail::SetData(const Data_Illu& illu) {
    constexpr const char* notes[] = {"ui_BodyType",       "ui_LifeTime",     "ui_LivingArea", "ui_Food",
                                     "ui_SurvivalStatus", "ui_NaturalEnemy", "ui_Feature",    "ui_FaceProblem"};
    for (int i = 0; i < int(std::size(notes)); ++i) {
        auto note = findChild(object(), notes[i], Among::All);
        int level = illu.GetLockCondition(ENUM_IlluLockConditionType(IlluAttr::FirstLockCondition + i));
        bool isKnown = illu.CurrentLevel() >= level;
        findUi<Text>(note, "txt_Description", Among::All)->text =
            isKnown ? illu.GetLockInfo(ENUM_IlluLockInfoType(IlluAttr::FirstLockInfo + i))
                    : fill(PGGameMessage::GetMessage(Message::NoteNeedsLevel), {numberText(level)});
        note->get<FocusMain>()->SetIsFocus(isKnown);
    }
}

void UIMenu_Picture_Main::Initial() {
    goods_ = screenOver<UI_Exchange_NeedItem>(child("ui_Cell_StageInfo_Item").object);
    toolbar_PictureDetail_ = createScreen<UIToolbar_Picture_Detail>(GetTopmostCanvas(object())->object());
    toolbar_PictureDetail_->Hide();
    on(btn_ReviewDetail->OnClick, &UIMenu_Picture_Main::ShowDetail);
    onClick("img_Main", &UIMenu_Picture_Main::ShowDetail);
    on(btn_Upgrade->OnClick, &UIMenu_Picture_Main::OnUpgradeEvent);
}

void UIMenu_Picture_Main::SetData(PictureRef picture) {
    data_ = picture && picture->IsOwn() ? std::move(picture) : nullptr;
    bool isOwn = bool(data_), isMax = isOwn && data_->IsMaxLevel(), canGrow = isOwn && !isMax, isPale = isOwn && data_->IsPale();
    btn_ReviewDetail->interactable = isOwn;
    obj_Property->setOn(isOwn);
    obj_Item->setOn(canGrow);
    btn_Upgrade->object()->setOn(canGrow);
    txtTitle_MaxLevel->setOn(isMax);
    showStars(object(), isOwn ? data_->Illu->StarLevel() : 0, isPale);
    float progress = isMax ? 100 : isOwn ? data_->Illu->CurrentResearchProgress() : 0;
    img_LevelBarMask->fill = progress / 100;
    txt_ExpPercent->text = isMax ? "Max" : percentText(progress);
    img_Main->sprite = isOwn ? data_->Illu->Icon_Large() : "";
    img_Main->material = isPale ? stage().assets.load<Material>("UISepiaMaterial") : nullptr;
    txt_Name->text = isOwn ? data_->Illu->Name() : "";
    txt_Level->text = "0";
    if (!isOwn) return;
    showLevel(txt_Level, *data_);
    txt_Effect->text = data_->EffectDescription;
    txt_Current->text = data_->CurrentEffect;
    txt_Next->text = data_->NextEffect;
    txt_Next->object()->setOn(canGrow);
    img_AscendingStarMark->setOn(canGrow);
    goods_->SetData(data_->UpgradeItem, 1);
    showPayable(btn_Upgrade, canUpgrade(*data_->Illu));
}

void UIMenu_Picture_Main::ShowDetail() {
    if (!data_) return;
    toolbar_PictureDetail_->SetData(*data_->Illu);
    toolbar_PictureDetail_->Show();
}

void UIMenu_Picture_Main::OnUpgradeEvent() {
    if (canUpgrade(*data_->Illu)) OnUpgrade(*data_->Illu);
    else UIWin_DialogSystem::Dialog_Center(Message::TooFewNotes);
}

}  // namespace pelagor
