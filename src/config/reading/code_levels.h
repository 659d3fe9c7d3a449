// Skills with their levels, in one text: "05-01-0001,3;05-01-0002,1".
#pragma once
#include <string_view>
#include <vector>

namespace pelagor {

struct Data_CodeLevel {
    int Code = 0, Level = 0;
};

// Of entries with the same code, only the first one is kept.
struct Data_CodeLevelList : std::vector<Data_CodeLevel> {
    void SetupData(std::string_view text);
    void SetupDefaultData(const std::vector<int>& codes);  // at level 0

private:
    void add(int code, int level);
};

}  // namespace pelagor
