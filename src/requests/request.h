// The frame of every request. A request says what it sends, how many items it needs back, what they change, and what the
// screen gets to show:
//
//     int DMServerHandler::UpgradeSkill(int skillID, Callback<> done) {
//         return request(OperationCode::upgrade_player_skill, {PGGlobal.PlayerID, skillID}, Needs(4), done, [](const Reply& reply) {
//             data().PlayerSkills.Update(reply.find<EntityVo>(2));
//             data().UpdatePropertyQuantities(reply.get<std::vector<PropertyQtyVo>>(3));
//         });
//     }
#pragma once
#include "net/request_sender.h"

namespace pelagor {

// Called with what the answer shows: one value, a fresh one when the request failed, or none.
template <class... T> using Callback = Delegate<void(DMServerResultStatus, const T&...)>;

enum class Needs : std::size_t {};  // items that the answer must hold, the result included

// `apply` returns what is shown, if anything. It may also turn the answer down, by an empty optional or by false.
template <class Apply> bool takeAnswer(const Apply& apply, const Reply& reply) {
    if constexpr (!std::is_void_v<decltype(apply(reply))>) return apply(reply);
    else apply(reply);
    return true;
}
template <class Apply, class T> bool takeAnswer(const Apply& apply, const Reply& reply, T& shown) {
    std::optional<T> result = apply(reply);
    if (result) shown = std::move(*result);
    return result.has_value();
}

template <class... T, class Apply>
int request(OperationCode operation, const Values& args, Needs needs, Delegate<void(DMServerResultStatus, const T&...)> done, Apply apply) {
    static_assert(!std::is_pointer_v<Apply>, "write a lambda: requests that pass functions of one kind would share their answers");
    static Callback<T...> latest;  // a second request of a kind takes the answers to both
    latest = std::move(done);
    return SendRequest(operation, args, always([needs, apply](const Reply& reply) {
        auto answered = [&](T... shown) {
            bool complete = reply.has(std::size_t(needs)) && takeAnswer(apply, reply, shown...);
            latest({complete, reply.status().ResultCode}, shown...);
        };
        answered(T()...);
    }));
}

}  // namespace pelagor
