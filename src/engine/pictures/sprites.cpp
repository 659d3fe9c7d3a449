#include "engine/pictures/sprites.h"

#include "base/json.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/pictures/theme.h"

namespace pelagor {

const Fields SpriteCatalogue::Entry::fields{FIELDS(Entry, icon, frame, figure, tints, size, spin, native, view, blur)};

void SpriteCatalogue::load(const std::string& path) {
    exact_.clear(), patterns_.clear(), found_.clear();
    for (auto& item : Json::read(path).items) {
        Entry entry;
        guarded((path + ": " + item.name).c_str(), [&] { readJson(item, typeOf<Entry>, &entry); });
        check(path + ": " + item.name + ": ", entry);
        if (item.name.find('*') == item.name.npos) exact_[item.name] = entry;
        else patterns_.emplace_back(item.name, entry);
    }
}

void SpriteCatalogue::check(const std::string& where, const Entry& entry) const {
    for (auto& icon : split(entry.icon, " ")) if (!icon.empty() && icon != "*" && !fonts().icon(icon).face) logError(where + "no icon " + icon);
    if (!entry.frame.empty() && !theme().frame(entry.frame)) logError(where + "no frame " + entry.frame);
}

static unsigned hashOf(const std::string& name) {  // the same on every machine, so that an item looks the same everywhere
    std::uint32_t hash = 2166136261u;
    for (unsigned char c : name) hash = (hash ^ c) * 16777619u;
    return hash ^ hash >> 15;
}
template <class T> static const T& oneOf(const std::vector<T>& all, const std::string& name) { return all[hashOf(name) % all.size()]; }

Sprite SpriteCatalogue::make(const std::string& name) const {
    const Entry* entry = nullptr;
    std::string star;
    if (auto at = exact_.find(name); at != exact_.end()) entry = &at->second;
    else if (theme().frame(name)) return {.name = name, .frame = name, .known = true};
    else for (auto& [pattern, other] : patterns_) if (auto part = starOf(name, pattern)) { entry = &other, star = *part; break; }
    if (!entry) return {};
    Sprite sprite{.name = name, .frame = entry->frame, .spin = entry->spin, .native = entry->native, .view = entry->view, .blur = entry->blur,
                  .seed = hashOf(name), .known = true};
    if (entry->figure) {
        auto figure = std::make_shared<Figure>(*entry->figure);
        figure->model = replaceAll(figure->model, "*", star);
        sprite.figure = figure;
    }
    auto icons = split(entry->icon, " ");
    if (icons.front() == "*") {
        sprite.icon = fonts().icon(replaceAll(lowerCase(star), "_", "-"));
        icons.erase(icons.begin());
    }
    if (!sprite.icon.face && !icons.empty()) sprite.icon = fonts().icon(oneOf(icons, name));
    if (!entry->tints.empty()) sprite.tint = oneOf(entry->tints, name);
    sprite.size = entry->size ? entry->size : sprite.frame.empty() || sprite.figure ? 1 : 0.64f;
    return sprite;
}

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
