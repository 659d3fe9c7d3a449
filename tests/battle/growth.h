// What a player has when a line of stages opens: each stage before it won a few times, stories told to those who came
// late, and ideas for what the island has brought meanwhile. Pictures and more lessons are left for those who find a
// stage too hard.
#pragma once
#include <algorithm>
#include <vector>

namespace pelagor {

// How strong a team is, in levels of its heroes. It takes means over the team; first stars don't count.
// What each number weighs was measured in fights.
inline double strengthOfTeam(double level, double talent, double stars, int ideas) {
    return level + talent / 6 + 4 * stars + ideas / 8.0;
}

struct Growth {
    int area, line;
    int heroLevel, talentLevel, towerLevel;
    int risen;              // heroes with a second star: Pip, Nell, Tom, then whoever of the team came first
    std::vector<int> team;  // heroes by the end of their codes, in the order of their cards
    int ideas = 0;
    int risenTwice = 0;     // of those heroes

    std::vector<int> risenHeroes() const {
        std::vector<int> heroes{1, 2, 3};
        std::ranges::copy_if(team, std::back_inserter(heroes), [](int hero) { return hero > 3; });
        std::ranges::sort(heroes);
        heroes.resize(std::size_t(risen));
        return heroes;
    }
};

// In the order in which they are played. Areas from 101 on are the nights.
inline const Growth growth[] = {
    {1, 1, 1, 1, 1, 0, {1, 2}},
    {1, 2, 5, 1, 3, 1, {1, 2, 3}},
    {1, 3, 7, 1, 4, 3, {1, 2, 3, 4, 6}},
    {2, 1, 9, 2, 6, 4, {1, 2, 3, 4, 5, 6}, 30},
    {2, 2, 10, 2, 7, 4, {1, 2, 3, 4, 5, 6}, 44},
    {101, 1, 11, 2, 8, 5, {1, 2, 3, 4, 5, 6}, 54},
    {101, 2, 12, 3, 9, 5, {1, 2, 3, 7, 5, 6}, 54},
    {2, 3, 12, 3, 9, 5, {1, 2, 3, 7, 5, 6}, 58},
    {102, 1, 14, 3, 10, 6, {1, 2, 3, 7, 5, 6}, 64, 2},
    {102, 2, 16, 3, 12, 6, {1, 2, 3, 7, 5, 6}, 68, 3},
};

}  // namespace pelagor
