// The form of a question to the servers. It is written like a function: what it carries, and what answers it.
//
//     struct Crop {
//         std::string Since;
//         int Amount = 0;
//         std::optional<EntityVo> Stuff;
//     };
//     inline constexpr auto Harvest = Question<Crop(int building, int units)>{exec_harvest};
//
// The members of such a record stand in the order in which they travel; an answer of a single item needs none. What
// is missing, or is of another type, is as in a fresh record. Where it matters whether it was there, it is a
// std::optional. A place that says nothing is a std::nullptr_t.
#pragma once
#include "base/members.h"
#include "core/global_state.h"
#include "net/request_sender.h"

namespace pelagor {

// ---- Answers and their items

template <class Answer> concept IsOneItem = !std::is_aggregate_v<Answer> || requires { Answer::fields; };

template <class Answer> constexpr std::size_t CountItems() {
    if constexpr (IsOneItem<Answer>) return 1;
    else return countMembers<Answer>();
}
template <class Answer, class Use> auto WithItems(Answer& answer, Use use) {
    if constexpr (IsOneItem<Answer>) return use(answer);
    else return withMembers(answer, use);
}

template <class T> void ReadItem(const Reply& reply, std::size_t index, T& item) {
    if (auto read = reply.Find<T>(index)) item = std::move(*read);
}
template <class T> void ReadItem(const Reply& reply, std::size_t index, std::optional<T>& item) {
    if (auto read = reply.Find<T>(index)) item.emplace(std::move(*read));
}
template <class T> void ReadItem(const Reply& reply, std::size_t index, std::optional<std::optional<T>>& item) {
    if (reply.Has(index + 1)) ReadItem(reply, index, item.emplace());
}
inline void ReadItem(const Reply&, std::size_t, std::nullptr_t) {}

template <class Answer> Answer ReadAnswer(const Reply& reply) {
    Answer answer{};
    std::size_t index = 0;  // there stands the result
    WithItems(answer, [&](auto&... item) { (ReadItem(reply, ++index, item), ...); });
    return answer;
}

template <class T> Value ValueOf(const T& item) { return item; }
template <class T> Value ValueOf(const std::optional<T>& item) { return item ? ValueOf(*item) : nullptr; }

template <class Answer> Values ValuesOf(const Answer& answer) {
    return WithItems(answer, [](auto&... item) { return Values{ValueOf(item)...}; });
}

// ---- Questions

// What a question may say behind its operation.
struct WithoutPlayer {};  // it doesn't begin with the player's number
struct AtLeast {          // so many of the answer's items are enough; else all of them must come back
    std::size_t Items;
    constexpr explicit AtLeast(std::size_t items) : Items(items) {}
};

template <class Answer> struct ReadyQuestion {  // with all that it carries
    OperationCode Operation;
    Values Args;
    std::size_t Needed;  // so many items must come back
};
template <class Answer> int SendRequest(const ReadyQuestion<Answer>& question, ReplyHandler handler) {
    return SendRequest(question.Operation, question.Args, std::move(handler));
}

template <class Form> struct Question;
template <class Answer, class... Carried> struct Question<Answer(Carried...)> {
    OperationCode Operation;
    std::size_t Least = CountItems<Answer>();
    bool NamesPlayer = true;

    constexpr Question(OperationCode operation) : Operation(operation) {}
    constexpr Question(OperationCode operation, AtLeast least) : Operation(operation), Least(least.Items) {}
    constexpr Question(OperationCode operation, WithoutPlayer) : Operation(operation), NamesPlayer(false) {}

    ReadyQuestion<Answer> operator()(const Carried&... carried) const {
        Values args;
        if (NamesPlayer) args.push_back(PGGlobal.PlayerID);
        (args.push_back(carried), ...);
        return {Operation, std::move(args), Needed()};
    }

    std::size_t Needed() const { return 1 + Least; }  // with the result
    std::optional<Answer> AnswerIn(const Reply& reply) const {  // none when it was refused, or is too short
        if (!reply.Has(Needed())) return {};
        return ReadAnswer<Answer>(reply);
    }
};

}  // namespace pelagor
