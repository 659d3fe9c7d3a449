// Keys to type a number with. Each key reports what the number is now, and so does closing the keys.
#pragma once
#include "ui/user_interface.h"

#include <cstdint>
#include <limits>
#include <optional>
#include <string>

namespace pelagor {

class UIToolbar_Computer : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_Computer";
    enum Enum_Key {
        Number0, Number1, Number2, Number3, Number4, Number5, Number6, Number7, Number8, Number9, All, Backspace
    };
    using Report = Delegate<void(std::optional<int>)>;

    void Initial() override;
    void Hide() override;
    using IUserInterface_Window::Show;
    void Show(std::optional<int> nowNumber, Report showAction, int maxNumber, int minNumber, std::uint16_t digits,
              std::optional<int> defaultNumber);

    std::optional<int> Number() const;  // the default while nothing is typed
    void SetNumber(std::optional<int> number);
    void KeyEvent(Enum_Key key);

private:
    void check();

    Report onValue_;
    std::string number_;
    std::optional<int> defaultNumber_;
    int maxNumber_ = std::numeric_limits<int>::max(), minNumber_ = 0;
    std::size_t digits_ = 9;
    bool firstInput_ = false;  // the next key begins a new number
};

}  // namespace pelagor
