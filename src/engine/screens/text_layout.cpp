#include "engine/screens/text_layout.h"

#include "base/text.h"
#include "engine/pictures/theme.h"

#include <cfloat>
#include <charconv>

namespace pelagor {

namespace {

struct Stop {  // <pos>: from this character on, at this part of the width
    int character;
    float part;
};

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

    std::vector<Stop> stops;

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

    // Takes a tag off the front. False when it isn't one: then it is text.
    bool readTag(std::string_view& text) {
        auto end = text.find('>');
        if (end == text.npos) return false;

        auto tag = text.substr(1, end - 1);
        bool closes = tag.starts_with('/');
        if (closes) tag.remove_prefix(1);
        auto name = tag.substr(0, tag.find_first_of("= "));
        if (!apply(name, valueIn(tag), closes)) return false;

        text.remove_prefix(end + 1);
        return true;
    }

    static std::string_view valueIn(std::string_view tag) {
        auto equals = tag.find('=');  // the first one: the address that a link leads to may have more
        if (equals == tag.npos) return {};

        auto value = tag.substr(equals + 1);
        bool isQuoted = value.size() > 1 && value.front() == '"' && value.back() == '"';
        return isQuoted ? value.substr(1, value.size() - 2) : value;
    }

    bool apply(std::string_view name, std::string_view value, bool closes) {
        constexpr float em = 1.4f;  // the game's letters are wide for their size
        if (name == "color") applyColor(value, closes);
        else if (name == "size") size_ = closes || number(value, 400) == 0 ? 1 : number(value, 400) / 100;
        else if (name == "mspace") space_ = closes ? 0 : number(value, 4) * em;
        else if (name == "pos") applyStop(value, closes);
        else if (name == "link") applyLink(value, closes);
        else if (name == "sprite") addSprite(value);
        else return false;
        return true;
    }

    void applyColor(std::string_view value, bool closes) {
        Color color;
        if (!closes) colors_.push_back(Color::parse(color, value) ? std::optional(color) : std::nullopt);
        else if (!colors_.empty()) colors_.pop_back();
    }

    void applyStop(std::string_view value, bool closes) {
        if (!closes) stops.push_back({count(), number(value, 100) / 100});
    }

    void applyLink(std::string_view value, bool closes) {
        inLink_ = !closes;
        if (!closes) layout_.links.push_back({std::string(value), count(), 0});
    }

    void addSprite(std::string_view name) {
        constexpr char32_t thing = 0xFFFC;  // "an object stands here"
        layout_.sprites.emplace_back(name);
        add({.character = thing, .letter = {.advance = 1.1f}, .sprite = int(layout_.sprites.size()) - 1});
    }

    TextLayout& layout_;
    const TextStyle& style_;
    std::vector<std::optional<Color>> colors_;
    float size_ = 1, space_ = 0;
    bool inLink_ = false;
};

// Lines may break between any Chinese characters, but not before these signs.
bool isWide(char32_t c) { return c >= 0x2E80; }
bool joinsThePrevious(char32_t c) { return std::u32string_view(U"，。、！？：；）」』】》…").find(c) != std::u32string_view::npos; }
bool mayBreakBetween(char32_t a, char32_t b) {
    if (a == ' ' || a == '-') return true;
    return (isWide(a) || isWide(b)) && !joinsThePrevious(b);
}

// Gives every character its place in a line.
class Breaker {
public:
    Breaker(TextLayout& layout, const TextStyle& style, const std::vector<Stop>& stops)
        : layout_(layout), style_(style), stops_(stops), stop_(stops.begin()) {}

    void breakLines() {
        layout_.widest = stops_.empty() ? FLT_MAX : style_.width;
        int count = int(all_.size());
        for (int i = 0; i < count;) {
            auto& c = all_[size_t(i)];
            if (c.character == '\n') {
                i = endLine(i + 1);
                continue;
            }

            if (i > first_ && mayBreakBetween(all_[size_t(i - 1)].character, c.character)) breakAt_ = i;
            moveToStops(i);

            bool isFull = style_.wraps && i > first_ && c.visible() && x_ + c.advance > style_.width + 0.5f;
            if (isFull) {
                layout_.widest = style_.width;
                i = endLine(breakAt_ > first_ ? breakAt_ : i);  // a word longer than the line parts where it must
                continue;
            }

            c.x = x_ + (c.advance - c.letter.advance * c.size) / 2;  // in the middle of a space that was given to it
            x_ += c.advance;
            ++i;
        }
        if (first_ < count || count == 0) endLine(count);
    }

private:
    void moveToStops(int character) {
        for (; stop_ != stops_.end() && stop_->character <= character; ++stop_)
            x_ = std::max(x_, stop_->part * style_.width);
    }

    // Ends the line before this character, and returns where the next line begins.
    int endLine(int end) {
        TextLine line;
        line.height = first_ < end ? 0 : style_.size;
        for (int i = first_; i < end; ++i) {
            auto& c = all_[size_t(i)];
            c.line = int(layout_.lines.size());
            line.height = std::max(line.height, c.size);
            if (c.visible()) line.width = c.x + c.advance;
        }

        line.top = layout_.size.y;
        line.baseline = line.top + line.height * Fonts::baseline;
        line.height *= Fonts::lineHeight;
        layout_.size = {std::max(layout_.size.x, line.width), line.top + line.height};
        layout_.lines.push_back(line);

        first_ = end;
        breakAt_ = end;
        x_ = 0;
        while (stop_ != stops_.begin() && std::prev(stop_)->character >= end) --stop_;
        return end;
    }

    TextLayout& layout_;
    std::vector<TextCharacter>& all_ = layout_.characters;
    const TextStyle& style_;
    const std::vector<Stop>& stops_;
    std::vector<Stop>::const_iterator stop_;  // the next one
    int first_ = 0, breakAt_ = 0;             // of the line; where it may end
    float x_ = 0;
};

}  // namespace

TextLayout layOut(std::string_view text, const TextStyle& style) {
    TextLayout layout;
    Reader reader(layout, style);
    reader.read(text);
    Breaker(layout, style, reader.stops).breakLines();
    return layout;
}

}  // namespace pelagor
