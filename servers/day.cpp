#include "servers/day.h"

#include "config/all_tables.h"
#include "config/global_params.h"
#include "config/trade/commodities.h"
#include "config/trade/exchanges.h"
#include "config/trade/mails.h"
#include "config/trade/property_tables.h"
#include "config/trade/upgrade_needs.h"
#include "core/codes.h"
#include "servers/activities.h"
#include "servers/attic.h"
#include "servers/growth.h"
#include "servers/letters.h"
#include "servers/progress.h"
#include "servers/things.h"

namespace pelagor {

namespace {

// While the machine's clock was ahead, dates in the future were written down. The player would have to wait for them.
void setDatesRight(Visit& visit) {
    auto now = visit.now;
    auto setRight = [](EntityVo& thing, int date, DateTime latest) {
        if (dateOf(thing, date) > latest) setDate(thing, date, latest);
    };

    for (auto& building : visit.player.Buildings) {
        int levelBefore = numberOf(building, BuildingAttr::CurrentLevel) - 1;
        auto& needs = visit.world.rules->BasicBuildingUpgradeNeeds;
        auto work = needs.GetNeedAttr(kindCode(building), levelBefore);
        int longest = work ? work->UpgradeTime : 0;

        setRight(building, BuildingAttr::LastProduceDateTime, now);
        setRight(building, BuildingAttr::UpgradeCoolDownTime, now + longest);
    }
    for (auto& film : visit.player.Ads) film.Last_play_time = std::min(film.Last_play_time, now);
}

// The tables may have changed since these numbers were written down.
void followTables(Visit& visit) {
    for (auto* things : {&visit.player.Skills, &visit.player.Buildings})
        for (auto& thing : *things) setNumbers(visit.world.rules, thing);
}

// The game itself marks what comes during a visit as new. It never tells what the player has looked at, so the servers'
// marks end with the visit.
void forgetMarks(Visit& visit) {
    for (auto& thing : visit.player.Backpack) thing.is_new.clear();
    for (auto& thing : visit.player.TemporaryBag) thing.is_new.clear();
}

// On islands of older versions, two kinds of goods still lie among the stuff.
void renameThings(Visit& visit) {
    constexpr std::pair<int, int> eggTimers{14030021, 15010012}, hourglasses{14030022, 15010013};

    for (auto [before, code] : {eggTimers, hourglasses}) {
        int amount = amountOf(visit.player, before);
        if (!amount || !visit.world.rules->BasicGoods.GetGoods(code)) continue;

        std::erase_if(visit.player.Stuff, [before](auto& thing) { return kindCode(thing) == before; });
        gain(visit.player, visit.world, {{code, amount}});
    }
}

// Older versions kept only the last time in the storm, and some not its week: it was that of the last visit.
void listStorm(Visit& visit) {
    auto& player = visit.player;
    if (!player.StormTime) return;

    int lastWeek = weekOf(player.Renewed, visit.world.rules);
    int week = player.StormWeek ? player.StormWeek : lastWeek;
    bool hadPrize = week < lastWeek;  // it came with the first visit after that week
    player.Storms.push_back({week, std::exchange(player.StormTime, 0), hadPrize});
}

void addWhatIsLacking(Visit& visit) {
    addIdeas(visit.player, visit.world.rules);
    openChapters(visit.player, visit.world.rules);
}

void emptyTemporaryBag(Visit& visit) {
    std::erase_if(visit.player.TemporaryBag, [&](auto& thing) { return thing.expire_date <= visit.now; });
}

// What one missed day would have brought is made up for. Players who have more than that keep it.
void bringPluck(Visit& visit) {
    constexpr int pluck = int(ENUM_UIResourcesType::Action);
    constexpr int daysKept = 2;
    int most = std::min(visit.days, daysKept) * visit.world.rules->BasicGlobalParams.GetActionLimitedOfDay();
    gain(visit.player, visit.world, {{pluck, most - amountOf(visit.player, pluck)}});
}

// The n-th day on which a player comes has a letter of its own, or none.
void bringLetter(Visit& visit) {
    constexpr int otherLetters = 10;  // which have the numbers before
    int day = ++visit.player.Days;
    int letter = otherLetters + day;

    constexpr bool hasGains = true;
    if (visit.world.rules->BasicMails.GetMail(letter, hasGains)) sendLetter(visit.player, letter, visit.now);
}

void renewFilms(Visit& visit) {
    for (auto& film : visit.player.Ads) film.Played_times = film.Played_times_all = 0;
}

void renewFreeTurns(Visit& visit) {
    for (auto& activity : visit.player.Activities) activity.Entry_Count = 0;
}

// Offers that can be taken only so many times in `days` days can be taken as often again.
template <int days> void renewOffers(Visit& visit) {
    auto& rules = visit.world.rules;
    for (auto& record : visit.player.Commodities) {
        auto offer = rules->BasicCommodities.GetCommodity(kindCode(record));
        bool isDue = offer && offer->Attrs.Whole(CommodityAttr::PurchaseCountDays) == days;
        if (isDue) attribute(record, CommodityAttr::PurchasedCount) = "0";
    }
    for (auto& record : visit.player.Exchanges) {
        auto offer = rules->BasicExchanges.GetExchange(kindCode(record));
        bool isDue = offer && offer->Attrs.Whole(ExchangeAttr::PurchaseCountDays) == days;
        if (isDue) attribute(record, ExchangeAttr::PurchasedCount) = "0";
    }
}

enum class Comes { EachVisit, EachDay, EachMonday };
using enum Comes;

constexpr struct {
    Comes when;
    void (*run)(Visit&);
} rows[] = {
    {EachVisit, setDatesRight},
    {EachVisit, forgetMarks},
    {EachVisit, renameThings},
    {EachVisit, listStorm},
    {EachVisit, addWhatIsLacking},
    {EachVisit, followTables},
    {EachVisit, emptyTemporaryBag},
    {EachVisit, welcomeWhoWaits},
    {EachDay, bringPluck},
    {EachDay, bringLetter},
    {EachDay, renewFilms},
    {EachDay, renewOffers<1>},
    {EachDay, renewFreeTurns},
    {EachMonday, renewOffers<7>},
    {EachMonday, sendForgottenPrizes},
    {EachMonday, sendStormPrizes},
};

// Days begin at five in the morning. The first one was a Monday.
int dayOf(DateTime time, DateTime begins) {
    return int((time.ticks() - begins.ticks() % DateTime::ticksPerDay) / DateTime::ticksPerDay);
}

}  // namespace

int weekOf(DateTime time, Rules& rules) {
    return dayOf(time, rules->BasicGlobalParams.GetTimeOfActionUpdate()) / 7;
}

void beginVisit(Call& call) {
    auto& player = call.changeAndSave();
    auto now = call.now();
    auto begins = call.rules->BasicGlobalParams.GetTimeOfActionUpdate();

    int today = dayOf(now, begins);
    bool isFirst = !player.Renewed.ticks();
    int last = isFirst ? today - 1 : std::min(dayOf(player.Renewed, begins), today);
    bool isNewDay = today > last;
    bool isNewWeek = today / 7 > last / 7;

    Visit visit{player, call.world, now, today - last};
    for (auto& [when, run] : rows) {
        bool isDue = when == EachVisit || (when == EachDay && isNewDay) || (when == EachMonday && isNewWeek);
        if (isDue) run(visit);
    }

    player.Renewed = now;
    player.Deliveries.clear();  // the game knows now what came of them
}

}  // namespace pelagor
