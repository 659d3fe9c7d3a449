#include "requests/account.h"

#include "core/global_state.h"
#include "data/data_center.h"

namespace pelagor::DMServerHandler {

void setBoundAccounts(const std::vector<GameAccountType>& types) {
    PGGlobal.PlayerAccountBindList.clear();
    for (auto type : types) PGGlobal.PlayerAccountBindList.push_back(int(type));
}

int UpdatePlayerName(const std::string& player_name, Callback<> done) {
    return request(OperationCode::update_player_name, {PGGlobal.PlayerID, player_name}, Needs(1), done,
                   [player_name](const Reply& reply) {
                       PGGlobal.PlayerNickname = player_name;
                       PGGlobal.PlayerNicknameModified = true;
                       if (auto paid = reply.find<PropertyQtyVo>(1)) data().UpdatePropertyQuantities({*paid});
                       return reply.has(2);  // paid or not, the server must say so
                   });
}

int BindingSocial2Change(GameAccountType newSocialType, const std::string& new_social_id, const std::string& pass, Callback<> done) {
    Values args{PGGlobal.PlayerID, int(newSocialType), new_social_id, pass};
    return request(OperationCode::binding_social_to_change, args, Needs(2), done, [](const Reply& reply) {
        if (auto types = reply.find<Array<GameAccountType>>(1)) setBoundAccounts(*types);
    });
}

}  // namespace pelagor::DMServerHandler
