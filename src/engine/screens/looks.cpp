#include "engine/screens/looks.h"

#include "base/log.h"
#include "engine/screens/screen_words.h"

#include <algorithm>
#include <deque>
#include <functional>

namespace pelagor {

void Looks::load(const std::string& path) {
    looks_.clear();
    for (auto& look : Json::read(path).items) looks_[look.name] = look;
}

namespace {

struct Found {
    Json* tree = nullptr;
    int depth = 0;
};

// The nearest one, so that a window's own title comes before those of its rows.
template <class F> Found nearest(Json& top, const F& isMeant) {
    for (std::deque<Found> next{{&top, 0}}; !next.empty(); next.pop_front()) {
        auto [tree, depth] = next.front();
        if (isMeant(*tree)) return {tree, depth};
        for (auto& item : tree->items)
            if (!isWord(item)) next.push_back({&item, depth + 1});
    }
    return {};
}

// The newest word is the last one, and so has the last say. A word with parts keeps those that the newer one doesn't
// mention.
void overwrite(Json& tree, const Json& item) {
    auto old = std::ranges::find(tree.items, item.name, &Json::name);
    if (old == tree.items.end()) {
        tree.items.push_back(item);
        return;
    }

    std::rotate(old, old + 1, tree.items.end());
    Json& last = tree.items.back();
    if (item.isTree() && last.isTree()) {
        for (auto& part : item.items) overwrite(last, part);
    } else {
        last = item;
    }
}

struct Change {
    Found place;
    const Json* child;
    bool isNew;
};

std::vector<Change> changesIn(Json& look, const Json& own) {
    auto here = nearest(look, [](const Json& tree) { return tree.find("here"); });
    if (!here.tree) here = {&look, 0};

    std::vector<Change> changes;
    for (auto& item : own.items) {
        if (isWord(item)) continue;
        auto meant = nearest(look, [&](const Json& tree) { return &tree != &look && tree.name == item.name; });
        bool isNew = !meant.tree;
        changes.push_back({isNew ? here : meant, &item, isNew});
    }
    return changes;
}

void wear(Json& look, const Json& own) {
    // The deepest first, as one more child may move the others in memory, and a deeper `place` points into those.
    auto changes = changesIn(look, own);
    std::ranges::stable_sort(changes, std::greater(), [](const Change& change) { return change.place.depth; });
    for (auto& [place, child, isNew] : changes) {
        if (isNew) place.tree->items.push_back(*child);
        else wear(*place.tree, *child);
    }

    for (auto& item : own.items)
        if (isWord(item)) overwrite(look, item);
}

}  // namespace

Json Looks::dress(const Json& tree, const std::string& file) const {
    static int depth = 0;
    struct Level { Level() { ++depth; } ~Level() { --depth; } } level;
    if (depth > 100) throw DataError(tree.name + ": looks that are like each other");

    Json own{tree.kind, tree.name, {}, {}};
    if (tree.kind == Json::Kind::Text) own = {Json::Kind::Tree, tree.name, {}, {shortForm(tree)}};
    for (auto& item : tree.items)
        if (item.name != "like") own.items.push_back(isChild(item) ? dress(item, file) : item);

    auto* like = tree.find("like");
    if (!like) return own;

    auto look = looks_.find(like->text);
    if (look == looks_.end()) {
        logError(file + ": " + tree.name + ": no look is called \"" + like->text + '"');
        return own;
    }

    Json whole = dress(look->second, file);
    whole.name = tree.name;
    wear(whole, own);
    return whole;
}

Looks& looks() {
    static Looks looks;
    return looks;
}

}  // namespace pelagor
