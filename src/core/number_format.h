// Large numbers, short and coloured: 12.3K, 123M.
#pragma once
#include "base/delegate.h"
#include "engine/objects/geometry.h"

#include <cstdint>
#include <string>

namespace pelagor {

// The larger a number, the more it has of the colour.
struct UnitData {
    Color ColorStart{0, 0, 0, 0};
    float MaxFormatCount = 10;
    static const UnitData Default, Red, Green, Blue, Orange;
};
inline constexpr UnitData UnitData::Default{};
inline constexpr UnitData UnitData::Red{{1, 0, 0, 1}};
inline constexpr UnitData UnitData::Green{{0, 1, 0, 1}};
inline constexpr UnitData UnitData::Blue{{0, 0, 1, 1}};
inline constexpr UnitData UnitData::Orange{{1, 96 / 255.f, 0, 1}};

struct MultinationalUnit {
    enum class Language_ { English, Chinese };
    static inline Language_ Language = Language_::English;

    // The player's choice: off, numbers stand in full.
    static bool LimitedSwitch() { return limited_; }
    static void SetLimitedSwitch(bool on);
    static inline Event<> OnlimitedSwitch;

    struct Datas {
        int Soucre = 0;
        std::string Current;
    };
    static std::string FormatNumber(int n, int limitedLength);  // numbers of more characters are shortened
    static Datas FormatNumberClass(int n, int limitedLength) { return {n, FormatNumber(n, limitedLength)}; }
    static Datas SetColor(Datas data, const UnitData& unit);
    static std::string SetColor(const std::string& number, const UnitData& unit);  // "12,345"; no number counts as 0
    static std::string FontSize(const std::string& text, int percent);

private:
    static inline bool limited_ = false;
};

std::string PercentText(double percent);    // "42.9%", "2.9%"; what is rare still has a chance: "0.05%"
std::string ClockText(double seconds);      // how long it still takes: "00:12:05", and "100:05:03" for more than a day
std::string SurvivalTimeText(int seconds);  // how long somebody stood in the storm: "5:07", "65:07"

// "1.5 KB": 1000 of a unit already count as the next one.
std::string SizeSuffix(std::int64_t bytes, int decimalPlaces = 1);

}  // namespace pelagor
