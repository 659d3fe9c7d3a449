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

static constexpr std::string_view sideNames[] = {"auto", "above", "below", "left", "right"};
template <> inline constexpr std::span<const std::string_view> enumValues<UIWin_Description::ENUM_SideDirection> = sideNames;

const Fields DataUI_TeachingStep::fields{
    {"call", &DataUI_TeachingStep::Call},   {"wait", &DataUI_TeachingStep::Wait},     {"drag", &DataUI_TeachingStep::Drag},
    {"point", &DataUI_TeachingStep::Point}, {"show", &DataUI_TeachingStep::Show},     {"say", &DataUI_TeachingStep::Say},
    {"side", &DataUI_TeachingStep::Side},   {"may", &DataUI_TeachingStep::May},       {"size", &DataUI_TeachingStep::Size},
    {"offset", &DataUI_TeachingStep::Offset}, {"tint", &DataUI_TeachingStep::Tint}};

const Fields DataUI_Teaching::fields{
    {"code", &DataUI_Teaching::SaveEndKey},    {"scene", &DataUI_Teaching::UIScene},        {"by", &DataUI_Teaching::By},
    {"in", &DataUI_Teaching::CurrentStage},    {"not won", &DataUI_Teaching::NonPassStage}, {"won", &DataUI_Teaching::PassStage},
    {"waits", &DataUI_Teaching::Waits},        {"can rise", &DataUI_Teaching::CanRise},     {"level", &DataUI_Teaching::PlayerLevel},
    {"opens", &DataUI_Teaching::Opens},        {"fewer than", &DataUI_Teaching::FewerThan}, {"at least", &DataUI_Teaching::AtLeast},
    {"priority", &DataUI_Teaching::Priority},  {"do", &DataUI_Teaching::Steps}};

bool ScriptTable_Teaching::Load(const TableSource& source, const std::string& fileName) {
    List.clear();
    auto text = source.Read(fileName);
    return text && eachRow<DataUI_Teaching>(*text, "lessons", [this](const DataUI_Teaching& row) { List.push_back(row); });
}

// ---- when it holds ----

static bool isPassed(const std::string& code) {
    auto [area, line, stage] = StageNumbers::SplitStageCode(code);
    return DataUI_PlayerInfo::GetMapStatus(area, line, stage) == ENUM_WorldMap_StageStatus::Pass;
}

static bool isFought(const std::string& code) {
    auto asked = StageNumbers::SplitStageCode(code), now = BattleStageLauncher::GetCurrentBattleStage();
    return now.Area == asked.Area && now.Line == asked.Line && now.Stage == asked.Stage;
}

bool DataUI_Teaching::IsWaiting(int code) {
    auto isIt = [code](const auto& thing) { return thing && thing->Code() == code; };
    auto takesPart = [&](const Data_FightCard& card) { return isIt(card.AppliedRole()) || isIt(card.AppliedCommonSkill()); };
    auto takesTrick = [](const Data_FightCard& card) { return card.IsValidRoleCard() && !card.AppliedCommonSkill(); };
    auto team = Data().GetPlayerActiveTeamAssemblyFightCardList();
    bool hasPlace = Data().GetTeamSoliderCount() < Data().Tables.BasicGlobalParams.GetTeamCellCount();
    bool canJoin = (Data().PlayerSoldiers.GetByCode(code) && hasPlace) ||
                   (Data().PlayerSkills.GetByCode(code) && std::ranges::any_of(team, takesTrick));
    return canJoin && std::ranges::none_of(team, takesPart);
}

// Who has built or thought before needs no lesson.
static bool canRise(int code) {
    if (auto hero = Data().PlayerSoldiers.GetByCode(code)) return CanLevelUpgrade(*hero);
    if (auto building = Data().PlayerBuildings.GetByCode(code)) return building->CurrentLevel() == 1 && CanUpgrade(*building);
    auto idea = Data().PlayerTechs.GetByCode(code);
    bool isFirst = Data().PlayerTechs.Where([](auto& known) { return known.CurrentLevel() > 0; }).empty();
    return idea && isFirst && CanUpgrade(*idea);
}

static bool opensNow(int scene) {
    auto limit = DataUI_PlayerInfo::GetUILimitPlayerLevel(scene);
    return limit && limit->Open && limit->PlayerLevel == DataUI_PlayerInfo::PlayerLevel();
}

bool DataUI_Teaching::Holds() const {
    int level = DataUI_PlayerInfo::PlayerLevel(), heroes = DataUI_PlayerInfo::GetTeamSoliderCount();
    return PlayerLevel.value_or(level) == level && heroes < FewerThan.value_or(INT_MAX) && heroes >= AtLeast.value_or(0) &&
           (!Opens || opensNow(*Opens)) &&
           (CurrentStage.empty() || isFought(CurrentStage)) &&
           (NonPassStage.empty() || !isPassed(NonPassStage)) &&
           (PassStage.empty() || isPassed(PassStage)) &&
           (Waits.empty() || IsWaiting(CodeDataToInt(Waits))) &&
           (CanRise.empty() || canRise(CodeDataToInt(CanRise)));
}

bool DataUI_Teaching::IsFinished() const {
    return !SaveEndKey.empty() && PGPlayerPrefs_WithPlayer::Instance().GetBool(SaveEndKey, false);
}

void DataUI_Teaching::Finish() const {
    if (SaveEndKey.empty()) return;
    PGPlayerPrefs_WithPlayer::Instance().SetBool(SaveEndKey, true);
    PGPlayerPrefs_WithPlayer::Instance().Save();
}

}  // namespace pelagor
