#include "base/text.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"
#include "engine/screens/controls.h"
#include "engine/screens/text_layout.h"

#include <cmath>
#include <ranges>

namespace pelagor {

void InputField::edit(bool on) {
    if (editing_ == on) return;
    editing_ = stage().input.typing = on;
    stage().input.composed.clear();
    since_ = stage().realTime();
    if (!on) OnEnd(text);
}

void InputField::disabled() {
    Control::disabled();
    edit(false);
}

static void eraseLast(std::string& text) {
    while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
    if (!text.empty()) text.pop_back();
}

void InputField::type(std::string_view typed) {
    std::string now = text;
    bool ends = false;
    while (!typed.empty() && !ends) {
        char32_t c = nextCharacter(typed);
        if (c == '\n') ends = true;
        else if (c == '\b') eraseLast(now);
        else if (c >= ' ' && (!limit || characterCount(now) < size_t(limit))) appendUtf8(now, c);  // a pasted name may end with a tab
    }
    if (now != *text) OnChange(text = now);
    if (ends) edit(false);
}

// The text beside it follows the field; of one that is too long it shows the end.
void InputField::show() {
    Text* label = object()->get<Text>();
    if (!label) return;
    auto seen = [this](const std::string& part) { return secret ? replaceAll(std::string(characterCount(part), '*'), "*", "•") : part; };
    bool isEmpty = !editing_ && text->empty();
    std::string shown = isEmpty ? *hint : seen(text), end;
    auto& composed = stage().input.composed;
    if (editing_ && !composed.empty()) end = "<color=gold>" + seen(composed) + "</color>";
    if (editing_ && std::fmod(stage().realTime() - since_, 1) < 0.5) end += '|';
    if (shown + end == shown_) return;
    shown_ = shown + end;
    label->color = Color::named(isEmpty ? "faint" : "text");
    label->wraps = false;
    label->text = shown_;
    float room = label->inside(ownRect(*object())).size.x;
    std::string_view rest = shown;
    while (room > 0 && !rest.empty()) {
        auto& layout = label->laidOut(1e6f);
        float beyond = layout.size.x - room;
        if (beyond <= 0) return;
        nextCharacter(rest);  // at least one: what is typed may hold a tag that sets it far to the right
        for (auto& letter : layout.characters | std::views::drop(1))
            if (letter.x < beyond && !rest.empty()) nextCharacter(rest);
        label->text = std::string(rest) + end;
    }
}

void InputField::lateUpdate() {
    auto& input = stage().input;
    if (editing_ && input.down && !pressed()) edit(false);
    if (editing_) type(input.typed);
    if (auto element = editing_ ? elementOf(*object()) : std::nullopt) input.field = element->bounds();
    show();
}

}  // namespace pelagor
