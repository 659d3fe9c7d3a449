// What new players are shown, and when. A lesson belongs to one screen.
// How its steps are written, content/README.md tells.
#pragma once
#include "config/reading/config_table.h"
#include "ui/dialogs/description.h"

namespace pelagor {

// One step does one thing: the first of these that isn't empty.
struct DataUI_TeachingStep {
    std::string Call;   // an operation of the screen's manager, and its values
    float Wait = 0;     // seconds
    std::string Drag;   // the code of a hero or trick, to a free place of the team
    std::string Point;  // what is to be pressed: its name, or an operation that finds it
    std::string Show;   // what is only to be looked at, named likewise; any press goes on
    std::string Say;    // words beside that thing, or alone

    UIWin_Description::ENUM_SideDirection Side{};
    bool May = false;   // left out where it can't be done
    Vec2 Size, Offset;  // of the hole, where it isn't as large as the thing
    Color Tint;         // of the shade
    static const Fields fields;
};

struct DataUI_Teaching {
    std::string SaveEndKey, UIScene;  // lessons with one key are over together
    std::string By;                   // who speaks
    int Priority = 0;                 // the lowest comes first, and among equal ones the first row
    std::vector<DataUI_TeachingStep> Steps;

    // The conditions. All that are given have to hold.
    std::string CurrentStage, NonPassStage, PassStage;  // "1-2-5": is being fought, not won yet, won
    std::string Waits;                      // a hero or trick that isn't in the team, though there is a place
    std::string CanRise;                    // whose next level can be had: a hero, or the first building or idea
    std::optional<int> PlayerLevel;         // exactly this one
    std::optional<int> Opens;               // the screen that has just opened with the player's level
    std::optional<int> FewerThan, AtLeast;  // heroes in the team
    static const Fields fields;

    bool Holds() const;               // now, and for this player
    static bool IsWaiting(int code);  // see Waits
    bool IsFinished() const;
    void Finish() const;
};

class ScriptTable_Teaching : public ConfigTableBase {
public:
    static constexpr auto FileName = "Lessons";
    std::vector<DataUI_Teaching> List;

private:
    bool Load(const TableSource& source, const std::string& fileName) override;
};

}  // namespace pelagor
