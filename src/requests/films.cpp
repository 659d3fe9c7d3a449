/*
 * A reward takes two calls: InitPlayAds() gets a key, and FinishPlayAds() trades it for the things
 * once the film has been seen.
 */
#include "requests/films.h"

#include "data/data_center.h"
#include "data/player_ads.h"
#include "data/player_goods.h"

namespace pelagor::DMServerHandler {

int InitPlayAds(int code, int stepmineGameID, Callback<std::string> done) {
    auto question = ask::BeginFilm(std::to_string(code), stepmineGameID);
    return RequestForLatest(question, done, [](const std::string& key) { return key; });
}

int FinishPlayAds(const std::string& key, int stepmineGameID, Callback<GainedThings> done) {
    // The answer itself names the film whose counts change, so a caller needn't hand over the
    // film's code again.
    return RequestForLatest(ask::FinishFilm(key, stepmineGameID), done, [](const SeenFilm& film) {
        Data().UpdateEntities(film.Entities);
        Data().PlayerAds.SetPlayTimes({film.Code, film.TimesToday, film.AllTimesToday, film.LastTime});
        Data().PlayerTemporaryBag.UpdateTempGoods(film.TemporaryBag);
        return film.Things;
    });
}

}  // namespace pelagor::DMServerHandler
