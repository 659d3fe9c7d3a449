#include "engine/screens/text_layout.h"

#include "base/text.h"
#include "engine/pictures/theme.h"

#include <cfloat>
#include <charconv>

namespace pelagor {

namespace {

// Reads the tags and gives every character its size, colour and width.
class Reader {
public:
    Reader(TextLayout& layout, const TextStyle& style) : layout_(layout), style_(style) {}

    void read(std::string_view text) {
        while (!text.empty()) {
            if (text.front() == '<' && readTag(text)) continue;
            char32_t c = nextCharacter(text);
            if (c == '\r') continue;
            add({.character = c, .letter = fonts().letter(c, style_.bold)});
        }
    }

    std::vector<std::pair<int, float>> stops;  // <pos>: from this character on, at this part of the width

private:
    void add(TextCharacter c) {
        c.size = style_.size * size_;
        if (c.character >= ' ') c.advance = (space_ ? space_ : c.letter.advance) * c.size;
        if (!colors_.empty()) c.tint = colors_.back();
        else if (inLink_) c.tint = theme().tint("link");
        layout_.characters.push_back(c);
        if (inLink_) ++layout_.links.back().count;
    }

    static float number(std::string_view text, float most) {  // names and letters of players may hold tags too
        float value = 0;
        std::from_chars(text.data(), text.data() + text.size(), value);
        return value > 0 ? std::min(value, most) : 0;
    }
    int count() const { return int(layout_.characters.size()); }

    bool readTag(std::string_view& text) {
        auto end = text.find('>');
        if (end == text.npos) return false;
        auto tag = text.substr(1, end - 1);
        bool closes = tag.starts_with('/');
        if (closes) tag.remove_prefix(1);
        auto name = tag.substr(0, tag.find_first_of("= "));
        auto equals = tag.find('=');  // the first one: the address that a link leads to may have more
        auto value = equals == tag.npos ? std::string_view() : tag.substr(equals + 1);
        if (value.size() > 1 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
        if (!apply(name, value, closes)) return false;
        text.remove_prefix(end + 1);
        return true;
    }

    bool apply(std::string_view name, std::string_view value, bool closes) {
        if (name == "color") {
            Color color;
            if (!closes) colors_.push_back(Color::parse(color, value) ? std::optional(color) : std::nullopt);
            else if (!colors_.empty()) colors_.pop_back();
        } else if (name == "size") {
            size_ = closes || number(value, 400) == 0 ? 1 : number(value, 400) / 100;
        } else if (name == "mspace") {
            constexpr float em = 1.4f;  // our letters are wide for their size
            space_ = closes ? 0 : number(value, 4) * em;
        } else if (name == "pos") {
            if (!closes) stops.push_back({count(), number(value, 100) / 100});
        } else if (name == "link") {
            inLink_ = !closes;
            if (!closes) layout_.links.push_back({std::string(value), count(), 0});
        } else if (name == "sprite") {
            layout_.sprites.emplace_back(value);
            add({.character = 0xFFFC, .letter = {.advance = 1.1f}, .sprite = int(layout_.sprites.size()) - 1});
        } else {
            return false;
        }
        return true;
    }

    TextLayout& layout_;
    const TextStyle& style_;
    std::vector<std::optional<Color>> colors_;
    float size_ = 1, space_ = 0;
    bool inLink_ = false;
};

// Chinese characters may part anywhere, but none of these begins a line.
bool isWide(char32_t c) { return c >= 0x2E80; }
bool joinsThePrevious(char32_t c) { return std::u32string_view(U"，。、！？：；）」』】》…").find(c) != std::u32string_view::npos; }
bool mayBreakBetween(char32_t a, char32_t b) {
    if (a == ' ' || a == '-') return true;
    return (isWide(a) || isWide(b)) && !joinsThePrevious(b);
}

}  // namespace

TextLayout layOut(std::string_view text, const TextStyle& style) {
    TextLayout layout;
    Reader reader(layout, style);
    reader.read(text);
    auto& all = layout.characters;
    int count = int(all.size()), first = 0;
    auto stop = reader.stops.begin();
    layout.widest = stop == reader.stops.end() ? FLT_MAX : style.width;

    auto endLine = [&](int end) {  // what it doesn't hold starts the next line
        TextLine line;
        line.height = first < end ? 0 : style.size;
        for (int i = first; i < end; ++i) {
            all[size_t(i)].line = int(layout.lines.size());
            line.height = std::max(line.height, all[size_t(i)].size);
            if (all[size_t(i)].visible()) line.width = all[size_t(i)].x + all[size_t(i)].advance;
        }
        line.top = layout.size.y;
        line.baseline = line.top + line.height * Fonts::baseline;
        line.height *= Fonts::lineHeight;
        layout.size = {std::max(layout.size.x, line.width), line.top + line.height};
        layout.lines.push_back(line);
        first = end;
    };

    float x = 0;
    for (int i = 0, breakAt = 0; i < count; ++i) {
        auto& c = all[size_t(i)];
        if (c.character == '\n') {
            endLine(i + 1);
            x = 0;
            breakAt = i + 1;
            continue;
        }
        if (i > first && mayBreakBetween(all[size_t(i - 1)].character, c.character)) breakAt = i;
        for (; stop != reader.stops.end() && stop->first <= i; ++stop) x = std::max(x, stop->second * style.width);
        if (style.wraps && i > first && c.visible() && x + c.advance > style.width + 0.5f) {
            layout.widest = style.width;
            int next = breakAt > first ? breakAt : i;  // a word longer than the line parts where it must
            endLine(next);
            i = next - 1;
            x = 0;
            breakAt = next;
            while (stop != reader.stops.begin() && std::prev(stop)->first >= next) --stop;
            continue;
        }
        c.x = x + (c.advance - c.letter.advance * c.size) / 2;  // in the middle of a space that was given to it
        x += c.advance;
    }
    if (first < count || count == 0) endLine(count);
    return layout;
}

}  // namespace pelagor
