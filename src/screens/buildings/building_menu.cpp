/*
 * Draws the page of one building and switches between the panels beneath it. SetData keeps the
 * record, draws the head and calls offerTabs, which settles on a tab that this building has;
 * showTab then brings up that tab's panel and feeds it. What the player wants travels the other
 * way, from a panel's event out through the event of the same name here.
 */
#include "screens/buildings/building_menu.h"

#include "base/numbers.h"

namespace pelagor {

using enum ENUM_BuildingTab;

void UIMenu_Building::Initial() {
    menu_BuildingInfo_ = CreateScreen<UIMenu_BuildingInfo>(an_Building->object());
    on(menu_BuildingInfo_->OnUpgrade, &UIMenu_Building::OnUpgrade);
    on(menu_BuildingInfo_->OnSpeedUP, &UIMenu_Building::OnSpeedUP);

    menu_BuildingCollect_ = CreateScreen<UIMenu_BuildingCollect>(an_Building->object());
    on(menu_BuildingCollect_->OnCollect, &UIMenu_Building::OnCollect);

    menu_BuildingResearch_ = CreateScreen<UIMenu_BuildingResearch>(an_Building->object(), info_);
    on(menu_BuildingResearch_->OnResearch, &UIMenu_Building::OnResearch);

    tabs_ = ScreenOver<ToggleStrip>(child("obj_Tabs").object);
    tabs_->Use({{int(Info), "toggle_Tab_Info"},
                {int(Collect), "toggle_Tab_Collect"},
                {int(Research), "toggle_Tab_Research"}});
    on(tabs_->OnSelect, [this](int) { showTab(); });
}

// Expects a record with a building in it. The page turns only from one building to another, so
// neither the first building nor a redraw of the same one sets it moving.
void UIMenu_Building::SetData(const DataUI_BuildingInfo& info) {
    bool isOther = data_.Building && info.Building != data_.Building;
    if (isOther) an_Building->turn();
    data_ = info;

    auto& building = *info.Building;
    auto kind = numberText(int(building.Kind()));
    int built = std::max(building.CurrentLevel(), 0);
    // At level 4 with work under way, the picture is that of level 3.
    if (info.CoolTime() > 0) --built;  // the last level is still scaffolding
    txt_TitleName->text = building.Name();
    img_BuildingIcon->sprite = "building " + kind + " level " + numberText(built);
    img_Keeper->sprite = "keeper " + kind;

    offerTabs();
}

// A building that has nothing but its information shows no tabs.
void UIMenu_Building::offerTabs() {
    auto& building = *data_.Building;
    bool makesThings = building.UnitProduceAmount_Basic() > 0;
    bool hasIdeas = building.Kind() == ENUM_BuildingCategory::ResearchCenter;
    tabs_->SetActive(int(Info), makesThings || hasIdeas);
    tabs_->SetActive(int(Collect), makesThings);
    tabs_->SetActive(int(Research), hasIdeas);

    // The tab chosen for the last building may not exist for this one; Info then takes over.
    auto chosen = ENUM_BuildingTab(tabs_->Selected());
    bool stays = chosen == Info || (chosen == Collect && makesThings) || (chosen == Research && hasIdeas);
    if (stays) showTab();
    else tabs_->Select(int(Info));
}

void UIMenu_Building::showTab() {
    auto tab = ENUM_BuildingTab(tabs_->Selected());
    menu_BuildingInfo_->SetVisible(tab == Info);
    menu_BuildingCollect_->SetVisible(tab == Collect);
    menu_BuildingResearch_->SetVisible(tab == Research);
    obj_Figure->setOn(tab != Research);  // the board of ideas takes its place

    // Only the panel on view is given data, so a hidden one keeps its old state until its tab is
    // chosen.
    if (tab == Info) menu_BuildingInfo_->SetData(data_);
    if (tab == Collect) menu_BuildingCollect_->SetData(data_.Building);
    if (tab == Research) menu_BuildingResearch_->Refresh();
}

}  // namespace pelagor
