// One argument of a request or one item of a reply: a number, a text, a record, a list, or nothing.
#pragma once
#include "base/fields.h"

#include <memory>

namespace pelagor {

class Value {
public:
    Value(std::nullptr_t = nullptr) {}
    Value(const char* text) : Value(std::string(text)) {}
    template <class T>
    Value(T value) : type_(&typeOf<T>), data_(std::make_shared<T>(std::move(value))) {}

    const Type* TypeOf() const { return type_; }
    const void* Data() const { return data_.get(); }

private:
    const Type* type_ = nullptr;
    std::shared_ptr<const void> data_;
};

using Values = std::vector<Value>;

}  // namespace pelagor
