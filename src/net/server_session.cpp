/*
 * Chooses the key that opens each reply and keeps what later replies depend on. Read decodes with
 * the key that Encrypt_key1 picks by the reply's code; Learn takes the player's id or the session
 * key from decoded items. Until takeKey has stored a key, ConfigKey serves for every operation.
 */
#include "net/server_session.h"

#include "base/log.h"
#include "base/text.h"
#include "platform/rsa.h"

namespace pelagor {

std::string Encrypt_ClientID(std::string_view clientID, std::string_view deviceID) {
    auto units = toUtf16(clientID);
    auto key = toUtf16(deviceID);
    if (key.empty()) return fromUtf16(units);

    // Only the low byte changes, so a surrogate stays the same half of its pair and the text
    // survives conversion. 'A' (0x41) with '1' (0x31) gives 'p' (0x70), and 'p' with '1' gives 'A'
    // again.
    for (std::size_t i = 0; i < units.size(); ++i) units[i] ^= key[i % key.size()] & 0xFF;
    return fromUtf16(units);
}

const std::string& ServerSession::Encrypt_key1(OperationCode operation) const {
    return operation == OperationCode::Init_Check || key_.empty() ? ConfigKey : key_;
}

std::shared_ptr<const Payload> ServerSession::Read(const PeerMessage& reply) const {
    auto payload = reply.get<Bytes>(MessagePart::Content);
    return payload ? OpenReply(*payload, Encrypt_key1(OperationCode(reply.code))) : nullptr;
}

void ServerSession::Learn(OperationCode operation, const Payload& items) {
    using enum OperationCode;
    constexpr std::size_t clientId = 1, sessionKey = 5;  // as in LetIn and CheckedVersion

    switch (operation) {
        case Login:
        case register_account:
        case register_guest:
        case login_with_client_id:
        case login_with_guid:
        case login_social_account:
            if (auto id = items.Get<std::string>(clientId); id && !id->empty()) Client_id = *id;
            break;
        case Init_Check:
            if (auto key = items.Get<std::string>(sessionKey)) takeKey(*key);
            break;
        default: break;
    }
}

void ServerSession::takeKey(const std::string& encrypted) {
    try {
        // When this throws, key_ keeps its former value, and replies are read as before.
        key_ = RSAEncrypt::Decrypt(privateKey_, encrypted);
    } catch (const DataError& problem) {
        logError(std::string("session key: ") + problem.what());
    }
}

}  // namespace pelagor
