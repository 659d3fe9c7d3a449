/*
 * Checks how named looks from a JSON file are merged into a tree. The fixture loads the looks
 * below, dress() applies them to the first item of a JSON text, and the result is compared as
 * printed JSON or by what was logged or thrown.
 */
#include "base/files.h"
#include "base/log.h"
#include "engine/screens/looks.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

using namespace pelagor;

namespace {

// gold builds on button, and shop on window. The child marked "here" takes in what a file adds to
// a window, and circle refers to itself on purpose.
constexpr auto someLooks = R"({
    "button": { "size": [0, 110], "sprite": "button", "with": { "Text": { "vertical": "top", "wraps": false } } },
    "gold": { "like": "button", "sprite": "main" },
    "window": { "at": "fill",
                "obj_Window": { "txt_Title": { "on": "top" }, "obj_Body": { "here": true }, "btn_Close": {} } },
    "shop": { "like": "window", "btn_Buy": { "like": "gold" } },
    "circle": { "like": "circle" }
})";

struct LooksTest : testing::Test {
    LogCapture log;
    Looks looks;
    LooksTest() {
        // load() wants a path, so the looks go through a temporary file. The process id in its
        // name keeps test runs in parallel from sharing it.
        std::string path = testing::TempDir() + "looks" + std::to_string(getpid()) + ".json";
        writeFile(path, someLooks);
        looks.load(path);
        std::filesystem::remove(path);
    }
    std::string dress(const char* tree) { return looks.dress(Json::parse(tree).items.front(), "file").print(); }
};

}  // namespace

TEST_F(LooksTest, WhatTheFileSaysGoesOverItsLook) {
    // Settings merge key by key, also inside "with": in the second case vertical is replaced and
    // wraps survives. New children land in obj_Body, while a direct child named like one of the
    // look's changes that one in its place.
    struct { const char *file, *asIfWritten; } cases[] = {
        {R"({ "btn_A": { "like": "gold", "size": [300, 0], "text": "Buy" } })",
         R"({ "btn_A": { "with": { "Text": { "vertical": "top", "wraps": false } },
                         "sprite": "main", "size": [300, 0], "text": "Buy" } })"},
        {R"({ "btn_A": { "like": "button", "with": { "Text": { "vertical": "middle" }, "Mask": {} } } })",
         R"({ "btn_A": { "size": [0, 110], "sprite": "button",
                         "with": { "Text": { "wraps": false, "vertical": "middle" }, "Mask": {} } } })"},
        // A child of the look is meant by its name, wherever it is, and whatever else the file calls so.
        {R"({ "ui_A": { "like": "window", "ui_Row": { "txt_Title": "row" },
                        "txt_Title": "whole", "btn_Close": { "off": true } } })",
         R"({ "ui_A": { "at": "fill", "obj_Window": {
                "txt_Title": { "on": "top", "text": "whole" },
                "obj_Body": { "here": true, "ui_Row": { "txt_Title": { "text": "row" } } },
                "btn_Close": { "off": true } } } })"},
        {R"({ "ui_A": { "like": "shop", "btn_Buy": "Two", "img_Icon": "rope" } })",
         R"({ "ui_A": { "at": "fill", "obj_Window": { "txt_Title": { "on": "top" },
                "obj_Body": { "here": true,
                    "btn_Buy": { "size": [0, 110], "with": { "Text": { "vertical": "top", "wraps": false } },
                                 "sprite": "main", "text": "Two" },
                    "img_Icon": { "sprite": "rope" } },
                "btn_Close": {} } } })"},
    };
    for (auto& [file, asIfWritten] : cases) EXPECT_EQ(dress(file), Json::parse(asIfWritten).items.front().print());
}

TEST_F(LooksTest, WhatNobodyHasDescribedIsNamed) {
    dress(R"({ "btn_A": { "like": "velvet" } })");
    EXPECT_TRUE(log.has("file: btn_A: no look is called \"velvet\""));
    // An unknown look is only logged, but one that leads back to itself could never be resolved
    // and throws. Loading it did no harm.
    EXPECT_THROW(dress(R"({ "btn_A": { "like": "circle" } })"), DataError);
}
