/*
 * Keeps released objects in a pool for each asset, and hands them out again before new ones are
 * made. An effect takes a longer way back: its sparks are stopped, it waits in fading_, and
 * update() releases it when none of them plays any more.
 */
#include "battle_scene/pools.h"

#include "engine/pictures/renderers.h"

#include <algorithm>

namespace pelagor {

Ref<Object> BattlePoolManager::takeIdle(Pool& pool) {
    // References whose object is gone are dropped on the way. The one released last is taken
    // first.
    while (!pool.empty()) {
        auto object = pool.back();
        pool.pop_back();
        if (object) return object;
    }
    return {};
}

void BattlePoolManager::takeBack(Pool* const& pool, PoolElement& element) {
    constexpr std::size_t capacity = 10;
    // The size is asked first, so a full pool doesn't move the element at all. What doesn't fit,
    // or can't be returned, is destroyed.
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

void BattlePoolManager::ReleaseEffect(Ref<PoolElement> effect) {
    for (auto& sparks : allBelow<ParticleSystem>(effect->object())) sparks->stop();
    fading_.push_back(effect);
}

static bool hasSparks(const PoolElement& effect) {
    auto isSeen = [](auto& sparks) { return sparks->isPlaying(); };
    return std::ranges::any_of(allBelow<ParticleSystem>(effect.object()), isSeen);
}

void BattlePoolManager::update() {
    // The test also does the work: it releases the effect just before its entry is erased, so each
    // is released once.
    std::erase_if(fading_, [](auto& effect) {
        if (hasSparks(*effect)) return false;

        effect->Release();
        return true;
    });
}

void BattlePoolManager::Preload(const std::string& asset) {
    // Taken and released at once, so that one idle object lies ready. Preloading the same asset
    // again finds that one instead of making a second.
    auto element = Take(asset);
    // The result isn't needed: asking for the mesh here moves that work before the fight.
    for (auto& solid : allBelow<SolidRenderer>(element->object())) solid->shapes.mesh();
    if (element) element->Release();
}

}  // namespace pelagor
