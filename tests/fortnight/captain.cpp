/*
 * Plays one visit of a simulated player from start to end, and measures how far that player has
 * come. The state is read from Data() and changed by requests sent through game.press, so each
 * step sees what the steps before it brought. That is why settling in is repeated after each fight
 * and after trading: new gains are taken and used before the next decision. What the visit
 * achieved ends up in found and in the counts of levels and stages, which the fortnight test
 * compares between players.
 */
#include "tests/fortnight/captain.h"

#include "config/all_tables.h"
#include "config/heroes/skills.h"
#include "config/trade/lucky_bags.h"
#include "config/trade/mails.h"
#include "config/world/area_table.h"
#include "config/world/illustrations.h"
#include "data/player_buildings.h"
#include "data/player_goods.h"
#include "data/player_mails.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_techs.h"
#include "requests/goods.h"
#include "requests/island.h"
#include "requests/mail.h"
#include "requests/map.h"
#include "servers/things.h"
#include "tests/fortnight/own.h"

namespace pelagor {

using namespace DMServerHandler;

void Captain::visit(int day, double hour, double minutes) {
    game.come(day, hour, minutes);
    // Defeats count for one visit only.
    defeats_ = 0;
    settleIn();
    watchFilms();
    searchAttic();
    standInStorm();
    while (fightNext()) settleIn();

    spendGems();
    swapThings();
    // Gems and swaps may have brought goods, which are put to use before the visit ends.
    settleIn();
    hurryWork();
    remember();
}

// Gains come first, so that the doors and the raising can count on them. The doors are tried
// before raiseAll spends what could pay for something behind them.
void Captain::settleIn() {
    takeWhatWaits();
    tryDoors();
    chooseTeam();
    raiseAll();
}

// ---- What there is for nothing ----

void Captain::takeWhatWaits() {
    for (auto& mail : Data().PlayerMails.GetMailList())
        if (mail->Record().HasGains()) {
            game.press(ReceiveThingsFromMail, std::vector{mail->ReceivingID});
            // Taken off the list here, as this runs several times in a visit and would ask for the
            // same mail again.
            Data().PlayerMails.RemoveToolMail(mail->ReceivingID);
        }

    for (auto& building : Data().PlayerBuildings.GetAll()) {
        // Only whole units are harvested; with less than one ready, the building is left alone.
        int units = int(building->GetCurrentResourcesUnit());
        bool makesSomething = building->Attrs.Whole(BuildingAttr::ProductType) > 0;
        if (units && makesSomething) game.press(DoHarvest, building, units);
    }

    constexpr auto waits = ENUM_WorldMap_RewardStatus::Available;
    for (auto& area : Data().Tables.BasicWorldMap.GetAllAreas()) {
        for (auto& [number, line] : area->LineList)
            if (line->RewardReceivedStatus == waits) game.press(DoReceiveLineReward, area->ID, number);
        for (auto& [stars, reward] : area->StarRewards)
            if (reward.Record_RewardStatus == waits) game.press(DoReceiveAreaStarReward, area->ID, stars);
    }

    for (auto& goods : Data().PlayerTemporaryBag.GetAll()) game.press(ReceiveTemporaryGoods, std::vector{goods->ID});
    // Last, so that what came from mails and the temporary bag is opened in the same round.
    unpack();
}

// What to wish for from a bag: somebody new, or else what there is least of.
static int wishFrom(const Data_LuckyBag& bag) {
    // Somebody new scores 2, above anything else. The rest score by how few there are: 1 with
    // none, 0.5 with one, 0.25 with three. The first of equals wins, and the bag's list must not
    // be empty.
    auto value = [](const Data_LuckyBagGainProp& thing) {
        bool isHere = owned(Data().GetBasicGoodsByCode(thing.Code)->ProduceThingsCode());
        return isHere ? 1.0 / (1 + owned(thing.Code)) : 2;
    };
    return std::ranges::max(bag.GainPropList, {}, value).Code;
}

void Captain::unpack() {
    for (auto& goods : Data().PlayerBackpack.GetAll()) {
        using enum ENUM_GoodsType;
        auto kind = goods->GoodsType();
        auto bag = Data().Tables.BasicLuckyBags.GetLuckyBag(goods->ProduceThingsCode());
        if (bag && bag->Category == ENUM_LuckyBagCategoryType::Exchange) {
            // Opened one by one, since each wish changes what there is least of. The amount is
            // read once, before the first press.
            for (int i = goods->Amount(); i > 0; --i)
                game.press(UseExchangeLuckBagGoods, goods->ID, 1, codeText(wishFrom(*bag)));
        } else if (kind == SkillFormula || kind == GeneStone) {
            // Used only while the thing it makes is lacking; further ones stay in the backpack.
            if (!owned(goods->ProduceThingsCode())) game.press(UseGeneralGoods, goods->ID, 1, 0);
        } else if (kind == LuckyBag || kind == Rice || kind == Mine || kind == Wood || kind == Point) {
            // These need no choice, so the whole pile goes at once.
            game.press(UseGeneralGoods, goods->ID, goods->Amount(), 0);
        }
    }
}

// ---- How far the player has come ----

static int stages(bool won) {
    int all = 0;
    for (auto& area : Data().Tables.BasicWorldMap.GetAllAreas())
        for (auto& [number, line] : area->LineList)
            for (auto& [stageNo, stage] : line->StageList) {
                // Whatever isn't passed counts as left, including stages not yet open, so
                // stagesWon and stagesLeft add up to all stages.
                bool isWon = stage->Status() == ENUM_WorldMap_StageStatus::Pass;
                all += isWon == won;
            }
    return all;
}
int Captain::stagesWon() const { return stages(true); }
int Captain::stagesLeft() const { return stages(false); }

// Adds up as a double, so that the mean taken from it in buildings() keeps its fraction.
template <class Things> static double levelsOf(const Things& things) {
    double all = 0;
    for (auto& thing : things) all += thing->CurrentLevel();
    return all;
}
double Captain::buildings() const {
    auto all = Data().PlayerBuildings.GetAll();
    // Needs at least one building, or this divides zero by zero.
    return levelsOf(all) / double(all.size());
}
int Captain::ideas() const { return int(levelsOf(Data().PlayerTechs.GetAll())); }

int Captain::allLevels() const {
    double levels = levelsOf(Data().PlayerBuildings.GetAll());
    levels += levelsOf(Data().PlayerTechs.GetAll());
    levels += levelsOf(pictures());
    // A hero's phase counts on top of the level, so a new star raises the sum too.
    for (auto& hero : Data().PlayerSoldiers.GetAll()) levels += hero->RecordCurrentLevel() + hero->Phase();
    for (auto& tower : Data().PlayerBattletowers.GetAll()) levels += tower->RecordCurrentLevel();
    for (auto& skill : Data().PlayerSkills.GetAll()) levels += skill->Record_CurrentLevel();
    return int(levels);
}

void Captain::remember() {
    // The fortnight test builds the same strings from the tables and compares them as text, so a
    // kind must be worded alike in both places. Since found is a set, noting something again on a
    // later visit changes nothing.
    auto note = [this](const char* kind, const std::string& name) { found.insert(std::string(kind) + " " + name); };

    for (auto& hero : Data().PlayerSoldiers.GetAll()) {
        note("hero", hero->Name());
        // Heroes begin in phase 1, so a star shows from phase 2 on.
        if (hero->Phase() > 1) note("star of", hero->Name());
    }
    for (auto& tower : Data().PlayerBattletowers.GetAll()) note("tower", tower->Name());
    for (auto& idea : Data().PlayerTechs.GetAll())
        if (idea->CurrentLevel()) note("idea", idea->Name());
    for (auto& picture : pictures())
        if (picture->CurrentLevel()) note("picture", picture->Name());
    for (auto& chapter : chapters())
        for (auto& [cell, group] : chapter->Asms)
            if (group->EnhancedEnabled()) note("group", std::to_string(group->Code()));
}

}  // namespace pelagor
