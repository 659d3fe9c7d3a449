#include "tests/fortnight/captain.h"

#include "config/all_tables.h"
#include "config/global_params.h"
#include "config/heroes/skills.h"
#include "config/trade/commodities.h"
#include "config/trade/lucky_bags.h"
#include "config/trade/mails.h"
#include "config/world/area_table.h"
#include "config/world/illustrations.h"
#include "data/growth.h"
#include "data/player_buildings.h"
#include "data/player_goods.h"
#include "data/player_mails.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_teams.h"
#include "data/player_techs.h"
#include "requests/goods.h"
#include "requests/island.h"
#include "requests/mail.h"
#include "requests/map.h"
#include "requests/pictures.h"
#include "requests/trade.h"
#include "requests/troops.h"
#include "servers/things.h"
#include "tests/fortnight/own.h"

#include <numeric>

namespace pelagor {

using namespace DMServerHandler;

void Captain::visit(int day, double hour, double minutes) {
    game.come(day, hour, minutes);
    settleIn();
    watchFilms();
    searchAttic();
    standInStorm();
    while (fightNext()) settleIn();
    spendGems();
    swapThings();
    settleIn();
    hurryWork();
    remember();
}

void Captain::settleIn() {
    takeWhatWaits();
    tryDoors();
    chooseTeam();
    raiseAll();
}

// ---- What there is for nothing ----

void Captain::takeWhatWaits() {
    for (auto& mail : data().PlayerMails.GetMailList())
        if (mail->Record().HasGains()) {
            game.press(ReceiveThingsFromMail, std::vector{mail->ReceivingID});
            data().PlayerMails.RemoveToolMail(mail->ReceivingID);
        }
    for (auto& building : data().PlayerBuildings.GetAll())
        if (int units = int(building->GetCurrentResourcesUnit()); units && building->attrs.whole(BuildingAttr::ProductType) > 0)
            game.press(DoHarvest, building, units);
    for (auto& area : data().Tables.BasicWorldMap.GetAllAreas()) {
        for (auto& [number, line] : area->LineList)
            if (line->RewardReceivedStatus == ENUM_WorldMap_RewardStatus::Available) game.press(DoReceiveLineReward, area->ID, number);
        for (auto& [stars, reward] : area->StarRewards)
            if (reward.Record_RewardStatus == ENUM_WorldMap_RewardStatus::Available) game.press(DoReceiveAreaStarReward, area->ID, stars);
    }
    for (auto& goods : data().PlayerTemporaryBag.GetAll()) game.press(ReceiveTemporaryGoods, std::vector{goods->ID});
    unpack();
}

// Of a wishing bag: somebody new, or what there is least of.
static int wishFrom(const Data_LuckyBag& bag) {
    auto value = [](const Data_LuckyBagGainProp& thing) {
        bool isHere = owned(data().GetBasicGoodsByCode(thing.Code)->ProduceThingsCode());
        return isHere ? 1.0 / (1 + owned(thing.Code)) : 2;
    };
    return std::ranges::max(bag.GainPropList, {}, value).Code;
}

void Captain::unpack() {
    for (auto& goods : data().PlayerBackpack.GetAll()) {
        using enum ENUM_GoodsType;
        auto kind = goods->GoodsType();
        auto bag = data().Tables.BasicLuckyBags.GetLuckyBag(goods->ProduceThingsCode());
        if (bag && bag->Category == ENUM_LuckyBagCategoryType::Exchange) {
            for (int i = goods->Amount(); i > 0; --i) game.press(UseExchangeLuckBagGoods, goods->ID, 1, codeText(wishFrom(*bag)));
        } else if (kind == SkillFormula || kind == GeneStone) {
            if (!owned(goods->ProduceThingsCode())) game.press(UseGeneralGoods, goods->ID, 1, 0);
        } else if (kind == LuckyBag || kind == Rice || kind == Mine || kind == Wood || kind == Point) {
            game.press(UseGeneralGoods, goods->ID, goods->Amount(), 0);
        }
    }
}

// ---- What makes things better ----

static int totalOf(const Things& cost) {
    return std::accumulate(cost.begin(), cost.end(), 0, [](int all, auto& thing) { return all + thing.Quantity; });
}

void Captain::chooseTeam() {
    auto heroes = data().PlayerSoldiers.GetAll();
    auto tricks = data().PlayerSkills.GetCommonSkills(false);
    auto strength = [](auto& hero) { return hero->RecordCurrentLevel() + 2 * hero->Phase(); };
    std::ranges::stable_sort(heroes, std::greater(), strength);
    heroes.resize(std::min(heroes.size(), std::size_t(data().Tables.BasicGlobalParams.GetTeamCellCount())));
    auto sailing = team();
    if (std::ranges::all_of(heroes, [&](auto& hero) { return std::ranges::count(sailing, hero); })) return;
    FightCardAssemblly places{.Id = data().PlayerTeams.ActiveAssembly()->TeamID, .Order = data().PlayerTeams.ActiveTeamOrder()};
    for (std::size_t i = 0; i < heroes.size(); ++i)
        places.Sets.push_back({int(i), heroes[i]->ID, i < tricks.size() ? tricks[i]->ID : -1});
    game.press(SetTeamRoles, places);
}

// Whatever lacks nothing but what comes in each day is worth waiting for: a star, a tower, and always the next building.
std::map<int, int> Captain::saved() const {
    constexpr int patience = 3;  // days
    auto isNear = [&](const Things& cost) {
        auto comesSoon = [&](auto& thing) { return amountIn(cost, thing.Code) < game.gained(thing.Code, patience); };
        return std::ranges::all_of(missingOf(cost), comesSoon);
    };
    auto cheapest = [](const Things& cost, const Things& best) { return best.empty() || totalOf(cost) < totalOf(best); };
    Things star, swap, building;
    for (auto& hero : team())
        if (auto cost = starCost(*hero); isNear(cost) && cheapest(cost, star)) star = cost;
    for (auto& offer : rareSwaps())
        if (auto cost = priceOf(*offer); isNear(cost) && cheapest(cost, swap)) swap = cost;
    for (auto& each : data().PlayerBuildings.GetAll()) {
        auto need = nextNeed(*each);
        if (!need || each->CooldownEndTime() > 0) continue;
        auto missing = missingFor(*need, playerMeans());
        if (!missing.PlayerLevel && !missing.BuildingLevel && cheapest(costOf(need), building)) building = costOf(need);
    }
    std::map<int, int> amounts;
    for (auto& [code, name] : resources) amounts[code] = amountIn(star, code) + amountIn(swap, code) + amountIn(building, code);
    return amounts;
}

// What share of all that the player has.
static double shareOf(const Things& cost) {
    double share = 0;
    for (auto& [code, amount] : cost) share = std::max(share, double(amount) / (1 + owned(code)));
    return share;
}

// Whichever cell asks for the fewest stars gets the picture that has the fewest: so there is one for each.
struct PicturePlace {
    std::shared_ptr<Data_IlluAsm> group;
    int cell;
    std::shared_ptr<Data_Illu> picture;
};
static std::vector<PicturePlace> places(const Data_IlluChapter& chapter) {
    std::vector<PicturePlace> cells;
    for (auto& [at, group] : chapter.Asms)
        for (int cell = 0; cell < 4; ++cell)
            if (group->GetCellStarLimitedNum(cell) > 0) cells.push_back({group, cell});
    std::ranges::stable_sort(cells, {}, [](auto& place) { return place.group->GetCellStarLimitedNum(place.cell); });
    std::vector<std::shared_ptr<Data_Illu>> pictures;
    for (auto& [at, picture] : chapter.Illus) pictures.push_back(picture);
    std::ranges::stable_sort(pictures, {}, [](auto& picture) { return picture->StarLevel(); });
    for (std::size_t i = 0; i < cells.size(); ++i) cells[i].picture = pictures[i];
    return cells;
}

static bool lacksOnly(const Things& cost, int code, int most) {
    auto missing = missingOf(cost);
    return missing.size() == 1 && missing[0].Code == code && missing[0].Quantity <= most;
}

std::vector<Captain::Choice> Captain::choices() {
    std::vector<Choice> all;
    std::vector<Things> wishes;  // for which a few things may be bought
    askedFor_.clear();
    auto kept = saved();
    auto isSpare = [&](const Things& cost) {
        auto isKept = [&](auto& thing) { return kept.contains(thing.Code) && owned(thing.Code) - thing.Quantity < kept[thing.Code]; };
        return std::ranges::none_of(cost, isKept);
    };
    auto offer = [&](bool canBeHad, const Things& cost, std::function<void()> take) {
        for (auto& thing : cost) askedFor_.insert(thing.Code);
        if (canBeHad) all.push_back({shareOf(cost), take});
    };
    auto raise = [&](const auto& thing, auto request, bool isFirst = false) {
        auto cost = costOf(nextNeed(*thing));
        offer(canUpgrade(*thing) && (isFirst || isSpare(cost)), cost, [this, id = thing->ID, request] { game.press(request, id); });
    };
    for (auto& building : data().PlayerBuildings.GetAll()) raise(building, UpgradePlayerBuilding, true);
    for (auto& idea : data().PlayerTechs.GetAll()) raise(idea, UpgradePlayerTech);
    for (auto& picture : pictures()) {
        raise(picture, ResearchIllu);
        wishes.push_back(costOf(nextNeed(*picture)));
    }

    auto tower = data().GetActiveTeamAssemblyBattletower();
    raise(tower, UpgradePlayerBattletower);
    std::vector<int> skills = tower->BindedSkillIDList;
    for (auto& trick : data().PlayerSkills.GetCommonSkills(false)) skills.push_back(trick->ID);
    for (auto& hero : team()) {
        skills.insert(skills.end(), hero->BindedSkillIDList.begin(), hero->BindedSkillIDList.end());
        wishes.push_back(starCost(*hero));
        Things stories{{ExpItemCode, levelCost(*hero, 1).ItemCount}};
        offer(canLevelUpgrade(*hero), stories, [this, id = hero->ID, many = stories[0].Quantity] {
            int stack = data().PlayerBackpack.GetGoodsByCode(ExpItemCode)[0]->ID;
            game.press(UpgradeSoldierLevel, id, std::vector{UsePropertyQtyVo{stack, many}});
        });
    }
    for (auto& hero : data().PlayerSoldiers.GetAll())
        offer(canStarUpgrade(*hero), starCost(*hero), [this, id = hero->ID] { game.press(UpgradeSoldierVisual, id); });
    for (int id : skills)
        if (auto skill = data().PlayerSkills.GetById(id)) raise(skill, UpgradeSkill);

    for (auto& goods : offersFor(shells)) {
        Things price{{shells, goods->Price()}};
        bool helps = std::ranges::any_of(wishes, [&](auto& wish) { return lacksOnly(wish, goods->GoodsCode(), goods->GoodsAmount()); });
        offer(helps && goods->PurchaseCountLimit() && missingOf(price).empty() && isSpare(price), price, [this, code = goods->CodeStr()] {
            game.press(BuyCommodity, code, 1);
        });
    }
    for (auto& chapter : chapters())
        for (auto& [group, cell, picture] : places(*chapter)) {
            bool isKnown = picture->CurrentLevel() >= picture->GetLockCondition(ENUM_IlluLockConditionType::IconSmallLock);
            offer(isKnown && group->GetCellBindedIlluID(cell) < 0, {}, [this, group = group->ID, cell = cell + 1, picture = picture->ID] {
                game.press(SetIlluToAsmCell, group, cell, picture);
            });
        }
    return all;
}

// The cheapest first.
void Captain::raiseAll() {
    for (auto all = choices(); !all.empty(); all = choices()) {
        std::ranges::min(all, {}, &Choice::share).take();
        ++steps;
    }
}

void Captain::hurryWork() {
    for (auto& goods : data().PlayerBackpack.GetAll()) {
        if (goods->SpeedUpTime() < 1) continue;
        auto work = data().PlayerBuildings.GetAll();
        auto longest = std::ranges::max(work, {}, [](auto& building) { return building->CooldownEndTime(); });
        int whole = int(longest->CooldownEndTime()) / goods->SpeedUpTime();
        if (whole > 0) game.press(UseGeneralGoods, goods->ID, std::min(whole, goods->Amount()), longest->ID);
    }
}

// ---- How far they have come ----

static int stages(bool won) {
    int all = 0;
    for (auto& area : data().Tables.BasicWorldMap.GetAllAreas())
        for (auto& [number, line] : area->LineList)
            for (auto& [stageNo, stage] : line->StageList) all += (stage->Status() == ENUM_WorldMap_StageStatus::Pass) == won;
    return all;
}
int Captain::stagesWon() const { return stages(true); }
int Captain::stagesLeft() const { return stages(false); }

template <class Things> static double levelsOf(const Things& things) {
    return std::accumulate(things.begin(), things.end(), 0., [](double all, auto& thing) { return all + thing->CurrentLevel(); });
}
double Captain::buildings() const {
    auto all = data().PlayerBuildings.GetAll();
    return levelsOf(all) / double(all.size());
}
int Captain::ideas() const { return int(levelsOf(data().PlayerTechs.GetAll())); }

int Captain::allLevels() const {
    double levels = levelsOf(data().PlayerBuildings.GetAll()) + levelsOf(data().PlayerTechs.GetAll()) + levelsOf(pictures());
    for (auto& hero : data().PlayerSoldiers.GetAll()) levels += hero->RecordCurrentLevel() + hero->Phase();
    for (auto& tower : data().PlayerBattletowers.GetAll()) levels += tower->RecordCurrentLevel();
    for (auto& skill : data().PlayerSkills.GetAll()) levels += skill->Record_CurrentLevel();
    return int(levels);
}

void Captain::remember() {
    auto note = [this](const char* kind, const std::string& name) { found.insert(std::string(kind) + " " + name); };
    for (auto& hero : data().PlayerSoldiers.GetAll()) {
        note("hero", hero->Name());
        if (hero->Phase() > 1) note("star of", hero->Name());
    }
    for (auto& tower : data().PlayerBattletowers.GetAll()) note("tower", tower->Name());
    for (auto& idea : data().PlayerTechs.GetAll())
        if (idea->CurrentLevel()) note("idea", idea->Name());
    for (auto& picture : pictures())
        if (picture->CurrentLevel()) note("picture", picture->Name());
    for (auto& chapter : chapters())
        for (auto& [cell, group] : chapter->Asms)
            if (group->EnhancedEnabled()) note("group", std::to_string(group->Code()));
}

}  // namespace pelagor
