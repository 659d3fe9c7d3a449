/*
 * Checks how compact texts and JSON rows become the records of a battle: chains of action nodes,
 * models, and waves with their conditions and monsters. Texts are read leniently, so much here is
 * about what is skipped, what falls back to a default and which of two repeated entries counts.
 */
#include "config/battle/waves.h"
#include "config/heroes/models.h"
#include "tests/config/attributes.h"
#include "tests/config/table_files.h"

namespace pelagor {
namespace {

// ---- What belongs to an action ----

std::string shown(const SkillActionNode* node) {
    // A comma leads to the next node of the chain, a bar to a child of the same node.
    std::string names;
    for (; node; node = node->Next) {
        names += (names.empty() ? "" : ",") + node->NodeName;
        for (auto& child : node->Children) names += "|" + child.NodeName;
    }
    return names;
}

TEST(ActionNodes, FormChainsWithCompany) {
    // A slash parts the tables, a semicolon the moments, a comma the nodes and a bar a node from
    // its company. Empty pieces vanish: `//` makes no third table, and `,,|e` leaves just `e`. `h`
    // would be a sixth moment and is dropped.
    auto tables = ReadActionNodes(Action::Attack1, "a|b|c,d,,|e;;f;;g;h//i");
    ASSERT_EQ(tables.size(), 2u);
    std::string chains;
    for (std::size_t moment = 0; moment < 6; ++moment) chains += shown(tables[0].GetChain(ActionSection(moment))) + ";";
    EXPECT_EQ(chains, "a|b|c,d,e;;f;;g;;");  // there are five moments
    // Only the chain of the first moment is named, without company: `b` and `c` are missing, and
    // so are `f` and `g`.
    EXPECT_EQ(NamesOfActions(tables), "a@20020,d@20020,e@20020,i@20020");
    EXPECT_TRUE(ReadActionNodes(Action::Attack1, "").empty());
}

TEST(ActionNodes, HaveParameters) {
    SkillActionNode plain(Action::Spawn, "idle");
    EXPECT_EQ(plain.Param(NodeParam::Duration), 5);
    EXPECT_EQ(plain.Param(NodeParam::Repetitions), 1);
    EXPECT_FALSE(plain.Flag(NodeParam::Loops));
    EXPECT_EQ(plain.DisplayName(), "idle@20000");

    // `!=` keeps the action's number out of the shown name. After `?` come letters with their
    // numbers, and `l` stands alone as a flag.
    SkillActionNode node(Action::Spawn, "!=shot?t1.5t9lx-2.5n");
    EXPECT_FALSE(node.IsPlain);
    EXPECT_EQ(node.DisplayName(), "shot");
    EXPECT_EQ(node.Param(NodeParam::Duration), 1.5);  // the first one counts
    EXPECT_TRUE(node.Flag(NodeParam::Loops));
    EXPECT_EQ(node.Param(NodeParam::X), -2.5);
    EXPECT_EQ(node.Param(NodeParam::Repetitions), 1);  // a letter without its number
}

TEST(Models, KnowTheirSizes) {
    Data_Model model, bare;
    model.SetupData(family({{10000, "12-01-0001"}, {10004, "6"}, {10006, "3"}, {10007, "50,30,20,9"},
                            {20000, "idle?l"}, {20001, ""}}));
    EXPECT_EQ(model.Code(), 12010001);
    EXPECT_EQ(model.GetIconName(), "12-01-0001@icon");
    EXPECT_EQ(model.GetSkinName(), "12-01-0001@skin");
    EXPECT_EQ(model.GetAttr(ModelAttr::Radius), 2);
    EXPECT_EQ(model.GetAttr(ModelAttr::CenterHeight), 3);
    EXPECT_EQ(model.ModelSize(), ENUM_ModelSize::Boss);
    // Three weights are read and the 9 is ignored. Fewer than three, as with `1,2` below, leave
    // all of them at 0.
    EXPECT_EQ(model.AttackWeights(), (std::array{50, 30, 20}));
    EXPECT_EQ(model.GetActionName(Action::Spawn), "idle@20000");
    EXPECT_FALSE(model.GetAction(Action::Walk));

    // Setting up again with an empty name takes away the action that was there.
    model.SetupData(family({{20000, ""}}));
    EXPECT_FALSE(model.GetAction(Action::Spawn));

    EXPECT_EQ(bare.GetAttr(ModelAttr::CenterHeight), 1);
    bare.SetupData(family({{10007, "1,2"}}));
    EXPECT_EQ(bare.AttackWeights(), (std::array{0, 0, 0}));
}

// ---- Waves ----

TEST(Waves, WaitForTheirConditions) {
    TableFiles files;
    WaveConditionTable conditions;
    // The waves name their conditions by code and find them in this table, so it has to be loaded
    // first and to outlive them.
    WaveTable waves(conditions);
    WaveMonsterTable monsters;
    EXPECT_FALSE(files.load(conditions, "{}"));
    EXPECT_TRUE(files.load(conditions, R"({"conditions":[
        {"code":7,"value":"@2<3"},{"code":8},{"code":7,"value":"@9>1"}]})"));
    EXPECT_TRUE(files.load(waves, R"({"constitutes":[{"code":"g1","time":5000,"waves":[
        {"begin_time":1000,"monster_assembly":"m1","spawner_point":2,
         "conditions":[{"code":7},{"code":7},{"code":8},{"code":99}]},
        {}]}]})"));
    // Only `5,3` and `7,` remain: the second 5 is a repetition, `6` has no comma, and `x` is no
    // number. A level may be missing, a code may not.
    EXPECT_TRUE(files.load(monsters, R"({"assemblys":[{"code":"m1","monsters":[{"type":"04-01-0001","qty":2,
        "skill_type_lv":" 5,3 ;;5,4;6;x,1;7,"}]}]})"));

    auto group = waves.GetWaveGroup("g1");
    ASSERT_TRUE(group);
    EXPECT_EQ(group->LimitTime, 5000);
    auto& wave = group->Waves[0];
    EXPECT_EQ(wave.Conditions.size(), 2u);
    // Code 7 is listed twice, and the first counts: `@2<3` holds for 2 but not for 3, while `@9>1`
    // would hold for both.
    EXPECT_TRUE(wave.ConditionsHold([](auto& literal) { return literal.Compare(2); }));
    EXPECT_FALSE(wave.ConditionsHold([](auto& literal) { return literal.Compare(3); }));
    // A wave without conditions is never held back, even if every literal would be refused.
    EXPECT_TRUE(group->Waves[1].ConditionsHold([](auto&) { return false; }));

    auto& monster = monsters.GetWaveMonsters(wave.MonsterListCode)->Monsters.at(0);
    EXPECT_EQ(monster.RoleCode, 4010001);
    ASSERT_EQ(monster.SkillList.size(), 2u);
    EXPECT_EQ(monster.SkillList[0].Level, 3);
    EXPECT_EQ(monster.SkillList[1].Code, 7);
}

}  // namespace
}  // namespace pelagor
