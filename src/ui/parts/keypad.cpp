/*
 * The number is kept as text: a key edits it, check() cuts it and brings it into range, and the
 * callback gets what Number() makes of it. The longer Show sets the limits before the first
 * number, because SetNumber already checks against them.
 */
#include "ui/parts/keypad.h"

#include "base/numbers.h"
#include "ui/parts/blocker.h"

namespace pelagor {

// The order must match Enum_Key, because Initial turns a name's place into the key: btn_All at 10
// is All.
constexpr std::string_view keys[] = {"btn_0", "btn_1", "btn_2", "btn_3", "btn_4",   "btn_5",
                                     "btn_6", "btn_7", "btn_8", "btn_9", "btn_All", "btn_Clear"};
constexpr int order = 10;  // above the canvas

void UIToolbar_Computer::Initial() {
    MakeBlocker(*RootUI(), order)->OnPress += bind(this, &UIToolbar_Computer::Hide);
    for (int key = 0; auto name : keys) onClick(name, &UIToolbar_Computer::KeyEvent, Enum_Key(key++));
    onClick("btn_Close", &UIToolbar_Computer::Hide);
}

void UIToolbar_Computer::Show(std::optional<int> nowNumber, Report showAction, int maxNumber, int minNumber,
                              std::uint16_t digits, std::optional<int> defaultNumber) {
    onValue_ = std::move(showAction);
    maxNumber_ = maxNumber;
    minNumber_ = minNumber;
    digits_ = digits;
    defaultNumber_ = defaultNumber;

    SetNumber(nowNumber);
    firstInput_ = true;
    Show();
}

void UIToolbar_Computer::Hide() {
    bool wasVisible = IsVisible();
    IUserInterface_Window::Hide();
    if (wasVisible) onValue_(Number());  // hidden keys may still know the callback of something long done
}

std::optional<int> UIToolbar_Computer::Number() const {
    auto number = parseNumber<int>(number_);
    return number ? number : defaultNumber_;
}

void UIToolbar_Computer::SetNumber(std::optional<int> number) {
    number_ = number ? numberText(*number) : "";
    check();
}

// With three digits and a maximum of 50, "1234" is cut to "123" and then becomes "50". Text that
// is no number, such as an empty one, is left alone, so Number() can fall back on the default.
void UIToolbar_Computer::check() {
    if (number_.size() > digits_) number_.resize(digits_);
    auto number = parseNumber<std::int64_t>(number_);  // ten digits may be more than the number can be
    if (!number) return;

    if (*number > maxNumber_) number = maxNumber_;
    else if (*number < minNumber_) number = minNumber_;
    number_ = numberText(*number);
}

void UIToolbar_Computer::KeyEvent(Enum_Key key) {
    // The first key replaces the number that was given to Show: after 25, a 7 makes 7, and
    // Backspace leaves nothing.
    if (std::exchange(firstInput_, false)) number_.clear();
    if (key == All) number_ = numberText(maxNumber_);
    else if (key != Backspace) number_ += char('0' + key);
    else if (!number_.empty()) number_.pop_back();

    check();
    onValue_(Number());
}

}  // namespace pelagor
