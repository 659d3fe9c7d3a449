// Spare: writes and reads the input field somewhere below its object, as a text or a number.
#pragma once
#include "engine/objects/object.h"
#include "engine/screens/controls.h"

#include <string>

namespace pelagor {

class UI_TextEdit : public Component {
public:
    void SetInputTextValue(const std::string& value);
    void SetInputTextValueWithInt(int value) { SetInputTextValue(std::to_string(value)); }
    std::string GetInputTextValue() const;
    int GetInputTextValueWithInt() const;  // 0 when it isn't a number, -1 without a field

private:
    Ref<InputField> inputText_ = getBelow<InputField>(object());
};

}  // namespace pelagor
