/*
 * Works out what the picture book shows from the tables and the player's illustrations.
 * BuildAllPlayerDatas goes through the chapters in the order of the tables, and for an open
 * chapter chapterOf makes the records of the pictures first, then those of the groups, which point
 * to the same picture records. Where the player has a picture or group, his own is used, and the
 * tables' entry stands in for the rest. Each call makes new records, so those handed out earlier
 * keep their old texts and marks.
 */
#include "screens/book/book_records.h"

#include "config/all_tables.h"
#include "config/trade/goods.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "data/data_center.h"
#include "data/player_illustrations.h"
#include "ui/player/display_names.h"

#include <algorithm>

namespace pelagor {

// Reaching the level is enough: if the lock asks for 3, a picture is pale at level 2 and no longer
// at 3.
bool DataUI_Picture::IsPale() const {
    return Illu->CurrentLevel() < Illu->GetLockCondition(ENUM_IlluLockConditionType::IconSmallLock);
}

bool DataUI_Picture_Chapter::CanUpgrade() const {
    return std::ranges::any_of(Pictures, [](auto& picture) { return pelagor::CanUpgrade(*picture->Illu); });
}

// What the effect is good for: somebody's strength, or what films give.
static std::string targetOf(const Data_EnhanceSets& sets, const Data_EnhanceProp& effect) {
    // An effect whose code belongs to goods is named after them, with a colon. Any other takes the
    // target's name from the whole set.
    auto given = Data().GetBasicStuffByCode(effect.ReceiveCode);
    return given ? given->Name() + ": " : Data().GetEnhanceTargetName(sets);
}

// A picture has one effect, which grows.
static const Data_EnhanceProp* effectOf(const std::shared_ptr<const Data_EnhanceSets>& sets) {
    // The result points into the list of the set, so the caller has to hold on to the set while
    // using it. Null stands for a missing set as well as for an empty one.
    return sets && !sets->GetDataEnhancePropList().empty() ? &sets->GetDataEnhancePropList()[0] : nullptr;
}

static std::string descriptionOf(const Data_Illu& illu) {
    // The text names the target and the kind of effect but no amount, so the set of level 1 is
    // read whatever level the picture has.
    auto sets = Data().Tables.BasicIlluEnhanceSets.GetEnhanceSets(illu.Code(), 1);
    auto effect = effectOf(sets);
    return effect ? targetOf(*sets, *effect) + ENUMTypeExtensions::ToName(effect->Code) : "";
}

static std::string gainOf(const Data_Illu& illu, int level) {
    auto sets = Data().Tables.BasicIlluEnhanceSets.GetEnhanceSets(illu.Code(), level);
    auto effect = effectOf(sets);
    // A level without a set gives "0", which keeps the call for the level after the current one
    // harmless when the tables have none.
    return effect ? "+" + effect->TPValueString() : "0";
}

static PictureRef pictureOf(const std::shared_ptr<Data_Illu>& illu) {
    auto picture = std::make_shared<DataUI_Picture>();
    picture->Illu = illu;
    picture->EffectDescription = descriptionOf(*illu);
    picture->CurrentEffect = gainOf(*illu, illu->CurrentLevel());
    picture->NextEffect = gainOf(*illu, illu->CurrentLevel() + 1);

    // Only the first thing of the cost is shown. Without a cost, UpgradeItem stays without a
    // value.
    auto cost = CostOf(NextNeedOf(*illu));
    if (cost.empty()) return picture;

    Data_GainProperty notes{.Code = cost[0].Code, .Qty = cost[0].Quantity};
    picture->UpgradeItem = DataUI_GoodsItemAmount_Generater::BuildItem(notes);
    return picture;
}

// An id of 0 or less finds nothing, because IsOwn asks for an ID above 0. An empty place therefore
// can't pick up a picture that the player doesn't own.
static PictureRef pictureWithID(int id, const std::vector<PictureRef>& pictures) {
    for (auto& picture : pictures)
        if (picture->IsOwn() && picture->Illu->ID == id) return picture;
    return {};
}

static std::string effectsOf(const Data_IlluAsm& group) {
    std::string lines;
    for (auto& sets : Data().Tables.BasicIlluAsmEnhanceSets.GetEnhanceSetsList(group.Code()))
        for (auto& effect : sets->GetDataEnhancePropList()) {
            auto gain = ENUMTypeExtensions::ToName(effect.Code) + " +" + effect.TPValueString();
            // The break goes before each line except the first, so the text doesn't end with an
            // empty line.
            if (!lines.empty()) lines += '\n';
            lines += targetOf(*sets, effect) + "<color=#b0601a>" + gain + "</color>";
        }
    return lines;
}

// What the book shows of a group. The pictures that lie in the group are marked as used.
static DataUI_Picture_Combination groupOf(const Data_IlluAsm& group, const std::vector<PictureRef>& pictures) {
    constexpr int places = 4;
    // A negative ID becomes 0 here, so that 0 alone stands for a group that the player doesn't
    // have.
    DataUI_Picture_Combination shown{.ID = std::max(group.ID, 0), .IsFillCombination = group.EnhancedEnabled()};
    for (int place = 0; place < places; ++place) {
        int stars = group.GetCellStarLimitedNum(place);
        // A place that asks for no star is left out, but the others keep their numbers: with 2, 0,
        // 3 and 0 stars the list holds the places 0 and 2. Use Index for requests, not the
        // position in the list.
        if (stars < 1) continue;

        auto picture = pictureWithID(group.GetCellBindedIlluID(place), pictures);
        // The record is shared with the chapter's list of pictures, so the mark shows in the row
        // too and CanDrag turns false there.
        if (picture) picture->IsUsed = true;
        shown.CombinationList.push_back({place, stars, picture});
    }

    shown.Effects = effectsOf(group);
    auto need = Data().Tables.BasicIlluAsmUpgradeNeeds.GetNeedAttr(group.Code(), 1);
    // Without an entry the list stays empty, and IsEnoughRemove then says no.
    if (need) shown.RemoveNeedList = need->NeedThingsList;
    return shown;
}

// Names the island as well as the stage, because by night there are stages with the same names.
static std::string whyLocked(const Data_IlluChapter& chapter) {
    auto stage = chapter.OpenedByStageStruct();
    auto name = Data().GetOpenedStageName(stage), island = Data().GetWorldMapAreaName(stage.Area);
    return PGGameMessage::GetMessage(Message::ChapterOpensAfter, {name, island});
}

static DataUI_Picture_Chapter chapterOf(const Data_IlluChapter& chapter) {
    DataUI_Picture_Chapter shown{.Name = chapter.Name()};
    auto own = Data().PlayerIllus.GetChapterByCode(chapter.Code());
    // A closed chapter gets its name and the reason, but no pictures or groups. IsLock goes by the
    // reason alone, so it mustn't be empty here.
    if (!own) {
        shown.LockString = whyLocked(chapter);
        return shown;
    }

    for (auto& [cell, illu] : chapter.Illus) {
        auto found = own->GetRelatedIlluByCode(illu->Code());
        shown.Pictures.push_back(pictureOf(found ? found : illu));
    }

    // Pictures has to be complete by now, because groupOf searches it for what lies in the places.
    for (auto& [cell, group] : chapter.Asms) {
        auto found = own->GetRelatedIlluAsmByCode(group->Code());
        shown.CombinationGroups.push_back(groupOf(found ? *found : *group, shown.Pictures));
    }
    // A group without a single place that asks for stars has nothing to fill, so it isn't shown.
    std::erase_if(shown.CombinationGroups, [](auto& group) { return group.CombinationList.empty(); });
    return shown;
}

std::vector<DataUI_Picture_Chapter> BuildAllPlayerDatas() {
    std::vector<DataUI_Picture_Chapter> all;
    for (auto& chapter : Data().Tables.BasicIlluChapters.GetChapterList()) all.push_back(chapterOf(*chapter));
    return all;
}

}  // namespace pelagor
