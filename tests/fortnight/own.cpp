/*
 * Answers what the player has and what is within reach, for the choices made elsewhere in these
 * tests. Nothing is remembered here: the functions ask the loaded data each time, so an answer may
 * be out of date after the next request. Offers, swaps, chapters and pictures come back empty
 * while their screen is closed to the player's level, so callers can loop over them without asking
 * isOpen.
 */
#include "tests/fortnight/own.h"

#include "config/all_tables.h"
#include "config/heroes/roles.h"
#include "config/trade/commodities.h"
#include "config/ui_limits.h"
#include "config/world/illustrations.h"
#include "core/global_state.h"
#include "data/common_goods.h"
#include "data/data_center.h"
#include "data/player_illustrations.h"
#include "data/player_offers.h"
#include "data/player_skills.h"
#include "data/player_teams.h"
#include "data/player_techs.h"
#include "tests/battle/growth.h"

namespace pelagor {

int owned(int code) { return Data_CommonGoods::GetPlayerCount(code); }

// A code listed twice is added up, and one not listed gives 0.
int amountIn(const Things& things, int code) {
    int amount = 0;
    for (auto& thing : things)
        if (thing.Code == code) amount += thing.Quantity;
    return amount;
}

bool isOpen(ENUM_UIScene scene) {
    auto limit = Data().GetUILimitPlayerLevel(int(scene));
    return PGGlobal.PlayerLevel >= limit->PlayerLevel;
}

ENUM_UIScene stationOf(int film) {
    // Film 3 has its station at 26 + 3 = 29. The stations must follow each other in the order of
    // the film codes, and a row added before them changes this number.
    constexpr int rowsBefore = 26;  // in UILimits
    return ENUM_UIScene(rowsBefore + film);
}

std::vector<std::shared_ptr<Data_Role>> team() {
    std::vector<std::shared_ptr<Data_Role>> heroes;
    // A card without a hero is skipped, so the team can be smaller than the number of its cards.
    for (auto& card : Data().GetPlayerActiveTeamAssemblyFightCardList())
        if (auto hero = card.AppliedRole()) heroes.push_back(hero);
    return heroes;
}

double strengthOfTeam() {
    double level = 0, talent = 0, stars = 0;
    auto heroes = team();
    for (auto& hero : heroes) {
        level += hero->RecordCurrentLevel();
        talent += Data().PlayerSkills.GetById(hero->BindedSkillIDList[0])->Record_CurrentLevel();
        stars += hero->Phase() - 1;
    }
    int ideas = 0;
    for (auto& idea : Data().PlayerTechs.GetAll()) ideas += idea->CurrentLevel();
    // Levels, talents and stars are averages, so levels 10 and 13 make 11.5, while ideas is a
    // plain sum. The team must have at least one hero, as its size is the divisor.
    double all = double(heroes.size());
    return strengthOfTeam(level / all, talent / all, stars / all, ideas);
}

template <class Offer, class Records> static bool isLeft(const Offer& offer, const Records& records) {
    auto record = records.GetByCode(offer.Code());
    // A missing record counts as nothing bought, and a limit of 0 as no limit. With a limit of 3
    // the third purchase is the last.
    return !offer.PurchaseCountLimit() || !record || record->PurchasedCount() < offer.PurchaseCountLimit();
}

std::vector<std::shared_ptr<Data_Commodity>> offersFor(int currency) {
    if (!isOpen(ENUM_UIScene::Store)) return {};
    auto offers = Data().GetBasicDataCommodityListWithCurrencyStuffCode(currency);
    std::erase_if(offers, [](auto& offer) { return !offer->Opened() || !isLeft(*offer, Data().PlayerCommodities); });
    return offers;
}

std::vector<std::shared_ptr<Data_Exchange>> rareSwaps() {
    std::vector<std::shared_ptr<Data_Exchange>> left;
    if (!isOpen(ENUM_UIScene::Exchange)) return left;
    for (int kind : Data().Tables.BasicExchanges.GetExchangeTypeList())
        for (auto& [tab, offers] : Data().Tables.BasicExchanges.GetExchangeListsByType(kind))
            for (auto& offer : offers)
                if (offer->PurchaseCountLimit() && isLeft(*offer, Data().PlayerExchanges)) left.push_back(offer);
    // lookAtExchange keeps things back in this order, so it decides which swap gets scarce goods.
    std::ranges::stable_sort(left, {}, [](auto& offer) { return offer->Attrs.Whole(ExchangeAttr::PurchaseCountDays); });
    return left;
}

std::vector<std::shared_ptr<Data_IlluChapter>> chapters() {
    std::vector<std::shared_ptr<Data_IlluChapter>> own;
    if (!isOpen(ENUM_UIScene::Collections)) return own;
    // The tables give the order, the player's data the chapters; one that the player does not have
    // is left out.
    for (auto& chapter : Data().Tables.BasicIlluChapters.GetChapterList())
        if (auto opened = Data().PlayerIllus.GetChapterByCode(chapter->Code())) own.push_back(opened);
    return own;
}

std::vector<std::shared_ptr<Data_Illu>> pictures() {
    std::vector<std::shared_ptr<Data_Illu>> own;
    for (auto& chapter : chapters())
        for (auto& [cell, picture] : chapter->Illus) own.push_back(picture);
    return own;
}

}  // namespace pelagor
