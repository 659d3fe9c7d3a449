// What makes things better: the cheapest first, unless something is saved for.
#include "config/all_tables.h"
#include "config/global_params.h"
#include "config/heroes/skills.h"
#include "config/trade/commodities.h"
#include "config/world/illustrations.h"
#include "data/growth.h"
#include "data/player_buildings.h"
#include "data/player_goods.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_teams.h"
#include "data/player_techs.h"
#include "requests/goods.h"
#include "requests/island.h"
#include "requests/pictures.h"
#include "requests/trade.h"
#include "requests/troops.h"
#include "tests/fortnight/captain.h"
#include "tests/fortnight/own.h"

#include <numeric>

namespace pelagor {

using namespace DMServerHandler;

// A phase counts as two levels: level 10 in phase 4 makes 18 and goes before level 15 in phase 1
// with 17. Tricks are dealt out from the first place on, and a place without one gets -1.
void Captain::chooseTeam() {
    auto heroes = Data().PlayerSoldiers.GetAll();
    auto tricks = Data().PlayerSkills.GetCommonSkills(false);
    auto strength = [](auto& hero) { return hero->RecordCurrentLevel() + 2 * hero->Phase(); };
    std::ranges::stable_sort(heroes, std::greater(), strength);
    heroes.resize(std::min(heroes.size(), std::size_t(Data().Tables.BasicGlobalParams.GetTeamCellCount())));
    auto sailing = team();
    // Places do not matter here: if all of the strongest sail already, nothing is sent.
    if (std::ranges::all_of(heroes, [&](auto& hero) { return std::ranges::count(sailing, hero); })) return;

    auto& teams = Data().PlayerTeams;
    FightCardAssemblly places{.Id = teams.ActiveAssembly()->TeamID, .Order = teams.ActiveTeamOrder()};
    for (std::size_t i = 0; i < heroes.size(); ++i)
        places.Sets.push_back({int(i), heroes[i]->ID, i < tricks.size() ? tricks[i]->ID : -1});
    game.press(SetTeamRoles, places);
}

// Each step changes what is owned and what things cost, so the choices are looked up anew after
// every one. It ends when nothing can be had, so taking a choice must use it up in the end. Of
// equal shares the first one offered wins.
void Captain::raiseAll() {
    for (lookAround(); !choices_.empty(); lookAround()) {
        std::ranges::min(choices_, {}, &Choice::share).take();
        ++steps;
    }
}

// save has to come first, for isSpare asks saved_ while the others offer. askedFor_ is needed
// after this call too: swapThings reads it.
void Captain::lookAround() {
    choices_.clear();
    askedFor_.clear();
    save();
    lookAtIsland();
    lookAtHeroes();
    lookAtBook();
    lookAtStore();
    lookAtExchange();
}

// ---- What is saved for ----

// Saves for a star and a rare swap if a few days bring what they lack, and always for the next building.
void Captain::save() {
    constexpr int patience = 3;  // days
    // What lacks nothing is near as well, so a price that could be paid at once may also be saved
    // for.
    auto isNear = [&](const Things& cost) {
        auto comesSoon = [&](auto& thing) { return amountIn(cost, thing.Code) < game.gained(thing.Code, patience); };
        return std::ranges::all_of(MissingOf(cost), comesSoon);
    };
    auto total = [](const Things& cost) {
        return std::accumulate(cost.begin(), cost.end(), 0, [](int all, auto& thing) { return all + thing.Quantity; });
    };
    // Compares bare quantities, whatever the kind: 30 rice and 20 timber make 50 and beat 60
    // shells.
    auto choose = [&](Things& cheapest, const Things& cost) {
        if (cheapest.empty() || total(cost) < total(cheapest)) cheapest = cost;
    };

    Things star, swap, building;
    for (auto& hero : team())
        if (isNear(StarCost(*hero))) choose(star, StarCost(*hero));
    for (auto& offer : rareSwaps())
        if (isNear(priceOf(*offer))) choose(swap, priceOf(*offer));
    for (auto& each : Data().PlayerBuildings.GetAll()) {
        auto need = NextNeedOf(*each);
        auto missing = need ? MissingForUpgrade(*need, PlayerMeans()) : Missing();
        // Goods cannot help a building that waits for a level or is still being worked on, so
        // nothing is saved for it.
        bool isHeld = missing.PlayerLevel || missing.BuildingLevel || each->CooldownEndTime() > 0;
        if (need && !isHeld) choose(building, CostOf(need));
    }

    // The three wishes add up: 100 shells for the star and 50 for the swap keep 150.
    saved_.clear();
    for (auto& wish : {star, swap, building})
        for (auto& thing : wish) saved_[thing.Code] += thing.Quantity;
}

// With 150 shells saved and 200 owned, a price of 50 is spare and one of 51 is not. What is not
// saved for is spare whatever the amount owned, so callers check by themselves that the price can
// be paid.
bool Captain::isSpare(const Things& cost) const {
    return std::ranges::none_of(cost, [this](auto& thing) {
        auto saved = saved_.find(thing.Code);
        return saved != saved_.end() && owned(thing.Code) - thing.Quantity < saved->second;
    });
}

// ---- What there is ----

void Captain::offer(bool canBeHad, const Things& cost, std::function<void()> take) {
    // The dearest part decides: 50 with 99 owned gives 0.5 and 10 with 199 gives 0.05, so the
    // share is 0.5. The 1 avoids a division by zero when nothing is owned. No cost at all gives 0,
    // which raiseAll takes first.
    double share = 0;  // of what the player has
    for (auto& [code, amount] : cost) share = std::max(share, double(amount) / (1 + owned(code)));
    if (canBeHad) choices_.push_back({share, std::move(take)});
}

// Notes the cost even if the level cannot be had yet, so that swapThings leaves those goods alone.
template <class Thing, class Request> void Captain::offerLevel(const Thing& thing, Request request) {
    auto cost = CostOf(NextNeedOf(thing));
    for (auto& each : cost) askedFor_.insert(each.Code);
    offer(CanUpgrade(thing) && isSpare(cost), cost, [this, id = thing.ID, request] { game.press(request, id); });
}

void Captain::lookAtIsland() {
    for (auto& building : Data().PlayerBuildings.GetAll()) {
        // No isSpare here: the next building is one of the things saved for, and its own savings
        // would forbid it.
        auto raise = [this, id = building->ID] { game.press(UpgradePlayerBuilding, id); };
        offer(CanUpgrade(*building), CostOf(NextNeedOf(*building)), raise);
    }
    for (auto& idea : Data().PlayerTechs.GetAll()) offerLevel(*idea, UpgradePlayerTech);
}

void Captain::lookAtHeroes() {
    auto tower = Data().GetActiveTeamAssemblyBattletower();
    offerLevel(*tower, UpgradePlayerBattletower);

    std::vector<int> skills = tower->BindedSkillIDList;
    for (auto& trick : Data().PlayerSkills.GetCommonSkills(false)) skills.push_back(trick->ID);
    for (auto& hero : team()) std::ranges::copy(hero->BindedSkillIDList, std::back_inserter(skills));
    for (int id : skills)
        if (auto skill = Data().PlayerSkills.GetById(id)) offerLevel(*skill, UpgradeSkill);

    for (auto& hero : Data().PlayerSoldiers.GetAll())
        offer(CanStarUpgrade(*hero), StarCost(*hero), [this, id = hero->ID] { game.press(UpgradeSoldierVisual, id); });

    auto sailing = team();  // heroes who stay at home learn once the team has learnt
    bool hasToWait = std::ranges::any_of(sailing, [](auto& hero) { return CanLevelUpgrade(*hero); });
    for (auto& hero : hasToWait ? sailing : Data().PlayerSoldiers.GetAll()) {
        // Offers one level at a time. The price is fixed here, while the stack that pays it is
        // looked up only when the choice is taken.
        int stories = LevelCostOf(*hero, 1).ItemCount;
        offer(CanLevelUpgrade(*hero), {{ExpItemCode, stories}}, [this, id = hero->ID, stories] {
            int stack = Data().PlayerBackpack.GetGoodsByCode(ExpItemCode)[0]->ID;
            game.press(UpgradeSoldierLevel, id, std::vector{UsePropertyQtyVo{stack, stories}});
        });
    }
}

// The cell that asks for the fewest stars gets the picture that has the fewest, and so on: then there is one for each.
void Captain::lookAtBook() {
    for (auto& picture : pictures()) offerLevel(*picture, ResearchIllu);
    for (auto& chapter : chapters()) {
        std::vector<std::pair<std::shared_ptr<Data_IlluAsm>, int>> cells;
        std::vector<std::shared_ptr<Data_Illu>> pictures;
        for (auto& [at, picture] : chapter->Illus) pictures.push_back(picture);
        for (auto& [at, group] : chapter->Asms)
            for (int cell = 0; cell < 4; ++cell)
                if (group->GetCellStarLimitedNum(cell) > 0) cells.push_back({group, cell});

        // Cells that ask for 3, 1 and 2 stars and pictures with 2, 5 and 1 pair up as 1 with 1, 2
        // with 2 and 3 with 5. There must be at least as many pictures as such cells, as one index
        // runs through both.
        auto starsFor = [](auto& place) { return place.first->GetCellStarLimitedNum(place.second); };
        std::ranges::stable_sort(pictures, {}, [](auto& picture) { return picture->StarLevel(); });
        std::ranges::stable_sort(cells, {}, starsFor);

        for (std::size_t i = 0; i < cells.size(); ++i) {
            auto& [group, cell] = cells[i];
            auto& picture = *pictures[i];
            int levelToShow = picture.GetLockCondition(ENUM_IlluLockConditionType::IconSmallLock);
            bool isFree = group->GetCellBindedIlluID(cell) < 0;
            // The request counts cells from 1, the group from 0.
            auto hang = [this, group = group->ID, cell = cell + 1, picture = picture.ID] {
                game.press(SetIlluToAsmCell, group, cell, picture);
            };
            // Hanging costs nothing, so it comes before anything that has a price. A cell once
            // filled is no longer free and is not offered again.
            offer(picture.CurrentLevel() >= levelToShow && isFree, {}, hang);
        }
    }
}

// Of the goods that are limited, buys only those that a star or a study still lacks.
void Captain::lookAtStore() {
    std::vector<Things> wishes;
    for (auto& hero : team()) wishes.push_back(MissingOf(StarCost(*hero)));
    for (auto& picture : pictures()) wishes.push_back(MissingOf(CostOf(NextNeedOf(*picture))));

    for (auto& goods : offersFor(shells)) {
        // One purchase has to complete the wish: with 3 lacking a pack of 5 will do, with 6
        // lacking it will not, nor if a second kind is missing.
        auto isAll = [&](const Things& lacking) {
            if (lacking.size() != 1 || lacking[0].Code != goods->GoodsCode()) return false;
            return lacking[0].Quantity <= goods->GoodsAmount();
        };
        Things price{{shells, goods->Price()}};
        bool isWanted = goods->PurchaseCountLimit() && std::ranges::any_of(wishes, isAll);
        offer(isWanted && MissingOf(price).empty() && isSpare(price), price, [this, code = goods->CodeStr()] {
            game.press(BuyCommodity, code, 1);
        });
    }
}

// The rarest swap comes first: what it takes is kept from the others.
void Captain::lookAtExchange() {
    std::map<int, int> kept;
    for (auto& swap : rareSwaps()) {
        auto price = priceOf(*swap);
        // With 10 owned and 8 kept for a rarer swap, one that takes 5 finds only 2. The rarer one
        // keeps its price back even if it cannot be made yet.
        auto isThere = [&](auto& thing) { return owned(thing.Code) - kept[thing.Code] >= thing.Quantity; };
        auto take = [this, code = swap->CodeStr()] { game.press(ExchangeGoods, code, 1); };
        offer(std::ranges::all_of(price, isThere), price, take);
        for (auto& thing : price) kept[thing.Code] += thing.Quantity;
    }
}

// ---- Work ----

void Captain::hurryWork() {
    // Rounds down so that no goods are wasted: a CooldownEndTime of 1000 and goods that speed up
    // by 300 make 3 uses. The buildings are read again for each kind of goods, as the last use may
    // have changed which one takes longest. There must be at least one building.
    for (auto& goods : Data().PlayerBackpack.GetAll()) {
        if (goods->SpeedUpTime() < 1) continue;
        auto work = Data().PlayerBuildings.GetAll();
        auto longest = std::ranges::max(work, {}, [](auto& building) { return building->CooldownEndTime(); });
        int whole = int(longest->CooldownEndTime()) / goods->SpeedUpTime();
        if (whole > 0) game.press(UseGeneralGoods, goods->ID, std::min(whole, goods->Amount()), longest->ID);
    }
}

}  // namespace pelagor
