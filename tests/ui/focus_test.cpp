// How tabs and cells look when they are chosen or locked.
#include "screens.h"

#include "engine/objects/object_files.h"
#include "engine/pictures/material.h"
#include "ui/parts/focus.h"

using namespace pelagor;

TEST_F(Screens, LooksFollowToggleAndLock) {
    // The looks differ on purpose: the icon has a colour for a lock, the mark ignores locks, and
    // the other image names no lock look.
    Json json = Json::parse(R"({ "tab": { "with": { "Toggle": {}, "ToggleFocusLockMain": {} },
        "img_Icon": { "with": { "ToggleFocus_ImageColor": {
            "Focus": "#ff0000", "UnFocus": "#00ff00", "Lock": "#0000ff" } } },
        "img_Mark": { "with": { "ToggleFocus_ChildActive": { "IgnoreLock": true } } },
        "img_Other": { "with": { "ToggleFocus_ImageColor": { "Focus": "#ff0000" } } } } })");
    auto made = stage().enter(makeTree(json.items.at(0), "test"), RootCanvas());
    auto toggle = made->get<Toggle>();
    auto hub = made->get<ToggleFocusLockMain>();
    // Among::All also finds what is switched off, and the cut to seven characters drops the alpha
    // from the colour.
    auto color = [&](const char* name) { return findUi<Image>(made, name, Among::All)->color->text().substr(0, 7); };
    auto mark = findChild(made, "img_Mark", Among::All);

    EXPECT_EQ(color("img_Icon"), "#00ff00");
    toggle->set(true);
    EXPECT_EQ(color("img_Icon"), "#ff0000");
    EXPECT_TRUE(mark->isOn());

    // Locking switches the toggle off, yet the mark stays on: a look that ignores locks isn't told
    // of this change.
    hub->SetIsLock(true);
    EXPECT_EQ(color("img_Icon"), "#0000ff");
    EXPECT_FALSE(toggle->isOn());
    EXPECT_TRUE(mark->isOn());
    // The toggle is off already, but setting it still reaches the looks. The mark follows and goes
    // off, while the icon keeps its lock colour.
    toggle->set(false);
    EXPECT_EQ(color("img_Icon"), "#0000ff");
    EXPECT_FALSE(mark->isOn());

    stage().destroy(findChild(made, "img_Icon"));  // the others follow all the same
    toggle->set(true);
    EXPECT_TRUE(mark->isOn());

    // With this set, a lock leaves the toggle as it was, here on since the line above.
    hub->LockCanClcik = true;
    hub->SetIsLock(true);
    EXPECT_TRUE(toggle->isOn());
    EXPECT_EQ(color("img_Other"), "#ffffff");  // it has no look for a lock, so this hub leaves it alone
}

TEST_F(Screens, LooksChangeMaterials) {
    // The card names a material for the unfocused state alone, so the focused state has none to
    // put on.
    Json json = Json::parse(R"({ "cell": { "with": { "FocusMain": {} },
        "img_Card": { "with": { "ToggleFocus_ImageMaterial": { "UnFocus": "UIGrayMaterial" } } },
        "img_Mark": { "with": { "ToggleFocus_ImageHSVColor": { "Focus": 90, "UnFocus": -30 } } } } })");
    auto cell = stage().enter(makeTree(json.items.at(0), "test"), RootCanvas());
    auto card = findUi<Image>(cell, "img_Card"), mark = findUi<Image>(cell, "img_Mark");
    cell->get<FocusMain>()->SetIsFocus(false);
    ASSERT_TRUE(card->material);
    EXPECT_EQ(card->material->shader, "gray");
    // The hue is handed on as written: -30 stays -30 and is not turned into 330.
    EXPECT_EQ(mark->material->get<float>("_Hue"), -30);
    cell->get<FocusMain>()->SetIsFocus(true);
    // A state without a material clears the image's material; the gray one must not linger from
    // the state before.
    EXPECT_FALSE(card->material);
    EXPECT_EQ(mark->material->get<float>("_Hue"), 90);
}
