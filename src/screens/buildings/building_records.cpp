/*
 * Turns the player's data and the tables into records that the pages can draw. BuildInfoData does
 * so for one building, BuildResearchData for a whole group of ideas by way of ideaOf, and both
 * list what the next level takes through requirementsOf. Where a lookup finds nothing, the record
 * goes back early with its other fields at their defaults. The time left and the last level are
 * not stored but asked of the building or idea at each call.
 */
#include "screens/buildings/building_records.h"

#include "base/numbers.h"
#include "core/clock.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "ui/items/goods_amount.h"
#include "ui/tints.h"

#include <algorithm>

namespace pelagor {

// With 1200 required and 860 present the text is AmountNeeded; from 1200 on it is AmountReached.
// The arguments go in the order name, need, stock.
std::string DataUI_Building_Requirement::GetShowString() const {
    auto text = IsLevel ? Message::LevelNeeded : Message::AmountNeeded;
    if (IsRequireEnough()) text = IsLevel ? Message::LevelReached : Message::AmountReached;
    return PGGameMessage::GetMessage(text, {Name, groupedText(RequireValue), groupedText(CurrentValue)});
}

// The player's level comes first, then the building, then the things. The player's level is no
// item with a code, so its row is put together by hand.
static std::vector<DataUI_Building_Requirement> requirementsOf(const Data_UpgradeNeedAttr& need) {
    std::vector<DataUI_Building_Requirement> all;
    auto means = PlayerMeans();
    if (need.LimitedPlayerLevel > 0) {
        auto name = PGGameMessage::GetMessage(Message::OwnLevel);
        auto about = PGGameMessage::GetMessage(Message::AboutOwnLevel);
        all.push_back({.Icon = "07_img_GamePlayerIcon",
                       .Name = name,
                       .Description = about,
                       .RequireValue = need.LimitedPlayerLevel,
                       .CurrentValue = means.PlayerLevel,
                       .IsLevel = true});
    }

    // No row appears for a code that yields no item, nor for a need of zero or less.
    auto add = [&](int code, int required, int present, bool isLevel) {
        auto thing = DataUI_GoodsItemAmount_Generater::BuildItem({.Code = code});
        if (!thing || required <= 0) return;
        all.push_back({thing->MainIcon, thing->Name, thing->Info, required, present, isLevel});
    };
    if (need.LimitedBySubGrp > 0) {
        auto building = ENUM_BuildingCategory(need.LimitedBySubGrp);
        add(int(BuildingOfKind(building)), need.LimitedSubGrpLevel, means.BuildingLevel(building), true);
    }
    for (auto& [code, amount] : need.NeedThingsList) add(code, amount, means.AmountOf(code), false);
    return all;
}

// Falls below zero once the work is over, so callers test for more than 0: an end at 130 gives 30
// at time 100 and -10 at time 140.
float DataUI_BuildingInfo::CoolTime() const { return Building->CooldownEndTime() - PGTime::RealtimeSinceStartup(); }
bool DataUI_BuildingInfo::IsMaxLevel() const { return Building->CurrentLevel() >= Building->MaxLevel(); }
std::string DataUI_Building_Technology::Icon() const { return "drawn " + Tech->IconCode(); }
bool DataUI_Building_Technology::IsMaxLevel() const { return Tech->CurrentLevel() >= Tech->MaxLevel(); }
std::string DataUI_Building_Technology::LevelsText() const { return LevelText(Tech->CurrentLevel(), Tech->MaxLevel()); }

DataUI_BuildingInfo BuildInfoData(const BuildingGameInfo& info, ENUM_BuildingCodeType type) {
    DataUI_BuildingInfo shown{.Building = info.GetBuildingInfoData(type)};
    if (!shown.Building) return shown;

    // The entry for the present level describes the step to the next one.
    auto need = info.GetBuildingUpgradeNeedAttr(int(type), shown.Building->CurrentLevel());
    if (!need) return shown;

    shown.Introduction = need->Desc;
    shown.UpgradeEffect = need->UpgradeDesc;
    shown.UpgradeRequirements = requirementsOf(*need);
    shown.UpgradeNeedTime = float(need->UpgradeTime);
    return shown;
}

static DataUI_Building_Technology ideaOf(const BuildingGameInfo& info, const std::shared_ptr<Data_Tech>& tech) {
    auto own = info.GetPlayerTechByCode(tech->Code());
    DataUI_Building_Technology shown{.Tech = own ? own : tech};

    auto kind = tech->UnlockedBy();
    // Owning an idea is not enough: with an UnlockLevel of 5 it stays locked while the building
    // that opens it is at level 4.
    shown.IsLock = !own || PlayerMeans().BuildingLevel(kind) < tech->UnlockLevel();
    auto building = info.GetBuildingInfoData(BuildingOfKind(kind));
    if (building) shown.UnlockCondition = building->Name() + " LV" + numberText(tech->UnlockLevel());

    int level = shown.Tech->CurrentLevel();
    auto need = info.GetTechUpgradeNeedAttr(tech->Code(), level);
    if (!need) return shown;

    // An idea at level 0 has no effect yet, so a fixed message takes the place of the description.
    shown.CurrentEffect = level > 0 ? need->Desc : PGGameMessage::GetMessage(Message::IdeaIsNew);
    shown.NextEffect = need->UpgradeDesc;
    shown.UpgradeRequirements = requirementsOf(*need);
    return shown;
}

std::vector<DataUI_Building_Technology> BuildResearchData(const BuildingGameInfo& info,
                                                          ENUM_TechnologyResearchType group) {
    std::vector<DataUI_Building_Technology> all;
    for (auto& tech : info.GetBasicTechList(group))
        if (tech->Published()) all.push_back(ideaOf(info, tech));

    // Pairs compare the level first and the code on a tie: (3, 20) comes before (5, 10), and (5,
    // 10) before (5, 12).
    auto opening = [](auto& idea) { return std::pair(idea.Tech->UnlockLevel(), idea.Tech->Code()); };
    std::ranges::sort(all, {}, opening);
    return all;
}

}  // namespace pelagor
