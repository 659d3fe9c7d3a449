// The frame of every request. A request says what it sends, how many items it needs back, what they change, and what the
// screen gets to show:
//
//     int DMServerHandler::UpgradeSkill(int skillID, Callback<> done) {
//         return request(OperationCode::upgrade_player_skill, {PGGlobal.PlayerID, skillID}, Needs(4), done, [](const Reply& reply) {
//             data().PlayerSkills.Update(reply.find<EntityVo>(2));
//             data().UpdatePropertyQuantities(reply.get<std::vector<PropertyQtyVo>>(3));
//         });
//     }
//
// The same may be asked again before the answer comes. Then request() gives all answers to whoever asked last, requestEach() gives
// each asker his own, and requestOnce() refuses, with -1.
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

template <class... T, class Apply> ReplyHandler answering(Needs needs, Callback<T...> done, Apply apply) {
    static_assert(!std::is_pointer_v<Apply>, "write a lambda: requests that pass functions of one kind would be taken for one");
    return always([needs, done, apply](const Reply& reply) {
        auto answered = [&](T... shown) {
            bool complete = reply.has(std::size_t(needs)) && takeAnswer(apply, reply, shown...);
            done({complete, reply.status().ResultCode}, shown...);
        };
        answered(T()...);
    });
}

template <class... T, class Apply>
int requestEach(OperationCode operation, const Values& args, Needs needs, Callback<T...> done, Apply apply) {
    return SendRequest(operation, args, answering(needs, done, apply));
}

template <class... T, class Apply>
int request(OperationCode operation, const Values& args, Needs needs, Callback<T...> done, Apply apply) {
    static Callback<T...> latest;  // of this request alone: its lambda makes this a function of its own
    latest = std::move(done);
    Callback<T...> tellLatest = [](DMServerResultStatus status, const T&... shown) { latest(status, shown...); };
    return requestEach(operation, args, needs, tellLatest, apply);
}

template <class... T, class Apply>
int requestOnce(OperationCode operation, const Values& args, Needs needs, Callback<T...> done, Apply apply) {
    static std::weak_ptr<void> waiting;  // of this request alone, too: its last question, which also ends when no answer can come any more
    ReplyHandler answered = answering(needs, done, apply);
    if (!waiting.expired()) return refuseRequest(operation, "the last one has no answer yet", answered);
    auto question = std::make_shared<char>();
    waiting = question;
    return SendRequest(operation, args, always([question, answered](const Reply& reply) {
        waiting.reset();
        answered(reply);
    }));
}

}  // namespace pelagor
