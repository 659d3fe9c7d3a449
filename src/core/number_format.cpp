/*
 * Turns numbers into the texts players read: counts cut to thousands, millions or billions and
 * tinted by size, percentages, durations and byte sizes. FormatNumber leaves a count in full or
 * shortens it, by the shared switch and the room given, and Language picks the unit signs.
 * SetColor then wraps the text and takes its shade from the full count in Datas, which a shortened
 * text no longer holds.
 */
#include "core/number_format.h"

#include "base/numbers.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <stdexcept>

namespace pelagor {
namespace {

// `takenOff` is subtracted before rounding, so that most numbers are cut and never show more than there is.
struct Row { std::int64_t below; int takenOff; int unit; int decimals; };
// The limits must rise, since the first one above the number wins. The last is beyond every int,
// so the search always finds a row.
constexpr Row rows[] = {{10'000, 5, 0, 1},
                        {100'000, 50, 0, 1},
                        {1'000'000, 500, 0, 0},
                        {10'000'000, 5'000, 1, 1},
                        {100'000'000, 50'000, 1, 1},
                        {1'000'000'000, 500'000, 1, 0},
                        {INT64_MAX, 5'000'000, 2, 1}};
constexpr std::int64_t units[] = {1'000, 1'000'000, 1'000'000'000};
constexpr const char* unitTexts[][3] = {{"K", "M", "B"}, {"千", "百萬", "十億"}};

std::string shortened(int n) {
    auto& row = *std::ranges::find_if(rows, [n](auto& row) { return n < row.below; });
    auto unit = units[row.unit];
    int parts = row.decimals ? 10 : 1;
    // Half a unit is added to round, and where takenOff is half of the last shown step, the two
    // cancel out into a cut: 12,399 gives (12,349 * 10 + 500) / 1,000 = 123, shown as 12.3K.
    auto rounded = ((n - row.takenOff) * std::int64_t(parts) + unit / 2) / unit;

    auto text = std::to_string(rounded / parts);
    if (rounded % parts) text += '.' + std::to_string(rounded % parts);
    return text + unitTexts[int(MultinationalUnit::Language)][row.unit];
}

// Small numbers are white, and the larger they are, the stronger is their colour.
float palenessOf(int n, float most) {
    if (n < 1'000) return most;
    if (n < 1'000'000) return most - 5;
    return n < 1'000'000'000 ? most - 8 : 0;
}

std::string colorText(int n, const UnitData& unit) {
    constexpr Color white, clear{0, 0, 0, 0};
    if (unit.ColorStart == white || unit.ColorStart == clear) return "";

    // With the default of 10, the share of white is 1 below 1,000, then 0.5, 0.2 and at last 0.
    float most = unit.MaxFormatCount;
    return blend(unit.ColorStart, white, palenessOf(n, most) / most).text();
}

}  // namespace

void MultinationalUnit::SetLimitedSwitch(bool on) {
    if (std::exchange(limited_, on) != on) OnlimitedSwitch();
}

std::string MultinationalUnit::FormatNumber(int n, int limitedLength) {
    int length = int(std::to_string(n).size());
    // No positive int has more than 10 digits, so with the switch off nothing is shortened. Commas
    // don't count: a limit of 5 keeps 12,345 whole and turns 123,456 into 123K.
    int most = limited_ ? limitedLength : 10;
    return n < 1000 || length <= most ? groupedText(n) : shortened(n);
}

MultinationalUnit::Datas MultinationalUnit::SetColor(Datas data, const UnitData& unit) {
    data.Current = "<color=" + colorText(data.Soucre, unit) + ">" + data.Current + "</color>";
    return data;
}

std::string MultinationalUnit::SetColor(const std::string& number, const UnitData& unit) {
    auto digits = number;
    std::erase(digits, ',');
    return SetColor({parseNumber<int>(digits).value_or(0), number}, unit).Current;
}

std::string MultinationalUnit::FontSize(const std::string& text, int percent) {
    return "<size=" + std::to_string(percent) + "%>" + text + "</size>";
}

std::string PercentText(double percent) {
    // Hundredths are rounded first, then two or three digits are kept: 42.857 becomes 42.86 and
    // then 42.9.
    double rounded = std::round(percent * 100) / 100;
    return digitsText(rounded, rounded < 10 ? 2 : 3) + '%';
}

std::string ClockText(double seconds) {
    auto left = saturate<std::int64_t>(std::max(seconds, 0.0));
    char text[40];
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", saturate<int>(left / 3600), int(left / 60 % 60), int(left % 60));
    return text;
}

std::string SurvivalTimeText(int seconds) {
    char text[40];
    std::snprintf(text, sizeof text, "%d:%02d", seconds / 60, seconds % 60);
    return text;
}

std::string SizeSuffix(std::int64_t bytes, int decimalPlaces) {
    constexpr const char* units[] = {"bytes", "KB", "MB", "GB", "TB", "PB", "EB"};
    if (decimalPlaces < 0) throw std::out_of_range("decimalPlaces");

    auto places = bytes < 0 ? 1 : std::min(decimalPlaces, 18);
    auto tens = std::pow(10.0L, places);
    // Converted before the sign is dropped, since the lowest int64 has no positive counterpart.
    auto amount = std::abs(static_cast<long double>(bytes));
    std::size_t unit = 0;
    // The rounded amount is tested, so that 1,023,960 bytes, or 999.96 KB, show as 1.0 MB and not
    // as 1000.0 KB.
    for (; std::nearbyint(amount * tens) >= 1000 * tens; ++unit) amount /= 1024;

    char text[40];
    std::snprintf(text, sizeof text, "%s%.*Lf %s", bytes < 0 ? "-" : "", places, amount, units[unit]);
    return text;
}

}  // namespace pelagor
