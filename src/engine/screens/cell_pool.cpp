/*
 * Lends out objects by asset and hides them between uses. take() fills a new pool, then hands out
 * the last free object or makes one more; give() finds the way back through the Pooled component
 * that grow() attached.
 */
#include "engine/screens/cell_pool.h"

#include "engine/objects/stage.h"

#include <algorithm>
#include <map>

namespace pelagor {

// What is free of each asset. Objects that end with their scene drop out by themselves.
static std::map<std::string, std::vector<Ref<Object>>> pools;

namespace {
struct Pooled : Component {  // remembers the way home
    std::string asset;
    explicit Pooled(std::string asset) : asset(std::move(asset)) {}
};
}  // namespace

static bool grow(std::vector<Ref<Object>>& pool, const std::string& asset, Object* parent) {
    auto made = stage().instantiate(asset, parent);
    if (!made) return false;

    made->add<Pooled>(asset);
    made->setOn(false);
    pool.push_back(made);
    return true;
}

Ref<Object> CellPool::take(const std::string& asset, int atFirst, Object* parent) {
    auto [known, isNew] = pools.try_emplace(asset);
    auto& pool = known->second;
    // Only a pool without an entry is filled ahead. After release() the entry is gone, so the next
    // take() fills it again.
    for (int i = 0; isNew && i < atFirst; ++i)
        if (!grow(pool, asset, parent)) break;

    // Has to come before the check for empty, or a pool of ended objects would seem to have some
    // left.
    std::erase_if(pool, [](auto& cell) { return !cell; });
    if (pool.empty() && !grow(pool, asset, parent)) return {};

    auto cell = pool.back();
    pool.pop_back();
    if (cell->parent() != parent) cell->setParent(parent);
    cell->setOn(true);
    return cell;
}

void CellPool::give(Object* cell) {
    if (!cell) return;
    auto home = cell->get<Pooled>();
    if (!home) return stage().destroy(cell);

    cell->setOn(false);
    auto& pool = pools[home->asset];
    if (!std::ranges::count(pool, cell, &Ref<Object>::get)) pool.push_back(cell);  // or else two could take it
}

void CellPool::release(const std::string& asset) {
    // Objects still lent out are not in the pool and live on.
    auto pool = pools.extract(asset);
    if (!pool) return;
    for (auto& cell : pool.mapped()) stage().destroy(cell);
}

}  // namespace pelagor
