/*
 * Fills captions from game messages, passes values to and from an input field, and settles the
 * names of the sign-in's files.
 */
#include "ui/small_parts.h"

#include "base/files.h"
#include "base/numbers.h"
#include "core/game_message.h"

namespace pelagor {

const Fields MonoUI_txtTitle::fields{FIELDS(MonoUI_txtTitle, MarkedHashLong)};
// Read once at creation, so a message that changes later doesn't reach the caption.
void MonoUI_txtTitle::created() { object()->get<Text>()->text = PGGameMessage::GetMessage(MarkedHashLong); }

void UI_TextEdit::SetInputTextValue(const std::string& value) { inputText_->text = value; }
std::string UI_TextEdit::GetInputTextValue() const { return inputText_->text; }
// GetInputTextValue needs a field, so this asks for it first.
int UI_TextEdit::GetInputTextValueWithInt() const { return inputText_ ? parseNumber<int>(GetInputTextValue()).value_or(0) : -1; }

static std::string fileName(Message message, const char* otherwise) {
    auto name = PGGameMessage::GetMessage(message);
    return isPlainName(name) ? name : otherwise;
}
// Read once, when the messages are there: a newer pack must not send a running game looking elsewhere.
const std::string& StaticString_SignIn::SaveFolder() {
    // The fallback sticks as well, if the first message isn't a plain name.
    static auto name = fileName(Message{3}, "SignIn");
    return name;
}
const std::string& StaticString_SignIn::ClientIDFile() {
    static auto name = fileName(Message{4}, "ClientID.dat");
    return name;
}
const std::string& StaticString_SignIn::UserIDFile() {
    static auto name = fileName(Message{5}, "UserID.json");
    return name;
}

}  // namespace pelagor
