// Which sounds may be heard together, and how loud. Without this, a busy battle would be nothing but noise.
#pragma once
#include <cstddef>
#include <string_view>

namespace pelagor {

// Only so many sounds of one family are heard at once: the oldest gives way.
struct SoundFamily {
    std::size_t AtOnce;
    float Volume;
    float Apart;          // the same sound doesn't begin twice within so many seconds
};

struct SoundManners {
    const SoundFamily* Family = nullptr;  // none: always heard
    bool Varies = false;                  // its pitch changes a little each time, so that many of them don't rattle
    bool Leads = false;                   // music steps back for it
};
SoundManners MannersOf(std::string_view sound);

}  // namespace pelagor
