// Who waits on a stage: its monsters, what each of them can do, and a page about elements and one about ways to move.
// It opens from a stage's window and in the middle of a fight.
#pragma once
#include "config/heroes/roles.h"
#include "config/reading/code_levels.h"
#include "engine/screens/scroll_view.h"
#include "ui/items/skill_description.h"
#include "ui/items/stage_info.h"
#include "ui/world/role_model_cell.h"

namespace pelagor {

struct DataUI_Stage_Monster {
    std::shared_ptr<Data_Role> Role;
    Data_CodeLevelList Skills;

    // In the order in which they are shown: the simple ones first.
    static std::vector<DataUI_Stage_Monster> Of(const Data_WorldMap_Stage& stage);
};

class MonoUI_Stage_Monster : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Stage_Monster";
    Event<Ref<MonoUI_Stage_Monster>> OnClick;
    DataUI_Stage_Monster Data;

    void Initial() override { on(RootUI()->get<Button>()->OnClick, [this] { OnClick(this); }); }
    void SetData(const DataUI_Stage_Monster& data);
    void SetFocus(bool isFocus) { img_Focus->setOn(isFocus); }

    static constexpr const char* Signs[] = {"img_PhysicalProp", "img_Class", "img_MoveType"};

private:
    Ref<Image> img_MainIcon = child("img_MainIcon");
    Ref<Image> img_PhysicalProp = child("img_PhysicalProp");
    Ref<Image> img_Class = child("img_Class");
    Ref<Image> img_MoveType = child("img_MoveType");
    Ref<Object> img_Focus = child("img_Focus");
};

class UI_Stage_MonsterSkill : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Stage_MonsterSkill";
    void Initial() override { skillDesc_ = CreateScreen<UIToolbar_Troop_SkillDesc>(RootUI()); }
    void SetData(const Data_CodeLevel& skill);

private:
    Ref<Text> txt_Name = child("txt_Name");
    Ref<UIToolbar_Troop_SkillDesc> skillDesc_;
};

class UIMenu_Stage_DetailInfo : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiMenu_Stage_DetailInfo";
    Delegate<void()> OnClose;

    static void Open(Object* parent, const UIMenu_StageInfo_Base::Stage& stage, Delegate<void()> closed);
    UIMenu_Stage_DetailInfo() { escapeHide_ = false; }
    void Initial() override;
    void Release() override;
    void SetMainData(const Data_WorldMap_Stage& stage);

private:
    void initialMonster();
    void pageChange(const char* page);
    void onCellClickEvent(Ref<MonoUI_Stage_Monster> cell);
    void showMonster(const MonoUI_Stage_Monster& cell);
    void showSkills(const Data_CodeLevelList& skills);

    std::vector<Ref<MonoUI_Stage_Monster>> monsters_;
    std::vector<Ref<UI_Stage_MonsterSkill>> skills_;
    Ref<UIObj_RoleSnapshot> monster_;  // the chosen one, alive
    Ref<Text> txt_AreaName = child("txt_AreaName"), txt_StageName = child("txt_StageName");
    Ref<Text> txt_Monster = child("txt_Monster"), txt_MonsterDesc = child("txt_MonsterDesc");
    Ref<Object> txtTitle_NoSkill = child("txtTitle_NoSkill");
    Ref<ScrollView> scroll_MainLeft = child("scroll_MainLeft"), scroll_MainRight = child("scroll_MainRight");
};

}  // namespace pelagor
