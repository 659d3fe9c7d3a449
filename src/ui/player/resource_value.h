// Spare: an amount and its limit that tell when they are set.
#pragma once
#include "base/delegate.h"
#include "core/codes.h"

namespace pelagor {

// Holds an amount with its limit and reports both through a callback. The setters all end in
// SetResource, which stores the two numbers before it calls, so a callback that reads the getters
// sees the new state. It calls even if nothing changed, and doesn't clamp: 150 of 100 is passed on
// as it is. The constructor stores its values without a call.
class UIData_ResourceValue {
public:
    using OnSetValue = Delegate<void(ENUM_UIResourcesType type, int value, int maxValue)>;
    UIData_ResourceValue(ENUM_UIResourcesType type, int value, int maxValue, OnSetValue onSetValue)
        : type_(type), value_(value), maxValue_(maxValue), onSetValue_(std::move(onSetValue)) {}

    int Value() const { return value_; }
    int MaxValue() const { return maxValue_; }
    void SetValue(int value) { SetResource(value, maxValue_); }
    void SetMaxValue(int maxValue) { SetResource(value_, maxValue); }
    void SetResource(int value, int maxValue) {
        value_ = value;
        maxValue_ = maxValue;
        onSetValue_(type_, value, maxValue);
    }

private:
    ENUM_UIResourcesType type_;
    int value_, maxValue_;
    OnSetValue onSetValue_;
};

}  // namespace pelagor
