/*
 * Packs tables in memory or with the command line tool and reads them back by name through a
 * source that asks for one data and one index file. Sound packs must return each text unchanged,
 * while damaged or absent ones must not pass for the original. sourceOf turns a Pack into such a
 * source, and a LogCapture gathers the complaints, so it has to exist before the reading that is
 * to complain. The last test goes from authors' files on disk through the tool to loaded tables.
 */
#include "base/files.h"
#include "base/log.h"
#include "config/message_table.h"
#include "config/trade/exchanges.h"
#include "core/game_message.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

namespace pelagor {
namespace {

// The numbers repeat after 1000 steps, as 7919 and 1000 share no factor. Each round takes 3890
// bytes, so 20 rounds make a long but repetitive text of 77,800.
std::string longText() {
    std::string text;
    for (int i = 0; i < 20000; ++i) text += std::to_string(i * 7919 % 1000) + ',';
    return text;
}

const std::map<std::string, std::string> files{{"Goods.json", R"({"types":[]})"},
                                               {"Empty.json", ""},
                                               {"Long.json", longText()}};

PackedTableSource sourceOf(Pack pack) {
    return {"Config2", [&](const std::string& name) { return name == "Config2" ? pack.Data : pack.Index; }};
}

TEST(Pack, GivesBackWhatWasPacked) {
    auto source = sourceOf(MakePack(files));
    // Names are read without their ending. Empty.json must come back as an empty text, which is
    // not the nullopt of a missing name.
    for (auto& [name, file] : files) EXPECT_EQ(source.Read(name.substr(0, name.find('.'))), file) << name;
    LogCapture log;
    EXPECT_FALSE(source.Read("Stuff"));
    EXPECT_TRUE(log.has("Config2: no Stuff.json"));
}

TEST(Pack, WithoutAssetsIsEmpty) {
    LogCapture log;
    PackedTableSource source("Config2", [](auto&) { return std::nullopt; });
    EXPECT_FALSE(source.Read("Goods"));
    // The one line covers both making the source and reading from it.
    EXPECT_EQ(log.lines.size(), 1u);
    EXPECT_FALSE(sourceOf({}).Read("Goods"));
}

// Each case changes one thing of a sound pack whose only file is the long one. Reading it must fail, with a reason.
TEST(Pack, DamageIsFoundAndNamed) {
    struct Case { const char* what; std::function<void(Pack&)> damage; };
    auto index = [](std::size_t at, std::int64_t value, std::size_t width = 8) {
        // Writes the lowest byte first. As the places below show, the index starts with a count of
        // 4 bytes, then come the first entry's key at 4, offset at 8, size at 16, packed size at
        // 24 and mask at 32.
        return [=](Pack& pack) { for (std::size_t i = 0; i < width; ++i) pack.Index[at + i] = char(value >> 8 * i); };
    };
    const Case cases[] = {
        {"data cut short", [](Pack& pack) { pack.Data.resize(pack.Data.size() / 2); }},
        {"data without its head", [](Pack& pack) { pack.Data.resize(3); }},
        {"index cut short", [](Pack& pack) { pack.Index.resize(20); }},
        {"index of two bytes", [](Pack& pack) { pack.Index.resize(2); }},
        {"more entries than there are", index(0, 2, 4)},
        {"another key", index(4, 1, 4)},
        {"offset before the files", index(8, -7)},
        {"offset in the head", index(8, 0)},
        {"offset behind the end", index(8, INT64_MAX)},
        {"size below 0", index(16, -1)},
        {"size that no table has", index(16, INT64_MAX)},
        {"size above the true one", index(16, 10'000'000)},
        {"packed size behind the end", index(24, 0x7FFFFFFF)},
        {"packed size cut short", index(24, 100)},
        {"mask longer than the file", index(32, INT32_MAX, 4)},
        {"mask below 0", index(32, -1, 4)},
        {"not masked", index(32, 0, 4)},
        {"bad coder", [](Pack& pack) { pack.Data[0] = char(0xFF); }},
        {"other bytes", [](Pack& pack) { for (auto& c : pack.Data) c = char(c + 1); }},
    };
    const Pack sound = MakePack({{"Long.json", longText()}});
    for (auto& [what, damage] : cases) {
        // A fresh copy for each case, so that the damages don't add up.
        Pack pack = sound;
        damage(pack);
        LogCapture log;
        auto source = sourceOf(std::move(pack));
        std::optional<std::string> file;
        guarded("reading", [&] { file = source.Read("Long"); });
        EXPECT_NE(file, longText()) << what;
        if (file) continue;  // decoded to something else, which is then no table
        EXPECT_FALSE(log.lines.empty()) << what;
    }
}

TEST(Pack, TheLaterOfTwoEntriesWithOneKeyWins) {
    auto pack = MakePack({{"A.json", "first"}, {"B.json", "second"}});
    // An entry takes 32 bytes after the count, so the second key starts at 36. Copied to 4, it
    // gives both entries the key of B.
    pack.Index.replace(4, 4, pack.Index, 36, 4);
    EXPECT_EQ(sourceOf(pack).Read("B"), "second");
    // Clears the low byte of the count, which was 2, so that no entry is left to find.
    pack.Index[0] = 0;
    LogCapture log;
    EXPECT_FALSE(sourceOf(pack).Read("B"));
}

TEST(Pack, TheToolTakesTablesAsAuthorsWriteThem) {
    // The process number keeps runs at the same time from sharing a folder.
    std::string content = testing::TempDir() + "pack_test" + std::to_string(getpid()), packs = content + "/packs";
    auto pack = [&] { return std::system((PACKS "/../pack " + content + ' ' + packs).c_str()); };
    writeFile(content + "/messages.json", R"({"99-15-000001": "Rice"})");
    writeFile(content + "/tables/Exchanges.json", R"({"types": [{"attrs": {
        "20000 code": "13-01-0001",
        "20002 type": 4,
        "20008 needs": ["14-01-0002,5", "14-01-0005,1"],
        "20006 limit": {"value": 3}}}]})");
    ASSERT_EQ(pack(), 0);

    PackedTableSource source("Config2", [&](const std::string& name) { return readFile(packs + '/' + name); });
    Data_BasicExchangeCollection exchanges;
    ASSERT_TRUE(exchanges.LoadNow(source, "Exchanges"));
    auto exchange = exchanges.GetExchange(13010001);
    ASSERT_TRUE(exchange);
    EXPECT_EQ(exchange->ExchangeType(), 4);
    EXPECT_EQ(exchange->PurchaseCountLimit(), 3);
    EXPECT_EQ(exchange->GetExchangeNeedGoodsList().size(), 2u);
    EXPECT_TRUE(GameMessageTable().LoadNow(source, "GameMessage"));
    EXPECT_EQ(PGGameMessage::GetMessage("99-15-000001"), "Rice");

    writeFile(content + "/tables/Exchanges.json", "{\"types\": [}");
    // Broken JSON has to show in the exit status, or a build would go on with it.
    EXPECT_NE(pack(), 0);
    std::filesystem::remove_all(content);
}

}  // namespace
}  // namespace pelagor
