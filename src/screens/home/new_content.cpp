/*
 * Answers for three buildings whether a mark is due, by searching the tables and the player's
 * records. Nothing is cached: each call searches again and stops at the first hit, so it costs
 * most when there is nothing new.
 */
#include "screens/home/new_content.h"

#include "config/all_tables.h"
#include "config/world/area_table.h"
#include "config/world/illustrations.h"
#include "data/data_center.h"
#include "data/growth.h"
#include "data/player_illustrations.h"
#include "data/player_roles.h"
#include "data/waiting_hero.h"

namespace pelagor {

constexpr auto available = ENUM_WorldMap_RewardStatus::Available;

static bool hasReward(const std::shared_ptr<Data_WorldMap_Area>& area) {
    // A locked area counts as having no reward, whatever its stars and lines say.
    if (!area || area->Record_Status == ENUM_WorldMap_AreaStatus::Locked) return false;

    for (auto& [stars, reward] : area->StarRewards)
        if (reward.Record_RewardStatus == available) return true;
    for (auto& [number, line] : area->LineList)
        if (line && line->RewardReceivedStatus == available) return true;
    return false;
}

bool UISystem_Home_WorldMapIsNew::GetIsNew() {
    return std::ranges::any_of(Data().Tables.BasicWorldMap.GetAllAreas(), hasReward);
}

bool UISystem_Home_CampIsNew::GetIsNew() {
    auto canGrow = [](auto& hero) { return CanAnyUpgrade(*hero); };
    // The waiting hero is asked for first, so the soldiers are searched only when there is none.
    return WaitingHero() || std::ranges::any_of(Data().PlayerSoldiers.GetAll(), canGrow);
}

bool UISystem_Home_PictureIsNew::GetIsNew() {
    for (auto& chapter : Data().Tables.BasicIlluChapters.GetChapterList()) {
        auto own = Data().PlayerIllus.GetChapterByCode(chapter->Code());
        // The chapters come from the tables, and the player may have no record of one; it is then
        // passed over.
        if (!own) continue;
        for (auto& [cell, illu] : own->Illus)
            if (illu && CanUpgrade(*illu)) return true;
    }
    return false;
}

}  // namespace pelagor
