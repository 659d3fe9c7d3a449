// What was drawn lately, and is wanted again and again. Most of it stands together on a few large sheets on the card, so
// that a whole screen takes few calls.
#pragma once
#include "engine/pictures/font.h"
#include "engine/pictures/gl.h"

#include <map>
#include <string>
#include <unordered_map>
#include <vector>

namespace pelagor {

class Texture {  // a part of a sheet, or all of it
public:
    Vec2 on(Vec2 pixel) const { return corner + pixel * step; }  // from its own upper left corner

    std::shared_ptr<const Sheet> sheet;
    int width = 0, height = 0;
    Vec2 corner, step;  // in parts of the sheet
};

class Sheets {
public:
    void nextPicture();
    long pictures() const { return pictures_; }
    const Texture* find(const std::string& name) const;
    const Texture& keep(const std::string& name, const Pixels& pixels) { return kept_[name] = add(pixels); }

    struct Sign { Texture picture; int left = 0, top = 0; };  // a letter, and where it stands from the pen
    const Sign& sign(const Letter& letter, float size, int quarter, float outline);

private:
    using Key = std::uint64_t;
    struct Row { int top, height, end; };
    Texture add(const Pixels& pixels);

    std::vector<std::shared_ptr<Sheet>> sheets_;
    std::shared_ptr<Sheet> open_;  // has room left
    std::vector<Row> rows_;        // there
    std::map<std::string, Texture, std::less<>> kept_;
    std::unordered_map<Key, Sign> signs_;
    long pictures_ = 0;
};

}  // namespace pelagor
