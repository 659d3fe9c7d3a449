// The envelope around every payload, and the keyed scramble that hides it.
#pragma once
#include "net/wire.h"

#include <cstring>
#include <initializer_list>
#include <type_traits>

namespace pelagor {

// XORs every other byte with the key's UTF-16 units in turn. The same step unscrambles. It hides nothing from anybody
// who looks: what must stay secret does not travel.
void Scramble(Bytes& data, std::string_view key);

// Numbers as old files hold them, one by one.
template <class T> requires std::is_arithmetic_v<T> Bytes EncryptNum(T value, std::string_view key) {
    Bytes data(sizeof value);
    std::memcpy(data.data(), &value, sizeof value);
    Scramble(data, key);
    return data;
}
template <class T> requires std::is_arithmetic_v<T> T DecryptNum(Bytes data, std::string_view key) {
    T value{};
    if (data.size() < sizeof value) return value;
    Scramble(data, key);
    std::memcpy(&value, data.data(), sizeof value);
    return value;
}

Bytes Combine(std::initializer_list<Bytes> arrays);
std::string ArrayToStr(const std::vector<std::string>& array, std::string_view separator);  // one behind the last, too

// A request from before there were envelopes: the client's id, and texts scrambled with that id. None without an id.
struct NamedTexts {
    std::string ClientID;
    std::vector<std::string> Texts;
};
std::optional<NamedTexts> RetrieveNamedTexts(Bytes data, std::string_view key);

// A fresh inner key, 12 to 20 characters.
std::string RandomKey();

Bytes SealRequest(const Values& args, const std::optional<std::string>& clientId, std::string_view key,
                  const std::string& inner = RandomKey());
Bytes SealReply(const Values& items, std::string_view key, const std::string& inner = RandomKey());

// The items of a reply or event; none when it does not decode.
std::shared_ptr<const Payload> OpenReply(Bytes payload, std::string_view key);

// What a server gets: the arguments, none when they do not decode, and the client's id, empty when it isn't given.
struct OpenedRequest {
    std::shared_ptr<const Payload> Args;
    std::string ClientID;
};
OpenedRequest OpenRequest(Bytes payload, std::string_view key);

}  // namespace pelagor
