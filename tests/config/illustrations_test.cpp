/*
 * Follows enhancements from the rows of a table to whoever receives them. The first tests read
 * single sets and sort them by the type of their target, and the next one checks when an assembly
 * of illustrations takes effect. The last ones load chapters with all they refer to, lay a
 * player's section over one of them and deliver what it gives. A Receiver writes the calls into
 * one text, so a test compares their order and contents at once.
 */
#include "config/world/illustrations.h"
#include "tests/config/attributes.h"
#include "tests/config/table_files.h"

#include <climits>

namespace pelagor {
namespace {

// Writes down what it is given: "Type 5: 2" is two sets of type Type for code 5.
struct Receiver : IEnhanceReceiver {
    std::string log;
    // The type is written even when there are no sets, so "Entity;" means that the call came with
    // nothing in it.
    void note(const char* type, const EnhanceSetsByCode& sets) {
        log += type;
        for (auto& [code, list] : sets) log += " " + std::to_string(code) + ":" + std::to_string(list.size());
        log += ";";
    }
    void ApplyGroupEnhance(const EnhanceSetsByCode& sets) override { note("Group", sets); }
    void ApplySubGroupEnhance(const EnhanceSetsByCode& sets) override { note("SubGroup", sets); }
    void ApplyModelEnhance(const EnhanceSetsByCode& sets) override { note("Model", sets); }
    void ApplyTypeEnhance(const EnhanceSetsByCode& sets) override { note("Type", sets); }
    void ApplyEntityEnhance(const EnhanceSetsByCode& sets) override { note("Entity", sets); }
};

TEST(Enhance, ReadsItsRows) {
    LogCapture log;
    Data_EnhanceSets sets;
    // The numbers in a row aren't the values of the enums: group 1 is read as Ads and type 6 as
    // Type. A target code that is no number becomes -1. The last two attributes share code 5, and
    // the later one is dropped with a line in the log.
    sets.SetupData({.Level = 1, .TargetGroup = 1, .TargetType = 6, .TargetCode = "x",
                    .Attrs = {{"17-03-0300", "", "14-01-0005", 2, 3}, {"5", "", "", 0, 50}, {"5"}}});
    EXPECT_EQ(sets.TargetGroup, int(ENUM_PGGroupType::Ads));
    EXPECT_EQ(sets.TargetType(), ENUM_EnhanceTargetType::Type);
    EXPECT_EQ(sets.TargetCode, -1);
    auto& props = sets.GetDataEnhancePropList();
    ASSERT_EQ(props.size(), 2u);  // the first of two with one code
    EXPECT_EQ(log.lines.size(), 1u);
    EXPECT_EQ(props[0].ReceiveCode, 14010005);
    EXPECT_EQ(props[0].TPValue, (TypedValue{1, 3}));
    EXPECT_EQ(props[1].TPValueString(), "50%");
}

TEST(Enhance, IsDeliveredByTypeOfTarget) {
    EnhanceSetsList sets;
    // Type 9 is unknown, and its set turns up in none of the five calls.
    for (int type : {1, 2, 2, 3, 9}) {
        auto set = std::make_shared<Data_EnhanceSets>();
        set->TargetTypeCode = type;
        set->TargetCode = 5;
        sets.push_back(set);
    }
    Receiver soldiers, models, towers;
    DeliverEnhanceSets(sets, ENUM_PGGroupType::Soldier, soldiers);
    // With the last argument set, the set for a subgroup is handed over with those for models, so
    // Model has three and SubGroup none.
    DeliverEnhanceSets(sets, ENUM_PGGroupType::Soldier, models, true);
    DeliverEnhanceSets(sets, ENUM_PGGroupType::Battletower, towers);
    EXPECT_EQ(soldiers.log, "Group;SubGroup 5:1;Model 5:2;Type 5:1;Entity;");
    EXPECT_EQ(models.log, "Group;SubGroup;Model 5:3;Type 5:1;Entity;");
    EXPECT_EQ(towers.log, "Group;SubGroup;Model;Type;Entity;");
}

TEST(Illustrations, AssembliesNeedAllTheirCells) {
    Data_IlluAsm configured, owned;
    // Attribute 20001 is the limit of cell 0, 20002 that of cell 1, and so on. A cell without one
    // gives -1, and so does an index past the end.
    configured.SetupData(family({{20000, "7"}, {20001, "0"}, {20002, "3"}, {20003, "1"}}));
    EXPECT_EQ(configured.GetCellStarLimitedNum(1), 3);
    EXPECT_EQ(configured.GetCellStarLimitedNum(3), -1);
    EXPECT_EQ(configured.GetCellStarLimitedNum(5), -1);
    owned.AssignAttr(configured);
    // Attribute 40001 binds illustration 100 to cell 1. Cell 2 is still open, so the assembly has
    // no effect yet. Cell 0 has a limit of 0 and doesn't need to be filled.
    owned.SetupData(entity(8, {{40001, "100"}}));
    EXPECT_FALSE(owned.EnhancedEnabled());
    owned.SetCellBindedIlluID(2, 101);
    EXPECT_TRUE(owned.EnhancedEnabled());
    EXPECT_EQ(configured.GetCellBindedIlluID(2), -1);  // another player begins with empty cells
    // An assembly without any cells isn't complete by default.
    EXPECT_FALSE(Data_IlluAsm().EnhancedEnabled());
}

class Chapters : public testing::Test {
protected:
    void SetUp() override {
        // The chapters name 61, 62 and 71, so the tables that hold these are filled before them.
        files.load(illus, tableOf({{{20000, "61"}, {20030, "Crane"}, {20200, "4"}}, {{20000, "62"}}}));
        files.load(asms, tableOf({{{20000, "71"}, {20001, "1"}}}));
        // The attribute tells the cell: 20100 is the first and 20102 the third, so the second
        // stays empty. The row with code 0 isn't meant to become a chapter.
        files.load(chapters, tableOf({{{20000, "81"}, {20002, "3"}, {20001, "1-2-5"}, {20030, "Shore"},
                                       {20100, "62"}, {20102, "61"}, {20200, "71"}},
                                      {{20000, "82"}, {20002, "1"}},
                                      {{20000, "0"}}}));
        files.load(sets, R"({"types":[{"code":"61","levels":[
            {"lv":1,"target_group":3,"target_code":"1"},{"lv":2,"target_group":3,"target_code":"2"}]}]})");
        files.load(asmSets, R"({"types":[{"code":"71","levels":[
            {"lv":1,"target_group":3,"target_type":4,"target_code":"9"},{"lv":1}]}]})");
    }

    TableFiles files;
    LogCapture log;
    IllustrationCollection illus;
    IlluAsmTable asms;
    // Takes the two tables above when it is constructed, so it has to be declared after them.
    IlluChapterTable chapters{illus, asms};
    UpgradeEnhanceTable sets;
    IlluAsmEnhanceTable asmSets;
};

TEST_F(Chapters, HoldTheThingsOfTheTables) {
    auto chapter = chapters.GetChapter(81);
    ASSERT_TRUE(chapter);
    EXPECT_EQ(chapter->GetRelatedIllu(ENUM_RelatedIlluCellAttrType::RelatedIlluCell3), illus.GetIllu(61));
    EXPECT_FALSE(chapter->GetRelatedIllu(ENUM_RelatedIlluCellAttrType::RelatedIlluCell2));
    EXPECT_EQ(chapter->GetRelatedIlluCode(IndexToRelatedIlluCellAttrType(2)), 61);
    EXPECT_EQ(chapter->GetRelatedIlluAsmCode(IndexToRelatedIlluAsmCellAttrType(0)), 71);
    EXPECT_EQ(chapter->GetRelatedIlluAsmCode(IndexToRelatedIlluAsmCellAttrType(3)), 0);
    EXPECT_EQ(chapter->OpenedByStageStruct().Stage, 5);
    // The list goes by attribute 20002 and not by the order of rows: 82 has 1 there, and 81 has 3.
    EXPECT_EQ(chapters.GetChapterList().front()->Code(), 82);
    EXPECT_EQ(illus.GetIllu(61)->GetLockCondition(ENUM_IlluLockConditionType::BodyTypeLock), 4);
    // A lock that the row doesn't mention gives INT_MAX.
    EXPECT_EQ(illus.GetIllu(61)->GetLockCondition(ENUM_IlluLockConditionType::LifeLock), INT_MAX);
}

TEST_F(Chapters, OfThePlayerEnhance) {
    Data_IlluChapter own;
    // Illustration 61 belongs to the third cell of chapter 81. The chapter knows neither 66 nor
    // 67. The first of them gets the first cell, and the second finds it taken, which is logged,
    // and is left out.
    PlayerAtlasSectionVo section{
        "81",
        {entity(5, {{40000, "100"}}, "71")},
        {entity(100, {{40000, "2"}}, "61"), entity(101, {}, "66"), entity(102, {}, "67")}};
    own.SetupData(section, chapters.GetChapter(81).get());
    EXPECT_EQ(log.lines.size(), 1u);  // both unknown ones ask for the first cell
    EXPECT_EQ(own.Name(), "Shore");
    EXPECT_EQ(own.GetRelatedIlluByCode(61)->Name(), "Crane");
    EXPECT_EQ(own.GetRelatedIllu(ENUM_RelatedIlluCellAttrType::RelatedIlluCell3)->ID, 100);
    EXPECT_TRUE(own.GetIlluByID(101));
    EXPECT_FALSE(own.GetIlluByID(102));

    // The sets have to be attached before anything can be delivered. Illustration 61 is at level
    // 2, so its second row arrives, as "Group 2:1". Assembly 71 has its single cell bound to
    // illustration 100, so it takes effect and gives "Entity 9:1".
    own.AttachEnhanceSets(sets, asmSets);
    Receiver receiver;
    own.DeliverEnhance(receiver, ENUM_PGGroupType::Soldier);
    EXPECT_EQ(receiver.log, "Group 2:1;SubGroup;Model;Type;Entity 9:1;");
}

}  // namespace
}  // namespace pelagor
