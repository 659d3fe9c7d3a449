/*
 * Feeds handmade rows to roles, skills and the small texts inside them and compares what comes
 * out. The rows mix sound entries with broken ones, to show both what is read and what is passed
 * over. An owned object takes over a configured one by AssignAttr and then gets its own values
 * from an EntityVo, which must not reach back to the configured one. Growth comes from enhancement
 * groups for roles and from SkillLevelRecord for skills. The last test follows unreadable texts to
 * tellAuthor.
 */
#include "base/json.h"
#include "config/global_params.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "config/reading/code_levels.h"
#include "core/date_value.h"
#include "tests/config/attributes.h"
#include "tests/config/table_files.h"

#include <cfloat>

namespace pelagor {
namespace {

TEST(Roles, StartEmpty) {
    Data_Role role;
    EXPECT_EQ(role.BehaviorMode(), 1);
    EXPECT_EQ(role.Code(), 0);
    EXPECT_EQ(role.GetStrength(ENUM_RoleAttrStrengthType::Precision), 1);
    EXPECT_FALSE(role.GetSwitch(ENUM_RoleAttrSwitchType::Damage));
    EXPECT_EQ(role.UIDesc(), "");
}

Family_XML soldierRow() {
    auto row = family({{20001, "03-01-0005"}, {20009, "1,0,1"}, {20032, "Level [#03-04-0000]"},
                       {30000, "12.5"}, {31006, "-1"}, {40000, "2.9"}});
    // Two codes may share the level behind the comma. The second entry repeats a code, the third
    // has no level and the fourth no number, so two skills are left and the first keeps its 3.
    row.Attrs.push_back(listed(20004, {"05-01-0001 | 05-01-0002, 3", "05-01-0001,4", "05-01-0003", "05-01-0004,x"}));
    row.Attrs.push_back(listed(20005, {"7", "x", "8"}));
    // Nine values for eight strengths: the 9 and the empty ones end up as 1, and the ninth value
    // has no strength to go to.
    row.Attrs.push_back(listed(40006, {"2", "9", "3", "", "", "", "", "2", "2"}));
    return row;
}

TEST(Roles, ReadTheirRow) {
    Data_Role role;
    role.SetupData(soldierRow());
    EXPECT_EQ(role.Code(), 3010005);
    // 2.9 is cut, not rounded.
    EXPECT_EQ(role.RecordCurrentLevel(), 2);
    EXPECT_EQ(role.Attrs.Real(RoleAttr::MaxAttackers), FLT_MAX);  // no limit
    EXPECT_EQ(role.CodeRangeFlag(), 0);
    ASSERT_EQ(role.AvailableBindSkillCodeList.size(), 2u);
    EXPECT_EQ(role.AvailableBindSkillCodeList[1].Code, 5010002);
    EXPECT_EQ(role.AvailableBindSkillCodeList[0].Value, 3);
    EXPECT_EQ(role.CodeList, (std::vector{7, 8}));

    using enum ENUM_RoleAttrSwitchType;
    std::string switches;
    for (int type = 0; type <= int(AgainstDodgeRatio); ++type)
        switches += role.GetSwitch(ENUM_RoleAttrSwitchType(type)) ? '1' : '0';
    EXPECT_EQ(switches, "10111111111");  // those that the text doesn't name are on
    // An empty text is not the same as a short one: here a switch that it doesn't name stays off.
    Data_Role without;
    without.SetupData(family({{20009, ""}}));
    EXPECT_FALSE(without.GetSwitch(Damage));

    std::string strengths;
    for (int type = 0; type < 8; ++type) strengths += std::to_string(role.GetStrength(ENUM_RoleAttrStrengthType(type)));
    EXPECT_EQ(strengths, "21311112");
}

TEST(Roles, OwnedOnesKeepWhatTheyAre) {
    Data_Role configured, owned;
    configured.SetupData(soldierRow());
    owned.AssignAttr(configured);
    auto vo = entity(8, {{20001, "03-01-0009"}, {30000, "13"}, {31006, "0"}, {40000, "7"}, {40005, "2"}});
    vo.Attrs.push_back({codeOf(40001), "", {{"", "100"}, {"", "101"}}});
    // Here strengths come as pairs of code and value instead of by place. One of the pairs raises
    // Agility from 1 to 2; x names no strength.
    vo.Attrs.push_back({codeOf(40006), "", {{"03-04-3", "2"}, {"03-04-9", "2"}, {"x", "2"}}});
    owned.SetupData(vo);
    EXPECT_EQ(owned.ID, 8);
    EXPECT_EQ(owned.Code(), 3010005);
    EXPECT_EQ(owned.Attrs.Real(RoleAttr::Power), 13);
    EXPECT_EQ(configured.Attrs.Real(RoleAttr::Power), 12.5);
    // The description is worked out again with the owned role's level, 7 instead of 2.
    EXPECT_EQ(owned.UIDesc(), "Level 7");
    EXPECT_EQ(owned.BindedSkillIDList, (std::vector{100, 101}));
    EXPECT_EQ(owned.GetStrength(ENUM_RoleAttrStrengthType::Agility), 2);
    EXPECT_EQ(configured.GetStrength(ENUM_RoleAttrStrengthType::Agility), 1);
    // A list that is present but empty clears the skills bound before.
    owned.SetupData(EntityVo{.ID = 8, .TypeCode = "", .Attrs = {{codeOf(40001), "", {}}}, .Skills = {}});
    EXPECT_TRUE(owned.BindedSkillIDList.empty());
}

TEST(Roles, GrowWithEnhancements) {
    SoldierEnhanceGroup group;
    auto level = [](int level, float value) {
        // Type 1 adds its value as it is, type 2 adds that many percent of the base.
        return SoldierLevelEnhance_XML{.Level = level,
                                       .CalcAttrs = {{"17-03-0001", "", 1, value}, {"17-03-0001", "", 2, 10}}};
    };
    group.SetupData({"03-01-0005", {level(1, 5), level(2, 7), level(3, 100)}});

    Data_Role role;
    role.Attrs.Set(RoleAttr::EnhanceLevel, 2);
    role.Additions.Add(EnhanceAttr::Damage, {1, 3});
    role.ApplySoldierEnhance(&group);
    // The role's own 3, then 5 and 7 from levels 1 and 2, then 10% of 100 for each of the two.
    // Level 3 is above the role's EnhanceLevel, so its 100 stays out.
    EXPECT_EQ(role.AdditionOf(EnhanceAttr::Damage, 100), 3 + 5 + 7 + 20);
    role.ApplySoldierEnhance(nullptr);
    EXPECT_EQ(role.AdditionOf(EnhanceAttr::Damage, 100), 3);
}

TEST(Roles, TablesListTheFirstPhases) {
    TableFiles files;
    RoleDataCollection table;
    // The third row repeats code 5 with phase 2. The first one stands, so role 5 is the only one
    // in its first phase.
    auto rows = tableOf({{{20001, "5"}, {20008, "1"}}, {{20001, "6"}, {20008, "2"}}, {{20001, "5"}, {20008, "2"}}});
    EXPECT_TRUE(files.load(table, rows));
    EXPECT_EQ(table.GetFirstPhaseRoles().size(), 1u);
    EXPECT_EQ(table.GetRole(5)->Phase(), 1);
    // IDs count down in table order.
    EXPECT_EQ(table.GetRole(6)->ID, table.GetRole(5)->ID - 1);
}

// ---- Skills ----

Family_XML skillRow() {
    auto row = family({{20000, "05-01-0001"}, {20002, "9"}, {20003, "9"}, {20030, "Heat"}, {20050, "0:flame|2:1,0,0,1"},
                       {20100, "@5<50%"}, {20101, "5<50"}, {20102, "@14=-120,^2;@6:1=^2"}, {20104, "@3:7=10"},
                       {20032, "[#05-02-0030]: [#05-03-0050 * 2] for [#05-03-0001]"}});
    // From level 1 to 10, each second level adds 5: level 6 has passed 1, 3 and 5, so 10 becomes
    // 25.
    row.Attrs.push_back(growing(30050, "10", {{1, 10, 2, 5}}));
    // Levels 2 and 3 add 1 each, so at level 6 the 4 has become 6.
    row.Attrs.push_back(growing(30051, "4", {{2, 3, 1, 1}}));
    row.Attrs.push_back(growing(30001, "2500", {}));
    return row;
}

TEST(Skills, ReadTheirRow) {
    Data_Skill skill;
    skill.SetupData(skillRow());
    EXPECT_EQ(skill.Kind(), SkillKind());  // not one of its values
    EXPECT_EQ(skill.BasicMaxLevel(), 9);
    EXPECT_EQ(skill.Record_CurrentLevel(), 1);
    EXPECT_EQ(skill.StatusEffects.size(), 2u);
    EXPECT_EQ(skill.TriggerKey(), 5);
    EXPECT_FALSE(skill.CastCondition);  // without its mark it is no condition
    // ^2 stands for the second script value, attribute 30051, which is 4.
    EXPECT_EQ(skill.ApplyList.Find(14)->Values.ValueAt(1, 0), 4);
    // The skill itself shows its value before growth: 10 * 2 = 20. A record at level 6 shows 25 *
    // 2 = 50.
    EXPECT_EQ(skill.UIDesc(), "Heat: 20 for 2500");
}

TEST(Skills, AreRefusedWhenTheyCantBeRead) {
    TableFiles files;
    SkillTable table;
    LogCapture log;
    EXPECT_TRUE(files.load(table, tableOf({{{20000, "5"}, {20100, "@5<50%"}, {SkillAttr::ApplyList, "@14=3;"}},
                                           {{20000, "6"}, {20100, "@5<50% AND"}},
                                           {{20000, "7"}, {SkillAttr::ApplyList, "@14=3;80=1"}}})));
    // A skill with a broken condition or effect list is left out while the table still loads. The
    // semicolon that ends the list of skill 5 is allowed.
    EXPECT_EQ(table.GetAllSkills().size(), 1u);
    ASSERT_EQ(log.lines.size(), 3u);
    EXPECT_NE(log.lines[1].find("table: broken code 6"), std::string::npos) << log.lines[1];
    EXPECT_NE(log.lines[2].find("table: broken code 7"), std::string::npos) << log.lines[2];
}

TEST(Skills, ApplyToKindsOfRoles) {
    Data_Skill skill;
    auto applied = [&] {
        std::string kinds;
        // Without a list, the skill applies to 0, 6 and 99 but not to -1, 7, 100 or 101. A list
        // replaces that rule, and then only the kinds in it count.
        for (int roleKind : {-1, 0, 6, 7, 99, 100, 101}) kinds += skill.AppliesToClass(roleKind) ? '1' : '0';
        return kinds;
    };
    EXPECT_EQ(applied(), "0110100");
    skill.SetupData(Family_XML{.Attrs = {listed(20015, {"6", "101"})}});
    EXPECT_EQ(applied(), "0010001");
    skill.SetupData(Family_XML{.Attrs = {listed(20015, {"50"})}});
    EXPECT_EQ(applied(), "0000000");
}

TEST(Skills, ChangeWithTheirLevel) {
    auto skill = std::make_shared<Data_Skill>();
    skill->SetupData(skillRow());
    SkillLevelRecord first(skill), sixth(skill);
    first.ApplyLevel(1);
    sixth.ApplyLevel(6);
    EXPECT_EQ(first.Value(SkillAttr::ScriptValue1), 15);  // its own level counts too
    EXPECT_EQ(sixth.Value(SkillAttr::ScriptValue1), 25);
    EXPECT_EQ(sixth.ApplyList.Find(6)->Values.ValueAt(0, 0), 6);
    // The record has effects of its own, so raising it leaves the shared skill as it was.
    EXPECT_EQ(skill->ApplyList.Find(6)->Values.ValueAt(0, 0), 4);
    EXPECT_EQ(sixth.UIDesc(), "Heat: 50 for 2500");
}

TEST(Skills, OwnedOnesHaveValuesOfTheirOwn) {
    auto configured = std::make_shared<Data_Skill>(), owned = std::make_shared<Data_Skill>();
    configured->SetupData(skillRow());
    owned->AssignAttr(*configured);
    owned->SetupData(entity(8, {{40000, "3"}, {30051, "9"}}));
    EXPECT_EQ(owned->Name(), "Heat");
    EXPECT_EQ(owned->ApplyList.Find(6)->Values.ValueAt(0, 0), 9);
    EXPECT_EQ(configured->ApplyList.Find(6)->Values.ValueAt(0, 0), 4);
    EXPECT_EQ(owned->StatusEffects.size(), 2u);
    SkillLevelRecord record(owned);
    record.ApplyLevel(5);  // the server tells how it grew
    // With the growth of the configured row, the 9 would have become 11.
    EXPECT_EQ(record.Value(SkillAttr::ScriptValue2), 9);
}

// ---- The language of skills ----

TEST(SkillActions, AreReadFromTexts) {
    auto shown = [](std::string_view text) {
        std::string shown;
        // The script values are 1, 8, 0 and 0. A value taken from one is shown with its place, so
        // ^2 gives 8^2. Among the cases only mode 1 stops stacking, a later spec with the same
        // code replaces the earlier one, and even a space before the @ spoils the spec.
        for (auto& spec : SkillEffectSpecs(text, std::vector{1.f, 8.f, 0.f, 0.f})) {
            bool stacks = spec.StackMode != SkillEffectStackMode::NoStack;
            shown += "@" + std::to_string(spec.ActionCode) + (stacks ? "" : ":1");
            for (auto& [index, value] : spec.Values) {
                auto script = index < 0 ? "" : "^" + std::to_string(index + 1);
                shown += " " + value.Text() + script;
            }
        }
        return shown;
    };

    struct { const char* text; const char* shown; } cases[] = {
        {"@14=-120,0.3,3000", "@14 -120 0.3 3000"},    {"@6:1=^2", "@6:1 8^2"},
        {"@1=-50;@80=3,0.5%,2", "@1 -50@80 3 0.5% 2"}, {"@80=1,2;@80=5", "@80 5"},
        {"@14", "@14"},                                {"@3:7=10", "@3 10"},
        {"@3=10:1", "@3 10"},                          {"@x=1,,2", "@0 1 0 2"},
        {";", ""},                                     {"abc", ""},
        {" @14=1", ""}};
    for (auto& [text, expected] : cases) EXPECT_EQ(shown(text), expected) << text;
}

TEST(StatusEffects, AreReadFromTexts) {
    auto read = [](std::string_view text) {
        SkillStatusEffect effect;
        effect.SetupData(text);
        return effect;
    };
    EXPECT_EQ(read("2:1,0,0,1").Color, (std::array<float, 4>{1, 0, 0, 1}));
    EXPECT_EQ(read("0:icon_a").Scale, 1);
    EXPECT_EQ(read("0:icon_a,1.5").Scale, 1.5);
    EXPECT_EQ(read("3:dyn,7").Code, 7);
    EXPECT_EQ(read("22:dust,0,1,2,3").Shift[2], 2);
    // The ID comes from what is shown, here the name, and not from the type or from how a number
    // is written.
    EXPECT_EQ(read("0:icon_a").ID, read("3:icon_a,7").ID);
    EXPECT_EQ(read("2:1,0,0,1").ID, read("2:1.0,0,0,1").ID);
    for (auto text : {"1:img,0,1,0", "5:x", "0", "", "x:y", "0:12", "0:icon,big", "2:1,0,0", "1:img,0,1,0,x"})
        EXPECT_EQ(read(text).ID, -1) << text;
    // A known type is kept even if the rest can't be read, so the ID and not the type tells
    // whether an effect was understood.
    EXPECT_EQ(read("1:img,0,1,0").StatusEffectType, ENUM_SkillStatusEffectType::EffectImage);
    EXPECT_EQ(read("5:x").StatusEffectType, ENUM_SkillStatusEffectType::None_);
}

// What stands in the tables' small languages and can't be read has no effect, so its author has to hear of it.
TEST(Authors, HearOfTextsThatAreOnlyHalfRead) {
    std::vector<std::string> told;
    tellAuthor = [&](const std::string& what) { told.push_back(what.substr(what.find(": ") + 2)); };

    auto soldier = family({});
    soldier.Attrs = {listed(RoleAttr::BindSkillCodes, {"05-01-0001"}), listed(RoleAttr::Strengths, {"4"})};
    Data_Role().SetupData(soldier);
    Data_Skill().SetupData(family({{SkillAttr::StatusEffects, "faster"}, {SkillAttr::ApplyList, "@7=l0%;@8=^5"},
                                   {SkillAttr::TriggerCondition, "NOT @3"}, {SkillAttr::CastCondition, "@0|@x"}}));
    Data_CodeLevelList().SetupData("05-01-0002");
    DateStampParser().Parse("Mon|05:00:00");
    TimeWindow().SetDateTime("2027-13-01", "05:00:00");
    // The function refers to told, which ends with this test, so it must not stay in the global
    // hook.
    tellAuthor = {};

    // In the order of the calls. Of the last condition only the unreadable half is told, in
    // capitals, and the impossible month comes together with its time.
    const std::vector<std::string> wrong{"05-01-0001", "4", "faster", "l0%", "^5", "NOT @3", "@X",
                                         "05-01-0002", "Mon|05:00:00", "2027-13-01 05:00:00"};
    EXPECT_EQ(told, wrong);
}

}  // namespace
}  // namespace pelagor
