/*
 * Reads the lessons from their table and decides, from the player's data at that moment, whether
 * one applies. Load() fills List row by row through the two field lists; Holds() then checks the
 * conditions a row gives, with small helpers for fights, team, levels and screens. Finish() and
 * IsFinished() share one saved flag per key, which Holds() doesn't look at, so a caller has to ask
 * for both.
 */
#include "presentation/lessons/lesson_table.h"

#include "base/json.h"
#include "battle_scene/stage_launcher.h"
#include "config/all_tables.h"
#include "config/global_params.h"
#include "config/heroes/fight_cards.h"
#include "config/ui_limits.h"
#include "core/settings.h"
#include "data/growth.h"
#include "data/player_buildings.h"
#include "data/player_info.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_techs.h"

#include <algorithm>

namespace pelagor {

using Side = UIWin_Description::ENUM_SideDirection;
// Names are matched by position, so they have to follow the order of the enum.
static constexpr std::string_view sideNames[] = {"auto", "above", "below", "left", "right"};
template <> inline constexpr std::span<const std::string_view> enumValues<Side> = sideNames;

using Step = DataUI_TeachingStep;
const Fields Step::fields{
    {"call", &Step::Call}, {"wait", &Step::Wait}, {"drag", &Step::Drag}, {"point", &Step::Point},
    {"show", &Step::Show}, {"say", &Step::Say},   {"side", &Step::Side}, {"may", &Step::May},
    {"size", &Step::Size}, {"tint", &Step::Tint}, {"offset", &Step::Offset}};

using Lesson = DataUI_Teaching;
const Fields Lesson::fields{
    {"code", &Lesson::SaveEndKey},    {"scene", &Lesson::UIScene},        {"by", &Lesson::By},
    {"in", &Lesson::CurrentStage},    {"not won", &Lesson::NonPassStage}, {"won", &Lesson::PassStage},
    {"waits", &Lesson::Waits},        {"can rise", &Lesson::CanRise},     {"level", &Lesson::PlayerLevel},
    {"opens", &Lesson::Opens},        {"fewer than", &Lesson::FewerThan}, {"at least", &Lesson::AtLeast},
    {"priority", &Lesson::Priority},  {"do", &Lesson::Steps}};

bool ScriptTable_Teaching::Load(const TableSource& source, const std::string& fileName) {
    // First, so a table that can't be read leaves no old lessons. Rows keep their order, which
    // settles equal priorities.
    List.clear();
    auto text = source.Read(fileName);
    auto keep = [this](const DataUI_Teaching& row) { List.push_back(row); };
    return text && eachRow<DataUI_Teaching>(*text, "lessons", keep);
}

// ---- when a lesson holds ----

static bool isPassed(const std::string& code) {
    auto [area, line, stage] = StageNumbers::SplitStageCode(code);
    return DataUI_PlayerInfo::GetMapStatus(area, line, stage) == ENUM_WorldMap_StageStatus::Pass;
}

static bool isFought(const std::string& code) {
    auto asked = StageNumbers::SplitStageCode(code);
    auto now = BattleStageLauncher::GetCurrentBattleStage();
    return now.Area == asked.Area && now.Line == asked.Line && now.Stage == asked.Stage;
}

bool DataUI_Teaching::IsWaiting(int code) {
    auto team = Data().GetPlayerActiveTeamAssemblyFightCardList();
    auto isIt = [code](const auto& thing) { return thing && thing->Code() == code; };
    auto holdsIt = [&](const Data_FightCard& card) {
        return isIt(card.AppliedRole()) || isIt(card.AppliedCommonSkill());
    };
    if (std::ranges::any_of(team, holdsIt)) return false;

    bool isHero = bool(Data().PlayerSoldiers.GetByCode(code));
    // A hero waits for a free cell, a trick for a hero without one: with 5 cells and 5 heroes, a
    // hero outside the team isn't waiting, but a trick may be.
    bool hasPlace = Data().GetTeamSoliderCount() < Data().Tables.BasicGlobalParams.GetTeamCellCount();
    if (isHero && hasPlace) return true;

    bool isTrick = bool(Data().PlayerSkills.GetByCode(code));
    auto takesTrick = [](const Data_FightCard& card) { return card.IsValidRoleCard() && !card.AppliedCommonSkill(); };
    return isTrick && std::ranges::any_of(team, takesTrick);
}

// Whether the next level can be had. A player who has built or researched before needs no lesson on that.
static bool canRise(int code) {
    // The first list that knows the code decides; a code found in none gives false at the end.
    auto hero = Data().PlayerSoldiers.GetByCode(code);
    if (hero) return CanLevelUpgrade(*hero);

    auto building = Data().PlayerBuildings.GetByCode(code);
    // At level 2 the player has raised this building before.
    if (building) return building->CurrentLevel() == 1 && CanUpgrade(*building);

    auto idea = Data().PlayerTechs.GetByCode(code);
    auto isKnown = [](auto& other) { return other.CurrentLevel() > 0; };
    bool isFirst = Data().PlayerTechs.Where(isKnown).empty();
    return idea && isFirst && CanUpgrade(*idea);
}

static bool opensNow(int scene) {
    auto limit = DataUI_PlayerInfo::GetUILimitPlayerLevel(scene);
    // Equal, not at least: a screen that opened at level 5 has no lesson for a player of level 6.
    return limit && limit->Open && limit->PlayerLevel == DataUI_PlayerInfo::PlayerLevel();
}

bool DataUI_Teaching::Holds() const {
    if (PlayerLevel && *PlayerLevel != DataUI_PlayerInfo::PlayerLevel()) return false;
    if (Opens && !opensNow(*Opens)) return false;

    int heroes = DataUI_PlayerInfo::GetTeamSoliderCount();
    // Together the two make a range: at least 2 and fewer than 4 holds for 2 and 3 heroes.
    if (FewerThan && heroes >= *FewerThan) return false;
    if (AtLeast && heroes < *AtLeast) return false;

    if (!CurrentStage.empty() && !isFought(CurrentStage)) return false;
    if (!NonPassStage.empty() && isPassed(NonPassStage)) return false;
    if (!PassStage.empty() && !isPassed(PassStage)) return false;

    if (!Waits.empty() && !IsWaiting(CodeDataToInt(Waits))) return false;
    return CanRise.empty() || canRise(CodeDataToInt(CanRise));
}

bool DataUI_Teaching::IsFinished() const {
    // Without a key a lesson is never over and may come back as often as it holds.
    return !SaveEndKey.empty() && PGPlayerPrefs_WithPlayer::Instance().GetBool(SaveEndKey, false);
}

void DataUI_Teaching::Finish() const {
    if (SaveEndKey.empty()) return;
    PGPlayerPrefs_WithPlayer::Instance().SetBool(SaveEndKey, true);
    // Written out at once, not left for some later save.
    PGPlayerPrefs_WithPlayer::Instance().Save();
}

}  // namespace pelagor
