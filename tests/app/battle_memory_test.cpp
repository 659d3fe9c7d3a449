// What a battle takes: everything before it begins, and nothing once it is over.
#include "core/codes.h"
#include "servers/things.h"
#include "tests/app/shown_battle.h"

#include <gmock/gmock.h>

#include <malloc.h>

namespace pelagor {

TEST_F(ShownBattle, NoPictureOfAFightWaitsForTheDisk) {
    enter();
    play(4.6f);
    auto loaded = [] {
        std::set<std::string> names;
        for (auto& object : stage().allKnown())
            if (!object->scene() && !object->parent()) names.insert(object->name());
        return names;
    };

    auto before = loaded();
    info().Battle->SetBattleAutomatically(true);
    play(40);  // it is won soon after
    auto after = loaded();

    std::vector<std::string> late;
    std::ranges::set_difference(after, before, std::back_inserter(late));
    EXPECT_THAT(late, testing::IsEmpty());
}

TEST_F(ShownBattle, FiftyBattlesLeaveMemoryAsItWas) {
    gain(player.judged(), player.line.world, {{int(ENUM_UIResourcesType::Action), 1000}});
    auto fight = [&](int times) {
        for (int i = 0; i < times; ++i) {
            enter();
            play(4.8f);
            EXPECT_TRUE(info().Battle->IsFighting());
            state->StateEnd();
            state = nullptr;
            EXPECT_TRUE(open("Rebattle"));
        }
        return mallinfo2().uordblks;
    };

    auto before = std::int64_t(fight(5)), least = before;
    for (int round = 0; round < 5; ++round) {  // what is kept for good is taken once; what is lost, in each round
        auto after = std::int64_t(fight(10));
        least = std::min(least, after - std::exchange(before, after));
    }
    EXPECT_LT(least, 10'000) << least / 10 << " bytes in each";
}

}  // namespace pelagor
