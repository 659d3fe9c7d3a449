/*
 * Tables of input and expected output for the functions that turn text into numbers and back:
 * codes, values, Base64, checksums and ciphers, shortened and coloured numbers, times, sizes and
 * the sums of level growth. Many rows are edge cases, so a changed result usually means a changed
 * rule for odd input and not a slip in rounding. The functions are called directly, and the number
 * format alone keeps a state between calls, its switch for shortening.
 */
#include "base/numbers.h"
#include "core/code_text.h"

#include "base/base64.h"
#include "base/log.h"
#include "core/cipher.h"
#include "core/level_growth.h"
#include "core/number_format.h"

#include <gtest/gtest.h>

using namespace pelagor;

TEST(CodeText, Codes) {
    // Dashes and outer spaces fall away, start skips a prefix, and anything that is no number or
    // doesn't fit an int gives the caller's default, here -7.
    struct { std::string_view text; std::size_t start; int number; } cases[] = {
        {"14-01-0005", 0, 14010005}, {"14010005", 0, 14010005}, {"0003", 0, 3}, {"AB123", 2, 123}, {"12", 2, 12},
        {" 14-01-0005 ", 0, 14010005},
        {"", 0, -7}, {"abc", 0, -7}, {"1x", 0, -7}, {"99-01-001003", 0, -7},  // the last one needs 64 bits
    };
    for (auto& [text, start, number] : cases) EXPECT_EQ(CodeDataToInt(text, start, -7), number) << text;
    EXPECT_EQ(ParseLong("99-01-001003"), 9901001003);
    EXPECT_EQ(ParseLong("abc"), -1);
}

TEST(CodeText, Attributes) {
    // The first two characters are left out: 15-02-0013 leaves 020013, which is 20013. The nine
    // digits in a row are refused all the same.
    struct { std::string_view text; int number; } cases[] = {
        {"15-02-0013", 20013}, {"AB12345678", 12345678}, {"123456789", -1}, {"", -1}, {"15-02-00x3", -1}};
    for (auto& [text, number] : cases) EXPECT_EQ(ParseAttrCode(text), number) << text;
}

TEST(CodeText, Values) {
    // A leading dash is a sign, while dashes further in are dropped, so -1-000 is -1000. As a
    // whole number a fraction gives 0 and is not cut, so -1.5 gives 0 and not -1. Three thousand
    // million is too large for an int but fine as a float.
    struct { std::string_view text; int whole; float real; } cases[] = {
        {"30", 30, 30}, {"-5", -5, -5}, {"1-000", 1000, 1000}, {"-1-000", -1000, -1000},
        {"0.25", 0, 0.25f}, {"-1.5", 0, -1.5f},
        {"", 0, 0}, {"abc", 0, 0}, {"3000000000", 0, 3e9f}, {"nan", 0, 0}, {"inf", 0, 0},
        {" 30", 30, 30}, {" -5 ", -5, -5}};
    for (auto& [text, whole, real] : cases) {
        EXPECT_EQ(ValueDataToInt(text), whole) << text;
        EXPECT_EQ(ParseFloatValue(text), real) << text;
    }
}

TEST(CodeText, Parts) {
    // A part that isn't there gives -1, one that is there but holds no number gives 0. The text
    // 3-2- has an empty third part, so 0; the empty text has no part at all, so -1.
    struct { std::string_view text; std::size_t index; int number; } cases[] = {
        {"3-2-14", 0, 3}, {"3-2-14", 2, 14}, {"3-x-14", 1, 0}, {"3-x-14", 5, -1}, {"3-2-", 2, 0},
        {"", 0, -1}, {"7", 0, 7}, {"7", 1, -1}, {"3 - 2", 1, 2}};
    for (auto& [text, index, number] : cases)
        EXPECT_EQ(SplitCodeDataToInt(text, '-', index), number) << text << " " << index;
}

TEST(CodeText, PlayerNames) {
    EXPECT_EQ(CvrtBase64ToString("Mira"), "Mira");
    EXPECT_EQ(CvrtBase64ToString("b64:TQBpAHIAYQDrXw=="), "Mira\u5FEB");
    // A name that can't be decoded comes back unchanged, prefix included, so the player still has
    // some name to show.
    for (auto name : {"b64:not Base64", "b64:"}) EXPECT_EQ(CvrtBase64ToString(name), name);
}

TEST(Base64, BothWays) {
    constexpr std::pair<const char*, const char*> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foobar", "Zm9vYmFy"}, {"\xFB\xFF", "+/8="}};
    for (auto& [bytes, text] : cases) {
        EXPECT_EQ(toBase64(bytes), text);
        EXPECT_EQ(fromBase64(text), bytes);
    }
    // Missing or misplaced padding and spaces are refused rather than read as far as possible.
    for (auto text : {"Zg=", "Zg", "Z===", "Zm 9", "Z=g="}) EXPECT_FALSE(fromBase64(text)) << text;
}

TEST(Cipher, Checksum) {
    EXPECT_EQ(Crc32Checksum(""), 0u);
    EXPECT_EQ(Crc32Checksum("123456789"), 0xCBF43926);
    // Passing the checksum of the first piece into the next call gives the same result as the
    // whole text at once.
    EXPECT_EQ(Crc32Checksum("6789", Crc32Checksum("12345")), 0xCBF43926);
}

TEST(Cipher, Bundles) {
    std::string plain = "\x10\x20\x30\x40\x50\x60\x70", bytes = plain;
    // The first four bytes are combined by XOR with the key, lowest byte first: 10 with 04 gives
    // 14, 20 with 03 gives 23. Later ones take the plain bytes four places before, so 50 with 10,
    // 60 with 20 and 70 with 30 all give 40.
    BundleWordCipher(0x01020304, BundleWordCipher::Encrypt).Transform(bytes);
    EXPECT_EQ(bytes, "\x14\x23\x32\x41\x40\x40\x40");

    BundleWordCipher pieces(0x01020304, BundleWordCipher::Decrypt);
    pieces.Transform(std::span(bytes).first(4));
    // The cipher carries its state from piece to piece, and an empty piece must not disturb it.
    pieces.Transform({});
    pieces.Transform(std::span(bytes).subspan(4));
    EXPECT_EQ(bytes, plain);
}

TEST(Cipher, Texts) {
    auto hidden = SimpleDES::Encrypt("hello", "abcdefgh", "12345678");
    EXPECT_EQ(hidden, "F129F0FBF12641D6");
    EXPECT_EQ(SimpleDES::Decrypt(hidden, "abcdefgh", "12345678"), "hello");
    // A key of the wrong length gives an empty text instead of an error.
    EXPECT_EQ(SimpleDES::Encrypt("hello", "short", "12345678"), "");
    // Too short, not hexadecimal, and a full block of eight bytes that doesn't decrypt to a proper
    // text.
    for (auto damaged : {"00", "0x", "0011223344556677"})
        EXPECT_FALSE(SimpleDES::Decrypt(damaged, "abcdefgh", "12345678")) << damaged;
}

TEST(Numbers, ShortenedWhenThePlayerWantsIt) {
    // Numbers with more digits than the limit are shortened, negative ones never. Below 10,000 the
    // result is rounded, 1294 to 1.3K and 9999 to 10K; above it the rest is cut off, 12,399 to
    // 12.3K.
    struct { int number, limit; std::string_view text; } cases[] = {
        {999, 2, "999"},            {9999, 4, "9,999"},         {10'000, 4, "10K"},
        {99'999, 4, "99.9K"},       {12'399, 4, "12.3K"},       {123'999, 4, "123K"},
        {1'000'000, 4, "1M"},       {12'399'999, 4, "12.3M"},   {123'999'999, 4, "123M"},
        {1'500'000'000, 4, "1.5B"}, {2'147'483'647, 4, "2.1B"}, {1000, 3, "1K"},
        {9999, 3, "10K"},           {1294, 3, "1.3K"},          {1234, 3, "1.2K"},
        {-123'456, 3, "-123,456"},  {123'456, 6, "123,456"}};

    int switched = 0;
    MultinationalUnit::OnlimitedSwitch += always([&] { ++switched; });
    for (bool on : {true, true, false}) {
        MultinationalUnit::SetLimitedSwitch(on);
        for (auto& [number, limit, text] : cases)
            EXPECT_EQ(MultinationalUnit::FormatNumber(number, limit), on ? text : groupedText(number)) << number;
    }

    // The event tells of changes: off to on and on to off count, the second true does not.
    EXPECT_EQ(switched, 2);
    // The handler refers to a local variable and the event is static, so it must be emptied before
    // the test ends.
    MultinationalUnit::OnlimitedSwitch.clear();
}

TEST(Numbers, LongOnesStandInGroups) {
    struct { std::int64_t number; std::string_view text; } cases[] = {
        {0, "0"}, {999, "999"}, {1000, "1,000"}, {-100, "-100"}, {-1000, "-1,000"}, {1'234'567, "1,234,567"}};
    for (auto& [number, text] : cases) EXPECT_EQ(groupedText(number), text);
}

TEST(Numbers, TimesCountTheirHours) {
    // Parts of a second are cut off, negative times show as zero, and hours run on past a day:
    // 360,303 is 100 hours, 5 minutes and 3 seconds.
    struct { double seconds; std::string_view text; } cases[] = {
        {59.9, "00:00:59"}, {725, "00:12:05"}, {360'303, "100:05:03"}, {-1, "00:00:00"}};
    for (auto& [seconds, text] : cases) EXPECT_EQ(ClockText(seconds), text);
    EXPECT_EQ(SurvivalTimeText(307), "5:07");
    // There is no field for hours here, so 3907 seconds are 65 minutes and 7 seconds.
    EXPECT_EQ(SurvivalTimeText(3907), "65:07");
}

TEST(Numbers, TheLargerTheMoreColour) {
    // The unit picks the row of colours and the size of the number the shade. Units without
    // colours of their own still get the tag, with nothing in it.
    struct { int number; UnitData unit; std::string_view text; } cases[] = {
        {999, UnitData::Orange, "<color=#ffffffff>n</color>"},
        {5000, UnitData::Red, "<color=#ff8080ff>n</color>"},
        {5'000'000, UnitData::Red, "<color=#ff3333ff>n</color>"},
        {2'000'000'000, UnitData::Orange, "<color=#ff6000ff>n</color>"},
        {5000, UnitData::Default, "<color=>n</color>"},
        {5000, {{1, 1, 1, 1}}, "<color=>n</color>"}};
    for (auto& [number, unit, text] : cases)
        EXPECT_EQ(MultinationalUnit::SetColor({number, "n"}, unit).Current, text) << number;

    // A bare text is read as a number first, commas and all, so 5,000 is coloured like 5000. What
    // can't be read gets white.
    EXPECT_EQ(MultinationalUnit::SetColor("5,000", UnitData::Red), "<color=#ff8080ff>5,000</color>");
    EXPECT_EQ(MultinationalUnit::FontSize("n", 80), "<size=80%>n</size>");
    EXPECT_EQ(MultinationalUnit::SetColor("many", UnitData::Red), "<color=#ffffffff>many</color>");
}

TEST(LevelGrowth, CountsTheStepsWithinTheLevels) {
    LevelUpgradeItems growth;
    growth.Add(1, 10, 3, 2);  // at levels 1, 4, 7 and 10
    EXPECT_EQ(growth.SumLevelValues(1, 10), 8);
    EXPECT_EQ(growth.SumLevelValues(1, 5), 4);
    EXPECT_EQ(growth.SumLevelValues(4, 4), 2);
    EXPECT_EQ(growth.SumLevelValues(5, 6), 0);
    EXPECT_EQ(growth.SumLevelValues(7, 3), 0);
    // Levels 5 to 2147483647 make 2147483643 steps of 0.5. The sum has to be calculated, not
    // walked through, and the width of the range asked for below doesn't fit an int.
    growth.Add(5, 2147483647, 1, 0.5f);
    LogCapture log;
    // A step of 0 would never move on, so it is reported and adds nothing; its 100 is missing from
    // the sum.
    growth.Add(1, 9, 0, 100);
    EXPECT_TRUE(log.has("step of 0"));
    EXPECT_EQ(growth.SumLevelValues(-2147483648, 2147483647), 8 + 0.5f * 2147483643);
}

TEST(Numbers, BytesInTheUnitThatFits) {
    // Units are 1024 apart, but 1000 of one already moves to the next, so 1000 bytes show as 1.0
    // KB. With no places, 1023999 would round to 1000 KB and becomes 1 MB. The lowest number has
    // no positive counterpart in 64 bits and must work too.
    struct { std::int64_t bytes; int places; const char* text; } cases[] = {
        {0, 1, "0.0 bytes"}, {999, 1, "999.0 bytes"}, {1000, 1, "1.0 KB"}, {1536, 1, "1.5 KB"}, {-1536, 3, "-1.5 KB"},
        {1048576, 2, "1.00 MB"}, {1023999, 0, "1 MB"}, {INT64_MIN, 1, "-8.0 EB"}};
    for (auto& row : cases) EXPECT_EQ(SizeSuffix(row.bytes, row.places), row.text);
    EXPECT_THROW(SizeSuffix(1, -1), std::out_of_range);
}
