/*
 * Puts a cache of downloaded bundles through storing, reopening, ageing, clearing and refusal. The
 * fixture packs one small bundle, takes its hash and points the cache at a folder of its own.
 * Files there are called name, dot, hash, so a test can age or damage them behind the cache's
 * back.
 */
#include "core/bundle_cache.h"
#include "engine/assets.h"
#include "engine/container_file.h"

#include "base/files.h"
#include "base/log.h"

#include <gtest/gtest.h>

#include <filesystem>

using namespace pelagor;

struct Cache : testing::Test {
    LogCapture log;
    std::string folder = testing::TempDir() + "pelagor_cache";
    BundleCache cache{folder};
    std::string bytes = packFiles({{"texts/a.txt", "abc"}}), hash = contentHash(bytes);
    void age(const std::string& name, int seconds) {
        std::filesystem::last_write_time(folder + '/' + name + '.' + hash, std::filesystem::file_time_type::clock::now() - std::chrono::seconds(seconds));
    }
    ~Cache() override { std::filesystem::remove_all(folder); }
};

TEST_F(Cache, KeepsWhatWasFetchedAndDropsWhatNobodyUses) {
    EXPECT_EQ(contentHash("abc"), "ba7816bf8f01cfea414140de5dae2223");
    EXPECT_FALSE(cache.has("home", hash) || cache.open("home", hash));
    EXPECT_EQ(cache.keep("home", hash, bytes)->load<TextAsset>("a")->text, "abc");
    cache.keep("world", hash, bytes);
    EXPECT_EQ(cache.size(), 2 * std::ssize(bytes));
    EXPECT_EQ(cache.open("home", hash)->load<TextAsset>("a")->text, "abc");
    age("home", 100), age("world", 100);
    // Being marked as used counts from now again, so the limit of 50 seconds spares home and drops
    // world, which is still 100 seconds old.
    cache.markUsed("home", hash);
    cache.dropUnused(50);
    EXPECT_TRUE(cache.has("home", hash) && !cache.has("world", hash));
    EXPECT_TRUE(cache.clear() && !cache.has("home", hash) && cache.size() == 0);
}

TEST_F(Cache, RefusesWhatIsDamagedAndNamesThatLeadElsewhere) {
    // One byte more and the contents no longer match the hash.
    EXPECT_FALSE(cache.keep("home", hash, bytes + "x"));
    for (auto name : {"../home", "a/b", "", ".."}) EXPECT_FALSE(cache.keep(name, hash, bytes));
    EXPECT_FALSE(cache.keep("home", "../../" + hash, bytes) || cache.has("home", ""));
    EXPECT_EQ(cache.size(), 0);
    cache.keep("home", hash, bytes);
    writeFile(folder + "/home." + hash, bytes.substr(1));
    EXPECT_FALSE(cache.open("home", hash));
    EXPECT_FALSE(cache.has("home", hash));  // it will be fetched again
    std::filesystem::remove_all(folder);
    writeFile(folder, "a file in its place");  // nothing can be kept there
    // The bundle is still handed out when it can't be stored, so play goes on without a cache.
    EXPECT_TRUE(cache.keep("home", hash, bytes));
    EXPECT_FALSE(cache.has("home", hash));
}
