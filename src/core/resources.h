// Pictures, models and records by name, for the game's code. What the downloaded bundles lack comes with the game.
#pragma once
#include "engine/sprites.h"
#include "engine/stage.h"

namespace pelagor {

struct PGResourcesManager {
    // Bundles count from here on: whoever manages them adds theirs to the stage's assets in this slot.
    static inline Delegate<void()> InitialInventory;
    static inline bool IsBundleResourcesAvailable = false;
    static void InitialBundleDistributor(const Delegate<void(bool)>& callback = {}) {
        InitialInventory();
        IsBundleResourcesAvailable = true;
        callback(true);
    }

    // Each gives none for an empty name and for what is missing.
    template <class T> static Asset<T> LoadResource(std::string_view name) { return name.empty() ? nullptr : stage().assets.load<T>(name); }
    static Ref<Object> GetModelResource(std::string_view name) { return LoadResource<Object>(name); }
    static Ref<Object> GetAnimationResource(std::string_view name) { return LoadResource<Object>(name); }
    static std::string GetSpriteResource(const std::string& name) { return sprites().find(name).known ? name : ""; }
    static std::string GetIconSpriteResource(const std::string& iconCode) { return GetSpriteResource(iconCode + "@icon"); }
    static Ref<Object> InstantiateAssetResources(std::string_view name, Object* parent = nullptr) { return stage().instantiate(LoadResource<Object>(name), parent); }
    static Ref<Object> InstantiateModelResource(std::string_view name, Object* parent = nullptr) { return InstantiateAssetResources(name, parent); }
    static Ref<Object> InstantiateModelResource(std::string_view name, Vec3 position, Quat rotation) {
        return stage().instantiate(LoadResource<Object>(name), position, rotation);
    }
};

}  // namespace pelagor
