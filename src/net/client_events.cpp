#include "net/client_events.h"

#include "net/payload_codec.h"

#include <stdexcept>

namespace pelagor {

namespace {

std::shared_ptr<const Payload> itemsOf(const PeerMessage& event, const std::string& key) {
    auto payload = event.get<Bytes>(1);
    return payload ? OpenReply(*payload, key) : nullptr;
}

// This event has no envelope: each parameter is a value of its own.
template <class T> T single(const PeerMessage& event, std::uint8_t parameter, const std::string& key) {
    auto bytes = event.get<Bytes>(parameter);
    if (!bytes) return {};
    Bytes plain = *bytes;
    Scramble(plain, key);
    auto value = Payload::Decode(std::move(plain));
    return value ? value->As<T>().value_or(T()) : T();
}

}  // namespace

void ManagerClientEvent::Dispatch(const PeerMessage& event, const std::string& key) const {
    switch (event.code) {
        case EventCode::NEW_PLAYER_ENTER_ROOM:
            if (auto items = itemsOf(event, key))
                if (auto player = items->Get<PlayerInfo>(0)) OnNewRoomPlayerEntryEvent(*player);
            break;
        case EventCode::PLAYER_LEAVE_ROOM:
            if (auto items = itemsOf(event, key); items && items->size()) OnRoomPlayerLeaveEvent(items->Get<int>(0).value_or(0));
            break;
        case EventCode::RETRIEVE_UPDATED_FILE_CONTENT: {
            auto error = single<std::string>(event, 3, key);
            if (error.empty()) OnRetrieveUpdatedFileEvent(single<std::string>(event, 1, key), single<Bytes>(event, 2, key), "");
            else OnRetrieveUpdatedFileEvent("", {}, error);
            break;
        }
        default: throw std::runtime_error("event " + std::to_string(event.code) + " is unknown");
    }
}

}  // namespace pelagor
