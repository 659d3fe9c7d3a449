#include "core/sound_mixing.h"

#include <algorithm>

namespace pelagor {

constexpr SoundFamily controls{3, 1, 0.08f};
constexpr SoundFamily prizes{2, 1, 0.08f};
constexpr SoundFamily battle{6, 0.45f, 0.04f};
constexpr SoundFamily planks{3, 1, 0.06f};  // many open at once
constexpr SoundFamily writing{1, 1, 0.09f};

struct Entry {
    std::string_view sound;
    SoundManners manners;
};
constexpr Entry entries[] = {
    {"click", {&controls}}, {"back", {&controls}}, {"tab", {&controls}}, {"toggle_on", {&controls}}, {"toggle_off", {&controls}},
    {"window", {&controls}}, {"window_close", {&controls}}, {"panel", {&controls}}, {"error", {&controls}}, {"card_drop", {&controls}},
    {"home_tap", {&controls}}, {"stone_tap", {&controls}}, {"stone_set", {&controls}},

    {"reward_item", {&prizes}}, {"reward_confirm", {&prizes}}, {"coin", {&prizes}}, {"coins", {&prizes}}, {"unlock", {&prizes}},
    {"player_experience", {&prizes}}, {"soldier_experience", {&prizes}},
    {"star", {&prizes, false, true}}, {"chest", {&prizes, false, true}},
    {"find", {&prizes}}, {"ladder", {&prizes}}, {"piano", {&prizes, false, true}},
    {"page", {&prizes}}, {"picture_set", {&prizes}}, {"stamp", {&prizes, false, true}},
    {"pay", {&prizes}}, {"till", {&prizes}}, {"swap", {&prizes}}, {"letter", {&prizes}}, {"letter_taken", {&prizes}},
    {"scaffolding", {&prizes}}, {"building_done", {&prizes, false, true}}, {"idea", {&prizes}}, {"idea_singed", {&prizes}}, {"hurry", {&prizes}},
    {"film_begins", {&prizes}}, {"film_ends", {&prizes}}, {"glove", {&prizes}},

    {"slash", {&battle, true}}, {"hit_light", {&battle, true}}, {"hit_heavy", {&battle, true}},
    {"shot", {&battle, true}}, {"splash", {&battle, true}},
    {"spell", {&battle}}, {"heal", {&battle}}, {"shield", {&battle}}, {"fall", {&battle}}, {"tower_hit", {&battle}}, {"portal", {&battle}},
    {"cannon", {&battle}}, {"countdown", {&battle}}, {"supply", {&battle}}, {"go", {&battle, false, true}},

    {"plank", {&planks}}, {"digit", {&planks}}, {"trap", {&planks}}, {"typing", {&writing, true}},

    {"victory", {nullptr, false, true}}, {"defeat", {nullptr, false, true}}};

SoundManners mannersOf(std::string_view sound) {
    auto* found = std::ranges::find(entries, sound, &Entry::sound);
    return found == std::end(entries) ? SoundManners() : found->manners;
}

}  // namespace pelagor
