/*
 * Runs a go by changing an AtticGo, which holds all of its state; the rules themselves only read
 * the tables. Begin lays the first floor, Press settles what a plank does to strength and finds,
 * and Descend lays the next floor around the ladder's plank. Whether a press or a descent is
 * allowed is for the caller to decide. LayoutOf writes a floor as coordinates and ReadBoard reads
 * them back, so BoardOf sees the same board as the game.
 */
#include "config/attic/go.h"

#include "config/all_tables.h"
#include "config/attic/layout.h"
#include "config/global_params.h"

#include <algorithm>

namespace pelagor {

using enum ENUM_StepMine_ItemType;

const Fields AtticThing::fields{FIELDS(AtticThing, Plank, Code, IsFought)};
const Fields AtticGo::fields{FIELDS(AtticGo, ID, Area, Strength, Stair, Entrance, Things, Pressed, Finds, IsOver)};

// The pointer leads into Things, so it is no longer valid once fillFloor has laid another floor.
AtticThing* AtticGo::ThingUnder(int plank) {
    auto thing = std::ranges::find(Things, plank, &AtticThing::Plank);
    return thing == Things.end() ? nullptr : &*thing;
}

// ---- As the game is told of it ----

constexpr int places = 1000, trap = 1000;

AtticBoard ReadBoard(const std::vector<int>& coordinates) {
    AtticBoard board;
    for (int coordinate : coordinates) {
        int plank = coordinate % places;
        bool isTrap = coordinate - plank == trap;
        // The first entry for a plank decides: 22 followed by 1022 leaves no trap there. Planks
        // off the floor, as in 1050, become an empty set and add nothing.
        if (isTrap && !board.Things.has(plank)) board.Traps |= plank;
        board.Things |= plank;
    }
    return board;
}

PlayerStepMineStairLayoutVo AtticRules::LayoutOf(const AtticGo& go) const {
    PlayerStepMineStairLayoutVo layout{.Stair = go.Stair};
    for (auto& thing : go.Things) {
        // Landmine is the kind that counts as a trap for the digits. A thing of the kind Trap is
        // sent with its bare plank number.
        bool isTrap = KindOf(thing.Code) == Landmine;
        layout.Cell_Coordinates.push_back(thing.Plank + (isTrap ? trap : 0));
    }

    for (int plank : go.Pressed) {
        auto thing = std::ranges::find(go.Things, plank, &AtticThing::Plank);
        if (thing == go.Things.end()) layout.OpenedCells.push_back({plank});
        else layout.OpenedCells.push_back({plank, std::to_string(thing->Code), thing->IsFought});
    }
    return layout;
}

AtticBoard AtticRules::BoardOf(const AtticGo& go) const {
    auto board = ReadBoard(LayoutOf(go).Cell_Coordinates);
    // Pressing again, rather than just marking planks as open, also opens what spreads from each
    // 0.
    for (int plank : go.Pressed) board.Press(plank);
    return board;
}

// ---- Floors ----

// The first floor has a number of its own. The others share the rest as evenly as possible.
int AtticRules::amountOn(int stair, const Data_Activity_StepMineProp& things) const {
    // Returning here also keeps an attic with a single floor from dividing by zero below.
    if (stair == 1) return things.Allocate;

    int left = things.Qty - things.Allocate;
    // How many of the rest lie on the floors from the second down to this one. With 10 things, 3
    // of them on the first floor, and 4 floors, this gives 0, 2, 4 and 7, so floors 2 to 4 get 2,
    // 2 and 3 and nothing is lost to rounding.
    auto downTo = [&](int floor) { return left * (floor - 1) / (mine_.Stairs - 1); };
    return downTo(stair) - downTo(stair - 1);
}

// The first thing of the right kind in the table is taken, or -1 if there is none.
int AtticRules::wayOnFrom(int stair) const {
    auto kind = stair < mine_.Stairs ? Ladder : RewardItem_3;
    for (auto& thing : tables_.BasicStepMines.GetStepMineList())
        if (KindOf(thing->Code()) == kind) return thing->Code();
    return -1;
}

void AtticRules::fillFloor(AtticGo& go, Random& random) const {
    bool isFirst = go.Stair == 1;
    std::vector<int> traps, finds;
    for (auto& things : mine_.Items) {
        auto kind = KindOf(things.ThingsCode);
        if (kind == RewardItem_3) continue;  // it is the last floor's way on

        auto& codes = kind == Landmine ? traps : finds;
        // If the first floor's share is larger than the whole quantity, the rest is negative, and
        // no more are laid.
        int amount = std::max(amountOn(go.Stair, things), 0);
        codes.insert(codes.end(), std::size_t(amount), things.ThingsCode);
    }
    // The planks are filled below from the lowest number on, so unshuffled finds would lie sorted
    // by kind.
    random.Shuffle(finds);

    // The layout may have fewer traps than asked for, but not more. Some codes may thus be left
    // over, and the lists can't run out below.
    auto layout = MakeLayout(go.Entrance, isFirst, int(traps.size()), int(finds.size()), random);
    go.Things.clear();
    go.Things.push_back({layout.WayOn, wayOnFrom(go.Stair)});
    for (int plank : layout.Board.Things - layout.WayOn) {
        auto& codes = layout.Board.Traps.has(plank) ? traps : finds;
        go.Things.push_back({plank, codes.back()});
        codes.pop_back();
    }
}

// ---- Steps ----

ENUM_StepMine_ItemType AtticRules::KindOf(int code) const {
    auto thing = tables_.BasicStepMines.GetStepMine(code);
    return thing ? ENUM_StepMine_ItemType(thing->IconType()) : None;
}

void AtticRules::change(AtticGo& go, int strength) const {
    // Strength stays between 0 and the full amount.
    go.Strength = std::clamp(go.Strength + strength, 0, tables_.BasicGlobalParams.GetStepMine_DefaultHP());
}

AtticGo AtticRules::Begin(Random& random) const {
    int strength = tables_.BasicGlobalParams.GetStepMine_DefaultHP();
    AtticGo go{.Strength = strength, .Stair = 1, .Entrance = FirstEntrance(random)};
    // Needs Stair and Entrance to be set already. The same holds in Descend.
    fillFloor(go, random);
    go.Pressed = {go.Entrance};  // stands open
    return go;
}

void AtticRules::Descend(AtticGo& go, int ladder, Random& random) const {
    ++go.Stair;
    go.Entrance = ladder;
    // Unlike on the first floor, the entrance is not pressed yet. Strength and finds go along to
    // the new floor.
    go.Pressed.clear();
    fillFloor(go, random);
}

static void count(GainedThings& finds, int code) {
    auto text = std::to_string(code);
    auto known = std::ranges::find(finds, text, &GainPropertyVo::Code);
    auto& find = known == finds.end() ? finds.emplace_back(GainPropertyVo{text}) : *known;
    ++find.Qty;
}

std::shared_ptr<Data_StepMine> AtticRules::Press(AtticGo& go, int plank) const {
    go.Pressed.push_back(plank);
    auto* thing = go.ThingUnder(plank);
    auto found = thing ? tables_.BasicStepMines.GetStepMine(thing->Code) : nullptr;

    int effect = found ? found->Execution().Opening : 0;
    // One step matters because of the upper limit: at a full 10, an effect of 3 and a cost of 1
    // leave 10, where two steps would leave 9. An empty plank costs just as much.
    change(go, effect - tables_.BasicGlobalParams.GetStepMine_HPCost());
    if (!found) return nullptr;

    auto kind = KindOf(found->Code());
    if (kind >= RewardItem_1) count(go.Finds, found->Code());
    // Running out of strength doesn't set this.
    go.IsOver = kind == RewardItem_3;
    return found;
}

// IsFought is not touched here, so the caller has to mark the monster.
void AtticRules::Win(AtticGo& go, const AtticThing& monster) const {
    if (auto thing = tables_.BasicStepMines.GetStepMine(monster.Code)) change(go, thing->Execution().Victory);
}

// Adding the full amount to whatever is left always ends at exactly full, thanks to the limit in
// change.
void AtticRules::Refresh(AtticGo& go) const { change(go, tables_.BasicGlobalParams.GetStepMine_DefaultHP()); }

}  // namespace pelagor
