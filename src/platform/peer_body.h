// Realtime messages as bytes. Both ends share this form; whatever else arrives is no message.
#pragma once
#include "platform/realtime_peer.h"

#include <optional>

namespace pelagor {

struct PeerBody {
    enum class Kind : std::uint8_t { Hello, Operation, Reply, Event };
    Kind kind = Kind::Hello;
    PeerMessage message;  // a hello's text names the application

    static constexpr std::size_t limit = 8 << 20;  // of a body; the longest answers hold some hundred kilobytes

    Bytes bytes() const;
    static std::optional<PeerBody> read(const std::uint8_t* data, std::size_t size);
};

}  // namespace pelagor
