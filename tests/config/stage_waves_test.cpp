/*
 * Loads stages against wave groups and monster assemblies that are already in place, and checks
 * which stages are refused and why. The groups and monsters serve all cases, so they are loaded
 * first. Each case then has a stage and a log of its own, so complaints can be counted one by one.
 */
#include "config/battle/stage_waves.h"

#include "tests/config/table_files.h"

namespace pelagor {
namespace {

// What doesn't fit is refused with the file and the place, before a battle begins that it would spoil.
TEST(StageWaves, RefuseWhatLeadsNowhere) {
    TableFiles files;
    WaveConditionTable conditions;
    WaveTable groups(conditions);
    WaveMonsterTable monsters;
    // The group "bad" names monsters that don't exist. This is complained about when a stage uses
    // the group.
    files.load(groups, R"({"constitutes":[{"code":"good","waves":[{"monster_assembly":"m"}]},
                                          {"code":"bad","waves":[{"monster_assembly":"none"}]}]})");
    files.load(monsters, R"({"assemblys":[{"code":"m","monsters":[
        {"type":"04-01-0001","qty":1},{"type":"04-01-0002"},{"type":"04-01-0001"}]}]})");

    // Order 1 may stand only once, but -1 may repeat. An empty complaint marks a sound stage.
    struct {
        const char *stage, *complaint;
    } cases[] = {
        {R"({"monster_constitute":[{"code":"good","order":1},{"code":"good","order":-1},{"code":"good","order":-1}]})",
         ""},
        {R"({"monster_constitute":[{"code":"gone"}]})", "gone"},
        {R"({"monster_constitute":[{"code":"bad"}]})", "bad: there are no monsters called none"},
        {R"({"monster_constitute":[{"code":"good","order":1},{"code":"good","order":1}]})", "order 1"},
        {R"({"caculate_stars":[{"spend_time":60},{"spend_time":60}]})", "spend_time 60"},
        {R"({"monster_constitute":[{"code":"good","order":"soon"}]})", "order"},
        {R"({"monster_constitute":[)", "line 1"},
    };
    for (auto& [text, complaint] : cases) {
        LogCapture log;
        StageWaves stage(groups, monsters);
        bool isSound = std::string_view(complaint).empty();
        EXPECT_EQ(files.load(stage, text), isSound) << text;
        // A refusal gives exactly one line, not a trail of follow-up complaints.
        EXPECT_EQ(log.lines.size(), isSound ? 0u : 1u) << text;
        EXPECT_TRUE(isSound || (log.has("table") && log.has(complaint))) << text;  // the file is called so
    }
}

}  // namespace
}  // namespace pelagor
