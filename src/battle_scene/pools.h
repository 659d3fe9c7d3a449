// The battle's models, shots, glows, bars and numbers are made once and used again. They wait below the pool's object, so they
// end with the battle's scene.
//
//     auto model = pools->Take(role.SkinName());
//     auto number = pools->Take<UI3D_DamageText_Fadeout_PoolElm>("battle_number_2", 10);
//     model->Release();                              // back to its pool
#pragma once
#include "core/pool_element.h"
#include "engine/objects/stage.h"

#include <map>
#include <string>

namespace pelagor {

class BattlePoolManager : public Component {
public:
    // None without such an asset. So many wait at most; who comes back to a full pool ends.
    template <class T = PoolElement> Ref<T> Take(const std::string& asset, std::size_t capacity = 2) {
        auto& pool = pools_[asset];
        pool.capacity = capacity;
        Ref<T> element = takeIdle(pool)->template get<T>();
        if (!element) {
            auto made = stage().instantiate(asset, object());
            if (!made) return {};
            element = made->getOrAdd<T>();
            element->Pool = bind(this, &BattlePoolManager::takeBack, &pool);
        }
        element->Show();
        return element;
    }
    void Preload(const std::string& asset, std::size_t capacity = 2) { Take(asset, capacity)->Release(); }
    void ReleaseAll();

private:
    struct Pool {
        std::vector<Ref<Object>> idle;
        std::size_t capacity = 2;
    };
    static Ref<Object> takeIdle(Pool& pool);
    void takeBack(Pool* const& pool, PoolElement& element);

    std::map<std::string, Pool> pools_;
};

}  // namespace pelagor
