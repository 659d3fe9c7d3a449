/*
 * Shows a description panel beside a thing on a bare page and reads back where it stands, what it
 * says and when it goes. The placement test goes through expect, which has beside move the thing,
 * let a moment pass, show the panel and hand over its pivot, position and arrow. The last test
 * asks for no panel itself: it holds a finger on the thing and leaves the opening to the parts
 * added there.
 */
#include "screens.h"

#include "engine/screens/layout.h"
#include "ui/dialogs/description.h"
#include "ui/parts/presses.h"

using namespace pelagor;
using enum UIWin_Description::ENUM_SideDirection;

namespace {

struct Descriptions : Screens {
    Ref<Object> page = stage().create("page");
    Ref<Object> thing;

    Descriptions() {
        page->add<Canvas>();
        thing = page->addChild("thing");
        thing->add<Image>();
        thing->add<Placement>()->size = Vec2{100, 100};
    }
    // The panel is shown and hidden through static calls, so one that a test leaves open is hidden
    // here, before the page is gone.
    ~Descriptions() override { UIWin_Description::HideDescription(); }

    struct Stands {
        Vec2 pivot, position;  // of the panel: where it faces the thing
        float arrow;           // along that side, from the panel's middle
    };
    // The rect is read right after ShowDescription with no time played, so the panel must have its
    // place when the call returns.
    Stands beside(Vec2 place, UIWin_Description::How how = {}) {
        moveTo(*thing, place);
        play(0.05f);
        auto panel = UIWin_Description::ShowDescription("Timber", "Grows on trees.", thing, how);
        auto arrow = findChild(panel->object(), "img_BGMark");
        return {panel->object()->rect.pivot, panel->object()->rect.position, arrow->rect.position.x};
    }
    void expect(Vec2 place, Vec2 pivot, Vec2 position, UIWin_Description::How how = {}) {
        auto [side, stands, arrow] = beside(place, how);
        EXPECT_EQ(side, pivot) << place.x << ' ' << place.y;
        EXPECT_NEAR(stands.x, position.x, 0.1) << place.x << ' ' << place.y;
        EXPECT_NEAR(stands.y, position.y, 0.1) << place.x << ' ' << place.y;
        // A pivot x of 0.5 means the panel is above or below, where the arrow slides sideways.
        // With the thing at 900 and the panel held at 730, the arrow must be at 170.
        if (side.x == 0.5f) { EXPECT_NEAR(stands.x + arrow, place.x, 0.1); }  // it points at the thing
    }
};

}  // namespace

TEST_F(Descriptions, FindRoomBesideTheThing) {
    expect({0, 0}, {0.5f, 0}, {0, 50 + 35});
    // At 450 there is no room above, so the pivot turns to the top edge, which hangs at 365.
    expect({0, 450}, {0.5f, 1}, {0, 450 - 50 - 35});
    expect({900, 0}, {0.5f, 0}, {960 - 30 - 200, 85});
    expect({-900, 0}, {0.5f, 0}, {-960 + 30 + 200, 85});
    // The asked distance is added to the usual gap: 50 + 35 + 10 puts the right edge at -95.
    expect({0, 0}, {1, 0.5f}, {-50 - 35 - 10, 0}, {.Distance = 10, .SideDirection = Left});
    // A thing 1000 high leaves no room above or below, so the panel goes to the side with more
    // space: left of a thing at 300, right of one at -300.
    thing->get<Placement>()->size = Vec2{100, 1000};
    expect({300, 0}, {1, 0.5f}, {300 - 50 - 35, 0});
    expect({-300, 0}, {0, 0.5f}, {-300 + 50 + 35, 0});
}

TEST_F(Descriptions, TellHowMuchThePlayerHas) {
    auto count = [&](std::optional<int> has) {
        auto panel = UIWin_Description::ShowDescription("Timber", "", thing,
                                                        {.Icon = "14-01-0004", .PlayerCount = has});
        auto text = findUi<Text>(panel->object(), "txt_PlayerCount");
        return text ? *text->text : "hidden";
    };
    // Zero is a count and is shown; an empty optional is what hides the text.
    EXPECT_EQ(count(0), "0");
    EXPECT_EQ(count({}), "hidden");
    // A blank title with no description leaves the panel switched off, though it is still
    // returned. A title alone is enough to show it.
    EXPECT_FALSE(UIWin_Description::ShowDescription(" ", "", thing, {})->object()->active());
    EXPECT_TRUE(UIWin_Description::ShowDescription("Timber", "", thing, {})->object()->active());
}

TEST_F(Descriptions, GoWithWhateverTheyExplain) {
    thing->add<ButtonStayLongPress>();
    thing->add<Mono_SimpleDescription>()->DesCode = 9900100067;
    // The finger stays down when this returns, so what follows happens while the panel is open.
    auto explain = [&] {
        play(0.1f);
        stage().input.touch(1, Touch::Began, stage().input.screen / 2);
        play(0.4f);
        EXPECT_TRUE(stage().findAnywhere("txt_Description"));
    };
    // Both are looked for before any time passes, so the panel has to go at once. The finger is
    // lifted afterwards, or the next hold could not begin.
    auto expectNothing = [&] {
        EXPECT_FALSE(stage().findAnywhere("txt_Description"));
        EXPECT_FALSE(stage().findAnywhere("obj_Blocker"));
        stage().input.touch(1, Touch::Ended, stage().input.screen / 2);
        play(0.1f);
    };
    explain();
    thing->setOn(false);
    expectNothing();
    thing->setOn(true);
    explain();
    stage().destroy(page);
    expectNothing();
}
