// The battle's models, shots, glows, bars and numbers are made once and used again.
// They wait below the pool's object, so they end with the battle's scene.
//
//     auto figure = pools->Take(model.GetSkinName());
//     auto number = pools->Take<UI3D_DamageText_Fadeout_PoolElm>("battle_number_2");
//     figure->Release();                             // back to its pool
#pragma once
#include "core/pool_element.h"
#include "engine/objects/stage.h"

#include <map>
#include <string>

namespace pelagor {

class BattlePoolManager : public Component {
public:
    // None without such an asset.
    template <class T = PoolElement> Ref<T> Take(const std::string& asset) {
        auto& pool = pools_[asset];
        Ref<T> element = takeIdle(pool)->template get<T>();
        if (!element) element = make<T>(asset, pool);
        if (element) element->Show();
        return element;
    }
    Ref<PoolElement> TakeEffect(const std::string& asset);  // its sparks begin
    void ReleaseEffect(Ref<PoolElement> effect);            // once its sparks have faded
    void Preload(const std::string& asset);                 // so that no picture waits for it

private:
    using Pool = std::vector<Ref<Object>>;  // those that wait

    void update() override;
    static Ref<Object> takeIdle(Pool& pool);
    void takeBack(Pool* const& pool, PoolElement& element);
    template <class T> Ref<T> make(const std::string& asset, Pool& pool) {
        auto made = stage().instantiate(asset, object());
        if (!made) return {};

        auto element = made->template getOrAdd<T>();
        element->Pool = bind(this, &BattlePoolManager::takeBack, &pool);
        return element;
    }

    std::map<std::string, Pool> pools_;
    std::vector<Ref<PoolElement>> fading_;
};

}  // namespace pelagor
