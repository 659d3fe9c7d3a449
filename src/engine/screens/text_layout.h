// Where each character of a rich text stands: tags read, lines broken, everything measured.
//
// Tags: <color=#rrggbb[aa]>, <size=80%>, <pos=75%> (of the width), <mspace=0.4em> (each character as wide),
// <sprite=name> and <link=id>. A closing tag goes back to what was before; none has to be closed. Anything else in
// brackets is text.
#pragma once
#include "engine/objects/geometry.h"
#include "engine/pictures/font.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

struct TextStyle {
    float size = 32, width = 0;  // in units of the reference screen; lines break at the width
    bool bold = false, wraps = true;
};

struct TextCharacter {
    char32_t character = 0;
    Letter letter;
    float x = 0, size = 0, advance = 0;  // from the start of its line
    int line = 0, sprite = -1;
    std::optional<Color> tint;           // none: the text's own
    bool visible() const { return character > ' ' && character != U'\u3000'; }
};

struct TextLine { float width = 0, top = 0, height = 0, baseline = 0; };  // downwards from the text's top
struct TextLink { std::string id; int first = 0, count = 0; };

struct TextLayout {
    std::vector<TextCharacter> characters;  // tags aside, every character of the text, line ends too
    std::vector<TextLine> lines;
    std::vector<TextLink> links;
    std::vector<std::string> sprites;
    Vec2 size;
    float widest = 0;                       // up to this width nothing would change

    bool fits(float width) const { return width + 0.5f >= size.x && width <= widest; }
};

TextLayout layOut(std::string_view text, const TextStyle& style);

}  // namespace pelagor
