// One go through the attic, from floor to floor: what lies there, what has been pressed, and how much strength is left.
//
//     AtticRules rules(*area->StepMine, tables);
//     AtticGo go = rules.Begin(chance());
//     if (auto thing = rules.Press(go, 22)) ...
#pragma once
#include "config/attic/board.h"
#include "config/world/activities.h"

namespace pelagor {

class ConfigTables;

enum class ENUM_StepMine_ItemType {
    Cover = -1, None, Trap, Landmine, Monster, Boss, Restore, Ladder,
    RewardItem_1, RewardItem_2, RewardItem_3  // the last one ends the go
};

struct AtticThing {
    int Plank = 0, Code = 0;
    bool IsFought = false;  // there is one fight to a monster
    static const Fields fields;
};

struct AtticGo {
    int ID = 0, Area = 0;  // of the activity
    int Strength = 0;
    int Stair = 0;         // from 1
    int Entrance = 0;      // a plank
    std::vector<AtticThing> Things;
    std::vector<int> Pressed;  // planks of this floor, in their order
    GainedThings Finds;        // from all floors
    bool IsOver = false;
    static const Fields fields;

    AtticThing* ThingUnder(int plank);
};

// The servers tell of a thing under plank 22 as 22, and as 1022 if it is a trap.
AtticBoard ReadBoard(const std::vector<int>& coordinates);

class AtticRules {
public:
    AtticRules(const Data_Activity_StepMine& mine, const ConfigTables& tables) : mine_(mine), tables_(tables) {}

    AtticGo Begin(Random& random) const;
    void Descend(AtticGo& go, int ladder, Random& random) const;

    // Gives what was under the plank, or null. Its effect and the cost of the press change the strength in one step.
    std::shared_ptr<Data_StepMine> Press(AtticGo& go, int plank) const;
    void Win(AtticGo& go, const AtticThing& monster) const;
    void Refresh(AtticGo& go) const;  // gives back all strength, after a film

    ENUM_StepMine_ItemType KindOf(int code) const;
    PlayerStepMineStairLayoutVo LayoutOf(const AtticGo& go) const;  // as the game is told of it
    AtticBoard BoardOf(const AtticGo& go) const;                    // as it is by now

private:
    void fillFloor(AtticGo& go, Random& random) const;
    int amountOn(int stair, const Data_Activity_StepMineProp& things) const;
    int wayOnFrom(int stair) const;
    void change(AtticGo& go, int strength) const;

    const Data_Activity_StepMine& mine_;
    const ConfigTables& tables_;
};

}  // namespace pelagor
