/*
 * Finds out how a named sprite is drawn. load() sorts the catalogue into exact names and patterns,
 * make() builds a sprite from the first source that knows the name, and find() keeps the result,
 * so the work is done once per name until the next load().
 */
#include "engine/sprites.h"

#include "base/json.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/theme.h"

namespace pelagor {

const Fields SpriteCatalogue::Entry::fields{FIELDS(Entry, icon, frame, tints, size)};

void SpriteCatalogue::load(const std::string& path) {
    // Forgetting found_ ends the references that find() has given out.
    exact_.clear(), patterns_.clear(), found_.clear();
    for (auto& item : Json::read(path).items) {
        Entry entry;
        guarded((path + ": " + item.name).c_str(), [&] { readJson(item, typeOf<Entry>, &entry); });
        if (item.name.find('*') == item.name.npos) exact_[item.name] = entry;
        else patterns_.emplace_back(item.name, entry);
    }
}

// Tries the rest of the pattern at each place after the star, the very end included, so a star may
// stand for nothing. "gem@uiIcon" fits "*@uiIcon" once three letters are dropped.
static bool fits(std::string_view name, std::string_view pattern) {
    auto star = pattern.find('*');
    if (star == pattern.npos) return name == pattern;
    if (!name.starts_with(pattern.substr(0, star))) return false;
    for (pattern.remove_prefix(star + 1), name.remove_prefix(star); ; name.remove_prefix(1)) {
        if (fits(name, pattern)) return true;
        if (name.empty()) return false;
    }
}

// The list must not be empty. The result points into it, so one taken from a temporary list has to
// be used within the same expression.
template <class T> static const T& oneOf(const std::vector<T>& all, const std::string& name) {
    std::uint32_t hash = 2166136261u;  // the same on every machine, so that an item looks the same everywhere
    for (unsigned char c : name) hash = (hash ^ c) * 16777619u;
    // Mixes the high bits into the low ones, on which the remainder depends most.
    return all[(hash ^ hash >> 15) % all.size()];
}

Sprite SpriteCatalogue::make(const std::string& name) const {
    const Entry* entry = nullptr;
    if (auto at = exact_.find(name); at != exact_.end()) entry = &at->second;
    else if (theme().frame(name)) return {.frame = name, .known = true};
    else for (auto& [pattern, other] : patterns_) if (fits(name, pattern)) { entry = &other; break; }
    if (!entry) return {};
    Sprite sprite{.frame = entry->frame, .known = true};
    if (!entry->icon.empty()) sprite.icon = fonts().icon(oneOf(split(entry->icon, " "), name));
    if (!entry->tints.empty()) sprite.tint = oneOf(entry->tints, name);
    sprite.size = entry->size ? entry->size : sprite.frame.empty() ? 1 : 0.64f;
    return sprite;
}

// Unknown names are kept too. References stay good while the map grows, as an unordered_map
// doesn't move its elements.
const Sprite& SpriteCatalogue::find(const std::string& name) {
    auto [at, isNew] = found_.try_emplace(name);
    if (isNew) at->second = make(name);
    return at->second;
}

SpriteCatalogue& sprites() {
    static SpriteCatalogue sprites;
    return sprites;
}

}  // namespace pelagor
