#include "engine/pictures/sprites.h"

#include "base/json.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/pictures/theme.h"

namespace pelagor {

const Fields SpriteCatalogue::Entry::fields{FIELDS(Entry, icon, frame, as, figure, tints, size, spin, rays, native, view, blur)};

void SpriteCatalogue::load(const std::string& path) {
    exact_.clear();
    patterns_.clear();
    found_.clear();
    for (auto& item : Json::read(path).items) {
        Entry entry;
        guarded((path + ": " + item.name).c_str(), [&] { readJson(item, typeOf<Entry>, &entry); });
        check(path + ": " + item.name + ": ", entry);
        if (item.name.find('*') == item.name.npos) exact_[item.name] = entry;
        else patterns_.emplace_back(item.name, entry);
    }
    auto checkSame = [&](const std::string& name, Entry& own) {
        std::string star;
        auto* same = own.as.empty() ? nullptr : entry(own.as, star);
        if (own.as.empty() || (same && same->as.empty())) return;
        logError(path + ": " + name + ": no picture " + own.as);
        own.as.clear();  // or two that are like each other would be looked up for ever
    };
    for (auto& [name, own] : exact_) checkSame(name, own);
    for (auto& [name, own] : patterns_) checkSame(name, own);
}

void SpriteCatalogue::check(const std::string& where, const Entry& entry) const {
    for (auto& icon : split(entry.icon, " "))
        if (!icon.empty() && icon != "*" && !fonts().icon(icon).face) logError(where + "no icon " + icon);
    if (!entry.frame.empty() && !theme().frame(entry.frame)) logError(where + "no frame " + entry.frame);
}

static unsigned hashOf(const std::string& name) {  // the same on every machine, so that an item looks the same everywhere
    std::uint32_t hash = 2166136261u;
    for (unsigned char c : name) hash = (hash ^ c) * 16777619u;
    return hash ^ hash >> 15;
}
template <class T> static const T& oneOf(const std::vector<T>& all, const std::string& name) { return all[hashOf(name) % all.size()]; }

const SpriteCatalogue::Entry* SpriteCatalogue::entry(const std::string& name, std::string& star) const {
    if (auto at = exact_.find(name); at != exact_.end()) return &at->second;
    if (theme().frame(name)) return nullptr;
    for (auto& [pattern, entry] : patterns_)
        if (auto part = starOf(name, pattern)) {
            star = *part;
            return &entry;
        }
    return nullptr;
}

Sprite SpriteCatalogue::make(const std::string& name) const {
    std::string star;
    auto* entry = this->entry(name, star);
    if (!entry && theme().frame(name)) return {.name = name, .frame = name, .known = true};
    if (!entry) return {};
    if (!entry->as.empty()) return make(entry->as);
    Sprite sprite{.name = name, .frame = entry->frame, .spin = entry->spin, .rays = entry->rays, .native = entry->native,
                  .view = entry->view, .blur = entry->blur, .seed = hashOf(name), .known = true};
    if (entry->figure) {
        auto figure = std::make_shared<Figure>(*entry->figure);
        figure->model = replaceAll(figure->model, "*", star);
        figure->pose = replaceAll(figure->pose, "*", star);
        sprite.figure = figure;
    }
    auto icons = split(entry->icon, " ");
    if (icons.front() == "*") {
        sprite.icon = fonts().icon(replaceAll(lowerCase(star), "_", "-"));
        icons.erase(icons.begin());
    }
    if (!sprite.icon.face && !icons.empty()) sprite.icon = fonts().icon(oneOf(icons, name));
    if (!entry->tints.empty()) sprite.tint = oneOf(entry->tints, name);
    bool fillsAll = sprite.frame.empty() || sprite.figure;
    sprite.size = fillsAll ? 1 : 0.64f;
    if (entry->size) sprite.size = entry->size;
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
