/*
 * Reads colours, text sizes, frames and fonts into maps and answers questions about them by name.
 * The steps of a load have an order: finishMeshes before the tints change, frames from plain to
 * state, sprites and looks last. What an earlier load put into the maps stays unless the new file
 * names it again. An unknown name gives an empty answer, but an ink falls back to the letter's own
 * colour.
 */
#include "engine/pictures/theme.h"

#include "base/json.h"
#include "base/log.h"
#include "engine/pictures/font.h"
#include "engine/pictures/shapes.h"
#include "engine/pictures/sprites.h"
#include "engine/screens/looks.h"

#include <span>

namespace pelagor {

static std::span<const Json> itemsOf(const Json& file, const char* member) {
    auto* list = file.find(member);
    return list ? list->items : std::span<const Json>();
}

void Theme::load(const std::string& content) {
    finishMeshes();  // they read the tints
    auto path = content + "/theme.json";
    auto file = Json::read(path);

    auto tellNoColor = [&](const char* list, const Json& item) {
        logError(path + ": " + list + "." + item.name + ": not a colour: " + item.text);
    };
    for (auto& tint : itemsOf(file, "tints"))
        if (!Color::parse(tints_[tint.name], tint.text)) tellNoColor("tints", tint);
    for (auto& ink : itemsOf(file, "inks")) {
        // The key is the parsed colour written out again, so the file may spell it in another way
        // than text() does.
        Color written, drawn;
        if (Color::parse(written, ink.name) && Color::parse(drawn, ink.text)) inks_[written.text()] = drawn;
        else tellNoColor("inks", ink);
    }

    auto loadFonts = [&](const Json& list) {
        // Filled completely before the fonts get it: if reading throws halfway, the old ones stay.
        FontList chosen;
        readJson(list, typeOf<FontList>, &chosen);
        fonts().load(std::move(chosen));
    };
    if (auto* list = file.find("fonts")) guarded(path.c_str(), [&] { loadFonts(*list); });
    for (auto& size : itemsOf(file, "sizes")) sizes_[size.name] = float(size.number());

    auto addFrame = [&](const Json& item) {
        // For "button:pressed" this looks up "button", which must be there already, or the state
        // starts from a plain FrameStyle. Without a colon, find gives npos and the whole name is
        // looked up.
        auto* whole = frame(item.name.substr(0, item.name.find(':')));  // a state says only what it changes
        FrameStyle style = whole ? *whole : FrameStyle();
        readJson(item, typeOf<FrameStyle>, &style);
        frames_[item.name] = style;
    };
    for (auto& item : itemsOf(file, "frames")) guarded((path + ": " + item.name).c_str(), [&] { addFrame(item); });

    sprites().load(content + "/sprites.json");
    looks().load(content + "/looks.json");
}

std::optional<Color> Theme::tint(std::string_view name) const {
    auto found = tints_.find(name);
    return found == tints_.end() ? std::nullopt : std::optional(found->second);
}

Color Theme::ink(Color letter) const {
    // Looked up as if opaque, so that a fading letter keeps its ink; its own alpha goes back on
    // the result.
    auto found = inks_.find(letter.with(1).text());
    return found == inks_.end() ? letter : found->second.with(letter.a);
}

std::optional<float> Theme::size(std::string_view name) const {
    auto found = sizes_.find(name);
    return found == sizes_.end() ? std::nullopt : std::optional(found->second);
}

const FrameStyle* Theme::frame(std::string_view name) const {
    auto found = frames_.find(name);
    return found == frames_.end() ? nullptr : &found->second;
}

Theme& theme() {
    static Theme theme;
    return theme;
}

}  // namespace pelagor
