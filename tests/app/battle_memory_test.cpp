// What a battle takes: everything before it begins, and nothing once it is over.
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
    auto before = fight(5), after = fight(50);
    EXPECT_LT(after, before + 50'000) << (after - before) / 50 << " bytes in each";
}

}  // namespace pelagor
