// A sound or a piece of music. Recorded ones lie in content/sounds; the game's own are played from notes, see score.h.
//
//     auto click = stage().assets.load<Sound>("click");
#pragma once
#include "engine/objects/assets.h"

#include <cstdint>
#include <functional>
#include <future>
#include <memory>
#include <string>
#include <vector>

namespace pelagor {

class Sound {
public:
    static constexpr int rate = 44100;
    using Samples = std::vector<std::int16_t>;
    Sound(std::string name, float length, std::function<Samples()> make) : name(std::move(name)), length(length), make_(std::move(make)) {}
    ~Sound();
    Sound(const Sound&) = delete;

    const std::string name;
    const float length;           // in seconds
    Samples samples() const { return make_(); }
    unsigned buffer() const;      // for the speakers; 0 while a long piece is still being played into it

private:
    std::function<Samples()> make_;  // what is never heard is never made
    mutable std::future<Samples> making_;
    mutable unsigned buffer_ = 0;
};

template <> struct AssetKind<Sound> {
    static constexpr std::string_view folders[] = {"sounds"};
    static std::shared_ptr<void> read(const std::string& bytes, const std::string& file);
};
template <> std::shared_ptr<Sound> Assets::load<Sound>(std::string_view name);  // looks among the scores too

// Until somebody opens them, everything plays in silence, and ends in its time all the same.
bool openSpeakers();
bool speakersOpen();
void setListenerVolume(float volume);  // of everything heard, from 0 to 1

}  // namespace pelagor
