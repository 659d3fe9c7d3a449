// Screens that open while the player grows.
#include "config/all_tables.h"
#include "config/trade/buildings.h"
#include "config/trade/commodities.h"
#include "config/trade/exchanges.h"
#include "config/world/activities.h"
#include "config/world/illustrations.h"
#include "data/growth.h"
#include "data/player_activities.h"
#include "tests/fortnight/captain.h"
#include "tests/fortnight/own.h"

namespace pelagor {

// Also true once the building is above level 1: the player may already have raised it and have
// nothing left to pay for the next level.
template <ENUM_BuildingCodeType type> static bool canBuild() {
    auto building = Data().GetPlayerBuildingByCodeType(type);
    return CanUpgrade(*building) || building->CurrentLevel() > 1;
}

static bool canBuy() {
    // One offer within the shells at hand is enough.
    return std::ranges::any_of(offersFor(shells), [](auto& offer) { return offer->Price() <= owned(shells); });
}

static bool canStudy() {
    return std::ranges::any_of(pictures(), [](auto& picture) { return CanUpgrade(*picture); });
}

static bool canSwap() {
    // An offer can be paid when nothing of its price is missing. The first such offer, of whatever
    // kind and tab, ends the search.
    auto isPayable = [](auto& offer) { return MissingOf(priceOf(*offer)).empty(); };
    for (int kind : Data().Tables.BasicExchanges.GetExchangeTypeList())
        for (auto& [tab, offers] : Data().Tables.BasicExchanges.GetExchangeListsByType(kind))
            if (std::ranges::any_of(offers, isPayable)) return true;
    return false;
}

static bool canTakePart() {
    // Asks for the player's level and the server's time, as an activity may be closed for either
    // reason.
    auto isOpen = [](auto& activity) { return activity->IsOpen(PGGlobal.PlayerLevel, PGGlobal.CurrentServerTime()); };
    return std::ranges::any_of(Data().PlayerActivities.GetActivityList(), isOpen);
}

// The name is also the key in waitingDoors_ and usedDoors_, so no two doors may share one. The
// checks are plain functions without arguments and read all they need from Data().
static const struct {
    ENUM_UIScene scene;
    const char* name;
    bool (*offersSomething)();
} doors[] = {
    {ENUM_UIScene::Building_Center, "lighthouse", canBuild<ENUM_BuildingCodeType::ControlCenter>},
    {ENUM_UIScene::Building_Food, "terraces", canBuild<ENUM_BuildingCodeType::Farm>},
    {ENUM_UIScene::Building_Mine, "mine", canBuild<ENUM_BuildingCodeType::Mine>},
    {ENUM_UIScene::Building_Wood, "sawmill", canBuild<ENUM_BuildingCodeType::Sawmill>},
    {ENUM_UIScene::Building_Research, "shed", canBuild<ENUM_BuildingCodeType::ResearchCenter>},
    {ENUM_UIScene::Store, "store", canBuy},
    {ENUM_UIScene::Collections, "picture book", canStudy},
    {ENUM_UIScene::Exchange, "exchange", canSwap},
    {ENUM_UIScene::Activity, "fair", canTakePart},
};

// Takes each door from closed to waiting to used. It runs whenever the captain settles in, and a
// used door is never looked at again.
void Captain::tryDoors() {
    constexpr double patience = 5;
    for (auto& [scene, name, offersSomething] : doors) {
        if (usedDoors_.contains(name) || !isOpen(scene)) continue;
        // Keeps the minute of the first call if the door is already waiting. So the patience
        // counts from the opening, and the name enters the diary once.
        auto [door, isNew] = waitingDoors_.try_emplace(name, game.minutesPlayed());
        if (isNew) opened += std::string(" ") + name;
        // A door that opened at minute 40 of play is late after minute 45.
        bool isTooLate = game.minutesPlayed() > door->second + patience;
        EXPECT_FALSE(isTooLate) << game.when() << ": for five minutes, nothing could be done behind the new door \""
                                << name << '"';
        // A late door is put away as well, so it is complained about once and not at each later
        // call.
        if (offersSomething() || isTooLate) usedDoors_.insert(name);
    }
}

}  // namespace pelagor
