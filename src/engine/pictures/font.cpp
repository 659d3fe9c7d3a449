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

constexpr std::size_t tableSize = 0x600;  // letters of most alphabets are looked up by index, others each time

}  // namespace

const Fields FontList::File::fields{FIELDS(File, file, scale)};
const Fields FontList::fields{FIELDS(FontList, folders, text, bold, icons)};

std::vector<std::uint8_t> Fonts::open(const std::vector<FontList::File>& files) const {
    std::vector<std::uint8_t> found;
    auto& all = faces().all;
    for (auto& [file, scale] : files) {
        auto known = std::find_if(all.begin(), all.end(), [&](auto& face) { return face.name == file; });
        if (known == all.end()) {
            Face face{file, nullptr, scale};
            auto path = pathOf(list_.folders, file);
            if (path.empty() || FT_New_Face(faces().library, path.c_str(), 0, &face.ft)) {
                logWarning("no font " + file + " in the folders of the theme");
                continue;
            }
            known = all.insert(all.end(), face);
        }
        found.push_back(std::uint8_t(known - all.begin()));
    }
    return found;
}

static Letter letterOf(std::uint8_t face, FT_UInt glyph) {
    auto& [name, ft, scale] = faces().all[face];
    FT_Load_Glyph(ft, glyph, FT_LOAD_NO_SCALE);
    return {glyph, face, float(ft->glyph->advance.x) / float(ft->units_per_EM) * scale};
}

void Fonts::load(FontList list) {
    if (list == list_) return;
    list_ = std::move(list);
    text_ = open(list_.text);
    bold_ = open(list_.bold);
    icons_.clear();
    for (auto face : open(list_.icons))
        for (FT_Long glyph = 0; glyph < faces().all[face].ft->num_glyphs; ++glyph) {
            char name[64] = "";
            FT_Get_Glyph_Name(faces().all[face].ft, FT_UInt(glyph), name, sizeof name);
            if (*name != '.') icons_.try_emplace(name, letterOf(face, FT_UInt(glyph)));
        }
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
    return character < ' ' || character == missing ? Letter() : look(missing, bold);
}

const Letter& Fonts::letter(char32_t character, bool bold) {
    if (character < common_[bold].size()) return common_[bold][character];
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
    shape.n_points = short(shape.contours[1] + 1);
}

LetterPicture Fonts::draw(const Letter& letter, float textSize, float shift, float outline) {
    return draw(letter, textSize, [&](FT_Outline& shape) { FT_Outline_Translate(&shape, FT_Pos(shift * 64), 0); }, outline);
}

LetterPicture Fonts::drawTurned(const Letter& letter, float textSize, float turn) {
    return draw(letter, textSize, [&](FT_Outline& shape) {
        FT_BBox box;
        FT_Outline_Get_CBox(&shape, &box);
        float angle = turn * 2 * std::numbers::pi_v<float>;
        FT_Fixed c = FT_Fixed(std::cos(angle) * 0x10000), s = FT_Fixed(std::sin(angle) * 0x10000);
        FT_Matrix matrix{c, s, -s, c};
        FT_Outline_Translate(&shape, -(box.xMin + box.xMax) / 2, -(box.yMin + box.yMax) / 2);
        FT_Outline_Transform(&shape, &matrix);
    }, 0);
}

LetterPicture Fonts::draw(const Letter& letter, float textSize, const std::function<void(FT_Outline&)>& change, float outline) {
    LetterPicture picture;
    if (!letter.face) return picture;
    auto& [name, ft, scale] = faces().all[letter.face];
    FT_Set_Char_Size(ft, FT_F26Dot6(std::lround(textSize * scale * 64)), 0, 72, 72);
    if (FT_Load_Glyph(ft, letter.glyph, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) return picture;
    leaveOutDot(ft, letter.glyph);
    change(ft->glyph->outline);
    FT_Glyph glyph;
    if (FT_Get_Glyph(ft->glyph, &glyph)) return picture;
    if (outline > 0) {
        FT_Stroker_Set(faces().stroker, FT_Fixed(outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, faces().stroker, false, true);
    }
    if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true)) {
        auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        auto& bitmap = drawn->bitmap;
        picture = {{int(bitmap.width), int(bitmap.rows)}, drawn->left, drawn->top};
        for (int row = 0; row < picture.cover.height; ++row)
            std::copy_n(bitmap.buffer + long(row) * bitmap.pitch, bitmap.width, &picture.cover.at(0, row));
    }
    FT_Done_Glyph(glyph);
    return picture;
}

Fonts& fonts() {
    static Fonts fonts;
    return fonts;
}

}  // namespace pelagor
