/*
 * Opens font files with FreeType, finds the face that has a character or icon, and draws its
 * outline as a picture of cover values. Faces are shared by the whole program and stay open until
 * it ends; a letter names its face by number, so it stays usable when another list is loaded.
 * `load` has to come first, because lookups ask the faces that it chose. FreeType keeps size and
 * current glyph inside the face, so each drawing overwrites what the last one left there, and
 * calls must not overlap between threads.
 */
#include "engine/pictures/font.h"

#include "base/log.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <numbers>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_STROKER_H

namespace pelagor {

namespace {

struct Face { std::string name; FT_Face ft; float scale; };

struct Faces {
    FT_Library library = nullptr;
    FT_Stroker stroker = nullptr;
    std::vector<Face> all{1};  // the first one stands for none

    Faces() {
        FT_Init_FreeType(&library);
        FT_Stroker_New(library, &stroker);
    }
    ~Faces() {
        // The stroker was made from the library and has to go before it. Closing the library
        // closes the faces too.
        FT_Stroker_Done(stroker);
        FT_Done_FreeType(library);
    }
};

Faces& faces() {
    static Faces faces;
    return faces;
}

std::string pathOf(const std::vector<std::string>& folders, const std::string& file) {
    for (auto& folder : folders) {
        auto path = std::filesystem::path(folder) / file;
        std::error_code none;
        if (std::filesystem::exists(path, none)) return path;
    }
    return {};
}

// The number of the face that the file holds; 0 if there is none.
std::uint8_t faceIn(const FontList::File& wanted, const std::vector<std::string>& folders) {
    auto& all = faces().all;
    auto known = std::ranges::find(all, wanted.file, &Face::name);
    // A file that is already open keeps its number, whichever list or weight asks for it. Numbers
    // have eight bits and 0 means none, which leaves 255 files.
    if (known != all.end()) return std::uint8_t(known - all.begin());

    Face face{wanted.file, nullptr, wanted.scale};
    auto path = pathOf(folders, wanted.file);
    // FreeType returns 0 for success. A file that can't be opened isn't remembered, so the next
    // list that names it tries again.
    if (path.empty() || FT_New_Face(faces().library, path.c_str(), 0, &face.ft)) return 0;

    all.push_back(face);
    return std::uint8_t(all.size() - 1);
}

constexpr size_t tableSize = 0x600;  // letters of most alphabets are found by index, others in a map
constexpr float partsOfPixel = 64;   // in which FreeType counts

}  // namespace

const Fields FontList::File::fields{FIELDS(File, file, scale)};
const Fields FontList::fields{FIELDS(FontList, folders, text, bold, icons)};

std::vector<std::uint8_t> Fonts::open(const std::vector<FontList::File>& files) const {
    std::vector<std::uint8_t> found;
    for (auto& file : files) {
        if (auto face = faceIn(file, list_.folders)) found.push_back(face);
        else logWarning("no font " + file.file + " in the folders of the theme");
    }
    return found;
}

static Letter letterOf(std::uint8_t face, FT_UInt glyph) {
    auto& [name, ft, scale] = faces().all[face];
    FT_Load_Glyph(ft, glyph, FT_LOAD_NO_SCALE);
    // Unscaled glyphs count in units of the font: an advance of 600 with 1000 units per em and a
    // scale of 1.1 gives 0.66 for a text size of 1.
    return {glyph, face, float(ft->glyph->advance.x) / float(ft->units_per_EM) * scale};
}

void Fonts::load(FontList list) {
    if (list == list_) return;
    list_ = std::move(list);
    text_ = open(list_.text);
    bold_ = open(list_.bold);

    icons_.clear();
    for (auto face : open(list_.icons)) {
        FT_Face ft = faces().all[face].ft;
        for (FT_UInt glyph = 0; glyph < FT_UInt(ft->num_glyphs); ++glyph) {
            char name[64] = "";
            FT_Get_Glyph_Name(ft, glyph, name, sizeof name);
            // Leaves out names such as ".notdef". When two icon fonts share a name, the first one
            // keeps it.
            if (*name != '.') icons_.try_emplace(name, letterOf(face, glyph));
        }
    }

    // The tables are filled through `look`, so `text_` and `bold_` must be set already. References
    // that `letter` gave out before end here.
    for (bool bold : {false, true}) {
        rare_[bold].clear();
        common_[bold].clear();
        for (char32_t c = 0; c < tableSize; ++c) common_[bold].push_back(look(c, bold));
    }
}

Letter Fonts::look(char32_t character, bool bold) {
    for (auto face : bold ? bold_ : text_)
        if (auto glyph = FT_Get_Char_Index(faces().all[face].ft, character)) return letterOf(face, glyph);

    constexpr char32_t missing = U'□';
    // Asks once more for the box, and stops there if no face has that either: the letter is then
    // empty, as it is for control characters.
    return character < ' ' || character == missing ? Letter() : look(missing, bold);
}

const Letter& Fonts::letter(char32_t character, bool bold) {
    if (character < common_[bold].size()) return common_[bold][character];

    // Characters that no face has are remembered as well. Entries of a map stay in place when it
    // grows, so references to them hold until the next `load`.
    auto [at, isNew] = rare_[bold].try_emplace(character);
    if (isNew) at->second = look(character, bold);
    return at->second;
}

Letter Fonts::icon(std::string_view name) const {
    auto found = icons_.find(name);
    return found == icons_.end() ? Letter() : found->second;
}

// A zero with a dot inside reads like an eight where it is small. The dot is its third outline.
static void leaveOutDot(FT_Face face, FT_UInt glyph) {
    auto& shape = face->glyph->outline;
    if (shape.n_contours != 3 || glyph != FT_Get_Char_Index(face, '0')) return;

    shape.n_contours = 2;
    // `contours` holds the last point of each outline: with 11, 23 and 31, two outlines need 24
    // points. This changes the loaded glyph and not the face, so it is done again at each drawing.
    shape.n_points = short(shape.contours[1] + 1);
}

LetterPicture Fonts::draw(const Letter& letter, float textSize, float shift, float outline) {
    auto move = [&](FT_Outline& shape) { FT_Outline_Translate(&shape, FT_Pos(shift * partsOfPixel), 0); };
    return draw(letter, textSize, move, outline);
}

LetterPicture Fonts::drawTurned(const Letter& letter, float textSize, float turn) {
    auto turnAboutMiddle = [&](FT_Outline& shape) {
        FT_BBox box;
        FT_Outline_Get_CBox(&shape, &box);
        // The matrix turns about the origin, so the middle has to be moved there first.
        FT_Outline_Translate(&shape, -(box.xMin + box.xMax) / 2, -(box.yMin + box.yMax) / 2);

        float angle = turn * 2 * std::numbers::pi_v<float>;
        FT_Fixed c = FT_Fixed(std::cos(angle) * 0x10000), s = FT_Fixed(std::sin(angle) * 0x10000);
        // Entries are in parts of 65536. A quarter turn has c = 0 and s = 1, which takes a point
        // above the middle to its right: clockwise.
        FT_Matrix matrix{c, s, -s, c};
        FT_Outline_Transform(&shape, &matrix);
    };
    return draw(letter, textSize, turnAboutMiddle, 0);
}

static LetterPicture pictureOf(FT_BitmapGlyph drawn) {
    auto& bitmap = drawn->bitmap;
    LetterPicture picture{{int(bitmap.width), int(bitmap.rows)}, drawn->left, drawn->top};
    // `pitch` is the step from row to row in bytes and can be more than the width, so rows are
    // copied one by one.
    for (int row = 0; row < picture.cover.height; ++row)
        std::copy_n(bitmap.buffer + long(row) * bitmap.pitch, bitmap.width, &picture.cover.at(0, row));
    return picture;
}

LetterPicture Fonts::draw(const Letter& letter, float textSize, const std::function<void(FT_Outline&)>& change,
                          float outline) {
    if (!letter.face) return {};

    auto& [name, ft, scale] = faces().all[letter.face];
    // At 72 dots per inch a point is a pixel. A text size of 20 with a scale of 1.1 is 22 pixels,
    // or 1408 parts.
    FT_Set_Char_Size(ft, FT_F26Dot6(std::lround(textSize * scale * partsOfPixel)), 0, 72, 72);
    // Bitmaps inside the font are refused, because the steps below change the outline.
    if (FT_Load_Glyph(ft, letter.glyph, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) return {};
    leaveOutDot(ft, letter.glyph);
    change(ft->glyph->outline);

    FT_Glyph glyph;
    if (FT_Get_Glyph(ft->glyph, &glyph)) return {};
    if (outline > 0) {
        FT_Stroker pen = faces().stroker;
        FT_Stroker_Set(pen, FT_Fixed(outline * partsOfPixel), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        // Replaces the glyph by its outer border and frees the old one, so the result is a wider,
        // filled letter.
        FT_Glyph_StrokeBorder(&glyph, pen, false, true);
    }

    LetterPicture picture;
    // On success the bitmap takes the place of the outline in `glyph`, and on failure the outline
    // stays; either way one call frees it.
    bool isDrawn = !FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true);
    if (isDrawn) picture = pictureOf(reinterpret_cast<FT_BitmapGlyph>(glyph));
    FT_Done_Glyph(glyph);
    return picture;
}

Fonts& fonts() {
    static Fonts fonts;
    return fonts;
}

}  // namespace pelagor
