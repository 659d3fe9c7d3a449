// A sound or a piece of music: a recording. The game's own are played from notes when it is built, see tools/sounds.
//
//     auto click = stage().assets.load<Sound>("click");
#pragma once
#include "engine/objects/assets.h"

#include <memory>
#include <string>

namespace pelagor {

class Sound {
public:
    Sound(std::string name, std::string recording);  // throws a DataError when it is none
    Sound(std::string name, float length) : name(std::move(name)), length(length) {}  // a silence

    const std::string name;
    const float length;  // in seconds
    const std::string recording;  // the bytes of its file
    bool isSilent() const { return recording.empty(); }
};

template <> struct AssetKind<Sound> {
    static constexpr std::string_view folders[] = {"sounds"};
    static std::shared_ptr<void> read(const std::string& bytes, const std::string& file);
};

}  // namespace pelagor
