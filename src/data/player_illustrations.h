// The chapters of the illustration collection that the player has opened.
#pragma once
#include "base/ordered_map.h"
#include "config/world/illustrations.h"
#include "data/player_data_manager.h"

namespace pelagor {

class PlayerIlluManager : public PlayerDataManagerBase {
public:
    PlayerIlluManager(const IlluChapterTable& chapters, const UpgradeEnhanceTable& illuEnhances,
                      const IlluAsmEnhanceTable& asmEnhances)
        : table_(chapters), illuEnhances_(illuEnhances), asmEnhances_(asmEnhances) {}

    std::shared_ptr<Data_IlluChapter> GetChapterByCode(int code) const { return chapters_.get(code); }
    void AddChapters(const std::vector<PlayerAtlasSectionVo>& sections);

    // Screens and servers name these by id, tables by code.
    std::shared_ptr<Data_Illu> FindIllu(int idOrCode) const;
    std::shared_ptr<Data_IlluAsm> FindIlluAsm(int idOrCode) const;
    void UpdateIlluResearch(int illu, int researchProgress, int level);  // -1: as it was
    void SetAsmCellIllu(int assembly, int cell, int illuId);             // cells count from 0

    void ApplyTo(IEnhanceReceiver& receiver, ENUM_PGGroupType group) const;

private:
    void Request() override;
    void Clear() override { chapters_.clear(); }
    bool onAtlasReply(const Reply& reply);
    void addChapter(const PlayerAtlasSectionVo& section);

    const IlluChapterTable& table_;
    const UpgradeEnhanceTable& illuEnhances_;
    const IlluAsmEnhanceTable& asmEnhances_;
    OrderedMap<int, std::shared_ptr<Data_IlluChapter>> chapters_;
};

}  // namespace pelagor
