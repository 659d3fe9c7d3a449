/*
 * Converts realtime messages to bytes and back. Writer appends fields and Reader takes them off in
 * the same order, so a change to PeerBody::bytes needs its counterpart in PeerBody::read. Reader
 * remembers its first failure and from then on yields zeros and empty values, which lets read go
 * through the fields and judge the result once at the end.
 */
#include "platform/peer_body.h"

namespace pelagor {

namespace {

// A body holds its kind, code, return code, text and number of parameters, then each parameter's key, type and value.
// Numbers are little-endian.
class Writer {
public:
    Bytes bytes;
    void number(std::uint32_t value, int size) {
        // The lowest byte goes first: 0x0102 in two bytes becomes 02 01.
        for (int i = 0; i < size; ++i) bytes.push_back(std::uint8_t(value >> (8 * i)));
    }
    template <class Sequence> void sequence(const Sequence& value) {
        number(std::uint32_t(value.size()), 4);
        bytes.insert(bytes.end(), value.begin(), value.end());
    }
    void value(const Bytes& value) { sequence(value); }
    void value(std::int32_t value) { number(std::uint32_t(value), 4); }
    void value(const std::string& value) { sequence(value); }
};

class Reader {
public:
    Reader(const std::uint8_t* data, std::size_t size) : at_(data), left_(size) {}
    bool good() const { return good_; }
    bool ended() const { return good_ && !left_; }

    std::uint32_t number(int size) {
        const std::uint8_t* from = take(std::size_t(size));
        if (!from) return 0;

        std::uint32_t value = 0;
        for (int i = 0; i < size; ++i) value |= std::uint32_t(from[i]) << (8 * i);
        return value;
    }
    template <class Sequence> Sequence sequence() {
        std::size_t size = number(4);
        const std::uint8_t* from = take(size);
        return from ? Sequence(from, from + size) : Sequence();
    }
    PeerMessage::Value value(std::uint32_t type) {
        // These numbers are the variant's index as the writer sent it. Reordering the alternatives
        // of Value changes the format for both ends.
        enum { OfBytes, OfNumber, OfText };  // in the order of Value
        switch (type) {
            case OfBytes: return sequence<Bytes>();
            case OfNumber: return std::int32_t(number(4));
            case OfText: return sequence<std::string>();
        }
        good_ = false;
        return {};
    }

private:
    const std::uint8_t* take(std::size_t size) {
        // Comparing with what is left before moving keeps a false length from reading past the end
        // or reserving memory for it. A failure is final, even for a later read that would fit.
        if (size > left_) good_ = false;
        if (!good_) return nullptr;

        auto* taken = at_;
        at_ += size;
        left_ -= size;
        return taken;
    }

    const std::uint8_t* at_;
    std::size_t left_;
    bool good_ = true;
};

}  // namespace

Bytes PeerBody::bytes() const {
    Writer out;
    out.number(std::uint32_t(kind), 1);
    out.number(message.code, 1);
    // The cast keeps the bits of a negative code: -1 travels as FF FF, and the cast to 16 signed
    // bits in read makes it -1 again.
    out.number(std::uint16_t(message.returnCode), 2);
    out.value(message.debugText);

    out.number(std::uint32_t(message.parameters.size()), 1);
    for (auto& [key, value] : message.parameters) {
        out.number(key, 1);
        // The index tells the reader which type follows. Key 7 with the number 5 becomes 07 01 05
        // 00 00 00.
        out.number(std::uint32_t(value.index()), 1);
        std::visit([&](auto& held) { out.value(held); }, value);
    }
    return out.bytes;
}

std::optional<PeerBody> PeerBody::read(const std::uint8_t* data, std::size_t size) {
    Reader in(data, size);
    PeerBody body{Kind(in.number(1)), {}};
    body.message.code = std::uint8_t(in.number(1));
    body.message.returnCode = std::int16_t(in.number(2));
    body.message.debugText = in.sequence<std::string>();

    // Stops at the first failure instead of using up the count. If a key comes twice, the later
    // value replaces the earlier.
    for (auto count = in.number(1); in.good() && count > 0; --count) {
        auto key = std::uint8_t(in.number(1));
        body.message.parameters[key] = in.value(in.number(1));
    }

    // Bytes left over spoil a body just as missing ones do. The shortest valid one has 9 bytes: 1
    // + 1 + 2, a text length of 4, and a count of 1.
    if (!in.ended() || body.kind > Kind::Event) return {};
    return body;
}

}  // namespace pelagor
