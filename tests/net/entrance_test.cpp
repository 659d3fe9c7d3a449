/*
 * Checks how a player finds an entry server: address lists are split and mixed by their rates,
 * user data is filled into page addresses, and a document from the web is searched for the entry
 * of a version. The lookups run against ScriptedWeb, which keeps each callback until the test
 * answers or fails it by its index. Time passes only in runPosted(), so waits are exact. What a
 * lookup reports is collected in results and compared by expectOnly().
 */
#include "base/log.h"
#include "base/main_thread.h"
#include "base/random.h"
#include "core/cipher.h"
#include "core/fixed_texts.h"
#include "core/game_message.h"
#include "core/global_state.h"
#include "net/entrance.h"
#include "net/url_parser.h"

#include <gmock/gmock.h>

#include <map>

namespace pelagor {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

TEST(URLParser, KeepsEachUsableAddressOnce) {
    // A rate of 0 drops an address, while a negative or unreadable one doesn't. 70 and 40 leave
    // nothing of 100 for c, so it goes; after 99 one is left for two addresses, and both stay.
    // Three times the largest int would overflow a plain sum.
    const std::map<std::string, std::vector<std::string>> lists{
        {"", {}}, {";", {}}, {"a?0", {}}, {"a", {"a"}}, {"a;b;", {"a", "b"}}, {"a?-5;b?x", {"a", "b"}},
        {"?50", {"?50"}}, {"a?60;b;c", {"a", "b", "c"}}, {"a?70;b?40;c", {"a", "b"}}, {"a? +7 ", {"a"}},
        {"a?99;b;c", {"a", "b", "c"}}, {"a?2147483647;b?2147483647;c?2147483647", {"a", "b", "c"}}};
    for (auto& [list, urls] : lists)
        EXPECT_THAT(URLParser::ParseMultiUrl(list), testing::UnorderedElementsAreArray(urls)) << list;

    EXPECT_EQ(URLParser::GetRandomURL(";"), "");
    auto two = URLParser::RebuildURLList({"a;b", "c"});
    // Lists are mixed only within themselves: c, from the second list, stays behind a and b.
    EXPECT_EQ(two.size(), 3u);
    EXPECT_EQ(two[2], "c");
}

TEST(URLParser, SharesThePlayersByTheRates) {
    chance() = Random(1);
    std::map<std::string, int> first, second;
    constexpr int Players = 20'000;
    for (int i = 0; i < Players; ++i) {
        auto urls = URLParser::ParseMultiUrl("a?60;b;c?10");
        ++first[urls[0]];
        if (urls[0] == "a") ++second[urls[1]];
    }

    EXPECT_NEAR(first["a"], Players * 0.61, Players * 0.01);  // the first of a list has one more chance in a hundred
    // b has no rate and takes what the others leave, 100 - 60 - 10 = 30, less the extra chance of
    // a.
    EXPECT_NEAR(first["b"], Players * 0.29, Players * 0.01);
    // What is left is shared by the rates that are left.
    EXPECT_NEAR(second["c"], Players * 0.61 * 11 / 40, Players * 0.01);
}

TEST(PGUrlUserDataParser, SaysWhoThePlayerIs) {
    auto before = PGGlobal;
    PGGlobal.UserID = "a&b?c";
    PGGlobal.PlayerNickname = "Mara";
    PGGlobal.ClientVer = "1.0.6";
    // A & or ? inside a value would split the address, so they become \1 and \2. A name is filled
    // in only if it has no value yet and its case matches; an address with two question marks
    // stays as it is.
    const std::pair<const char*, const char*> cases[] = {
        {"page?UserID", "page?UserID=a\\1b\\2c"},
        {"page?OS&x=1", "page?OS=1&x=1"},
        {"page?Name&Version", "page?Name=Mara&Version=1.0.6"},
        {"page?UserID=7&os", "page?UserID=7&os"},
        {"page", "page"},
        {"a?b?OS", "a?b?OS"},
        {"page?", "page?"}};
    for (auto& [source, full] : cases) EXPECT_EQ(PGUrlUserDataParser::GetFullData(source), full);
    // PGGlobal is shared by the whole program, so later tests need the old values back.
    PGGlobal = before;
}

// The web, answering when the test says so.
struct ScriptedWeb : HttpClient {
    struct Request { std::string address; Then then; };
    std::vector<Request> asked;

    std::shared_ptr<const HttpRequest> get(const std::string& address, Then then, std::int64_t) override {
        asked.push_back({address, std::move(then)});
        // This handle is never marked as done; an answer reaches the caller only through then.
        return std::make_shared<HttpRequest>();
    }
    std::shared_ptr<const HttpRequest> head(const std::string& address, Then then) override {
        return get(address, std::move(then), documentSize);
    }
    void answer(std::size_t index, const std::string& body) {
        HttpRequest request;
        request.body = body;
        asked[index].then(request);
    }
    void fail(std::size_t index, const std::string& error) {
        HttpRequest request;
        request.networkError = true;
        request.error = error;
        asked[index].then(request);
    }
};

class EntranceTest : public testing::Test {
protected:
    // The lookup takes its texts for statuses 101 and 102 from these two messages.
    EntranceTest() { PGGameMessage::Add({{9900001213, "no answer"}, {9900001214, "no entry"}}); }
    ~EntranceTest() override { forgetPosted(); }

    void lookUp(const std::vector<std::string>& urls) {
        auto heard = always([this](const Data_FrontServer_Status& entry) { results.push_back(entry); });
        EnteranceServerRequest_Status::GetFrontServerIPs(web, 6, urls, heard);
    }
    void expectOnly(int status, const std::string& message, const std::vector<std::string>& urls = {}) {
        ASSERT_EQ(results.size(), 1u);
        EXPECT_EQ(results[0].Status, status);
        EXPECT_EQ(results[0].ErrorMsg, message);
        EXPECT_THAT(results[0].IPs, testing::UnorderedElementsAreArray(urls));
    }

    const std::string good = R"({"Datas":[
        {"ID":5,"IP":"x"}, {"ID":6,"IP":"a:1?60;b:2","Status":3,"Message":"closed"}, {"ID":6,"IP":"second"}]})";
    LogCapture log;
    ScriptedWeb web;
    std::vector<Data_FrontServer_Status> results;
};

TEST_F(EntranceTest, TakesTheFirstEntryOfTheVersion) {
    lookUp({"http://one", "http://two"});
    web.answer(0, good);
    expectOnly(3, "closed", {"a:1", "b:2"});
    runPosted(10);
    EXPECT_EQ(web.asked.size(), 1u);  // the second isn't asked
}

TEST_F(EntranceTest, ReadsScrambledDocuments) {
    lookUp({"http://one/list.byte.json"});
    std::string scrambled = good;
    ApplyMask(scrambled, UserDataMask);
    web.answer(0, scrambled);
    expectOnly(3, "closed", {"a:1", "b:2"});
}

TEST_F(EntranceTest, ALauncherHearsOfAllVersions) {
    std::string error;
    Data_FrontServer all;
    auto heard = always([&](const std::string& why, const Data_FrontServer& found) {
        error = why;
        all = found;
    });
    EnteranceServerRequest::GetFrontServerIPs(web, {"one"}, heard);
    web.answer(0, R"({"Datas":[{"ID":5,"IP":"x"},{"ID":6,"IP":"a"},{"ID":6,"IP":"b"}]})");
    EXPECT_EQ(error, "");
    EXPECT_EQ(all.Items, (std::map<int, std::vector<std::string>>{{5, {"x"}}, {6, {"a", "b"}}}));
    EnteranceServerRequest::GetFrontServerIPs(web, {"one"}, heard);
    // A failed call passes on an empty result, which replaces what the first call found.
    web.answer(1, "{}");
    EXPECT_NE(error, "");
    EXPECT_TRUE(all.Items.empty());
}

TEST_F(EntranceTest, WaitsThreeTimesASecond) {
    lookUp({"http://one", "http://two"});
    // 11 steps of 0.25 make 2.75 seconds; the twelfth makes 3 and moves on to the second address,
    // which gets three seconds of its own.
    for (int i = 0; i < 11; ++i) runPosted(0.25);
    EXPECT_EQ(web.asked.size(), 1u);
    runPosted(0.25);
    ASSERT_EQ(web.asked.size(), 2u);
    web.answer(0, good);  // too late
    EXPECT_TRUE(results.empty());
    for (int i = 0; i < 11; ++i) runPosted(0.25);
    web.answer(1, good);  // just in time
    expectOnly(3, "closed", {"a:1", "b:2"});
}

TEST_F(EntranceTest, TellsWhyTheLastAddressFailed) {
    // All three end as 102: one isn't JSON, one has no list, one has the version but no IP. The
    // first address was refused, yet the reason of the last one is told.
    for (auto document : {"no JSON", "{}", R"({"Datas":[{"ID":6,"Status":3,"Message":"closed"}]})"}) {
        results.clear();
        web.asked.clear();
        lookUp({"http://one", "http://two"});
        web.fail(0, "refused");
        web.answer(1, document);
        expectOnly(102, "no entry");
    }
    results.clear();
    web.asked.clear();
    lookUp({"http://one", "http://two"});
    runPosted(3.1);
    web.fail(1, "refused");
    expectOnly(103, "refused");

    results.clear();
    web.asked.clear();
    lookUp({"http://one"});
    runPosted(3.1);
    expectOnly(101, "no answer");

    results.clear();
    lookUp({""});
    expectOnly(0, "");
}

}  // namespace
}  // namespace pelagor
