/*
 * Checks how a skill's text, parted by ||, becomes titled rows, by building a block and reading
 * its rows back as one string.
 */
#include "screens.h"

#include "ui/items/skill_description.h"

using namespace pelagor;

namespace {

struct SkillDescriptions : Screens {
    Ref<Object> page = stage().create("page");

    template <class Block> std::string said(const char* text) {
        auto block = CreateScreen<Block>(stage().instantiate("ui_Stage_MonsterSkill", page));
        block->SetDescription(text);
        std::string all;
        // Looks below this block alone, as earlier ones stay on the page.
        for (auto& row : allBelow<UI_Troop_SkillDesc>(block->object())) {
            auto text = [&](const char* name) { return *findUi<Text>(row->object(), name)->text; };
            all += text("txt_Title") + ' ' + text("txt_Desc") + ';';
        }
        return all;
    }
};

}  // namespace

TEST_F(SkillDescriptions, AreSplitIntoTitledRows) {
    // Five parts fill five rows and a sixth is dropped; a single part is what the skill does; two
    // give no rows.
    for (auto [text, rows] : {std::pair("20%||4 s||At dawn||Itself||Yawns||and more",
                                        "Chance 20%;Rests 4 s;When At dawn;Who Itself;Does Yawns;"),
                              {"Yawns", "Does Yawns;"}, {"Itself||Yawns", ""}, {"", ""}})
        EXPECT_EQ(said<UIToolbar_Troop_SkillDesc>(text), rows) << text;

    // Here three parts are complete, and the first one is shown second.
    for (auto [text, rows] : {std::pair("All||4 s||Yawns", "Rests 4 s;Who All;Does Yawns;"),
                              {"Yawns", "Does Yawns;"}, {"All||Yawns", ""}})
        EXPECT_EQ(said<UIToolbar_Troop_SkillDesc_SoulStone>(text), rows) << text;
}
