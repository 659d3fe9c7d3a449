/*
 * Sends a new player name or a new account binding to the server and brings the global state up to
 * date from the answer. The handlers given to RequestForLatest do the updating.
 */
#include "requests/account.h"

#include "core/global_state.h"
#include "data/data_center.h"

namespace pelagor::DMServerHandler {

void SetBoundAccounts(const std::vector<GameAccountType>& types) {
    // The new list replaces the old one.
    PGGlobal.PlayerAccountBindList.clear();
    for (auto type : types) PGGlobal.PlayerAccountBindList.push_back(int(type));
}

int UpdatePlayerName(const std::string& playerName, Callback<> done) {
    using Paid = std::optional<PropertyQtyVo>;  // none: this change was free
    return RequestForLatest(ask::Rename(playerName), done, [playerName](const std::optional<Paid>& paid) {
        PGGlobal.PlayerNickname = playerName;
        PGGlobal.PlayerNicknameModified = true;
        // An answer with an empty inner value is a free change: no quantities are updated, yet the
        // result is true.
        if (paid && *paid) Data().UpdatePropertyQuantities({**paid});
        return paid.has_value();
    });
}

int BindingSocial2Change(GameAccountType newSocialType, const std::string& newSocialId, const std::string& pass,
                         Callback<> done) {
    auto question = ask::BindAccount(int(newSocialType), newSocialId, pass);
    return RequestForLatest(question, done, [](const std::optional<Array<GameAccountType>>& types) {
        // Without types in the answer the stored list stays as it is.
        if (types) SetBoundAccounts(*types);
    });
}

}  // namespace pelagor::DMServerHandler
