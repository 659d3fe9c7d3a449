/*
 * Turns what the servers tell of a floor into cells for the screen to turn over. Start sets the
 * counters for the whole attic, enters the layer and replays the planks opened so far; after that
 * OpenCell handles one press, and GetDisplay gives the whole floor at any time. board_ knows where
 * things lie and what is open, found_ knows what they turned out to be, so EnterLayer has to renew
 * both together.
 */
#include "config/attic/game_info.h"

#include "base/text.h"
#include "config/all_tables.h"
#include "config/trade/property_tables.h"
#include "config/world/activities.h"
#include "core/code_text.h"

#include <algorithm>

namespace pelagor {

// ---- What may be found ----

static std::string contentOf(const Data_StepMine& thing, const ConfigTables& tables) {
    std::string text;
    auto add = [&](const std::string& name, int amount) {
        text += fill("{0} × {1}\n", {name, std::to_string(amount)});
    };

    for (auto [code, amount] : thing.GainThingsList()) {
        // The code is looked up among the stuff and among the goods. One that is in neither table
        // adds no line.
        if (auto stuff = tables.BasicStuff.GetStuff(code)) add(stuff->Name(), amount);
        if (auto goods = tables.BasicGoods.GetGoods(code)) add(goods->Name(), amount);
    }
    return text;
}

std::optional<DataUI_StepMine_ItemType> GetStepMineType(int code, const ConfigTables& tables) {
    auto thing = tables.BasicStepMines.GetStepMine(code);
    if (!thing) return {};

    auto kind = ENUM_StepMine_ItemType(thing->IconType());
    // This leans on the order of the enum: the three RewardItem kinds come last. For other kinds
    // the content stays empty.
    bool isFind = kind >= ENUM_StepMine_ItemType::RewardItem_1;
    auto content = isFind ? contentOf(*thing, tables) : "";
    auto stage = StageNumbers::SplitStageCode(thing->ReleatedStage());
    return {{code, kind, thing->Name(), content, stage}};
}

std::string_view AssetName(ENUM_StepMine_ItemType kind) {
    constexpr std::string_view names[] = {
        "", "ui_StepMine_Trap", "ui_StepMine_Landmine", "ui_StepMine_Monster", "ui_StepMine_Boss",
        "ui_StepMine_Restore", "ui_StepMine_Ladder",
        "ui_StepMine_RewardItem_1", "ui_StepMine_RewardItem_2", "ui_StepMine_RewardItem_3"};
    // The names stand in the order of the enum, from None at 0. Cover is -1, which becomes a huge
    // index here and so gives an empty name.
    auto index = std::size_t(kind);
    return index < std::size(names) ? names[index] : "";
}

// ---- The go ----

using Counters = std::vector<DataUI_StepMine_GameInfo::RewardItem>;

// Counts the first kinds of things in the attic: how many there are of each, and how many have been found.
static Counters countersOf(const Data_Activity_StepMine& mine, const GainedThings& collected) {
    constexpr std::size_t most = 3;
    // Collected codes are text while the attic's are numbers, so they are compared as numbers.
    auto codeOf = [](const GainPropertyVo& gain) { return CodeDataToInt(gain.Code); };
    Counters counters;
    for (auto& things : mine.Items) {
        if (counters.size() == most) break;

        auto own = std::ranges::find(collected, things.ThingsCode, codeOf);
        int found = own == collected.end() ? 0 : own->Qty;
        counters.push_back({things.ThingsCode, things.Qty, found});
    }
    return counters;
}

void DataUI_StepMine_AllGameInfo::Start(const Data_Activity_Area& area, const PlayerStepMineStairLayoutVo& layout,
                                        const GainedThings& collected) {
    AreaID = area.ID;
    GameInfo.ActivityName = area.Name;
    GameInfo.Max_Layer = area.StepMine->Stairs;
    GameInfo.RewardItems = countersOf(*area.StepMine, collected);

    // This must come before the replay, as it clears found_ and closes all planks.
    EnterLayer(layout);
    // The counters are left alone here, because their numbers have already come from the collected
    // things.
    for (auto& [position, type, isBroken] : layout.OpenedCells) {
        // Planks with nothing under them are pressed, too, so that the area around a 0 opens
        // again. What follows is for things alone.
        board_.Press(position);
        int code = CodeDataToInt(type);
        if (code == -1 || !board_.Things.has(position)) continue;

        found_[position] = code;
        if (isBroken == 1) MonsterStageIsBreaked |= position;
    }
}

void DataUI_StepMine_AllGameInfo::EnterLayer(const PlayerStepMineStairLayoutVo& layout) {
    GameInfo.Current_Layer = layout.Stair;
    board_ = ReadBoard(layout.Cell_Coordinates);
    found_.clear();
    // The plank numbers start anew on the next floor, so old entries would show up under the wrong
    // planks. The counters stay, as they run through all floors.
    MonsterStageIsBreaked = {};
}

std::vector<DataUI_StepMine_Cell> DataUI_StepMine_AllGameInfo::OpenCell(int position, int found) {
    std::vector<DataUI_StepMine_Cell> cells;
    for (int plank : board_.Press(position)) {
        // With two traps around it, an empty plank gets -2. A thing gets 0 until its code is
        // filled in below.
        int code = board_.Things.has(plank) ? 0 : -board_.Digit(plank);
        cells.push_back({plank, code});
    }
    bool isFind = found != -1 && board_.Things.has(position);
    if (cells.empty() || !isFind) return cells;

    // Relies on Press giving the pressed plank first.
    cells[0].Code = found;
    found_[position] = found;
    for (auto& item : GameInfo.RewardItems)
        if (item.Code == found) ++item.Current_Count;
    return cells;
}

std::vector<DataUI_StepMine_Cell> DataUI_StepMine_AllGameInfo::GetDisplay() const {
    std::vector<DataUI_StepMine_Cell> cells;
    for (int plank : Planks::all()) {
        auto found = found_.find(plank);
        // Where no code was noted, the digit is shown, so three traps around an open plank give
        // -3. Covered is -99 and can't be taken for a digit.
        int code = found == found_.end() ? -board_.Digit(plank) : found->second;
        cells.push_back({plank, board_.Open.has(plank) ? code : DataUI_StepMine_Cell::Covered});
    }
    return cells;
}

}  // namespace pelagor
