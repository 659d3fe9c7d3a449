/*
 * Checks number texts that count towards their value, and the popup that shows a growing power.
 * Each test sets a value, plays a slice of time and reads what the text shows at that moment.
 */
#include "screens.h"

#include "core/number_format.h"
#include "ui/player/power_popup.h"

using namespace pelagor;

namespace {

struct Counting : Screens {
    template <class T> Ref<T> number() {
        auto object = stage().create("number", RootCanvas());
        object->add<Text>();
        auto number = object->add<T>();
        // With 0.4 seconds, each step of 0.1 is a quarter of the way.
        number->AnimationTime = 0.4f;
        return number;
    }
    template <class T> static std::string shown(const Ref<T>& number) {
        return number->object()->template get<Text>()->text;
    }
};

}  // namespace

TEST_F(Counting, NumbersCountOnlyForTheSameThing) {
    auto wood = number<MonoUI_TxtNumber>();
    wood->SetNumber_Animation(5, 1);
    EXPECT_EQ(shown(wood), "5");  // another subject
    wood->SmallState.Scale = 0.5f;
    wood->SetNumber_Animation(-5, 1);
    // From 5 to -5 the quarters are 2.5, 0, -2.5 and -5. Cutting towards zero shows 2 and -2, and
    // the fifth step stays at the end.
    std::string all;
    for (int i = 0; i < 5; ++i) {
        play(0.1f, 0.1f);
        all += shown(wood) + " ";
    }
    EXPECT_EQ(all, "2 0 -2 -5 -5 ");  // cut, so that the end comes last
    EXPECT_EQ(wood->object()->rect.swell, 1);

    wood->SetNumber_Animation(100, 1);
    play(0.2f);
    EXPECT_GT(wood->object()->rect.swell, 0);
    wood->SetNumber_Animation(200, 1);  // another aim in the middle
    // The count was about halfway from -5; a new aim first finishes the old one, then goes on from
    // 100.
    EXPECT_EQ(shown(wood), "100");
    wood->object()->setOn(false);  // a hidden number doesn't count
    EXPECT_EQ(shown(wood), "200");
    wood->object()->setOn(true);
    wood->SetNumber_Animation(7, 2);
    EXPECT_EQ(shown(wood), "7");
}

TEST_F(Counting, ACurveThatSwingsBeyondItsEndStaysANumber) {
    auto wood = number<MonoUI_TxtNumber>();
    // This curve overshoots its end, which here is the largest int, so an unchecked conversion
    // could turn negative.
    wood->AnimationEasing = Easing::BackOut;
    wood->SetNumber(0, 1);
    wood->SetNumber_Animation(std::numeric_limits<int>::max(), 1);
    for (int i = 0; i < 5; ++i) {
        play(0.07f, 0.07f);
        EXPECT_FALSE(shown(wood).starts_with("-")) << shown(wood);
    }
}

TEST_F(Counting, ResourcesShowWhatThereMayBe) {
    auto pluck = number<MonoUI_TxtNumber_NowMax>();
    pluck->SetNumber(12345);
    EXPECT_NE(shown(pluck).find(">12,345<"), std::string::npos);
    MultinationalUnit::SetLimitedSwitch(true);  // the player likes it short
    EXPECT_NE(shown(pluck).find(">12.3K<"), std::string::npos);
    // Full digits even though the player's switch is still on.
    pluck->ShowKMB = false;
    pluck->Use_NowMax = true;
    pluck->MaxNumber = 50000;
    pluck->SetNumber(12345);
    EXPECT_NE(shown(pluck).find(">12,345</color>/<color="), std::string::npos);
    // The switch is shared by all numbers, so it goes back for the tests that follow.
    MultinationalUnit::SetLimitedSwitch(false);
}

TEST_F(Counting, PowerGrowsBeforeThePlayersEyes) {
    auto popup = MonoUI_PlayerPowerAnimation::Instance();
    EXPECT_FALSE(popup->object()->isOn());
    popup->Show(80, 80);
    EXPECT_FALSE(popup->object()->isOn());
    popup->Show(80, 90);
    // Half a second in, the old power still stands beside the gain; the count comes after, and
    // then the popup hides itself.
    play(0.5f);
    EXPECT_EQ(findUi<Text>(popup->object(), "txt_Power")->text, "80");
    EXPECT_EQ(findUi<Text>(popup->object(), "txt_ChangeValue")->text, "+10");
    play(2);
    EXPECT_EQ(findUi<Text>(popup->object(), "txt_Power")->text, "90");
    play(1);
    EXPECT_FALSE(popup->object()->isOn());
}
