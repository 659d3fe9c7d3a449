// The picture book: who studies a picture may put it into a group of its chapter.
#include "config/all_tables.h"
#include "config/trade/upgrade_needs.h"
#include "config/world/illustrations.h"
#include "core/code_text.h"
#include "servers/things.h"

namespace pelagor {

namespace {

using enum ErrorMsgCode;

using ThingsInChapter = std::vector<EntityVo> PlayerAtlasSectionVo::*;

// The same search serves groups and pictures: things says which list of a chapter to look through.
// The result refers into player.Illustrations and holds only while that list isn't rebuilt.
PlayerAtlasSectionVo& chapterWith(Player& player, ThingsInChapter things, int id, ErrorMsgCode none) {
    auto holdsIt = [&](auto& chapter) { return withId(chapter.*things, id) != nullptr; };
    auto at = std::ranges::find_if(player.Illustrations, holdsIt);
    if (at == player.Illustrations.end()) throw Refusal{none};
    return *at;
}

// A cell of a group, and what it holds.
struct Place {
    // Shared so that the chapter built in placeAsked outlives it. The group, in contrast, refers
    // to the player's own record, so writing to it changes the player.
    std::shared_ptr<Data_IlluChapter> chapter;
    int stars, picture;
    EntityVo& group;
    int attr;
};

// Cells are counted from 1.
Place placeAsked(Call& call, int id, int number) {
    constexpr auto groups = &PlayerAtlasSectionVo::Atlas_sets;
    auto& own = chapterWith(call.changeAndSave(), groups, id, APPLY_ATLAS_TO_SET_PLAYER_NO_ATLAS_SET);
    auto basic = call.rules->BasicIlluChapters.GetChapter(CodeDataToInt(own.Code));
    auto chapter = std::make_shared<Data_IlluChapter>();
    chapter->SetupData(own, basic.get());

    // Cell 2 becomes 1; 0 and negative numbers become -1. Raising them to 0 first keeps the
    // smallest int from overflowing.
    int cell = std::max(number, 0) - 1;
    auto& group = known(chapter->GetIlluAsmByID(id), APPLY_ATLAS_TO_SET_ATLAS_TYPE_NOT_OPEN);
    int stars = group.GetCellStarLimitedNum(cell);
    int picture = group.GetCellBindedIlluID(cell);
    // A cell that asks for less than one star counts as one that isn't there.
    if (stars < 1) throw Refusal{APPLY_ATLAS_TO_SET_INVALID_CELL_ORDER};

    // The attribute is found by counting on from the first cell's, so the cells' attributes must
    // be numbered in a row: the third cell is Cell1_BindedIlluID + 2.
    return {chapter, stars, picture, *withId(own.Atlas_sets, id), IlluAsmAttr::Cell1_BindedIlluID + cell};
}

// Looks through the groups of this one chapter, not through the player's other chapters.
bool isUsed(const Data_IlluChapter& chapter, int picture) {
    constexpr int cells = 4;
    for (auto& [at, group] : chapter.Asms)
        for (int cell = 0; cell < cells; ++cell)
            if (group->GetCellBindedIlluID(cell) == picture) return true;
    return false;
}

Done putIn(Call& call, int group, int cell, int id) {
    auto place = placeAsked(call, group, cell);
    // The result isn't needed, only the refusal when the player doesn't have the picture. The next
    // line then refuses a picture from another chapter than the group's.
    chapterWith(call.changeAndSave(), &PlayerAtlasSectionVo::Atlas, id, APPLY_ATLAS_TO_SET_PLAYER_NO_ATLAS);
    auto& picture = known(place.chapter->GetIlluByID(id), APPLY_ATLAS_TO_SET_ATLAS_SECTION_NOT_OWN_AYLAS);
    if (place.picture == id) return {};  // the answer had got lost

    bool isLocked = picture.CurrentLevel() < picture.GetLockCondition(ENUM_IlluLockConditionType::IconSmallLock);
    if (isLocked) throw Refusal{APPLY_ATLAS_TO_SET_PLAYER_ATLAS_NOT_OPEN};
    if (picture.StarLevel() < place.stars) throw Refusal{APPLY_ATLAS_TO_SET_ATLAS_STAR_LV_NOT_ENOUGH};
    // A taken cell isn't overwritten: its picture must first be removed with takeOut, which has a
    // price.
    if (place.picture >= 0) throw Refusal{APPLY_ATLAS_TO_SET_CELL_DUPLICATE_APPLY};
    if (isUsed(*place.chapter, id)) throw Refusal{APPLY_ATLAS_TO_SET_ATLAS_DUPLICATE_USE};

    attribute(place.group, place.attr) = std::to_string(id);
    return {};
}

std::vector<PropertyQtyVo> takeOut(Call& call, int group, int cell, int id) {
    auto place = placeAsked(call, group, cell);
    if (place.picture < 0) return {};  // the answer had got lost
    if (place.picture != id) throw Refusal{APPLY_ATLAS_TO_SET_PLAYER_NO_ATLAS};
    auto need = call.rules->BasicIlluAsmUpgradeNeeds.GetNeedAttr(kindCode(place.group), 1);
    if (!need) throw Refusal{APPLY_ATLAS_TO_SET_ATLAS_TYPE_NOT_OPEN};

    // -1 marks an empty cell, which placeAsked reads back as a picture below 0. If pay then
    // refuses, answer takes this change back too.
    attribute(place.group, place.attr) = "-1";
    return pay(call.changeAndSave(), need->NeedThingsList, Upgrade_insufficient_upgrade_need_property);
}

StudiedPicture study(Call& call, int id) {
    auto& player = call.changeAndSave();
    auto& chapter = chapterWith(player, &PlayerAtlasSectionVo::Atlas, id, APPLY_ATLAS_TO_SET_PLAYER_NO_ATLAS);
    auto& own = *withId(chapter.Atlas, id);
    auto& picture = known(call.rules->BasicIllus.GetIllu(kindCode(own)), APPLY_ATLAS_TO_SET_PLAYER_NO_ATLAS);

    int level = numberOf(own, IlluAttr::CurrentLevel);
    auto need = call.rules->BasicIlluUpgradeNeeds.GetNeedAttr(picture.Code(), level);
    // Asked before paying, so that a picture at its highest level costs nothing.
    if (!need || level >= picture.MaxLevel()) throw Refusal{RESEARCH_ATLAS_REACH_MAX_LV};
    auto left = pay(player, need->NeedThingsList, Upgrade_insufficient_upgrade_need_property);

    constexpr int pointsOfOne = 25;
    int points = numberOf(own, IlluAttr::CurrentResearchProgress) + pointsOfOne;
    // Points beyond the need are dropped. With a need of 60, three studies give 25, 50 and 75, and
    // the third raises the level and leaves 0 points, not 15. One study raises the level by one at
    // most.
    if (points >= need->NeedExpPoint) {
        points = 0;
        ++level;
    }

    attribute(own, IlluAttr::CurrentLevel) = std::to_string(level);
    attribute(own, IlluAttr::CurrentResearchProgress) = std::to_string(points);
    return {left, points, level};
}

}  // namespace

const OperationTable pictureOperations{
    {ask::BindPicture, putIn},
    {ask::RemovePicture, takeOut},
    {ask::StudyPicture, study},
};

}  // namespace pelagor
