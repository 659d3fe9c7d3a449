/*
 * Turns names into sprites by means of a catalogue read from JSON. load() sorts the entries into
 * exact names and patterns with a star, and reports icons, frames and aliases that lead nowhere.
 * find() builds a sprite through make() at the first request and keeps it in found_. Where an
 * entry offers several icons or tints, a hash of the name chooses, so a name gets the same one
 * each time.
 */
#include "engine/pictures/sprites.h"

#include "base/json.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/pictures/theme.h"

namespace pelagor {

const Fields SpriteCatalogue::Entry::fields{
    FIELDS(Entry, icon, frame, as, figure, tints, size, spin, rays, native, view, blur)};

// Clearing found_ destroys the sprites, so references that find() returned earlier must not be
// used after a new load.
void SpriteCatalogue::load(const std::string& path) {
    exact_.clear();
    patterns_.clear();
    found_.clear();

    for (auto& item : Json::read(path).items) {
        Entry entry;
        auto where = path + ": " + item.name;
        guarded(where.c_str(), [&] { readJson(item, typeOf<Entry>, &entry); });
        check(where + ": ", entry);

        bool isPattern = item.name.find('*') != item.name.npos;
        if (isPattern) patterns_.emplace_back(item.name, entry);
        else exact_[item.name] = entry;
    }

    auto checkSame = [&](const std::string& name, Entry& own) {
        if (own.as.empty()) return;
        std::string star;
        auto* same = entry(own.as, star);
        // An alias may lead only to an entry that has no alias itself, so make() follows one step
        // at most.
        if (same && same->as.empty()) return;

        logError(path + ": " + name + ": no picture " + own.as);
        own.as.clear();  // or else two that name each other would be looked up for ever
    };
    for (auto& [name, own] : exact_) checkSame(name, own);
    for (auto& [name, own] : patterns_) checkSame(name, own);
}

void SpriteCatalogue::check(const std::string& where, const Entry& entry) const {
    for (auto& icon : split(entry.icon, " ")) {
        bool isName = !icon.empty() && icon != "*";
        if (isName && !fonts().icon(icon).face) logError(where + "no icon " + icon);
    }
    if (!entry.frame.empty() && !theme().frame(entry.frame)) logError(where + "no frame " + entry.frame);
}

static unsigned hashOf(const std::string& name) {  // the same on every machine, so that an item looks alike everywhere
    std::uint32_t hash = 2166136261u;
    // The unsigned char matters: plain char is signed on some machines, and bytes above 127 would
    // hash differently there.
    for (unsigned char c : name) hash = (hash ^ c) * 16777619u;
    // Mixes the high bits into the low ones, on which the remainder in oneOf() depends most.
    return hash ^ hash >> 15;
}
template <class T> static const T& oneOf(const std::vector<T>& all, const std::string& name) {
    // The list must not be empty, as the remainder would divide by zero.
    return all[hashOf(name) % all.size()];
}

const SpriteCatalogue::Entry* SpriteCatalogue::entry(const std::string& name, std::string& star) const {
    if (auto at = exact_.find(name); at != exact_.end()) return &at->second;
    // A frame of the theme goes before patterns but after exact names. Among patterns the first
    // match in file order wins, and only then is star written.
    if (theme().frame(name)) return nullptr;

    for (auto& [pattern, entry] : patterns_)
        if (auto part = starOf(name, pattern)) {
            star = *part;
            return &entry;
        }
    return nullptr;
}

static std::shared_ptr<const Figure> figureOf(const Figure& pattern, const std::string& star) {
    auto figure = std::make_shared<Figure>(pattern);
    figure->model = replaceAll(figure->model, "*", star);
    figure->pose = replaceAll(figure->pose, "*", star);
    return figure;
}

static Letter iconOf(const std::string& choice, const std::string& name, const std::string& star) {
    auto icons = split(choice, " ");
    // A leading star tries the matched part as an icon name: Iron_Sword becomes iron-sword. If no
    // face has it, the hash picks from the remaining choices; with none left, the result without a
    // face is returned.
    if (icons.front() == "*") {
        auto own = fonts().icon(replaceAll(lowerCase(star), "_", "-"));
        icons.erase(icons.begin());
        if (own.face || icons.empty()) return own;
    }
    return fonts().icon(oneOf(icons, name));
}

Sprite SpriteCatalogue::make(const std::string& name) const {
    std::string star;
    auto* entry = this->entry(name, star);
    if (!entry && theme().frame(name)) return {.name = name, .frame = name, .known = true};
    if (!entry) return {};
    // The result carries the name and seed of the entry it leads to, not those asked for.
    if (!entry->as.empty()) return make(entry->as);

    Sprite sprite{.name = name,
                  .frame = entry->frame,
                  .icon = iconOf(entry->icon, name, star),
                  .spin = entry->spin,
                  .rays = entry->rays,
                  .native = entry->native,
                  .view = entry->view,
                  .blur = entry->blur,
                  .seed = hashOf(name),
                  .known = true};
    if (entry->figure) sprite.figure = figureOf(*entry->figure, star);
    if (!entry->tints.empty()) sprite.tint = oneOf(entry->tints, name);

    bool fillsAll = sprite.frame.empty() || sprite.figure;
    // An icon inside a frame shrinks to 0.64; a figure, or a picture without a frame, fills
    // everything. A size other than 0 in the entry overrides both.
    sprite.size = fillsAll ? 1 : 0.64f;
    if (entry->size) sprite.size = entry->size;
    return sprite;
}

const Sprite& SpriteCatalogue::find(const std::string& name) {
    auto [at, isNew] = found_.try_emplace(name);
    // Unknown names are kept as well, as empty sprites, so they are searched for only once.
    if (isNew) at->second = make(name);
    return at->second;
}

SpriteCatalogue& sprites() {
    static SpriteCatalogue sprites;
    return sprites;
}

}  // namespace pelagor
