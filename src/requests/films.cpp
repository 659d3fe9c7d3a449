#include "requests/films.h"

#include "data/data_center.h"
#include "data/player_ads.h"
#include "data/player_goods.h"

namespace pelagor::DMServerHandler {

int InitPlayAds(int code, int stepmineGameID, Callback<std::string> done) {
    return request(ask::beginFilm(std::to_string(code), stepmineGameID), done, [](const std::string& key) { return key; });
}

int FinishPlayAds(const std::string& key, int stepmineGameID, Callback<GainedThings> done) {
    return request(ask::finishFilm(key, stepmineGameID), done, [](const SeenFilm& film) {
        data().UpdateEntities(film.Entities);
        data().PlayerAds.SetPlayTimes({film.Code, film.TimesToday, film.AllTimesToday, film.LastTime});
        data().PlayerTemporaryBag.UpdateTempGoods(film.TemporaryBag);
        return film.Things;
    });
}

}  // namespace pelagor::DMServerHandler
