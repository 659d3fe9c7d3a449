/*
 * Builds the screen from its panels and passes the player's choices between them. What has to be
 * stored or paid for leaves through events, and the methods for success show the outcome. A toggle
 * leads to MenuPageEvent, from there to switchPage and showPage, and changeTeamPage then fills the
 * page. RefreshTeam reads the stored team anew, so it shows an accepted change and takes back a
 * refused one alike. The open page and the shown team are shared by nearly all of this, and are
 * set before the steps that read them.
 */
#include "screens/team/team_form.h"

#include "config/all_tables.h"
#include "config/global_params.h"
#include "data/data_center.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_teams.h"
#include "engine/objects/stage.h"
#include "ui/parts/hold_screen.h"
#include "ui/player/feature_lock.h"
#include "ui/player/player_power.h"
#include "ui/sounds/ui_sounds.h"

#include <algorithm>

namespace pelagor {

using enum ENUM_MenuPage;

// Ties a page to what belongs to it elsewhere, so that switching and locking need no cases of
// their own for each page.
struct TeamPage {
    ENUM_MenuPage page;
    const char* toggle;
    int lock;           // its row in UILimits
    const char* stage;  // where its figures stand
};
constexpr TeamPage pages[] = {
    {RolePage, "toggle_Role", 20, "UIObj_Troop_RoleShow"},
    {SkillPage, "toggle_Skill", 27, "UIObj_Troop_SkillShow"},
    {BattleTowerPage, "toggle_Tower", 21, "UIObj_Troop_BattleTowerShow"},
};
// The page has to be in the table. None_ isn't, and the result is used without a check, so callers
// ask only for a page that can be opened.
static const TeamPage& find(ENUM_MenuPage page) { return *std::ranges::find(pages, page, &TeamPage::page); }

void UIForm_TeamConfig::Initial() {
    using enum ENUM_UIResourcesType;
    auto canvas = object()->parent();
    uiMenu_CommonTop_ = UIMenu_CommonTop_Style2::Create(canvas, {Mall, Food, Wood, Mine}, {.WaitsAbove = true});

    // The order matters: initial_Team binds its lists to the panels that initial_Details makes,
    // and ends by showing a team, for which the bench and the lists have to exist.
    initial_Pages();
    initial_Details();
    initial_Team();
    initial_Towers();
}

void UIForm_TeamConfig::initial_Pages() {
    for (auto& page : pages) {
        auto toggle = toggleOf(page.page);
        on(toggle->OnChange, [this, page = page.page](bool on) { MenuPageEvent(on, page); });
        LockFeature(toggle, page.lock);
    }
}

// What stands beside the lists: one hero, or one trick.
void UIForm_TeamConfig::initial_Details() {
    uiMenu_RoleInfo_ = panel<UIMenu_Troop_RoleInfo>(RolePage);
    on(uiMenu_RoleInfo_->OnUpgradeLevel, &UIForm_TeamConfig::OnUpgradeLevel);
    on(uiMenu_RoleInfo_->OnUpgradeStar, &UIForm_TeamConfig::OnUpgradeStar);
    on(uiMenu_RoleInfo_->OnUpgradeTalent, &UIForm_TeamConfig::OnUpgradeTalent);

    uiMenu_SkillInfo_ = panel<UIMenu_Troop_SkillInfo>(SkillPage);
    on(uiMenu_SkillInfo_->OnUpgradeSkill, &UIForm_TeamConfig::OnUpgradeSkill);
}

void UIForm_TeamConfig::initial_Team() {
    uiToolbar_Troop_Down_ = CreateScreen<UIToolbar_Troop_Down>(object());
    on(uiToolbar_Troop_Down_->OnTeamChange, &UIForm_TeamConfig::changeTeamPage);
    on(uiToolbar_Troop_Down_->OnActivateTeam, &UIForm_TeamConfig::OnActivateTeam);

    uiToolbar_TeamBench_ = CreateScreen<UIToolbar_TeamBench>(object());
    on(uiToolbar_TeamBench_->OnDataChanged, &UIForm_TeamConfig::OnTeamConfirm);
    on(uiToolbar_TeamBench_->OnCellSelected, &UIForm_TeamConfig::focus);
    on(uiToolbar_TeamBench_->OnFreePlace, &UIForm_TeamConfig::showWhoFits);

    uiMenu_RoleView_ = panel<UIMenu_Troop_RoleView>(RolePage);
    // A choice in the list goes straight to the panel beside it, without passing through the form.
    uiMenu_RoleView_->OnSelectClick = bind(&*uiMenu_RoleInfo_, &UIMenu_Troop_RoleInfo::SetData);
    uiMenu_SkillView_ = panel<UIMenu_Troop_SkillView>(SkillPage);
    uiMenu_SkillView_->OnSelectClick = bind(&*uiMenu_SkillInfo_, &UIMenu_Troop_SkillInfo::SetData);

    // Has to come last. Switching the tab on comes back through OnTeamChange to changeTeamPage,
    // which gives shownTeam_ its first real order and fills the bench. No page is open yet, so the
    // lists are left alone.
    uiToolbar_Troop_Down_->SetPageIndex(Data().PlayerTeams.ActiveTeamOrder());
}

// The chosen card shows its tower, and the tower shows its details.
void UIForm_TeamConfig::initial_Towers() {
    uiToolbar_BattleTowerView_ = panel<UITollbar_BattleTowerView>(BattleTowerPage);
    uiToolbar_BattleTowerInfo_ = panel<UIToolbar_BattleTowerInfo>(BattleTowerPage);
    uiToolbar_BattleTowerCardList_ = panel<UIToolbar_BattleTowerCardList>(BattleTowerPage);
    // Made outside the centre and not through panel(), so showPage neither shows nor hides it. It
    // stays hidden until the tower's details ask for it.
    uiToolbar_SoulStoneUpgrade_ = CreateScreen<UIToolbar_SoulStoneUpgrade>(RootUI()->parent());
    uiToolbar_SoulStoneUpgrade_->Hide();

    uiToolbar_BattleTowerCardList_->OnChouseTower =
        bind(&*uiToolbar_BattleTowerView_, &UITollbar_BattleTowerView::UpdateData);
    uiToolbar_BattleTowerView_->OnShowData =
        bind(&*uiToolbar_BattleTowerInfo_, &UIToolbar_BattleTowerInfo::UpdateData);
    uiToolbar_BattleTowerInfo_->OnShowSoulStoneUpgradeFrame =
        bind(&*uiToolbar_SoulStoneUpgrade_, &UIToolbar_SoulStoneUpgrade::SetDataAndShow);

    on(uiToolbar_BattleTowerInfo_->OnUpgradeTowerLevel, &UIForm_TeamConfig::OnUpgradeTowerLevel);
    on(uiToolbar_SoulStoneUpgrade_->OnUpgrade, &UIForm_TeamConfig::OnUpgradeSoulStoneLevel);
    on(uiToolbar_BattleTowerCardList_->OnJoinTower, &UIForm_TeamConfig::OnJoinTower);

    // Comes after the wiring, so that whatever the list tells while it is being filled already has
    // a listener.
    uiToolbar_BattleTowerCardList_->SetData(Data().PlayerBattletowers.GetVisualSortedRoles());
}

Ref<Toggle> UIForm_TeamConfig::toggleOf(ENUM_MenuPage page) const { return child(find(page).toggle); }

// ---- from page to page ----

void UIForm_TeamConfig::ShowDefaultPage(Delegate<void()> callback) {
    // Kept before the toggle is switched, because the switch starts the routine that calls it at
    // its end.
    defaultPage_callback_ = std::move(callback);
    toggleOf(RolePage)->set(true);
}

void UIForm_TeamConfig::MenuPageEvent(bool on, ENUM_MenuPage page) {
    // The toggle that goes off reports too, and is ignored. So is the page that is open already,
    // which would otherwise slide out and in again.
    if (!on || page == activeMenuPage_) return;
    // The new page is set before the routine starts, as switchPage reads it from the member and
    // gets only the old one handed over.
    auto old = std::exchange(activeMenuPage_, page);
    switching_->stop();
    switching_ = start(switchPage(old));
}

void UIForm_TeamConfig::Change_Role_Skill() {
    // Goes through the toggles, so that the tabs and the page agree. On the towers' page it does
    // nothing.
    if (activeMenuPage_ == SkillPage) toggleOf(RolePage)->set(true);
    else if (activeMenuPage_ == RolePage) toggleOf(SkillPage)->set(true);
}

// While a page comes in, nothing can be pressed, and no control is heard.
struct Held {
    HeldScreen screen;
    SilentControls controls;
};

Routine UIForm_TeamConfig::switchPage(ENUM_MenuPage old) {
    float time = object()->get<Mono_Animation_Window>()->SpendTime;
    bool isFirst = old == None_;
    // From heroes to tricks this is true, from heroes to towers false. It is also true when the
    // heroes are the first page, so the lower bar isn't moved then.
    bool benchStays = old != BattleTowerPage && activeMenuPage_ != BattleTowerPage;
    {
        // Lasts through both waits and ends with this block, so the callback below finds the
        // screen free to be pressed again.
        Held held;
        auto figures = stage().findInScene(find(activeMenuPage_).stage);
        camera_->ChageCamera(findChild(figures, "View"));

        monouiAn_Center_->HideWindow();
        // Between heroes and tricks the bar stays where it is, and only the decks on it are
        // exchanged.
        if (!benchStays) monouiAn_Down_->HideWindow();
        else if (!isFirst) uiToolbar_TeamBench_->HideDecks();
        // The first page has nothing to wait out, so it takes one span of time where later ones
        // take two.
        if (!isFirst) co_await seconds(time);

        showPage(activeMenuPage_);
        monouiAn_Center_->ShowWindow();
        if (!benchStays) monouiAn_Down_->ShowWindow();
        co_await seconds(time);
    }

    // Taken out of the member before the call, so it is called for the first page that has come in
    // and not again for later ones.
    std::exchange(defaultPage_callback_, {})();
}

void UIForm_TeamConfig::showPage(ENUM_MenuPage page) {
    obj_Troop_Down_->setOn(page != BattleTowerPage);
    for (auto& panel : panels_) panel.screen->SetVisible(panel.page == page);

    // The towers' page shows no team, so it needs neither the decks nor a reading of the stored
    // team.
    if (page == BattleTowerPage)
        return uiToolbar_BattleTowerCardList_->RefreshAllTower();  // heroes and tricks may have cost what towers need

    uiToolbar_TeamBench_->ShowDecks(page == RolePage ? CardKind::Role : CardKind::Skill);
    // The team is the same as before, but the list of this page was skipped while it was hidden,
    // and is filled now.
    changeTeamPage(shownTeam_);
}

// ---- the team shown ----

static FightCardAssemblly emptyTeam(int order) {
    constexpr int none = -1;
    FightCardAssemblly team{.Id = none, .Order = order};
    int places = Data().Tables.BasicGlobalParams.GetTeamCellCount();
    // One set for each place, numbered from 0, with -1 for nobody. With three places the sets are
    // 0, 1 and 2, so a set's index is also its place.
    for (int place = 0; place < places; ++place) team.Sets.push_back({place, none, none});
    return team;
}

// Places that nobody has set up yet are empty.
static FightCardAssemblly storedTeam(int order) {
    auto record = emptyTeam(order);
    // Orders count from 1 and the stored teams from 0: the team of order 1 is at index 0.
    auto team = Data().PlayerTeams.GetAssembly(order - 1);
    if (!team) return record;

    record.Id = team->TeamID;
    for (auto& [place, card] : team->Cards) {
        // Leaves out places that the tables don't provide. A negative place becomes a huge number
        // in the cast, so this one test catches it as well.
        if (std::size_t(place) >= record.Sets.size()) continue;

        auto& set = record.Sets[std::size_t(place)];
        auto skill = card.AppliedCommonSkill();
        set.RoleID = card.AppliedRoleID();
        // A hero without a trick keeps the -1 from emptyTeam.
        if (skill) set.SkillID = skill->ID;
    }
    return record;
}

void UIForm_TeamConfig::changeTeamPage(int order) {
    shownTeam_ = order;
    // Comes before the focus, since it fills the bench and the open list from which somebody is
    // then chosen.
    RefreshTeam();

    auto focusFirst = [this](CardKind kind, auto& list) {  // of the team, or else of the list
        bool isFound = uiToolbar_TeamBench_->SetDefaultSelect(kind);
        if (!isFound) list->SelectFocusByUIID(0);
    };
    if (activeMenuPage_ == RolePage) focusFirst(CardKind::Role, uiMenu_RoleView_);
    if (activeMenuPage_ == SkillPage) focusFirst(CardKind::Skill, uiMenu_SkillView_);
}

void UIForm_TeamConfig::RefreshTeam() {
    auto& teams = Data().PlayerTeams;
    uiToolbar_Troop_Down_->SetActiveTeamIndex(teams.ActiveTeamOrder());
    // The bench is given the whole stored team, places without anybody included, so nothing is
    // left of a change that wasn't stored.
    uiToolbar_TeamBench_->SetData(storedTeam(shownTeam_));

    auto team = teams.GetAssembly(shownTeam_ - 1);
    uiToolbar_Troop_Down_->UpdatePower(Data_PlayerPowerInfo::CalculatePowerValue_Team(team));
    refreshList();
}

// Hidden lists are filled when their page opens. Where the filters leave nobody, the page still tells of the last one.
void UIForm_TeamConfig::refreshList() {
    if (activeMenuPage_ == RolePage) {
        uiMenu_RoleView_->SetData(Data().PlayerSoldiers.GetVisualSortedRoles(), shownTeam_);
        if (uiMenu_RoleView_->IsEmpty()) uiMenu_RoleInfo_->Refresh();
    }

    if (activeMenuPage_ == SkillPage) {
        constexpr bool unownedToo = true;
        uiMenu_SkillView_->SetData(Data().PlayerSkills.GetCommonSkills(unownedToo), shownTeam_);
    }
}

void UIForm_TeamConfig::focus(const DataUI_TeamCard& card) {
    if (card.Kind == CardKind::Role) uiMenu_RoleView_->SelectFocusByID(card.ID);
    else uiMenu_SkillView_->SelectFocusByID(card.ID);
}

// Lets the cards that aren't in the team shine, so that the player sees what to drag.
void UIForm_TeamConfig::showWhoFits(CardKind kind) {
    if (kind == CardKind::Role) uiMenu_RoleView_->ShineFree();
    else uiMenu_SkillView_->ShineFree();
}

// ---- what has come true ----

void UIForm_TeamConfig::refreshAll() {
    // What has come true may have been paid for, so the counts above are read again along with the
    // team.
    uiMenu_CommonTop_->RefreshResourcesCount();
    RefreshTeam();
}

// A hero who has become better may stand elsewhere in the list, or be filtered out.
void UIForm_TeamConfig::refreshRole() {
    // Asked for before the refresh, so that the upgraded hero isn't lost if the refilled list
    // chooses another.
    auto role = CurrentSelfOf(uiMenu_RoleInfo_->Data());
    refreshAll();
    // When the list no longer has the hero, the panel is given the data directly. With nobody to
    // show, it is left as it is.
    if (role && !uiMenu_RoleView_->SelectFocusByID(role->ID)) uiMenu_RoleInfo_->SetData(role);
}

void UIForm_TeamConfig::UpgradeRoleLevelSucess() {
    // The refresh goes before the effect, so that the effect plays on a panel that has its new
    // data. The star and the talent keep the same order.
    refreshRole();
    uiMenu_RoleInfo_->PlayUpgradeLevelEffect();
}

void UIForm_TeamConfig::UpgradeRoleStarSucess() {
    refreshRole();
    uiMenu_RoleInfo_->PlayUpgradeStarEffect();
}

void UIForm_TeamConfig::UpgradeRoleTalentSucess() {
    refreshRole();
    uiMenu_RoleInfo_->PlayUpgradeTalentEffect();
}

void UIForm_TeamConfig::UpgradeSkillSucess() {
    refreshAll();
    uiMenu_SkillInfo_->PlayUpgradeEffect();
}

// Answers three requests: a tower's level, its soul stones, and a hero who joins. It isn't told
// which one came true, so it refreshes what any of them could have changed.
void UIForm_TeamConfig::RefreshAllTower() {
    PlayInterface("unlock");
    refreshAll();
    uiToolbar_BattleTowerCardList_->RefreshAllTower();
    uiToolbar_SoulStoneUpgrade_->Refresh();
}

}  // namespace pelagor
