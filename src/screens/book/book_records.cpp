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

bool DataUI_Picture::IsPale() const { return Illu->CurrentLevel() < Illu->GetLockCondition(ENUM_IlluLockConditionType::IconSmallLock); }

bool DataUI_Picture_Chapter::CanUpgrade() const {
    return std::ranges::any_of(Pictures, [](auto& picture) { return pelagor::CanUpgrade(*picture->Illu); });
}

// What the effect is good for: somebody's strength, or what films give.
static std::string targetOf(const Data_EnhanceSets& sets, const Data_EnhanceProp& effect) {
    auto given = Data().GetBasicStuffByCode(effect.ReceiveCode);
    return given ? given->Name() + ": " : Data().GetEnhanceTargetName(sets);
}

static std::string gainOf(const Data_Illu& illu, int level) {
    auto sets = Data().Tables.BasicIlluEnhanceSets.GetEnhanceSets(illu.Code(), level);
    return sets && !sets->GetDataEnhancePropList().empty() ? "+" + sets->GetDataEnhancePropList()[0].TPValueString() : "0";
}

static PictureRef pictureOf(std::shared_ptr<Data_Illu> illu) {
    auto picture = std::make_shared<DataUI_Picture>();
    auto first = Data().Tables.BasicIlluEnhanceSets.GetEnhanceSets(illu->Code(), 1);
    if (first && !first->GetDataEnhancePropList().empty()) {
        auto& effect = first->GetDataEnhancePropList()[0];
        picture->EffectDescription = targetOf(*first, effect) + ENUMTypeExtensions::ToName(effect.Code);
    }
    picture->CurrentEffect = gainOf(*illu, illu->CurrentLevel());
    picture->NextEffect = gainOf(*illu, illu->CurrentLevel() + 1);
    if (auto cost = CostOf(NextNeedOf(*illu)); !cost.empty())
        picture->UpgradeItem = DataUI_GoodsItemAmount_Generater::BuildItem({.Code = cost[0].Code, .Qty = cost[0].Quantity});
    picture->Illu = std::move(illu);
    return picture;
}

static DataUI_Picture_Combination groupOf(const Data_IlluAsm& group, const std::vector<PictureRef>& pictures) {
    auto& tables = Data().Tables;
    DataUI_Picture_Combination shown{.ID = std::max(group.ID, 0), .IsFillCombination = group.EnhancedEnabled()};
    for (int place = 0; place < 4; ++place) {
        int stars = group.GetCellStarLimitedNum(place), id = group.GetCellBindedIlluID(place);
        if (stars < 1) continue;
        auto at = std::ranges::find_if(pictures, [id](auto& picture) { return picture->IsOwn() && picture->Illu->ID == id; });
        auto picture = at == pictures.end() ? nullptr : *at;
        if (picture) picture->IsUsed = true;
        shown.CombinationList.push_back({place, stars, picture});
    }
    for (auto& sets : tables.BasicIlluAsmEnhanceSets.GetEnhanceSetsList(group.Code()))
        for (auto& effect : sets->GetDataEnhancePropList()) {
            if (!shown.Effects.empty()) shown.Effects += '\n';
            auto gain = ENUMTypeExtensions::ToName(effect.Code) + " +" + effect.TPValueString();
            shown.Effects += targetOf(*sets, effect) + "<color=#b0601a>" + gain + "</color>";
        }
    if (auto need = tables.BasicIlluAsmUpgradeNeeds.GetNeedAttr(group.Code(), 1)) shown.RemoveNeedList = need->NeedThingsList;
    return shown;
}

static DataUI_Picture_Chapter chapterOf(const Data_IlluChapter& chapter) {
    DataUI_Picture_Chapter shown{.Name = chapter.Name()};
    auto own = Data().PlayerIllus.GetChapterByCode(chapter.Code());
    if (!own) {
        auto stage = chapter.OpenedByStageStruct();  // others may be called the same, on the same island by night
        shown.LockString = PGGameMessage::GetMessage(Message::ChapterOpensAfter,
                                                     {Data().GetOpenedStageName(stage), Data().GetWorldMapAreaName(stage.Area)});
        return shown;
    }
    for (auto& [cell, illu] : chapter.Illus) {
        auto found = own->GetRelatedIlluByCode(illu->Code());
        shown.Pictures.push_back(pictureOf(found ? found : illu));
    }
    for (auto& [cell, group] : chapter.Asms) {
        auto found = own->GetRelatedIlluAsmByCode(group->Code());
        shown.CombinationGroups.push_back(groupOf(found ? *found : *group, shown.Pictures));
    }
    std::erase_if(shown.CombinationGroups, [](auto& group) { return group.CombinationList.empty(); });
    return shown;
}

std::vector<DataUI_Picture_Chapter> BuildAllPlayerDatas() {
    std::vector<DataUI_Picture_Chapter> all;
    for (auto& chapter : Data().Tables.BasicIlluChapters.GetChapterList()) all.push_back(chapterOf(*chapter));
    return all;
}

}  // namespace pelagor
