// Payloads as they travel (MS-NRBF), written from and read into records by their field tables.
//
// In records, empty texts and lists travel as null. Reading trusts no byte: a payload is first checked as a whole, and
// an item becomes a record only when the caller asks for that very type.
#pragma once
#include "net/value.h"

namespace pelagor {

// Both throw std::invalid_argument for a record that never travels, such as AppConfigVo.
Bytes Encode(const Value& value);
Bytes Encode(const Values& values);

class Payload {
public:
    // None when the bytes do not decode.
    static std::shared_ptr<const Payload> Decode(Bytes bytes);
    virtual ~Payload() = default;

    // The payload as one value, or the number and values of its items. None for another type or a missing item.
    template <class T> std::optional<T> As() const { return take<T>(-1); }
    virtual std::size_t size() const = 0;
    template <class T> std::optional<T> Get(std::size_t index) const { return take<T>(std::ptrdiff_t(index)); }

protected:
    virtual bool Fill(std::ptrdiff_t index, const Type& type, void* target) const = 0;

private:
    template <class T> std::optional<T> take(std::ptrdiff_t index) const {
        std::optional<T> value(std::in_place);
        if (!Fill(index, typeOf<T>, &*value)) value.reset();
        return value;
    }
};

}  // namespace pelagor
