// Menus, marks and tabs: what is chosen is told once, whoever chooses.
#include "screens.h"

#include "engine/objects/pointer.h"
#include "ui/parts/toggle_strip.h"

using namespace pelagor;

namespace {

// A strip over two toggles in one group; told records both choices and presses on locked entries,
// in the order they happen.
struct Strips : Screens {
    Ref<Object> page = stage().create("page"), root = stage().create("strip", page);
    Ref<ToggleStrip> strip;

    Strips() {
        page->add<Canvas>();
        root->add<ToggleGroup>();
        for (const char* name : {"toggle_0", "toggle_1"}) toggle(name);
        // Comes after the toggles, so that the strip finds them.
        strip = ScreenOver<ToggleStrip>(root);
        strip->OnSelect = bind(strip.get(), [this](int id) { told += std::to_string(id) + " "; });
        strip->OnLockedPress = bind(strip.get(), [this](int id) { told += "locked " + std::to_string(id) + " "; });
    }
    void toggle(const char* name) {
        auto object = stage().create(name, root);
        object->add<Image>();
        object->add<Text>();
        object->add<Toggle>()->group = root->get<ToggleGroup>();
        stage().create("img_New", object);
    }
    std::string seen() const {  // titles of all that can be seen, those that are new with a star
        std::string text;
        for (auto& one : root->children())
            if (one->isOn()) text += *one->get<Text>()->text + (findChild(one.get(), "img_New") ? "* " : " ");
        return text;
    }
    // Presses by place in the strip, while Select goes by ID.
    void tap(std::size_t place) {
        auto& object = *root->children()[place];
        pelagor::press(&object);
    }
};

TEST_F(Strips, AreFilledFromRecords) {
    // Three records over two toggles, so the strip has to make one more. Filling it chooses the
    // first record and tells so.
    strip->SetData({{7, "Rice"}, {.ID = 8, .Title = "Gems", .IsNew = true}, {9, "Rope"}});
    EXPECT_EQ(seen(), "Rice Gems* Rope ");
    EXPECT_EQ(heard(), "7 ");
    tap(2);
    tap(2);
    strip->Select(9);
    strip->Select(8);
    strip->Select(1000);
    // Five attempts, two told: 9 is already chosen the second and third time, and 1000 is no
    // entry.
    EXPECT_EQ(heard(), "9 8 ");

    strip->SetData({{8, "Gems"}});
    EXPECT_EQ(seen(), "Gems ");
    // Told anew although 8 was chosen before, since the records are new.
    EXPECT_EQ(heard(), "8 ");
    strip->SetData({});
    EXPECT_EQ(seen(), "");
    EXPECT_EQ(heard(), "");
    EXPECT_EQ(strip->Selected(), ToggleStrip::None);
}

TEST_F(Strips, SayWhyNotWhenTheyAreLocked) {
    strip->SetData({{1, "Today"}, {.ID = 2, .Title = "Later", .IsLocked = true}});
    tap(1);
    EXPECT_EQ(heard(), "1 locked 2 ");
    // The lock stops the player's press, not a choice made by code.
    strip->Select(2);
    EXPECT_EQ(heard(), "2 ");
    strip->SetLocked(2, false);
    tap(0);
    tap(1);
    EXPECT_EQ(heard(), "1 2 ");
}

TEST_F(Strips, MayHaveNames) {
    strip->Use({{5, "toggle_1"}, {4, "toggle_0"}, {6, "toggle_2"}});
    // There is no toggle_2, so choosing 6 tells nothing.
    strip->Select(6);
    strip->Select(4);
    tap(1);
    EXPECT_EQ(heard(), "4 5 ");
    strip->SetActive(4, false);
    EXPECT_FALSE(root->children()[0]->isOn());
}

}  // namespace
