/*
 * Checks that structs and JSON turn into each other by the Fields list of each struct, which pairs
 * keys with members. Reading and writing both go by these lists, and what can't be read throws a
 * DataError that tells the place. Json::parse instead keeps a tree of the texts as written, from
 * which readJson can fill a struct later.
 */
#include "base/json.h"
#include "base/log.h"

#include <gtest/gtest.h>

using namespace pelagor;

namespace {

enum class Size { Small, Large };

struct Item {
    std::string Code, Name = "none";
    float Weight = 0;
    std::optional<std::vector<int>> Counts;
    Size size = Size::Small;
    static const Fields fields;
};
struct Bag {
    std::vector<Item> Items;
    std::int64_t ID = 0;
    static const Fields fields;
};

}  // namespace

constexpr std::string_view sizes[] = {"small", "large"};
// The texts go by position, so sizes must keep the order of Size. The specialization has to stand
// before the field list that first uses it.
template <> inline constexpr std::span<const std::string_view> pelagor::enumValues<Size> = sizes;
const Fields Item::fields{{"code", &Item::Code}, {"name", &Item::Name}, {"weight", &Item::Weight},
                          {"counts", &Item::Counts}, {"size", &Item::size}};
const Fields Bag::fields{{"items", &Bag::Items}, {"id", &Bag::ID}};

// Gives the message of the DataError, or an empty text if the bag could be read; other exceptions
// pass through and fail the test.
static std::string problem(const std::string& text) {
    try {
        fromJson<Bag>(text);
        return "";
    } catch (const DataError& error) {
        return error.what();
    }
}

TEST(Json, FollowsTheTablesRules) {
    std::string mark = "\xEF\xBB\xBF";  // some editors begin a file so
    auto text = mark + R"({"CODE":"a","x":[{"y":null}],"code":1.50,"Code":"c","name":null,"size":"large"})";
    auto item = fromJson<Item>(text);
    EXPECT_EQ(item.Code, "1.50");  // the exact key wins wherever it stands, and a number stays as written
    EXPECT_EQ(item.Name, "none");
    EXPECT_EQ(item.size, Size::Large);
    EXPECT_FALSE(item.Counts);

    // A null list stays unset while [] gives an empty one; a null among numbers counts as 0.
    EXPECT_FALSE(fromJson<Item>(R"({"counts":null})").Counts);
    EXPECT_EQ(fromJson<Item>(R"({"COUNTS":[]})").Counts->size(), 0u);
    EXPECT_EQ(fromJson<Item>(R"({"counts":[1,null,3]})").Counts, (std::vector<int>{1, 0, 3}));
    // A detour through double would round this to 2^63, one more than fits.
    EXPECT_EQ(fromJson<Bag>(R"({"id":9223372036854775807})").ID, INT64_MAX);
}

TEST(Json, NamesThePlaceOfAnError) {
    EXPECT_EQ(problem(R"({"items":[{},{"counts":[1,"x"]}]})"), "items[1].counts[1]: not a number: x");
    EXPECT_EQ(problem(R"({"items":[{"code":true}]})"), "items[0].code: not a text");
    EXPECT_EQ(problem(R"({"id":1.5})"), "id: does not fit: 1.5");
    EXPECT_EQ(problem(R"({"items":[{"size":2}]})"), "items[0].size: not one of its values: 2");
    EXPECT_EQ(problem(R"({"items":[{"size":-1}]})"), "items[0].size: not one of its values: -1");
    EXPECT_EQ(problem("{\n\"id\":}"), "line 2: Invalid value.");
    // The length is given because the text would otherwise end at the zero byte and be a valid {}.
    EXPECT_EQ(problem(std::string("{}\0{}", 5)), "line 1: text after the end");
    EXPECT_EQ(problem(R"({"id":"\udc00"})"), "line 1: half a surrogate pair");
    EXPECT_NE(problem(R"({"id":"\ud800"})"), "");
    // Runs with all four bytes of the emoji, then three, two and one, and stops at the opening
    // quote.
    for (std::string cut = R"({"x":"😀)"; cut.back() != '"'; cut.pop_back())
        EXPECT_NE(problem(cut), "");  // a sanitizer sees whether it reads on
    // So deep a nesting must end in an error and not in an exhausted stack.
    EXPECT_NE(problem("{\"items\":" + std::string(100000, '[')), "");
}

TEST(Json, ReadsTheRowsOfAList) {
    std::string seen;
    auto see = [&](const Item& item) { seen += item.Code + item.Name + " "; };
    auto read = [&](const char* text) { return eachRow<Item>(text, "items", see); };
    EXPECT_TRUE(read(R"({"version":[1],"Items":[{"code":"a","name":"x"},{"code":"b"}],"more":{}})"));
    EXPECT_EQ(seen, "ax bnone ");  // nothing of a row is left for the next
    // A missing or null list gives false, an empty one true.
    EXPECT_FALSE(read("{}"));
    EXPECT_FALSE(read(R"({"items":null})"));
    EXPECT_TRUE(read(R"({"items":[]})"));
    try {
        read(R"({"items":[{},{"weight":"x"}]})");
        ADD_FAILURE();
    } catch (const DataError& error) {
        EXPECT_STREQ(error.what(), "items[1].weight: not a number: x");
    }
}

TEST(Json, WritesWhatItReads) {
    Bag bag{{{"a\n\"é", "b", 0.1f, std::vector<int>{1, 2}, Size::Large}, {}}, -5};
    // The float is written as 0.1, not with the digits that it has as a double, 0.10000000149.
    EXPECT_EQ(toJson(bag), R"({"items":[{"code":"a\n\"é","name":"b","weight":0.1,"counts":[1,2],"size":"large"},)"
                           R"({"code":"","name":"none","weight":0,"counts":null,"size":"small"}],"id":-5})");
    EXPECT_EQ(toJson(fromJson<Bag>(toJson(bag, true))), toJson(bag));
}

TEST(Json, TreesKeepWhatWasWritten) {
    const std::string text = R"({"b":1.0,"a":{"items":[{"code":"x"}]}})";
    auto tree = Json::parse(text);
    EXPECT_EQ(tree.print(), text);
    EXPECT_EQ(tree.items[0].name, "b");
    EXPECT_EQ(tree.items[0].text, "1.0");
    Bag bag;
    readJson(*tree.find("a"), typeOf<Bag>, &bag);
    EXPECT_EQ(bag.Items.at(0).Code, "x");
    LogCapture log;
    EXPECT_FALSE(Json::read("/no/such.json"));
    EXPECT_TRUE(log.has("/no/such.json"));
}
