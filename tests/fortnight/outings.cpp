// Fights, and the attic.
#include "config/all_tables.h"
#include "config/attic/go.h"
#include "config/global_params.h"
#include "config/heroes/roles.h"
#include "config/trade/commodities.h"
#include "config/world/activities.h"
#include "config/world/area_table.h"
#include "core/code_text.h"
#include "data/growth.h"
#include "data/player_activities.h"
#include "data/player_goods.h"
#include "data/player_roles.h"
#include "requests/attic.h"
#include "requests/goods.h"
#include "requests/trade.h"
#include "tests/config/clever_guest.h"
#include "tests/fortnight/captain.h"
#include "tests/fortnight/own.h"

namespace pelagor {

using namespace DMServerHandler;

// Whoever was beaten comes back a level stronger.
bool Captain::isHopeful(const Data_WorldMap_Stage& stage) const {
    // Lost at a strength of 6.5, a stage waits until the team has 7.5. A later defeat there
    // overwrites the mark.
    auto before = beaten_.find(stage.AssemblyCode);
    return before == beaten_.end() || strengthOfTeam() >= before->second + 1;
}

// Only defeats in here teach caution: beaten_ feeds isHopeful and defeats_ feeds worthOf. The
// storm goes to game.fight directly and leaves both as they are.
void Captain::fight(const StageEntry& entry) {
    bool isWon = game.fight(std::make_shared<StageEntry>(entry), fighter_);
    if (!isWon) {
        beaten_[entry.Stage->AssemblyCode] = strengthOfTeam();
        ++defeats_;
    }
    victories += isWon;
}

// Odd jobs borrow their monsters from the map.
static bool isKnown(const Data_WorldMap_Stage& job) {
    // The code of a borrowed stage holds its area, line and number on the map, and only a stage
    // passed there counts as known.
    auto place = StageNumbers::SplitStageCode(job.AssemblyCode);
    return Data().GetWorldMapStageStatus(place.Area, place.Line, place.Stage) == ENUM_WorldMap_StageStatus::Pass;
}

// What a won stage is worth: more for each gain that a star or a rare swap still lacks.
static double wantedFrom(const Data_WorldMap_Stage& stage) {
    // The set counts a thing once even if several heroes lack it. Four wanted gains make 0.1 + 0.2
    // * 4 = 0.9, still below the next stage; five make 1.1 and go before it.
    std::set<int> wanted;
    auto want = [&](const Things& cost) {
        for (auto& thing : MissingOf(cost)) wanted.insert(thing.Code);
    };
    for (auto& hero : Data().PlayerSoldiers.GetAll()) want(StarCost(*hero));
    for (auto& offer : rareSwaps()) want(priceOf(*offer));
    auto isWanted = [&](auto& gain) { return gain.Code != shells && wanted.contains(gain.Code); };
    return 0.1 + 0.2 * double(std::ranges::count_if(stage.GainPropList, isWanted));
}

static std::vector<StageEntry> openJobs() {
    std::vector<StageEntry> jobs;
    for (auto& activity : Data().PlayerActivities.GetActivityList()) {
        bool hasFreeTurn = activity->Record_EntryCount < activity->MaxEntryTimes;
        for (auto& area : activity->GetDataActivityAreaList()) {
            bool isOpen = area->IsOpen(PGGlobal.PlayerLevel, PGGlobal.CurrentServerTime());
            if (activity->Category != ENUM_ActivityType::General || !isOpen) continue;
            for (auto& [number, stage] : area->GetLine(1)->StageList) {
                // Once the free turns are used up, the player must own enough of what the stage
                // takes for entry.
                bool hasTurn = hasFreeTurn || owned(stage->EntryThingsCode) >= stage->EntryThingsQty;
                if (hasTurn && stage->Status() != ENUM_WorldMap_StageStatus::Locked)
                    jobs.push_back({stage, int(activity->Category), activity->Code});
            }
        }
    }
    return jobs;
}

// 0: better not now. The next stage is worth 1, and each keepsake that an old one may bring a little.
double Captain::worthOf(const Data_WorldMap_Stage& stage) const {
    using enum ENUM_WorldMap_StageStatus;
    // From the second defeat on, a stage not yet passed is worth 0, which leaves the old ones and
    // the jobs.
    bool isBold = defeats_ < 2;  // who has lost twice wants to win again
    if (stage.Status() == Locked || !isHopeful(stage)) return 0;
    if (stage.Status() == Pass) return wantedFrom(stage);
    return isBold ? 1 : 0;
}

// A free turn at a job is gone tomorrow, so it comes before the next stage.
StageEntry Captain::chooseFight() const {
    StageEntry best;
    double most = 0;
    auto consider = [&](const StageEntry& entry, double worth) {
        // Only more than the best so far will do: of equals the first found stays, and worth 0 is
        // never taken.
        if (worth <= most) return;
        best = entry;
        most = worth;
    };

    for (auto& area : Data().Tables.BasicWorldMap.GetAllAreas())
        for (auto& [lineNo, line] : area->LineList)
            for (auto& [stageNo, stage] : line->StageList) consider({stage}, worthOf(*stage));

    for (auto& job : openJobs()) {
        bool isFirst = job.Stage->StageIndex == 1;
        // The first stage of a job needs no proof; the others must be passed on the map and
        // hopeful. Worth grows with the index, 2 for the first and 4 for the third, so of the jobs
        // the highest one allowed is chosen.
        if (isFirst || (isKnown(*job.Stage) && isHopeful(*job.Stage))) consider(job, 1 + job.Stage->StageIndex);
    }
    return best;
}

bool Captain::fightNext() {
    constexpr double seconds = 150;  // with the way there, and a look at the gains
    if (!game.hasTimeFor(seconds)) return false;

    auto entry = chooseFight();
    bool isOnMap = entry.ActivityCode == -1;  // only there it costs pluck
    // Eating comes before the check below, as it may bring just the pluck that is lacking.
    if (isOnMap) eat(entry.Stage->ActionCost);
    if (isOnMap && owned(pluck) < entry.Stage->ActionCost) return false;

    fight(entry);
    return true;
}

// Eats from the backpack first, buys only if that was too little, then eats what was bought.
// Hunger is measured anew before every bite. Buying alone does not still it, so one of each food
// offer that can be paid for is bought.
void Captain::eat(int pluckNeeded) {
    auto isFood = [](const auto& goods) { return goods && goods->GoodsType() == ENUM_GoodsType::ActionPotion; };
    auto isHungry = [=] { return owned(pluck) < pluckNeeded; };
    auto eatWhatIsThere = [&] {
        for (auto& goods : Data().PlayerBackpack.GetAll())
            if (isHungry() && isFood(goods)) game.press(UseGeneralGoods, goods->ID, 1, 0);
    };
    eatWhatIsThere();
    for (auto& offer : offersFor(shells))
        if (isHungry() && isFood(Data().GetBasicGoodsByCode(offer->GoodsCode())) && offer->Price() <= owned(shells))
            game.press(BuyCommodity, offer->CodeStr(), 1);
    eatWhatIsThere();
}

void Captain::standInStorm() {
    auto now = PGGlobal.CurrentServerTime();
    constexpr double seconds = 300;  // or longer, for whoever is strong
    for (auto& activity : Data().PlayerActivities.GetActivityList()) {
        // The weekly rest closes the storm even while the activity itself is open.
        bool rests = Data().Tables.BasicGlobalParams.IsInWeeklyWindow(now);
        bool isOpen = activity->IsOpen(PGGlobal.PlayerLevel, now) && !rests;
        bool hasTurn = activity->Record_EntryCount < activity->MaxEntryTimes && game.hasTimeFor(seconds);
        if (activity->Category != ENUM_ActivityType::Endless || !isOpen || !hasTurn) continue;

        auto stage = activity->GetStage(1, 1, 1);
        game.fight(std::make_shared<StageEntry>(stage, int(activity->Category), activity->Code), fighter_);
        // Counted whatever game.fight returns, unlike in Captain::fight.
        ++victories;  // a place among the neighbours
    }
}

// Monsters are left alone there.
void Captain::searchAttic() {
    constexpr double seconds = 300;
    for (auto& activity : Data().PlayerActivities.GetActivityList()) {
        bool isOpen = activity->IsOpen(PGGlobal.PlayerLevel, PGGlobal.CurrentServerTime());
        bool hasTurn = activity->Record_EntryCount < activity->MaxEntryTimes && game.hasTimeFor(seconds);
        if (activity->Category != ENUM_ActivityType::StepMine || !isOpen || !hasTurn) continue;

        auto area = activity->GetDataActivityAreaList()[0];
        // Needed here only to tell a ladder from other finds; strength and the end come from the
        // servers.
        AtticRules rules(*area->StepMine, Data().Tables);
        auto [start] = game.press(StartNewStepMineGame, activity->Code, std::to_string(area->ID));
        int entrance = start.Layout.OpenedCells[0].Coordinate;
        AtticGo go{.ID = start.GameID, .Strength = start.HP, .Stair = 1, .Entrance = entrance};
        auto board = ReadBoard(start.Layout.Cell_Coordinates);
        // The servers have already opened the entrance, so only the local board has to catch up.
        board.Press(go.Entrance);

        while (!go.IsOver && go.Strength > 0) {
            found.insert("floor " + std::to_string(go.Stair));
            // With nothing open on the board, the entrance is where to begin.
            int plank = board.Open.empty() ? go.Entrance : pressCleverly(board, go, chance());
            // The board and the servers must get the same plank, or the next choice would rest on
            // a board that is no longer true.
            board.Press(plank);
            auto [opened] = game.press(ProcessStepMineCellOpen, go.ID, plank);
            go.Strength = opened.HP;
            go.IsOver = opened.LastLayerEnd;
            if (rules.KindOf(CodeDataToInt(opened.Found)) != ENUM_StepMine_ItemType::Ladder) continue;

            ++victories;
            auto [below] = game.press(ProcessStepMineDownStair, go.ID, plank);
            // Built anew, so that only the ID is carried over from the floor above. The plank with
            // the ladder is the entrance below.
            go = {.ID = go.ID, .Strength = below.HP, .Stair = below.Layout.Stair, .Entrance = plank};
            board = ReadBoard(below.Layout.Cell_Coordinates);
        }

        game.press(ExitStepMineGame, go.ID);
        for (auto& [points, prize] : activity->StepMineRewardPoints) {
            // Each prize has its own threshold: 45 points reach one at 40 but not one at 60. A
            // prize already obtained is not asked for again.
            bool isTaken = prize.Record_Status == int(ENUM_WorldMap_RewardStatus::Obtained);
            if (!isTaken && owned(activity->PointCode) >= points)
                game.press(ReceiveStepMinePointReward, activity->Code, points);
        }
    }
}

}  // namespace pelagor
