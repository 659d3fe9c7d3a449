/*
 * Runs BasicDataLoader on real threads with tables that merely note when they are read. Each
 * TestTable writes to a Tale shared by the test, from which the order of the files and the largest
 * number of simultaneous loads can be told. The fixture starts a load and then runs the posted
 * tasks on the test's thread until the callback has set the result. The tests cover the limit on
 * parallel loads, dependencies, failures and a loader that is destroyed while it works.
 */
#include "base/main_thread.h"
#include "config/reading/table_loader.h"
#include "core/global_state.h"
#include "tests/config/table_files.h"

#include <mutex>

namespace pelagor {
namespace {

struct Tale {
    std::mutex lock;
    std::string text;  // the files, in the order in which they were read
    int running = 0, most = 0;

    // Takes no lock, so it is for use after the load has ended. An absent first gives npos and
    // thus never counts as earlier.
    bool tells(std::string_view first, std::string_view then) const { return text.find(first) < text.find(then); }
};

struct TestTable : ConfigTableBase {
    TestTable(Tale& tale, std::initializer_list<const ConfigTableBase*> after = {}) : tale(tale) {
        for (auto table : after) AddDependency(*table);
    }
    bool Load(const TableSource& source, const std::string& fileName) override {
        {
            // This lock ends before the sleep. Held any longer, it would make the tables take
            // turns, and most could not rise above 1.
            std::lock_guard guard(tale.lock);
            tale.most = std::max(tale.most, ++tale.running);
        }
        if (fileName == "slow") std::this_thread::sleep_for(std::chrono::milliseconds(30));
        std::lock_guard guard(tale.lock);
        --tale.running;
        // Noted before the throw, so a table that fails still has its place in the order.
        tale.text += fileName + ' ';
        if (fileName == "throws") throw std::runtime_error("oops");
        return source.Read(fileName).has_value();
    }
    Tale& tale;
};

class LoaderTest : public testing::Test {
protected:
    void load(std::vector<std::pair<ConfigTableBase*, std::string>> tables) {
        std::vector<TableLoadClosure> entries;
        for (auto& [table, name] : tables) entries.push_back({files, *table, name});
        loader.BeginLoad(std::move(entries), always([this](bool ok) { result = ok; }));
        EXPECT_TRUE(loader.IsLoading());
        EXPECT_FALSE(loader.TablesReady());
        // Waits for any result, false included, and gives up after 5000 rounds so that a stuck
        // load fails the test instead of hanging it.
        for (int i = 0; i < 5000 && !result; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            runPosted(0.001);
        }
        EXPECT_FALSE(loader.IsLoading());
        // Ready means that the load is over, not that each table succeeded; this holds after
        // failures too.
        EXPECT_TRUE(loader.TablesReady());
        EXPECT_EQ(loader.LoadingProgress(), 1);
    }

    std::shared_ptr<TableFiles> files = std::make_shared<TableFiles>();
    Tale tale;
    std::optional<bool> result;
    // Declared last and so destroyed first, while the files, the tale and the result are still
    // there for its threads and callback.
    BasicDataLoader loader;
};

TEST_F(LoaderTest, AtMostFiveAtATime) {
    files->files = {{"slow", ""}, {"a", ""}};
    std::vector<std::unique_ptr<TestTable>> tables;
    std::vector<std::pair<ConfigTableBase*, std::string>> queue;
    for (int i = 0; i < 12; ++i) {
        tables.push_back(std::make_unique<TestTable>(tale));
        queue.emplace_back(tables.back().get(), i == 0 ? "slow" : "a");
    }
    load(queue);
    EXPECT_EQ(result, true);
    EXPECT_LE(tale.most, 5);
    EXPECT_TRUE(PGGlobal.IsActive);
}

TEST_F(LoaderTest, FailuresAreReportedAndTheOthersLoad) {
    files->files = {{"last", ""}, {"slow", ""}};
    TestTable first(tale), second(tale, {&first}), third(tale, {&second}), fourth(tale);
    LogCapture log;
    // The slow table sleeps 30 ms, so without its dependency the throwing one would be told first.
    // The last one depends on a table that fails and must load all the same.
    load({{&fourth, "missing"}, {&first, "slow"}, {&second, "throws"}, {&third, "last"}});
    EXPECT_EQ(result, false);
    EXPECT_TRUE(tale.tells("slow", "throws") && tale.tells("throws", "last")) << tale.text;
    EXPECT_TRUE(first.IsLoaded() && third.IsLoaded());
    EXPECT_FALSE(second.IsLoaded() || fourth.IsLoaded());
    EXPECT_TRUE(log.has("throws: oops"));
    EXPECT_TRUE(log.has("missing"));
}

TEST_F(LoaderTest, EndsWithTheLoadThatStillRuns) {
    files->files = {{"slow", ""}};
    TestTable table(tale);
    {
        BasicDataLoader shortLived;
        shortLived.BeginLoad({{files, table, "slow"}}, always([this](bool ok) { result = ok; }));
    }
    // Leaving the block has to wait for the running load, since the table and the tale are used by
    // it. The callback must not come afterwards, even when posted tasks are run.
    EXPECT_EQ(tale.text, "slow ");
    runPosted(0);
    EXPECT_FALSE(result);
}

}  // namespace
}  // namespace pelagor
