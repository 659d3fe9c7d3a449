// The attic's floor: five rows of nine planks, counted from the top left. Some have something under them.
// An open plank with nothing under it shows how many traps lie around it.
#pragma once
#include "base/random.h"

#include <bit>
#include <cstdint>
#include <vector>

namespace pelagor {

constexpr int AtticColumns = 9, AtticRows = 5, AtticPlanks = AtticColumns * AtticRows;

// Some planks of a floor. What lies off the floor is never among them.
class Planks {
public:
    constexpr Planks() = default;
    constexpr Planks(int plank) : bits_(plank >= 0 && plank < AtticPlanks ? std::uint64_t(1) << plank : 0) {}
    static constexpr Planks all() { return of((std::uint64_t(1) << AtticPlanks) - 1); }

    constexpr bool has(int plank) const { return !(*this & plank).empty(); }
    constexpr bool has(Planks others) const { return (others - *this).empty(); }
    constexpr bool empty() const { return !bits_; }
    constexpr int size() const { return std::popcount(bits_); }
    constexpr int first() const { return empty() ? -1 : std::countr_zero(bits_); }

    friend constexpr Planks operator|(Planks a, Planks b) { return of(a.bits_ | b.bits_); }
    friend constexpr Planks operator&(Planks a, Planks b) { return of(a.bits_ & b.bits_); }
    friend constexpr Planks operator-(Planks a, Planks b) { return of(a.bits_ & ~b.bits_); }
    constexpr Planks& operator|=(Planks more) { return *this = *this | more; }
    constexpr Planks& operator-=(Planks gone) { return *this = *this - gone; }
    friend constexpr bool operator==(Planks, Planks) = default;

    // Lets a range-based `for` walk the planks, from the lowest number on.
    struct Walk {
        std::uint64_t Left;
        constexpr int operator*() const { return std::countr_zero(Left); }
        constexpr Walk& operator++() {
            Left &= Left - 1;  // the lowest one goes
            return *this;
        }
        friend constexpr bool operator==(Walk, Walk) = default;
    };
    constexpr Walk begin() const { return {bits_}; }
    constexpr Walk end() const { return {0}; }

private:
    static constexpr Planks of(std::uint64_t bits) {
        Planks planks;
        planks.bits_ = bits;
        return planks;
    }

    std::uint64_t bits_ = 0;
};

Planks NeighboursOf(int plank);                // up to eight
Planks WallAcross(int plank);                  // the planks at the other wall, seen from one at the left or right wall
int PickPlank(Planks planks, Random& random);  // -1 if there is none

struct AtticBoard {
    Planks Things, Traps, Open;  // traps are things, too

    int Digit(int plank) const { return (NeighboursOf(plank) & Traps).size(); }
    // Opens this plank, and around each 0 the planks with nothing under them. Gives all that opened, in the order in
    // which they show.
    std::vector<int> Press(int plank);

private:
    void spread(int plank, std::vector<int>& opened);
};

}  // namespace pelagor
