#include "battle_scene/pools.h"

#include "engine/pictures/renderers.h"

namespace pelagor {

Ref<Object> BattlePoolManager::takeIdle(Pool& pool) {
    while (!pool.empty()) {
        auto object = pool.back();
        pool.pop_back();
        if (object) return object;
    }
    return {};
}

void BattlePoolManager::takeBack(Pool* const& pool, PoolElement& element) {
    constexpr std::size_t capacity = 10;
    if (pool->size() < capacity && element.ReturnTo(object().get())) pool->push_back(element.object());
    else stage().destroy(element.object());
}

Ref<PoolElement> BattlePoolManager::TakeEffect(const std::string& asset) {
    auto effect = Take(asset);
    for (auto& sparks : allBelow<ParticleSystem>(effect->object())) {
        sparks->playsAtStart = false;  // or a new one would begin twice
        sparks->play();
    }
    return effect;
}

void BattlePoolManager::ReleaseEffect(PoolElement& effect) {
    float lasts = 0;
    for (auto& sparks : allBelow<ParticleSystem>(effect.object())) {
        sparks->stop();
        lasts = std::max(lasts, sparks->lasts);
    }
    if (lasts > 0) effect.schedule(&PoolElement::Release, lasts);
    else effect.Release();
}

void BattlePoolManager::Preload(const std::string& asset) {
    auto element = Take(asset);
    for (auto& solid : allBelow<SolidRenderer>(element->object())) solid->shapes.mesh();
    if (element) element->Release();
}

void BattlePoolManager::ReleaseAll() {
    for (auto& [asset, pool] : pools_)
        for (auto& object : std::exchange(pool, {})) stage().destroy(object);
}

}  // namespace pelagor
