/*
 * Shows the monsters of a stage in a window: a list of cells, and for the chosen one its model,
 * signs, texts and skills. Open() creates the window, and SetMainData() turns the stage's waves
 * into sorted data, fills the cells and chooses the first. From then on a press on a cell takes
 * the same way through onCellClickEvent(). The model stands outside the window in a snapshot
 * object, whose camera texture the window displays. Initial() creates that object and Release()
 * destroys it.
 */
#include "screens/world_map/stage_detail.h"

#include "config/all_tables.h"
#include "config/battle/waves.h"
#include "config/heroes/models.h"
#include "config/heroes/skills.h"
#include "data/player_world_map.h"
#include "data/stage_detail.h"
#include "engine/screens/raw_image.h"
#include "ui/cells.h"
#include "ui/items/role_card.h"
#include "ui/items/trades.h"

#include <algorithm>

namespace pelagor {

// ---- what is known of the monsters ----

static int rankOf(const Data_Role& role) {
    // The class is the index and the entry its place in the list: class 3 has rank 1 and follows
    // class 0 directly. A number beyond the table gets 7 and goes to the end, as does a negative
    // one, which becomes a huge std::size_t.
    constexpr int ranks[] = {0, 2, 3, 1, 5, 4, 6};  // of trades, and of bosses
    auto number = std::size_t(role.RoleClass());
    return number < std::size(ranks) ? ranks[number] : int(std::size(ranks));
}

static std::string signOf(const Data_Role& role) {
    if (auto trade = TradeOf(role.RoleClass())) return trade->Sign;
    // The number right after the last trade means a boss. Other numbers without a trade get no
    // sign.
    bool isBoss = role.RoleClass() == int(std::size(Trades));
    return isBoss ? "11_img_BossIcon" : "";
}

constexpr std::pair<int, const char*> moveSigns[] = {
    {1, "11_img_GroundIcon"}, {2, "11_img_UndergroundIcon"}, {4, "11_img_FlightIcon"}, {32, "11_img_GhostIcon"}};

static std::string moveSignOf(const Data_Role& role) {
    // The value is compared as a whole, not bit by bit: 3 has no entry and gives no sign, although
    // 1 and 2 have one.
    auto sign = std::ranges::find(moveSigns, role.BehaviorMode(), &std::pair<int, const char*>::first);
    return sign == std::end(moveSigns) ? "" : sign->second;
}

std::vector<DataUI_Stage_Monster> DataUI_Stage_Monster::Of(const Data_WorldMap_Stage& stage) {
    std::vector<DataUI_Stage_Monster> monsters;
    for (auto& monster : Data().GetStageWaveMonsters(stage)) {
        auto role = Data().Tables.BasicMonsters.GetRole(monster.RoleCode);
        // Monsters that the table doesn't know are left out, so Role is set in each entry. The
        // sorting below and the cells use it without a check.
        if (role) monsters.push_back({role, monster.SkillList});
    }

    constexpr int lastBoss = 4015001;
    // Rank decides first. Within a rank false sorts before true, which puts lastBoss behind its
    // equals. The sort is stable, so other monsters of the same rank keep the order in which they
    // were listed.
    auto order = [](auto& monster) { return std::pair(rankOf(*monster.Role), monster.Role->Code() == lastBoss); };
    std::ranges::stable_sort(monsters, {}, order);
    return monsters;
}

// ---- one monster ----

// Small monsters also look small.
static float scaleOf(ENUM_ModelSize size) {
    constexpr float scales[] = {0.8f, 0.9f, 1, 1};
    auto number = std::size_t(size);
    // A size beyond the table is shown at full scale.
    return number < std::size(scales) ? scales[number] : 1;
}

void MonoUI_Stage_Monster::SetData(const DataUI_Stage_Monster& data) {
    Data = data;
    auto& role = *data.Role;
    // The member Data hides the function of the same name in this class, hence the namespace.
    auto model = pelagor::Data().Tables.BasicModels.GetModel(role.ModelCode());
    img_MainIcon->sprite = model ? model->GetIconName() : "";
    img_MainIcon->object()->scale = Vec3(scaleOf(model ? model->ModelSize() : ENUM_ModelSize::Small));

    img_PhysicalProp->sprite = PropertySprite(role.PhysicalProp());
    img_Class->sprite = signOf(role);
    img_MoveType->sprite = moveSignOf(role);
    SetFocus(false);
}

void UI_Stage_MonsterSkill::SetData(const Data_CodeLevel& skill) {
    // showSkills() passes on only skills that the table has, so there is one to build the record
    // from. The level is applied before the description is read, as the text is meant for that
    // level.
    SkillLevelRecord record(Data().Tables.BasicSkills.GetSkill(skill.Code));
    record.ApplyLevel(skill.Level);
    txt_Name->text = record.Skill().Name();
    skillDesc_->SetDescription(record.UIDesc());
}

// ---- all monsters of a stage ----

void UIMenu_Stage_DetailInfo::Open(Object* parent, const UIMenu_StageInfo_Base::Stage& stage, Delegate<void()> closed) {
    // Without a stage no window opens, and `closed` isn't called either.
    if (!stage) return;
    auto screen = CreateNewScreen<UIMenu_Stage_DetailInfo>(parent);
    screen->OnClose = std::move(closed);
    screen->SetMainData(*stage);
}

struct DetailPage {
    const char *toggle, *page;
};
constexpr DetailPage pages[] = {{"toggle_MonsterInfo", "uiToolbar_Stage_MonsterInfo"},
                                {"toggle_Property", "uiToolbar_Stage_Property"},
                                {"toggle_MoveType", "uiToolbar_Stage_MoveType"}};

void UIMenu_Stage_DetailInfo::Initial() {
    ClosesOnPress();
    for (auto& [name, page] : pages) {
        Ref<Toggle> toggle = child(name);
        // The toggle that goes off reports too; only the one that goes on may choose the page.
        on(toggle->OnChange, [this, page](bool isOn) { if (isOn) pageChange(page); });
    }
    pageChange(pages[0].page);
    initialMonster();
}

void UIMenu_Stage_DetailInfo::initialMonster() {
    constexpr int side = 768;
    monster_ = UIObj_RoleSnapshot::Create(nullptr, side, side);
    monster_->StartPosition = {0, 200, 0};  // above all that can be seen
    monster_->SetIndexPosition(0);
    monster_->SetRoleRotation(30);
    monster_->RoleModelCell->object()->scale = Vec3(1.4f);

    findUi<RawImage>(object(), "rimg_Monster")->texture = monster_->RenderCamera->texture;
}

void UIMenu_Stage_DetailInfo::Release() {
    IUserInterface_Window::Release();
    monster_->DestroyMe();
    // Comes last, so whoever listens is told after the window and its snapshot have been cleaned
    // up.
    OnClose();
}

void UIMenu_Stage_DetailInfo::pageChange(const char* page) {
    for (auto& other : pages) {
        // As a string_view the names are compared by their characters; two plain pointers would be
        // compared by address.
        bool isChosen = std::string_view(other.page) == page;
        findChild(RootUI(), other.page, Among::All)->setOn(isChosen);
    }
}

// The world map and each activity number their stages alike, so only the stage itself says where it belongs.
static std::string areaNameOf(const Data_WorldMap_Stage& stage) {
    int area = stage.NodeIndex;
    // Compares addresses, not contents, so the caller has to pass the very object that the
    // player's data holds. A copy with the same numbers matches nowhere and gets an empty area
    // name.
    auto has = [&](auto& stages) { return stages.GetStage(area, stage.LineIndex, stage.StageIndex).get() == &stage; };

    if (has(Data().PlayerWorldMap)) return Data_StageDetailInfo::GetAreaName(area, false, 0);
    for (auto& activity : Data().PlayerActivities.GetActivityList())
        if (has(*activity)) return Data_StageDetailInfo::GetAreaName(area, true, activity->Code);
    return "";
}

void UIMenu_Stage_DetailInfo::SetMainData(const Data_WorldMap_Stage& stage) {
    txt_AreaName->text = areaNameOf(stage);
    txt_StageName->text = stage.Name;
    // Stays hidden until showSkills() decides. For a stage without known monsters that call
    // doesn't come, and the title doesn't appear.
    txtTitle_NoSkill->setOn(false);

    auto monsters = DataUI_Stage_Monster::Of(stage);
    FillCells(monsters_, scroll_MainLeft->content, monsters, &MonoUI_Stage_Monster::SetData);
    for (auto& cell : monsters_) cell->OnClick = bind(this, &UIMenu_Stage_DetailInfo::onCellClickEvent);
    // Choosing the first cell fills the details before the window is shown. Without monsters there
    // is nothing to choose, and front() on an empty list would be undefined.
    if (!monsters_.empty()) onCellClickEvent(monsters_.front());
    Show();
}

void UIMenu_Stage_DetailInfo::onCellClickEvent(Ref<MonoUI_Stage_Monster> cell) {
    for (auto& other : monsters_) other->SetFocus(other == cell);
    showMonster(*cell);
    showSkills(cell->Data.Skills);
}

void UIMenu_Stage_DetailInfo::showMonster(const MonoUI_Stage_Monster& cell) {
    auto& role = cell.Data.Role;
    txt_Monster->text = role->Name();
    txt_MonsterDesc->text = role->UIDesc();
    // The cell has already worked out its signs in SetData(), so their sprites are copied over by
    // name. Each name in Signs therefore has to exist both in the cell and below obj_Signs.
    for (auto name : MonoUI_Stage_Monster::Signs) {
        auto sign = findUi<Image>(child("obj_Signs").object, name);
        sign->sprite = findUi<Image>(cell.object(), name)->sprite;
    }

    monster_->RoleModelCell->SetData(role);
    monster_->RoleModelCell->PlayAttack();
}

void UIMenu_Stage_DetailInfo::showSkills(const Data_CodeLevelList& skills) {
    std::vector<Data_CodeLevel> known;
    for (auto& skill : skills)
        if (Data().Tables.BasicSkills.GetSkill(skill.Code)) known.push_back(skill);

    // Goes by the filtered list, so the title also appears when a monster has skills but the table
    // knows none of them.
    txtTitle_NoSkill->setOn(known.empty());
    FillCells(skills_, scroll_MainRight->content, known, &UI_Stage_MonsterSkill::SetData);
    // Set anew for each monster, or the list would stay where the player scrolled it for the one
    // before.
    scroll_MainRight->setPosition({0, 1});
}

}  // namespace pelagor
