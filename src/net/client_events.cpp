/*
 * Turns a raw event from a server into a call on the matching Event of ManagerClientEvent.
 * Dispatch() chooses by the event's code; news about rooms comes as one sealed list of items,
 * which itemsOf() opens, while a file comes in separate parts, which read() decodes one at a time.
 * Both use the key that the caller passes in.
 */
#include "net/client_events.h"

#include "net/payload_codec.h"

#include <stdexcept>

namespace pelagor {

namespace {

// Counted on from 1, so the content is 2 and the error 3. The order is part of the wire format.
enum FilePart : std::uint8_t { fileName = 1, fileContent, fileError };  // where they stand in their event

// Null when the content part is missing or OpenReply() gives nothing, so callers test it before
// they ask for an item.
std::shared_ptr<const Payload> itemsOf(const PeerMessage& event, const std::string& key) {
    auto payload = event.get<Bytes>(MessagePart::Content);
    return payload ? OpenReply(*payload, key) : nullptr;
}

// A file has no envelope: each part is a value of its own.
template <class T> T read(FilePart part, const PeerMessage& event, const std::string& key) {
    // A missing part, one that can't be decoded and one of another type all come back as an empty
    // T. For the error part this means that empty stands for "no error".
    auto bytes = event.get<Bytes>(part);
    if (!bytes) return {};

    // Scramble() works in place, so it gets a copy and the event stays as it came.
    Bytes plain = *bytes;
    Scramble(plain, key);
    auto value = Payload::Decode(std::move(plain));
    return value ? value->As<T>().value_or(T()) : T();
}

}  // namespace

void ManagerClientEvent::Dispatch(const PeerMessage& event, const std::string& key) const {
    switch (event.code) {
        case EventCode::NEW_PLAYER_ENTER_ROOM: {
            auto items = itemsOf(event, key);
            auto player = items ? items->Get<PlayerInfo>(0) : std::nullopt;
            // Without a readable player in the first item nobody is told.
            if (player) OnNewRoomPlayerEntryEvent(*player);
            break;
        }

        case EventCode::PLAYER_LEAVE_ROOM: {
            auto items = itemsOf(event, key);
            // An empty list raises nothing, but a first item that isn't an int still raises the
            // event, with 0 as the player.
            if (items && items->size()) OnRoomPlayerLeaveEvent(items->Get<int>(0).value_or(0));
            break;
        }

        case EventCode::RETRIEVE_UPDATED_FILE_CONTENT: {
            // The error is read first because it takes the place of the file: if there is one,
            // name and content aren't looked at and listeners get them empty. Otherwise listeners
            // get the file and an empty error.
            auto error = read<std::string>(fileError, event, key);
            if (!error.empty()) return OnRetrieveUpdatedFileEvent("", {}, error);

            auto name = read<std::string>(fileName, event, key);
            auto content = read<Bytes>(fileContent, event, key);
            return OnRetrieveUpdatedFileEvent(name, content, "");
        }

        // An unknown code throws rather than being passed over, so the caller has to be ready for
        // an exception.
        default: throw std::runtime_error("event " + std::to_string(event.code) + " is unknown");
    }
}

}  // namespace pelagor
