/*
 * Reads tints, sizes and fonts from one JSON file and answers for the first two by name. The fonts
 * aren't kept here but handed on to fonts(). Each of the three sections may be absent, and theme()
 * gives the one instance that all callers share.
 */
#include "engine/theme.h"

#include "base/json.h"
#include "base/log.h"
#include "engine/font.h"

namespace pelagor {

// Loading adds to what is there: a second file replaces the names it mentions and leaves the
// others as they were.
void Theme::load(const std::string& path) {
    auto file = Json::read(path);
    if (auto* tints = file.find("tints"))
        for (auto& tint : tints->items)
            if (!Color::parse(tints_[tint.name], tint.text)) logError(path + ": tints." + tint.name + ": not a colour: " + tint.text);
    if (auto* list = file.find("fonts")) guarded(path.c_str(), [&] {
        // The list is filled here first and handed over whole, so an exception while reading it
        // leaves the fonts untouched.
        FontList chosen;
        readJson(*list, typeOf<FontList>, &chosen);
        fonts().load(std::move(chosen));
    });
    if (auto* sizes = file.find("sizes")) for (auto& size : sizes->items) sizes_[size.name] = float(size.number());
}

std::optional<Color> Theme::tint(std::string_view name) const {
    auto found = tints_.find(name);
    return found == tints_.end() ? std::nullopt : std::optional(found->second);
}

// An unknown name gives 32 instead of nothing, so unlike with tint() the caller can't tell that it
// is missing.
float Theme::size(std::string_view name) const {
    auto found = sizes_.find(name);
    return found == sizes_.end() ? 32 : found->second;
}

Theme& theme() {
    static Theme theme;
    return theme;
}

}  // namespace pelagor
