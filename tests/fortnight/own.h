// What the player of this game has, in few words.
#pragma once
#include "config/trade/exchanges.h"
#include "config/trade/needs.h"
#include "ui/scene/navigation.h"

namespace pelagor {

class Data_Commodity;
class Data_Illu;
class Data_IlluChapter;
class Data_Role;

int owned(int code);
int amountIn(const Things& things, int code);

bool isOpen(ENUM_UIScene scene);
ENUM_UIScene stationOf(int film);

std::vector<std::shared_ptr<Data_Role>> team();
double strengthOfTeam();  // as battles count it, see tests/battle/growth.h

std::vector<std::shared_ptr<Data_Commodity>> offersFor(int currency);  // of the store, that are left
std::vector<std::shared_ptr<Data_Exchange>> rareSwaps();  // the limited ones that are left, the rarest first
template <class Swap> Things priceOf(const Swap& swap) {
    Things price;
    for (auto [code, amount] : swap.GetExchangeNeedGoodsList()) price.push_back({code, amount});
    return price;
}

std::vector<std::shared_ptr<Data_IlluChapter>> chapters();
std::vector<std::shared_ptr<Data_Illu>> pictures();

}  // namespace pelagor
