// What a player has when a line of stages opens: each stage before it won once, and quickly; stories told to those who came late, little
// learnt. Armour, technologies and more lessons are left for whom a stage is too hard.
#pragma once
#include <vector>

namespace pelagor {

struct Growth {
    int area, line;
    int heroLevel, talentLevel, towerLevel;
    int risen;              // heroes with a second star: Pip, then Nell, then Tom
    std::vector<int> team;  // heroes by the end of their codes, in the order of their cards
};

// In the order in which they are played. Areas from 101 on are the nights.
inline const Growth growth[] = {
    {1, 1, 1, 1, 1, 0, {1, 2}},
    {1, 2, 5, 1, 3, 1, {1, 2, 3}},
    {1, 3, 7, 1, 4, 3, {1, 2, 3, 4, 6}},
    {2, 1, 8, 2, 6, 3, {1, 2, 3, 4, 5, 6}},
    {2, 2, 9, 2, 7, 3, {8, 2, 3, 4, 5, 6}},
    {101, 1, 10, 2, 7, 3, {8, 2, 3, 4, 5, 6}},
    {101, 2, 10, 2, 7, 3, {8, 2, 3, 4, 5, 6}},
    {2, 3, 11, 2, 8, 3, {9, 2, 3, 7, 5, 6}},
    {102, 1, 12, 2, 9, 3, {9, 2, 10, 7, 5, 6}},
    {102, 2, 13, 2, 9, 3, {9, 2, 10, 7, 5, 6}},
};

}  // namespace pelagor
