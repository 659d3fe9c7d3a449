// The illustration collection: a chapter has cells for illustrations and for assemblies, and an assembly has cells to which
// the player binds illustrations. Both enhance other things.
#pragma once
#include "config/enhance.h"
#include "config/items.h"
#include "config/world_map.h"

namespace pelagor {

// Attributes that the book asks for by number: those behind them follow on.
enum class ENUM_IlluLockInfoType {
    BodyTypeInfo = 20100, LifeInfo, LivingAreaInfo, FoodInfo, SurvivalStatusInfo, NaturalEnemyInfo, FeatureInfo, TroubleInfo
};
enum class ENUM_IlluLockConditionType {
    BodyTypeLock = 20200, LifeLock, LivingAreaLock, FoodLock, SurvivalStatusLock, NaturalEnemyLock, FeatureLock, TroubleLock, IconSmallLock
};
enum class ENUM_RelatedIlluCellAttrType { RelatedIlluCell1 = 20100, RelatedIlluCell2, RelatedIlluCell3, RelatedIlluCell4, RelatedIlluCell5 };
enum class ENUM_RelatedIlluAsmCellAttrType { RelatedAssemblyCell1 = 20200, RelatedAssemblyCell2, RelatedAssemblyCell3, RelatedAssemblyCell4 };

extern const AttrSchema IlluAttrs, IlluAsmAttrs, IlluChapterAttrs;

class Data_Illu : public Item<IlluAttrs> {
public:
    std::shared_ptr<const Data_EnhanceSets> RefEnhanceSets;  // of its present level

    int MaxLevel() const { return attrs.whole(20002); }
    int StarLevel() const { return attrs.whole(20003); }
    std::string Icon_Small() const { return attrs.text(20004); }
    std::string Icon_Large() const { return attrs.text(20005); }
    std::string GetLockInfo(ENUM_IlluLockInfoType type) const { return attrs.text(int(type)); }
    int GetLockCondition(ENUM_IlluLockConditionType type) const;
    int CurrentLevel() const { return attrs.whole(40000); }
    float CurrentResearchProgress() const { return attrs.real(40001); }
    void SetCurrentLevel(int level) { attrs.set(40000, level); }
    void SetResearchProgress(float progress) { attrs.set(40001, progress); }
    void AssignAttr(const Data_Illu& other) { attrs.share(other.attrs); }
};

class Data_IlluAsm : public Item<IlluAsmAttrs> {
public:
    EnhanceSetsList RefEnhanceSetsList;

    // Of the cells 0 to 3; -1 without one. A cell is there when it asks for stars.
    int GetCellStarLimitedNum(int cell) const { return ofCell(20001, cell); }
    int GetCellBindedIlluID(int cell) const { return ofCell(40000, cell); }
    void SetCellBindedIlluID(int cell, int id);
    bool EnhancedEnabled() const;  // an illustration is bound to every cell that is there
    void AssignAttr(const Data_IlluAsm& other) { attrs.share(other.attrs); }

private:
    int ofCell(int firstAttr, int cell) const;
};

class IllustrationCollection : public CodeTable<Family_XML, Data_Illu> {
public:
    IllustrationCollection() : CodeTable("types", {.codes = Refused::ZeroOrLess}) {}
    auto GetIllu(int code) const { return get(code); }
};

class IlluAsmTable : public CodeTable<Family_XML, Data_IlluAsm> {
public:
    IlluAsmTable() : CodeTable("types", {.codes = Refused::ZeroOrLess}) {}
    auto GetIlluAsm(int code) const { return get(code); }
};

// Assemblies enhance with a table of their own.
class IlluAsmEnhanceTable : public UpgradeEnhanceTable {};

class Data_IlluChapter : public Item<IlluChapterAttrs> {
public:
    std::map<int, std::shared_ptr<Data_Illu>> Illus;    // by cell, from 20100 on
    std::map<int, std::shared_ptr<Data_IlluAsm>> Asms;  // from 20200 on

    int Order() const { return attrs.whole(20002); }
    StageNumbers OpenedByStageStruct() const { return StageNumbers::SplitStageCode(attrs.text(20001)); }

    std::shared_ptr<Data_Illu> GetRelatedIllu(ENUM_RelatedIlluCellAttrType cell) const;
    std::shared_ptr<Data_IlluAsm> GetRelatedIlluAsm(ENUM_RelatedIlluAsmCellAttrType cell) const;
    std::shared_ptr<Data_Illu> GetIlluByID(int id) const;
    std::shared_ptr<Data_IlluAsm> GetIlluAsmByID(int id) const;
    std::shared_ptr<Data_Illu> GetRelatedIlluByCode(int code) const;
    std::shared_ptr<Data_IlluAsm> GetRelatedIlluAsmByCode(int code) const;

    void BuildFromTables(const IllustrationCollection& illus, const IlluAsmTable& asms);

    // The player's chapter is made from the configured one, if there is one, and what the server says of it.
    void SetupData(const PlayerAtlasSectionVo& section, const Data_IlluChapter* configured);
    void AttachEnhanceSets(const UpgradeEnhanceTable& illuSets, const IlluAsmEnhanceTable& asmSets);
    void DeliverEnhance(IEnhanceReceiver& receiver, ENUM_PGGroupType group) const;

    using Item::SetupData;
};

class IlluChapterTable : public CodeTable<Family_XML, Data_IlluChapter> {
public:
    IlluChapterTable(const IllustrationCollection& illus, const IlluAsmTable& asms);
    auto GetChapter(int code) const { return get(code); }
    std::vector<std::shared_ptr<Data_IlluChapter>> GetChapterList() const;  // by their order

private:
    std::shared_ptr<Data_IlluChapter> make(const Family_XML& row) const override;

    const IllustrationCollection& illus_;
    const IlluAsmTable& asms_;
};

}  // namespace pelagor
