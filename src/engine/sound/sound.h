// A sound or a piece of music: a recording. The game's own are played from notes when it is built, see tools/sounds.
//
//     auto click = stage().assets.load<Sound>("click");
#pragma once
#include "engine/objects/assets.h"

#include <future>
#include <memory>
#include <string>

namespace pelagor {

class Sound {
public:
    Sound(std::string name, std::string recording);  // throws a DataError when it is none
    Sound(std::string name, float length) : name(std::move(name)), length(length) {}  // a silence

    const std::string name;
    const float length;  // in seconds
    bool isSilent() const { return recording_.empty(); }

    // What the speakers play. It is unpacked beside the game, and none until then. What is short stays unpacked; music
    // takes much room, and gives it back once nobody plays it.
    struct Unpacked;
    std::shared_ptr<const Unpacked> unpacked() const;

private:
    std::string recording_;
    mutable std::weak_ptr<const Unpacked> unpacked_;
    mutable std::shared_ptr<const Unpacked> kept_;
    mutable std::future<std::shared_ptr<const Unpacked>> unpacking_;  // last: it reads the others
};

struct Sound::Unpacked {
    explicit Unpacked(const std::string& recording);
    ~Unpacked();
    Unpacked(const Unpacked&) = delete;
    unsigned buffer = 0;  // as the speakers call it
};

template <> struct AssetKind<Sound> {
    static constexpr std::string_view folders[] = {"sounds"};
    static std::shared_ptr<void> read(const std::string& bytes, const std::string& file);
};

}  // namespace pelagor
