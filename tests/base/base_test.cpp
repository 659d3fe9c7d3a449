/*
 * Checks delegates and events whose target may die, a map in order of arrival, dates, texts,
 * numbers, files and work for the main thread. Shop and BigShop serve as targets for the first
 * two. The MainThread tests queue work and move time on by what they pass to runPosted, so they
 * needn't wait for a real clock.
 */
#include "base/date_time.h"
#include "base/delegate.h"
#include "base/files.h"
#include "base/log.h"
#include "base/main_thread.h"
#include "base/numbers.h"
#include "base/ordered_map.h"
#include "base/text.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <filesystem>
#include <thread>

using namespace pelagor;

namespace {

// Deriving from Living lets bind and Ref notice when a shop is gone. BigShop adds 100 instead of
// 1, so the sum tells which override ran.
struct Shop : Living {
    int sold = 0;
    virtual void Sell() { ++sold; }
    void SellMany(int n) { sold += n; }
};
struct BigShop : Shop { void Sell() override { sold += 100; } };

}  // namespace

TEST(Delegate, ComparesByTargetAndOperation) {
    BigShop a, b;
    Delegate<void()> base = bind(static_cast<Shop*>(&a), &Shop::Sell);
    EXPECT_EQ(base, Delegate<void()>(bind(&a, &BigShop::Sell)));  // the override is the same operation
    EXPECT_NE(base, Delegate<void()>(bind(&b, &BigShop::Sell)));
    EXPECT_NE(base, Delegate<void()>(bind(&a, &Shop::SellMany, 3)));
    base();
    EXPECT_EQ(a.sold, 100);
}

TEST(Delegate, DoesNothingOnceItsTargetIsGone) {
    Event<int> sell;
    auto shop = std::make_unique<Shop>();
    Ref<Shop> ref = shop.get();
    sell += bind(shop.get(), &Shop::SellMany);
    // The lambda keeps a bare pointer, so it may run only while the shop lives; being bound to the
    // shop is what holds it back in the second call. Together the two listeners add 2 + 2.
    sell += bind(shop.get(), [self = shop.get()](int n) { self->sold += n; });
    sell(2);
    EXPECT_EQ(shop->sold, 4);
    shop.reset();
    sell(2);
    EXPECT_FALSE(sell);
    EXPECT_FALSE(ref);
    EXPECT_THROW(ref->Sell(), std::logic_error);
}

TEST(Event, LetsGoOfListenersThatAreGone) {
    Event<> sell;
    auto held = std::make_shared<int>();
    auto shop = std::make_unique<Shop>();
    sell += bind(shop.get(), [held] { ++*held; });
    shop.reset();
    Shop next;
    sell += bind(&next, &Shop::Sell);
    // The lambda owned the second share of held. A count of 1 before the event is raised again
    // shows that the dead listener has already been dropped.
    EXPECT_EQ(held.use_count(), 1);
    sell();
    EXPECT_EQ(next.sold, 1);
}

TEST(OrderedMap, KeepsTheOrderOfArrival) {
    OrderedMap<int, std::string> map;
    EXPECT_TRUE(map.tryAdd(3, "a"));
    EXPECT_TRUE(map.tryAdd(1, "b"));
    EXPECT_FALSE(map.tryAdd(3, "c"));
    // tryAdd leaves a known key alone, while set changes its value in place, so 3 stays ahead of
    // 1.
    map.set(3, "d");
    std::string all;
    for (auto& [key, value] : map) all += std::to_string(key) + value;
    EXPECT_EQ(all, "3d1b");
    EXPECT_TRUE(map.erase(3));
    EXPECT_EQ(map.get(3), "");
}

TEST(DateTime, ReadsAndWritesPatterns) {
    auto date = DateTime::parse("2024-02-29 07:05:09", "yyyy-MM-dd HH:mm:ss");
    ASSERT_TRUE(date);
    EXPECT_EQ(date->text("d.M.yyyy H:mm"), "29.2.2024 7:05");
    // A Thursday. Adding counts in seconds, so 86400 leads from the leap day to 1 March.
    EXPECT_EQ(date->weekday(), 4);
    EXPECT_EQ((*date + 86400).text("yyyyMMdd"), "20240301");
    EXPECT_EQ(DateTime::of(0).text("yyyy-MM-dd"), "0001-01-01");
    EXPECT_FALSE(DateTime::parse("2023-02-29", "yyyy-MM-dd"));
    EXPECT_FALSE(DateTime::parse("2023-02-2", "yyyy-MM-dd"));
    // Accepts 0 to 1e9 seconds after the start of 2026, about 31 years; a clock set earlier fails.
    EXPECT_NEAR(DateTime::utcNow() - *DateTime::parse("2026-01-01", "yyyy-MM-dd"), 5e8, 5e8);
}

TEST(Text, FillsPlacesAndCountsCharacters) {
    EXPECT_EQ(fill("{1} of {0}, {2} {x} {", {"b", "a"}), "a of b, {2} {x} {");
    EXPECT_EQ(characterCount("né😀"), 3u);
    EXPECT_EQ(characterCount("\xFF\x80\x80\x80\x80\x80\x84\x8F\xBF\xBF"), 10u);  // no letter begins so
    EXPECT_EQ(toUtf16("né😀").size(), 4u);
    EXPECT_EQ(fromUtf16(toUtf16("né😀")), "né😀");
    // C0 AF is an overlong form of a slash. Each of its bytes becomes a replacement mark, so no
    // slash comes out.
    EXPECT_EQ(fromUtf16(toUtf16("a\xC0\xAF")), "a\uFFFD\uFFFD");
    EXPECT_EQ(split("a,,b", ","), (std::vector<std::string>{"a", "", "b"}));
}

TEST(Numbers, NeverOverflow) {
    EXPECT_EQ(saturate<int>(1e20), INT32_MAX);
    EXPECT_EQ(saturate<int>(std::nan("")), 0);
    EXPECT_EQ(saturate<std::uint8_t>(-3), 0);
    EXPECT_FALSE(parseNumber<int>("99999999999"));
    EXPECT_FALSE(parseNumber<int>("12 "));
    for (auto name : {"Nan", "inf", "-Infinity"}) EXPECT_FALSE(parseNumber<double>(name)) << name;
    // As a double the sum is 0.30000000000000004; 15 digits round that away.
    EXPECT_EQ(digitsText(0.1 + 0.2, 15), "0.3");
    EXPECT_EQ(roundHalfEven(2.5), 2);
}

TEST(Files, AreReplacedWholeOrNotAtAll) {
    auto folder = std::filesystem::temp_directory_path() / ("pelagor_files" + std::to_string(getpid()));
    auto path = (folder / "a" / "b.txt").string();
    EXPECT_TRUE(writeFile(path, "old"));
    std::filesystem::create_directory(folder / "taken");
    LogCapture log;
    EXPECT_FALSE(writeFile((folder / "taken").string(), "new"));  // a folder stands in its place
    EXPECT_TRUE(log.has("taken: not written"));
    EXPECT_EQ(readFile(path), "old");
    EXPECT_EQ(readFile(folder.string()), std::nullopt);

    auto pipe = (folder / "pipe").string();
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    EXPECT_EQ(readFile(pipe), std::nullopt);  // without waiting for somebody to write into it
    std::filesystem::remove_all(folder);
}

TEST(Files, NamesFromOutsideStayInTheirFolder) {
    EXPECT_EQ(pathUnder("/data", "a/../b"), "/data/b");
    for (auto bad : {"", "..", "../x", "a/../../x", "/etc/passwd"})
        EXPECT_EQ(pathUnder("/data", bad), std::nullopt) << bad;
    for (auto bad : {"", "..", "a/b", "a\\b"}) EXPECT_FALSE(isPlainName(bad)) << bad;
}

TEST(MainThread, RunsWhatIsDueInOrder) {
    std::string told;
    after(200, always([&] { told += "late "; }));
    auto called = after(50, always([&] { told += "never "; }));
    after(10, always([&] {
        told += "soon ";
        called.cancel();
        after(0, always([&] { told += "next "; }));
    }));
    std::thread([&] { post([&] { told += "posted "; }); }).join();
    // Reaches 100 ms: the timer at 10 cancels the one at 50 although both are due in this turn.
    // The second call reaches 200 ms, just enough for the late one.
    runPosted(0.1);
    EXPECT_EQ(std::exchange(told, ""), "posted soon ");  // what begins in a turn waits for the next
    runPosted(0.1);
    EXPECT_EQ(told, "next late ");
}

TEST(MainThread, PollsUntilTheAnswerIsYes) {
    int asked = 0;
    bool done = false;
    pollUntil(100, always([&] { return ++asked == 3; }), always([&] { done = true; }));
    EXPECT_EQ(asked, 1);
    // The first question came at once, so two more turns suffice; the limit of ten keeps a broken
    // poll from hanging the test.
    for (int i = 0; i < 10 && !done; ++i) runPosted(0.1);
    EXPECT_EQ(asked, 3);
}
