// Links in a text: they light up while they are pressed, and say where they lead at once.
//
//     txt_Mail->object()->add<UpdateGetLink>()->OnClick += bind(this, &UIMenu_Mail::OpenLink);
#pragma once
#include "engine/screens/controls.h"

#include <string>
#include <vector>

namespace pelagor {

class TextLinks : public Component {
public:
    Event<std::string> OnClick;  // with the link's id
    Color hoverColor{60 / 255.f, 120 / 255.f, 1, 1};
    static const Fields fields;

protected:
    void Press(Vec2 pixel);
    void Release();

private:
    void disabled() override { Release(); }
    Ref<Text> richText_ = object()->get<Text>();
    std::string pressedText_;            // colours are only given back while the text is still this one
    int pressedFirst_ = 0;
    std::vector<Color> originalColors_;  // of the pressed link's characters
};

// Spare: hears of presses itself.
class Get_HyperLink : public TextLinks, public IPointerDown, public IPointerUp {
    void OnPointerDown(PointerData& data) override { Press(data.position); }
    void OnPointerUp(PointerData&) override { Release(); }
};

// Watches the finger, and leaves presses to the list that the text stands in.
class UpdateGetLink : public TextLinks {
    void update() override;
};

}  // namespace pelagor
