/*
 * Looks up how a sound behaves in the mix by its name. Sounds are listed in groups that share
 * their manners, and most groups point to a family, which sets how many play at once, how loud,
 * and how far apart the same sound may begin.
 */
#include "core/sound_mixing.h"

#include <algorithm>
#include <ranges>

namespace pelagor {

constexpr SoundFamily controls{3, 1, 0.08f};
constexpr SoundFamily prizes{2, 1, 0.08f};
constexpr SoundFamily battle{6, 0.45f, 0.04f};
constexpr SoundFamily towers{3, 0.45f, 0.25f};  // a whole crowd strikes at them, for minutes
constexpr SoundFamily planks{3, 1, 0.06f};  // many open at once
constexpr SoundFamily writing{1, 1, 0.09f};

struct Group {
    SoundManners manners;
    std::string_view sounds;
};
// Names are parted by exactly one space. A sound belongs in one group only, since the first match
// wins.
constexpr Group groups[] = {
    {{&controls}, "click back tab toggle_on toggle_off window window_close panel error"},
    {{&controls}, "card_drop home_tap stone_tap stone_set"},

    {{&prizes}, "reward_item reward_confirm coin coins unlock player_experience soldier_experience"},
    {{&prizes}, "find ladder page picture_set pay till swap letter letter_taken scaffolding idea idea_singed hurry"},
    {{&prizes}, "film_begins film_ends glove"},
    {{.Family = &prizes, .Leads = true}, "star chest piano stamp building_done"},

    {{.Family = &battle, .Varies = true}, "slash hit_light hit_heavy shot splash"},
    {{&battle}, "spell heal shield fall portal cannon countdown supply"},
    {{.Family = &battle, .Leads = true}, "go"},
    {{.Family = &towers, .Varies = true}, "tower_hit"},

    {{&planks}, "plank digit trap"},
    {{.Family = &writing, .Varies = true}, "typing"},
    {{.Leads = true}, "victory defeat"}};

SoundManners MannersOf(std::string_view sound) {
    for (auto& [manners, sounds] : groups)
        for (auto name : std::views::split(sounds, ' '))
            if (std::ranges::equal(name, sound)) return manners;
    // An unlisted sound has no family, so no limit holds for it.
    return {};
}

}  // namespace pelagor
