/*
 * Shows the loading picture in one of two ways: a fixed one with the player info for the sign-in,
 * and one drawn from a table with the animation for other loads.
 */
#include "ui/scene/scene_change_form.h"

#include "base/random.h"
#include "engine/objects/stage.h"
#include "engine/screens/layout.h"

namespace pelagor {

const Fields SpriteRatioSt::fields{FIELDS(SpriteRatioSt, Name, Ratio)};
const Fields ScriptTable_SceneChange::fields{FIELDS(ScriptTable_SceneChange, SignIn, Datas)};

SpriteRatioSt ScriptTable_SceneChange::GetRandomData() const {
    // An empty table gives an entry without a name, which showPicture passes over.
    return Datas.empty() ? SpriteRatioSt() : Datas[size_t(chance().below(0, int(Datas.size())))];
}

void UIForm_SceneChange::Initial() {
    table_ = stage().assets.load<ScriptTable_SceneChange>("ScriptTable_SceneChange");
    if (CreatePlayerInfo) ui_PlayerInfo_ = CreatePlayerInfo(RootUI());
    if (ui_PlayerInfo_) ui_PlayerInfo_->Hide();
}

void UIForm_SceneChange::showPicture(const SpriteRatioSt& picture) {
    // Without a name the picture and its ratio stay as they were, so the two still fit each other.
    if (picture.Name.empty()) return;
    img_BG->sprite = picture.Name;
    img_BG->object()->get<AspectFitter>()->ratio = picture.Ratio;
}

void UIForm_SceneChange::Show_SignIn() {
    Show();
    if (table_) showPicture(table_->SignIn);
    obj_Anim->setOn(false);
    if (ui_PlayerInfo_) ui_PlayerInfo_->Show();
}

void UIForm_SceneChange::Show_Random() {
    Show();
    if (table_) showPicture(table_->GetRandomData());
    obj_Anim->setOn(true);
    if (ui_PlayerInfo_) ui_PlayerInfo_->Hide();
}

}  // namespace pelagor
