/*
 * Checks how assets are found by name and type in a plain folder and in packed containers, and how
 * long they live. `AssetFiles` writes one set of files to disk for the stage, and the same set can
 * be packed, so both sources face the same expectations. Later tests add containers to a stage,
 * remove or replace them, and watch which objects, copies and shared assets remain. Damaged
 * containers must be refused with a message in the log.
 */
#include "base/files.h"
#include "engine/objects/container_file.h"
#include "engine/screens/controls.h"
#include "tests/engine/stage_fixture.h"

#include <filesystem>

#include <unistd.h>

using namespace pelagor;

namespace {

// A type known only to this test, read from JSON through its list of fields.
struct Pictures {
    std::vector<std::string> Names;
    static const Fields fields;
};
const Fields Pictures::fields{FIELDS(Pictures, Names)};

struct AssetFiles : testing::Test {
    LogCapture log;
    std::string folder = testing::TempDir() + "pelagor_assets" + std::to_string(getpid());
    // `Pictures` exists both as data and as text, so a lookup has to heed the type too.
    // `Broken.json` ends in the middle of a list on its second line.
    std::vector<std::pair<std::string, std::string>> files{
        {"data/Pictures.json", R"({ "Names": ["sea", "sky"] })"},
        {"data/Broken.json", "{ \"Names\":\n ["},
        {"texts/BuildVer.txt", "17"},
        {"texts/Pictures.txt", "not these"},
        {"screens/home/ui_Hut.json", R"({ "ui_Hut": { "door": {} } })"},
        {"scenes/Cove.json", R"({ "Cove": { "boat": {} } })"}};

    AssetFiles() {
        registerControls();
        for (auto& [name, content] : files) writeFile(folder + '/' + name, content);
    }
    ~AssetFiles() override { std::filesystem::remove_all(folder); }
};

}  // namespace

TEST_F(AssetFiles, AreFoundByNameAndKindInAFolderAndInAContainer) {
    Stage theStage{folder};
    auto packed = Container::open("coast", packFiles(files));
    ASSERT_TRUE(packed);
    for (Container* container : {&theStage.assets.builtIn, packed.get()}) {
        EXPECT_EQ(container->names().size(), files.size());
        EXPECT_EQ(container->names("scenes"), std::vector<std::string>{"scenes/Cove.json"});

        auto pictures = container->load<Pictures>("pictures");  // whatever its case
        ASSERT_TRUE(pictures);
        EXPECT_EQ(pictures->Names, (std::vector<std::string>{"sea", "sky"}));
        // The same pointer as for the lower-case name: an asset is read once and then shared.
        EXPECT_EQ(container->load<Pictures>("Pictures"), pictures);
        EXPECT_EQ(container->load<TextAsset>("BuildVer")->text, "17");
        EXPECT_TRUE(container->load<Object>("ui_Hut"));

        // The name exists in both of these cases, but for another type, and that counts as not
        // found.
        EXPECT_FALSE(container->load<Object>("BuildVer"));
        EXPECT_FALSE(container->load<Pictures>("ui_Hut"));
        EXPECT_FALSE(container->load<TextAsset>("None"));
        EXPECT_EQ(container->loadAll<TextAsset>().size(), 2u);
        EXPECT_FALSE(container->load<Pictures>("Broken"));
    }
    EXPECT_TRUE(log.has("data/Broken.json: line 2"));
}

TEST_F(AssetFiles, ContainersComeFirstAndMayLeaveTheirObjects) {
    Stage theStage{folder};
    // Has the same name as the built-in `ui_Hut` but another child, so `window` or `door` tells
    // which of the two was found.
    auto container = Container::open("isles", packFiles({{"screens/ui_Hut.json", R"({ "ui_Hut": { "window": {} } })"},
                                                         {"scenes/Reef.json", R"({ "Reef": {} })"}}));
    theStage.assets.add(container);
    auto hut = theStage.assets.load<Object>("ui_Hut");
    auto copy = theStage.instantiate("ui_Hut");
    EXPECT_TRUE(findChild(copy, "window"));
    auto loading = theStage.load("Reef");
    theStage.step(0.1f);
    EXPECT_FALSE(loading->failed);
    // With `false` the objects outlive their container: `hut` is still there, while a new lookup
    // by name goes back to the built-in one with its door.
    theStage.assets.remove(*container, false);
    container = nullptr;
    EXPECT_TRUE(hut);
    EXPECT_TRUE(findChild(theStage.assets.load<Object>("ui_Hut"), "door", Among::All));

    auto other = Container::open("again", packFiles({{"screens/ui_Hut.json", R"({ "ui_Hut": {} })"}}));
    theStage.assets.add(other);
    hut = theStage.assets.load<Object>("ui_Hut");
    auto last = theStage.instantiate(hut);
    // With `true` the loaded original goes and `hut` turns empty. Copies made from either
    // container are independent and stay.
    theStage.assets.remove(*other, true);
    other = nullptr;
    EXPECT_TRUE(!hut && last && copy);
}

TEST_F(AssetFiles, AReplacedContainerLeavesItsObjectsOnlyToTheirCopies) {
    for (bool hasCopy : {false, true}) {
        Stage theStage{folder};
        auto open = [] {
            return Container::open("isles", packFiles({{"screens/ui_Hut.json", R"({ "ui_Hut": {} })"}}));
        };
        auto old = open();
        theStage.assets.add(old);
        auto hut = theStage.assets.load<Object>("ui_Hut");
        // The result isn't needed; it is enough that the stage has a copy.
        if (hasCopy) theStage.instantiate("ui_Hut");

        theStage.assets.replace(*old, open());
        // Gives up the test's own hold on the old container, so that `hut` depends on the copy
        // alone: gone without one, kept with one.
        old = nullptr;
        EXPECT_EQ(bool(hut), hasCopy);
    }
}

TEST_F(AssetFiles, DamagedContainersAreRefused) {
    std::string good = packFiles({{"texts/a.txt", "abc"}});
    auto withName = [](const std::string& name) { return packFiles({{name, "abc"}}); };
    // Cut short, one byte too long, a wrong start, and wrong bytes right after it; then names that
    // would lead out of a folder, and an empty one.
    const std::string damaged[] = {
        "", good.substr(0, 10), good.substr(0, good.size() - 1), good + "x",
        "XXXXXXXX" + good.substr(8), good.substr(0, 8) + "\xff\xff\xff\xff" + good.substr(12),
        withName("../a.txt"), withName("/etc/a"), withName("")};
    for (auto& bad : damaged) {
        // Without this, the message about an earlier case would satisfy the check for a later one.
        log.lines.clear();
        EXPECT_FALSE(Container::open("bad", bad));
        EXPECT_TRUE(log.has("bad: "));
    }

    std::string negative = good;
    // `:3` is the size of "abc" in the index. Two characters replace two, so everything behind
    // them stays in place and the size is the only thing wrong.
    negative.replace(negative.find(":3"), 2, ":-");
    EXPECT_FALSE(Container::open("bad", negative));
}

TEST_F(AssetFiles, WhatNobodyHoldsIsReleased) {
    Stage theStage{folder};
    auto held = theStage.assets.load<TextAsset>("BuildVer");
    // The pointer returned by `load` ends with this statement, so from here on only the assets
    // themselves keep the pictures.
    std::weak_ptr<Pictures> forgotten = theStage.assets.load<Pictures>("Pictures");
    auto hut = theStage.assets.load<Object>("ui_Hut");
    EXPECT_TRUE(forgotten.lock());
    theStage.assets.releaseUnused();
    EXPECT_FALSE(forgotten.lock());
    EXPECT_TRUE(hut);  // objects stay, as a Ref doesn't count as a use
    // What someone holds stays known and is handed out again, not read a second time.
    EXPECT_EQ(theStage.assets.load<TextAsset>("BuildVer"), held);
    // Released doesn't mean lost: the next request reads the file again.
    EXPECT_TRUE(theStage.assets.load<Pictures>("Pictures"));
}
