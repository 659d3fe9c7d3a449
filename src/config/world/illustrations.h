// The illustration collection: a chapter has cells for illustrations and for assemblies,
// and an assembly has cells to which the player binds illustrations. Both enhance other things.
#pragma once
#include "config/heroes/enhance.h"
#include "config/reading/items.h"
#include "config/world/world_map.h"

namespace pelagor {

// Names without a value count on from the one before: Published is 20001, so MaxLevel is 20002 and
// Icon_Large 20005. A name put in between would shift all that follow up to the next written
// number.
struct IlluAttr : ItemAttr {
    enum : int {
        Published = 20001, MaxLevel, StarLevel, Icon_Small, Icon_Large,
        // Two blocks whose ends are named here and whose members are listed in the two lock enums
        // below. The first has eight numbers, 20100 to 20107, the second nine, 20200 to 20208,
        // because the small icon has a lock but no text.
        FirstLockInfo = 20100, LastLockInfo = 20107, FirstLockCondition = 20200, LastLockCondition = 20208,
        CurrentLevel = 40000, CurrentResearchProgress, AsmEnabled
    };
};
// Only the ends of a block are named; a cell is reached by adding its place to the first number.
// Star limits run from 20001 to 20004, and bound IDs from 40000 to 40003. EnhancedEnabled follows
// directly at 40004, so a fifth bound cell would run into it.
struct IlluAsmAttr : ItemAttr {
    enum : int {
        Cell1_StarLimited = 20001, Cell4_StarLimited = 20004,
        Cell1_BindedIlluID = 40000, EnhancedEnabled = 40004
    };
};
struct IlluChapterAttr : ItemAttr {
    enum : int {
        OpenedByStageCode = 20001, Order,
        // Five illustration cells, 20100 to 20104, and four assembly cells, 20200 to 20203. The
        // cell enums and the index functions below start from these first numbers, so moving a
        // block here moves them too.
        FirstIlluCell = 20100, LastIlluCell = 20104, FirstAsmCell = 20200, LastAsmCell = 20203
    };
};

// The enumerators are attribute numbers themselves, so GetLockInfo() needs just a cast: LifeInfo
// is 20101. Their order must stay that of the attributes.
enum class ENUM_IlluLockInfoType {
    BodyTypeInfo = IlluAttr::FirstLockInfo, LifeInfo, LivingAreaInfo, FoodInfo, SurvivalStatusInfo, NaturalEnemyInfo,
    FeatureInfo, TroubleInfo
};
enum class ENUM_IlluLockConditionType {
    BodyTypeLock = IlluAttr::FirstLockCondition, LifeLock, LivingAreaLock, FoodLock, SurvivalStatusLock,
    NaturalEnemyLock, FeatureLock, TroubleLock, IconSmallLock
};
// These values go to GetRelatedIlluCode(), which casts them back to attribute numbers. They aren't
// places in a list: the first cell is 20100, not 0.
enum class ENUM_RelatedIlluCellAttrType {
    RelatedIlluCell1 = IlluChapterAttr::FirstIlluCell, RelatedIlluCell2, RelatedIlluCell3, RelatedIlluCell4,
    RelatedIlluCell5
};
enum class ENUM_RelatedIlluAsmCellAttrType {
    RelatedAssemblyCell1 = IlluChapterAttr::FirstAsmCell, RelatedAssemblyCell2, RelatedAssemblyCell3,
    RelatedAssemblyCell4
};

// A chapter has five illustrations and four assemblies; their places are counted from 0.
constexpr ENUM_RelatedIlluCellAttrType IndexToRelatedIlluCellAttrType(int index) {
    // Place 2 gives 20102, RelatedIlluCell3. The place must be 0 to 4, which isn't checked here.
    return ENUM_RelatedIlluCellAttrType(IlluChapterAttr::FirstIlluCell + index);
}
constexpr ENUM_RelatedIlluAsmCellAttrType IndexToRelatedIlluAsmCellAttrType(int index) {
    // Place 3 gives 20203, the last assembly cell, so the place must be 0 to 3.
    return ENUM_RelatedIlluAsmCellAttrType(IlluChapterAttr::FirstAsmCell + index);
}

extern const AttrSchema IlluAttrs, IlluAsmAttrs, IlluChapterAttrs;

class Data_Illu : public Item<IlluAttrs> {
public:
    // Handed out by the chapter's AttachEnhanceSets(). SetCurrentLevel() changes the attribute
    // alone and leaves this pointer, so the sets have to be attached again after a change of
    // level.
    std::shared_ptr<const Data_EnhanceSets> RefEnhanceSets;  // of its present level

    int MaxLevel() const { return Attrs.Whole(IlluAttr::MaxLevel); }
    int StarLevel() const { return Attrs.Whole(IlluAttr::StarLevel); }
    std::string Icon_Small() const { return Attrs.Text(IlluAttr::Icon_Small); }
    std::string Icon_Large() const { return Attrs.Text(IlluAttr::Icon_Large); }
    std::string GetLockInfo(ENUM_IlluLockInfoType type) const { return Attrs.Text(int(type)); }
    int GetLockCondition(ENUM_IlluLockConditionType type) const;
    int CurrentLevel() const { return Attrs.Whole(IlluAttr::CurrentLevel); }
    float CurrentResearchProgress() const { return Attrs.Real(IlluAttr::CurrentResearchProgress); }
    void SetCurrentLevel(int level) { Attrs.Set(IlluAttr::CurrentLevel, level); }
    void SetResearchProgress(float progress) { Attrs.Set(IlluAttr::CurrentResearchProgress, progress); }
    // Concerns the attributes only: RefEnhanceSets stays as it was.
    void AssignAttr(const Data_Illu& other) { Attrs.Share(other.Attrs); }
};

class Data_IlluAsm : public Item<IlluAsmAttrs> {
public:
    EnhanceSetsList RefEnhanceSetsList;

    // Cells are numbered from 0. -1: the table or the player has nothing there. Only cells that ask for stars exist.
    int GetCellStarLimitedNum(int cell) const { return ofCell(IlluAsmAttr::Cell1_StarLimited, cell); }
    int GetCellBindedIlluID(int cell) const { return ofCell(IlluAsmAttr::Cell1_BindedIlluID, cell); }
    // Takes the illustration's ID, not its code; the chapter has a lookup for each of the two.
    void SetCellBindedIlluID(int cell, int id);
    bool EnhancedEnabled() const;  // an illustration is bound to every cell that is there
    void AssignAttr(const Data_IlluAsm& other) { Attrs.Share(other.Attrs); }

private:
    // Serves both getters, which differ in the first attribute of their block; so the -1 for
    // "nothing there" means the same for star limits and for bound IDs.
    int ofCell(int firstAttr, int cell) const;
};

class IllustrationCollection : public CodeTable<Family_XML, Data_Illu> {
public:
    // Codes of zero or less are refused, which keeps 0 free as a chapter's sign for an empty cell.
    IllustrationCollection() : CodeTable("types", {.Codes = Refused::ZeroOrLess}) {}
    auto GetIllu(int code) const { return Get(code); }
};

class IlluAsmTable : public CodeTable<Family_XML, Data_IlluAsm> {
public:
    IlluAsmTable() : CodeTable("types", {.Codes = Refused::ZeroOrLess}) {}
    auto GetIlluAsm(int code) const { return Get(code); }
};

// Assemblies enhance with a table of their own.
class IlluAsmEnhanceTable : public UpgradeEnhanceTable {};

// Ties the two kinds together: the attributes say which codes belong in which cell, and the maps
// hold the objects for them. The server's records and the enhance sets are applied through the
// chapter.
class Data_IlluChapter : public Item<IlluChapterAttrs> {
public:
    std::map<int, std::shared_ptr<Data_Illu>> Illus;    // by cell
    std::map<int, std::shared_ptr<Data_IlluAsm>> Asms;

    int Order() const { return Attrs.Whole(IlluChapterAttr::Order); }
    // Split anew at each call from a text such as "1-2-5". A part that the text lacks is -1, so
    // check for that before looking up a stage.
    StageNumbers OpenedByStageStruct() const {
        return StageNumbers::SplitStageCode(Attrs.Text(IlluChapterAttr::OpenedByStageCode));
    }

    // What the tables put into a cell; 0: nothing.
    int GetRelatedIlluCode(ENUM_RelatedIlluCellAttrType cell) const { return Attrs.Whole(int(cell)); }
    int GetRelatedIlluAsmCode(ENUM_RelatedIlluAsmCellAttrType cell) const { return Attrs.Whole(int(cell)); }

    // The lookups by cell, ID and code all hand out the chapter's own shared objects, not constant
    // ones, so a change made through a result is seen by everyone who holds it.
    std::shared_ptr<Data_Illu> GetRelatedIllu(ENUM_RelatedIlluCellAttrType cell) const;
    std::shared_ptr<Data_IlluAsm> GetRelatedIlluAsm(ENUM_RelatedIlluAsmCellAttrType cell) const;
    std::shared_ptr<Data_Illu> GetIlluByID(int id) const;
    std::shared_ptr<Data_IlluAsm> GetIlluAsmByID(int id) const;
    std::shared_ptr<Data_Illu> GetRelatedIlluByCode(int code) const;
    std::shared_ptr<Data_IlluAsm> GetRelatedIlluAsmByCode(int code) const;

    void BuildFromTables(const IllustrationCollection& illus, const IlluAsmTable& asms);

    // The player's chapter is made from the configured one, if there is one, and what the server says of it.
    void SetupData(const PlayerAtlasSectionVo& section, const Data_IlluChapter* configured);
    // Illustrations and assemblies take their sets from different tables. The distinct type of the
    // second parameter keeps a plain UpgradeEnhanceTable from being passed for the assemblies.
    void AttachEnhanceSets(const UpgradeEnhanceTable& illuSets, const IlluAsmEnhanceTable& asmSets);
    void DeliverEnhance(IEnhanceReceiver& receiver, ENUM_PGGroupType group) const;

    using Item::SetupData;
};

class IlluChapterTable : public CodeTable<Family_XML, Data_IlluChapter> {
public:
    IlluChapterTable(const IllustrationCollection& illus, const IlluAsmTable& asms);
    auto GetChapter(int code) const { return Get(code); }
    std::vector<std::shared_ptr<Data_IlluChapter>> GetChapterList() const;  // by their order

private:
    std::shared_ptr<Data_IlluChapter> Make(const Family_XML& row) const override;

    // References, not copies: both tables must outlive this one.
    const IllustrationCollection& illus_;
    const IlluAsmTable& asms_;
};

}  // namespace pelagor
