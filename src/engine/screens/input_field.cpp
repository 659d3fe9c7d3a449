#include "base/text.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"
#include "engine/screens/controls.h"
#include "engine/screens/layout.h"
#include "engine/screens/text_layout.h"

#include <cmath>
#include <ranges>

namespace pelagor {

void InputField::edit(bool on) {
    if (editing_ == on) return;

    editing_ = on;
    stage().input.typing = on;
    stage().input.composed.clear();
    since_ = stage().realTime();
    if (!on) OnEnd(text);
}

void InputField::disabled() {
    Control::disabled();
    edit(false);
}

void InputField::type(std::string_view typed) {
    std::string now = text;
    bool ends = false;
    while (!typed.empty() && !ends) {
        char32_t c = nextCharacter(typed);
        bool isSeen = c >= ' ';  // a pasted name may end with a tab
        bool hasRoom = !limit || characterCount(now) < size_t(limit);
        if (c == '\n') ends = true;
        else if (c == '\b') eraseLastCharacter(now);
        else if (isSeen && hasRoom) appendUtf8(now, c);
    }

    if (now != *text) {
        text = now;
        OnChange(text);
    }
    if (ends) edit(false);
}

std::string InputField::seen(const std::string& part) const {
    if (!secret) return part;
    std::string stars(characterCount(part), '*');
    return replaceAll(stars, "*", "•");
}

// What the keyboard is still composing, and a line that blinks.
std::string InputField::atCursor() const {
    std::string shown;
    auto& composed = stage().input.composed;
    if (!composed.empty()) shown = "<color=gold>" + seen(composed) + "</color>";

    bool blinks = std::fmod(stage().realTime() - since_, 1) < 0.5;
    if (blinks) shown += '|';
    return shown;
}

// Of a text that is too long, the first letters go.
static void keepEndInSight(Text& label, std::string_view text, const std::string& end) {
    float room = label.inside(ownRect(*label.object())).size.x;
    while (room > 0 && !text.empty()) {
        auto& layout = label.laidOut(unbounded);
        float beyond = layout.size.x - room;
        if (beyond <= 0) return;

        nextCharacter(text);  // at least one: what is typed may hold a tag that sets it far to the right
        for (auto& letter : layout.characters | std::views::drop(1))
            if (letter.x < beyond && !text.empty()) nextCharacter(text);
        label.text = std::string(text) + end;
    }
}

// Hands what is typed, or the hint, to the Text on the same object.
void InputField::show() {
    Text* label = object()->get<Text>();
    if (!label) return;

    bool isEmpty = !editing_ && text->empty();
    std::string shown = isEmpty ? *hint : seen(text);
    std::string end = editing_ ? atCursor() : "";
    if (shown + end == shown_) return;

    shown_ = shown + end;
    label->color = Color::named(isEmpty ? "faint" : "text");
    label->wraps = false;
    label->text = shown_;
    keepEndInSight(*label, shown, end);
}

void InputField::lateUpdate() {
    auto& input = stage().input;
    if (editing_ && input.down && !pressed()) edit(false);
    if (editing_) type(input.typed);

    auto element = editing_ ? elementOf(*object()) : std::nullopt;
    if (element) input.field = element->bounds();
    show();
}

}  // namespace pelagor
