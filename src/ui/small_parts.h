// Small things that many screens share.
#pragma once
#include "base/delegate.h"
#include "core/codes.h"
#include "engine/objects/object.h"
#include "engine/screens/controls.h"

#include <cstdint>
#include <string>

namespace pelagor {

// An amount and its limit that tell when they are set.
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

// A fixed caption: the text beside it shows a game message.
class MonoUI_txtTitle : public Component {
public:
    std::int64_t MarkedHashLong = 0;  // its code
    static const Fields fields;

private:
    void created() override;
};

// A field somewhere below it, written and read as a text or a number.
class UI_TextEdit : public Component {
public:
    void SetInputTextValue(const std::string& value);
    void SetInputTextValueWithInt(int value) { SetInputTextValue(std::to_string(value)); }
    std::string GetInputTextValue() const;
    int GetInputTextValueWithInt() const;  // 0 when it isn't a number, -1 without a field

private:
    Ref<InputField> inputText_ = getBelow<InputField>(object());
};

// Where the sign-in keeps its files, under the player's data path. The names come with the messages, which may be
// downloaded: whatever isn't a plain file name gives way to the game's own.
struct StaticString_SignIn {
    static const std::string& SaveFolder();
    static const std::string& ClientIDFile();
    static const std::string& UserIDFile();
};

}  // namespace pelagor
