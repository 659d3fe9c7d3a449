// Tables as authors write them, and what the game gets.
#include "tools/pack/short_form.h"

#include <gtest/gtest.h>

namespace pelagor {
namespace {

// Gives the expanded table, followed by the messages if there are some, since expanding moves
// texts out of the table into them.
std::string expanded(const std::string& table, Json messages = Json::parse("{}")) {
    ShortForm form(messages);
    Json json = Json::parse(table);
    form.expand(json);
    return json.print() + (messages.items.empty() ? "" : messages.print());
}

// A lone {x} keeps the type of its value, a number or a code, while inside a longer text it is
// written in: 2 gives "4 or 2". Choices such as {5 | 1-2} go by the row. A number worked out in a
// description gets a comma, 1,230, but stays 1230 behind a code.
TEST(ShortFormTest, BecomesWhatTheGameReads) {
    // A row's own values win over those of "every", which are added behind them. A text in
    // brackets gets the next code from 9980000000 on, and the same text the same code; brackets
    // that start with @ or # are left alone. For things, 1..3 gives a qty of 2, the middle, while
    // a plain 5 sets all three amounts, and the probability is 100 unless told.
    const std::pair<const char*, const char*> cases[] = {
        // attributes
        {R"({"types":[{"attrs":{"20013 price":7}}]})",
         R"({"types":[{"attrs":[{"code":"00-02-0013","name":"price","value":7}]}]})"},
        {R"({"types":[{"attrs":{"20008 needs":["a,1","b,2"]}}]})",
         R"({"types":[{"attrs":[{"code":"00-02-0008","name":"needs","vals":[{"value":"a,1"},{"value":"b,2"}]}]}]})"},
        // rows that follow a rule; inner ones have an x of their own
        {R"({"l":[{"for":"2..3","lv":"{x}","is":"{x * x} or {x}"}]})",
         R"({"l":[{"lv":2,"is":"4 or 2"},{"lv":3,"is":"9 or 3"}]})"},
        {R"({"l":[{"for":["03-01-0001","7..8"],"code":"{x}","in":[{"for":"1..2","lv":"{x}"}]}]})",
         R"({"l":[{"code":"03-01-0001","in":[{"lv":1},{"lv":2}]},)"
         R"({"code":7,"in":[{"lv":1},{"lv":2}]},{"code":8,"in":[{"lv":1},{"lv":2}]}]})"},
        {R"({"l":[{"for":"1..2","is":"{[Calm] | [Gale]}","wins":"{5 | 1-2}"}]})",
         R"({"l":[{"is":"[@9980000000]","wins":5},{"is":"[@9980000001]","wins":"1-2"}]})"
         R"({"9980000000":"Calm","9980000001":"Gale"})"},
        {R"({"l":[{"for":"1","desc":"Brings {x * 1230} rice","needs":"14-01-0002 {x * 1230}"}]})",
         R"({"l":[{"desc":"Brings 1,230 rice","needs":"14-01-0002 1230"}]})"},
        {R"({"l":[{"for":"1","attrs":{"20032 desc":"Brings {x * 1230} rice"}}]})",
         R"({"l":[{"attrs":[{"code":"00-02-0032","name":"desc","value":"Brings 1,230 rice"}]}]})"},
        // what all have in common
        {R"({"every":{"a":1,"b":2},"l":[{"b":3},{}]})", R"({"l":[{"b":3,"a":1},{"a":1,"b":2}]})"},
        {R"({"every":{"2 icon":"{x}"},"l":[{"attrs":{"1 code":"15-01-0001"}}]})",
         R"({"l":[{"attrs":[{"code":"1","name":"code","value":"15-01-0001"},)"
         R"({"code":"2","name":"icon","value":"15-01-0001"}]}]})"},
        // texts, each once
        {R"({"l":["[Hello]","[Hello]","[@99-01]","[#03-03]","plain"]})",
         R"({"l":["[@9980000000]","[@9980000000]","[@99-01]","[#03-03]","plain"]}{"9980000000":"Hello"})"},
        // things
        {R"({"need_properties":["14-01-0007 5"]})",
         R"({"need_properties":[{"code":"14-01-0007","type":"14-01-0007","gain_type_code":"14-01-0007",)"
         R"("qty":5,"min_qty":5,"max_qty":5,"probability":100,"category":0}]})"},
        {R"({"gain_properties":["a 1..3 80% first"]})",
         R"({"gain_properties":[{"code":"a","type":"a","gain_type_code":"a",)"
         R"("qty":2,"min_qty":1,"max_qty":3,"probability":80,"category":1}]})"},
    };
    for (auto& [table, wanted] : cases) EXPECT_EQ(expanded(table), wanted);
}

TEST(ShortFormTest, MistakesStopTheBuild) {
    // One mistake for each table: broken formulas, a calculation with a text, two choices for
    // three rows, ranges that run backwards, a missing amount, a chance above 100% and an unknown
    // word.
    for (auto table : {R"({"l":[{"for":"1..2","lv":"{x +}"}]})",
                       R"({"l":[{"for":"1..2","lv":"{x * 10"}]})",
                       R"({"l":[{"for":["a"],"lv":"{x * 2}"}]})",
                       R"({"l":[{"for":"1..3","lv":"{a | b}"}]})",
                       R"({"l":[{"for":"3..1","lv":"{x}"}]})",
                       R"({"need_properties":["14-01-0007"]})",
                       R"({"need_properties":["14-01-0007 3..1"]})",
                       R"({"need_properties":["14-01-0007 5 150%"]})",
                       R"({"need_properties":["14-01-0007 5 often"]})"})
        EXPECT_THROW(expanded(table), DataError) << table;
}

}  // namespace
}  // namespace pelagor
