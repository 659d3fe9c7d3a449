#include "requests/account.h"

#include "core/global_state.h"
#include "data/data_center.h"

namespace pelagor::DMServerHandler {

void setBoundAccounts(const std::vector<GameAccountType>& types) {
    PGGlobal.PlayerAccountBindList.clear();
    for (auto type : types) PGGlobal.PlayerAccountBindList.push_back(int(type));
}

int UpdatePlayerName(const std::string& player_name, Callback<> done) {
    return request(ask::rename(player_name), done, [player_name](const std::optional<std::optional<PropertyQtyVo>>& paid) {
        PGGlobal.PlayerNickname = player_name;
        PGGlobal.PlayerNicknameModified = true;
        if (paid && *paid) data().UpdatePropertyQuantities({**paid});
        return paid.has_value();
    });
}

int BindingSocial2Change(GameAccountType newSocialType, const std::string& new_social_id, const std::string& pass, Callback<> done) {
    auto asking = ask::bindAccount(int(newSocialType), new_social_id, pass);
    return request(asking, done, [](const std::optional<Array<GameAccountType>>& types) {
        if (types) setBoundAccounts(*types);
    });
}

}  // namespace pelagor::DMServerHandler
