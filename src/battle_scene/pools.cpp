#include "battle_scene/pools.h"

namespace pelagor {

Ref<Object> BattlePoolManager::takeIdle(Pool& pool) {
    while (!pool.idle.empty()) {
        auto object = pool.idle.back();
        pool.idle.pop_back();
        if (object) return object;
    }
    return {};
}

void BattlePoolManager::takeBack(Pool* const& pool, PoolElement& element) {
    if (pool->idle.size() < pool->capacity && element.ReturnTo(object().get())) pool->idle.push_back(element.object());
    else stage().destroy(element.object());
}

void BattlePoolManager::ReleaseAll() {
    for (auto& [asset, pool] : pools_)
        for (auto& object : std::exchange(pool.idle, {})) stage().destroy(object);
}

}  // namespace pelagor
