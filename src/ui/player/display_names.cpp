/*
 * Turns scenes, resource types and enhancement codes into names, titles and pictures. Scenes have
 * one table, which gives their names and sprites and the list that All returns. Resource pictures
 * are put together from the type's number, while the order table both sorts a bar and helps decide
 * which codes count as known. Enhancements are ranges of codes laid beside runs of messages.
 */
#include "ui/player/display_names.h"

#include "core/game_message.h"
#include "core/messages.h"

#include <algorithm>

namespace pelagor {

namespace {

struct SceneLook { ENUM_UIScene scene; std::string_view name, sprite; };
using enum ENUM_UIScene;
constexpr SceneLook scenes[] = {
    {Home, "Home", ""},
    {TroopConfig, "TroopConfig", "00_btn_Troop"},
    {WorldMap, "WorldMap", "00_btn_Level"},
    {Store, "Store", "00_btn_Mall"},
    {Strengthen, "Strengthen", "00_btn_Strengthen"},
    {Task, "Task", "00_btn_Task"},
    {Activity, "Activity", "00_btn_Activity"},
    {Arena, "Arena", "00_btn_Arena"},
    {Friend, "Friend", "00_btn_Friend"},
    {Guild, "Guild", "00_btn_Guild"},
    {Setting, "Setting", "00_btn_Install"},
    {Ranking, "Ranking", "00_btn_Ranking"},
    {Mail, "Mail", "00_btn_Letter"},
    {Backpack, "Backpack", "00_btn_Backpack"},
    {Collections, "Collections", "00_btn_Collections"},
    {Building_Center, "Building_Center", "00_btn_PelagorCenter"},
    {Building_Research, "Building_Research", "00_btn_ResearchCenter"},
    {Building_Wood, "Building_Wood", "00_btn_WoodField"},
    {Building_Food, "Building_Food", "00_btn_FoodField"},
    {Building_Mine, "Building_Mine", "00_btn_MineField"},
    {Exchange, "Exchange", "00_btn_Exchange"},
};

// A scene without a row gets an empty look. The views point at literals, so they outlive the copy
// returned here.
SceneLook lookOf(ENUM_UIScene scene) {
    auto found = std::ranges::find(scenes, scene, &SceneLook::scene);
    return found == std::end(scenes) ? SceneLook() : *found;
}

// The order in which a bar shows its resources.
constexpr ENUM_UIResourcesType order[] = {
    ENUM_UIResourcesType::ActivityAction, ENUM_UIResourcesType::ActivityGoods, ENUM_UIResourcesType::Mall,
    ENUM_UIResourcesType::Wood,           ENUM_UIResourcesType::Mine,          ENUM_UIResourcesType::Food,
    ENUM_UIResourcesType::Currency,       ENUM_UIResourcesType::Action};

}  // namespace

std::string_view ENUM_UISceneExtention::GetName(ENUM_UIScene scene) { return lookOf(scene).name; }
std::string_view ENUM_UISceneExtention::GetSprite(ENUM_UIScene scene) { return lookOf(scene).sprite; }
std::string ENUM_UISceneExtention::GetTitle(ENUM_UIScene scene) {
    // The messages have to follow the order of the scenes' values, since a title is found by
    // adding the value to the first message.
    return PGGameMessage::GetMessage(Message::SceneTitles + int(scene));
}

std::vector<ENUM_UIScene> ENUM_UISceneExtention::All() {
    std::vector<ENUM_UIScene> all;
    for (auto& look : scenes) all.push_back(look.scene);
    return all;
}

std::string ENUM_ResourcesType_Extention::GetResourcesTypeCodeStr(ENUM_UIResourcesType type) {
    // The last digit alone counts: 3 gives "14-01-0003", and so would 13.
    return int(type) > 0 ? "14-01-000" + std::to_string(int(type) % 10) : "";
}

std::string ENUM_ResourcesType_Extention::GetResourcesPictureStr(ENUM_UIResourcesType type) {
    // Asks again for a positive type, else the picture would be a bare "@uiIcon".
    return int(type) > 0 ? GetResourcesTypeCodeStr(type) + "@uiIcon" : "";
}

ENUM_UIResourcesType ENUM_ResourcesType_Extention::GetResourcesTypeByCode(int code) {
    auto type = ENUM_UIResourcesType(code);
    // Cash isn't in the bar's order, so it is asked for by itself.
    bool isKnown = type == ENUM_UIResourcesType::Cash || (code > 0 && std::ranges::count(order, type));
    return isKnown ? type : ENUM_UIResourcesType::None_;
}

bool ENUM_ResourcesType_Extention::ShowsMaximum(ENUM_UIResourcesType type) {
    return type == ENUM_UIResourcesType::Action || type == ENUM_UIResourcesType::ActivityAction;
}

void ENUM_ResourcesType_Extention::Sort(std::vector<ENUM_UIResourcesType>& types) {
    // Sorts by place in the order, and a type that isn't there counts as the end: Food, Cash, Mall
    // become Mall, Food, Cash.
    std::ranges::sort(types, {}, [](auto type) { return std::ranges::find(order, type); });
}

// ---- enhancements ----

struct NamedCodes {
    // Both ends belong to the range.
    int first, last;
    Message message;  // for the first code; those of the others follow it
};
constexpr NamedCodes enhancements[] = {
    {17030000, 17030016, Message::Life},
    {17030100, 17030100, Message::BuildingOutput},
    {17030200, 17030202, Message::ShipDelivery},
    {17030210, 17030213, Message::ShipRoom},
    {17030300, 17030300, Message::ScrapRounds},
};

std::string ENUMTypeExtensions::ToName(int code) {
    auto holds = [code](auto& codes) { return code >= codes.first && code <= codes.last; };
    auto found = std::ranges::find_if(enhancements, holds);
    // 17030211 is 1 past 17030210 and gives the message after ShipRoom; 17030203 falls between two
    // ranges and gives an empty text.
    return found == std::end(enhancements) ? "" : PGGameMessage::GetMessage(found->message + (code - found->first));
}

}  // namespace pelagor
