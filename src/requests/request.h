// The frame of every request. A request says what it asks, what the answer changes, and what the screen gets to show:
//
//     int DMServerHandler::UpgradeSkill(int skillID, Callback<> done) {
//         return RequestForLatest(ask::UpgradeSkill(skillID), done, [](const UpgradedSkill& upgraded) {
//             Data().PlayerSkills.Update(upgraded.Skill);
//             Data().UpdatePropertyQuantities(upgraded.Left);
//         });
//     }
//
// net/questions.h lists what can be asked, and what is in the answers.
//
// The same may be asked again before the answer comes. Request() gives each caller an answer of its own,
// RequestForLatest() gives all answers to the last caller, and RequestOnce() refuses, with -1.
#pragma once
#include "net/questions.h"

namespace pelagor {

// Called with what the answer shows: one value, a fresh one when the request failed, or none.
template <class... T> using Callback = Delegate<void(DMServerResultStatus, const T&...)>;

// `apply` returns what is shown, if anything. It may also turn the answer down, by an empty optional or by false.
template <class Apply, class Answer> bool TakeAnswer(const Apply& apply, const Answer& answer) {
    if constexpr (!std::is_void_v<decltype(apply(answer))>) return apply(answer);
    else apply(answer);
    return true;
}
template <class Apply, class Answer, class T> bool TakeAnswer(const Apply& apply, const Answer& answer, T& shown) {
    std::optional<T> result = apply(answer);
    if (result) shown = std::move(*result);
    return result.has_value();
}

template <class Answer, class... Shown, class Apply>
ReplyHandler Answering(const ReadyQuestion<Answer>& question, Callback<Shown...> done, Apply apply) {
    static_assert(!std::is_pointer_v<Apply>,
                  "write a lambda: requests that pass functions of one kind would be taken for one");

    return always([needed = question.Needed, done, apply](const Reply& reply) {
        auto takeAndTell = [&](Shown... shown) {  // fresh values, which stay so when the request has failed
            bool isTaken = reply.Has(needed) && TakeAnswer(apply, ReadAnswer<Answer>(reply), shown...);
            done({isTaken, reply.Status().ResultCode}, shown...);
        };

        takeAndTell(Shown()...);
    });
}

template <class Answer, class... T, class Apply>
int Request(const ReadyQuestion<Answer>& question, Callback<T...> done, Apply apply) {
    return SendRequest(question, Answering(question, done, apply));
}

// Each request has a lambda of its own, and with it a copy of its own of the two functions below. So what is static
// there belongs to one request alone.

template <class Answer, class... T, class Apply>
int RequestForLatest(const ReadyQuestion<Answer>& question, Callback<T...> done, Apply apply) {
    static Callback<T...> latest;
    latest = std::move(done);

    Callback<T...> tellLatest = [](DMServerResultStatus status, const T&... shown) { latest(status, shown...); };
    return Request(question, tellLatest, apply);
}

template <class Answer, class... T, class Apply>
int RequestOnce(const ReadyQuestion<Answer>& question, Callback<T...> done, Apply apply) {
    static std::weak_ptr<void> last;  // it also ends when no answer can come any more
    ReplyHandler answered = Answering(question, done, apply);
    if (!last.expired()) return RefuseRequest(question.Operation, "the last one has no answer yet", answered);

    auto present = std::make_shared<char>();
    last = present;
    return SendRequest(question, always([present, answered](const Reply& reply) {
        last.reset();
        answered(reply);
    }));
}

}  // namespace pelagor
