/*
 * Gives a dialog button its answer number, words and picture from a table in which the row number
 * is the answer. GetData serves the kinds up to Cancel; the two rows after that are reached
 * through Preset alone, and a number outside the table gives null.
 */
#include "ui/dialogs/dialog_button.h"

#include "core/game_message.h"
#include "core/messages.h"

#include <iterator>

namespace pelagor {

constexpr auto sell = "12_btn_SellCommon", cancel = "12_btn_CancelCommon";
struct PresetRow {
    const char* text;
    Message message;
    const char* sprite;
};
constexpr PresetRow presets[] = {  // by their answers
    {"OK", {}, sell},
    {"Yes", {}, sell},
    {"", Message::ConfirmButton, sell},
    {"關閉", {}, cancel},
    {"", Message::CancelButton, cancel},
    {"", Message::TryAgainButton, sell},
    {"", Message::CloseGameButton, cancel},
};

DataUI_DialogWindow_Button::Ref DataUI_DialogWindow_Button::Preset(int data, Message words) {
    if (data < 0 || data >= int(std::size(presets))) return nullptr;

    auto& row = presets[data];
    // The caller's words come first, then the row's message, then its fixed text. Message() means
    // none: Preset(3) says 關閉, while Preset(3, words) says those words.
    auto message = words != Message() ? words : row.message;
    auto text = message != Message() ? PGGameMessage::GetMessage(message) : row.text;
    DataUI_DialogWindow_Button button{data, text, row.sprite};
    return std::make_shared<DataUI_DialogWindow_Button>(std::move(button));
}

DataUI_DialogWindow_Button::Ref DataUI_DialogWindow_Button::GetData(ENUM_DialogButtonType kind, Message words) {
    return kind <= ENUM_DialogButtonType::Cancel ? Preset(int(kind), words) : nullptr;
}

}  // namespace pelagor
