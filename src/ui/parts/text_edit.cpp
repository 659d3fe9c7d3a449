/*
 * Passes the input field's text on, and reads it as a number.
 */
#include "ui/parts/text_edit.h"

#include "base/numbers.h"

namespace pelagor {

void UI_TextEdit::SetInputTextValue(const std::string& value) { inputText_->text = value; }
std::string UI_TextEdit::GetInputTextValue() const { return inputText_->text; }
int UI_TextEdit::GetInputTextValueWithInt() const {
    if (!inputText_) return -1;
    // A typed 0 and unreadable text give the same result.
    return parseNumber<int>(GetInputTextValue()).value_or(0);
}

}  // namespace pelagor
