// What the entry server gave this client: the keys and the id that both connections use.
#pragma once
#include "net/codes.h"
#include "net/payload_codec.h"
#include "platform/realtime_peer.h"

#include <memory>
#include <string>
#include <string_view>

namespace pelagor {

// The client id as it is stored: tied to the device, though no secret. The same step gives it back.
std::string Encrypt_ClientID(std::string_view clientID, std::string_view deviceID);

class ServerSession {
public:
    explicit ServerSession(std::string privateKey) : privateKey_(std::move(privateKey)) {}

    std::string ConfigKey;  // protects the first exchange, and the others until there is a key of this session
    std::string Client_id;  // the player's, since the last sign-in

    const std::string& Encrypt_key1(OperationCode operation) const;

    std::shared_ptr<const Payload> Read(const PeerMessage& reply) const;  // its items; none when it does not decode
    void Learn(OperationCode operation, const Payload& items);  // a sign-in brings the id, the init check the key

private:
    void takeKey(const std::string& encrypted);

    std::string privateKey_;  // the counterpart of the key that the entry servers encrypt with
    std::string key_;
};

}  // namespace pelagor
