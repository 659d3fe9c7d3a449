// What grows in steps.
#include "tests/engine/screen_fixture.h"
#include "ui/world/growth_stages.h"

using namespace pelagor;

TEST_F(Screen, AsManyThingsAreShownAsThereAreSteps) {
    auto field = stage().create("field");
    for (int i = 0; i < 7; ++i) field->addChild("crop");
    auto crops = field->add<statusPlay>();
    // The counts run in this order on the same field. 9 is more than the seven crops and -1 is
    // less than none, so both leave the 2 shown before them; 0 hides everything.
    for (auto [status, shown] : {std::pair{5, 5}, {3, 3}, {0, 0}, {2, 2}, {9, 2}, {-1, 2}, {7, 7}}) {
        crops->PlayStatus(status);
        EXPECT_EQ(std::ranges::count_if(field->children(), &Object::isOn), shown) << status;
    }
    auto small = stage().create("small field");
    small->addChild("crop");
    small->add<statusPlay>()->PlayStatus(9);  // the last stage was the other one's
    // Starts over: the crops that the 7 above had shown are hidden again.
    crops->Initialization();
    EXPECT_FALSE(field->children().front()->isOn());
}

TEST_F(Screen, AClipGrowsInParts) {
    auto tree = stage().create("tree");
    auto clips = tree->add<ClipPlayer>();
    clips->playsAtStart = false;
    clips->add("grow", {.name = "grow", .length = 3});
    clips->first = "grow";
    theStage.step(0.1f);
    auto growth = tree->add<AnimatorPlay>();
    // Three intervals cut the clip of 3 seconds into parts of 1 second. The parts start at 0, 2
    // and 3 seconds: each interval counts from the start of the part before, so the second part
    // waits and the third doesn't.
    growth->IntervalsTime = {0, 2, 1};
    auto at = [&](float seconds) {
        for (int i = 0; i < int(seconds * 20 + 0.5f); ++i) theStage.step(0.05f);
        return clips->state("grow")->time;
    };
    growth->StartPlay();
    EXPECT_NEAR(at(1.8f), 1, 0.1f) << "it waits for the second part";
    EXPECT_NEAR(at(0.7f), 1.5f, 0.15f);
    EXPECT_NEAR(at(1), 2.5f, 0.15f) << "the third one follows at once";
    // Plays to the end of the part with index 1 and holds there, at 2 of 3 seconds.
    growth->Teststatus(1);
    EXPECT_NEAR(at(4), 2, 0.1f);
}
