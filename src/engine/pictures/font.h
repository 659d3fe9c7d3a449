// The letters and icons that everything is written with: how wide they are, and how they look at a size in pixels.
#pragma once
#include "base/fields.h"
#include "engine/pictures/pixels.h"

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

struct FT_Outline_;

namespace pelagor {

// The fonts that the theme chooses. Faces are asked in their order; the scale evens out how large they look at the same
// size.
struct FontList {
    struct File {
        std::string file;
        float scale = 1;
        static const Fields fields;
        friend bool operator==(const File&, const File&) = default;
    };

    std::vector<std::string> folders;
    std::vector<File> text, bold, icons;
    static const Fields fields;
    friend bool operator==(const FontList&, const FontList&) = default;
};

struct Letter {  // one sign of one face
    std::uint32_t glyph = 0;
    std::uint8_t face = 0;  // 0: no face has it
    float advance = 0;      // to the next sign, for a text size of 1
    friend bool operator==(const Letter&, const Letter&) = default;
};

struct LetterPicture {
    Cover cover;
    int left = 0, top = 0;  // from the pen on the baseline to its upper left corner, upwards
};

class Fonts {
public:
    void load(FontList list);
    const Letter& letter(char32_t character, bool bold);  // from the first face that has it
    Letter icon(std::string_view name) const;             // by its name in the icon font; face 0 when unknown
    const std::map<std::string, Letter, std::less<>>& icons() const { return icons_; }

    // `shift` moves it right by a part of a pixel, `outline` makes it so many pixels wider all around.
    LetterPicture draw(const Letter& letter, float textSize, float shift = 0, float outline = 0);
    LetterPicture drawTurned(const Letter& letter, float textSize, float turn);  // to the right; 1 is all around

    static constexpr float lineHeight = 1.24f, baseline = 0.92f;  // from the line's top, for a text size of 1

private:
    std::vector<std::uint8_t> open(const std::vector<FontList::File>& files) const;
    Letter look(char32_t character, bool bold);
    static LetterPicture draw(const Letter& letter, float textSize, const std::function<void(FT_Outline_&)>& change,
                              float outline);

    FontList list_;
    std::vector<std::uint8_t> text_, bold_;
    std::map<std::string, Letter, std::less<>> icons_;
    std::vector<Letter> common_[2];
    std::map<char32_t, Letter> rare_[2];
};

Fonts& fonts();

}  // namespace pelagor
