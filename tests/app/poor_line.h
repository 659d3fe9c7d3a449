// A line between the game and its servers on which anything can happen.
//
//     line.trouble = Trouble::NotAnswered;  // to the next questions,
//     line.operation = Start_Fight;         // of this kind only,
//     line.times = 2;                       // so often
#pragma once
#include "base/main_thread.h"
#include "base/random.h"
#include "tests/servers/new_player.h"

#include <climits>
#include <functional>
#include <optional>

namespace pelagor {

// The game can't tell NotHeard from NotAnswered: in both cases no answer comes.
enum class Trouble { NotSent, NotHeard, NotAnswered, Late, Refused, Damaged, None };

struct PoorLine : RequestSender {
    DirectLine& good;
    Trouble trouble = Trouble::None;
    std::optional<OperationCode> operation;  // none: all
    int times = INT_MAX;
    int delay = 0;  // milliseconds
    int asked = 0;
    Random luck{0};
    std::function<void(OperationCode, const Values&)> hears = [](auto, auto&) {};  // the other end

    explicit PoorLine(DirectLine& good) : good(good) {}
    virtual Trouble happensTo(OperationCode question) {
        bool isMeant = times > 0 && (!operation || operation == question);
        return isMeant ? trouble : Trouble::None;
    }

    int Send(OperationCode question, const Values& args, ReplyHandler handler, int) override {
        using enum Trouble;
        ++asked;
        auto happens = happensTo(question);
        times -= happens != None;

        Reply reply(ErrMsgVo{codeOf(happens), "trouble"});
        if (happens != NotSent && happens != NotHeard) hears(question, args);
        if (happens == None || happens == NotAnswered || happens == Late || happens == Damaged) {
            Bytes answer = good.answerTo(question, args);
            if (happens == Damaged) damage(answer);
            if (happens != NotAnswered) reply = Reply(Payload::Decode(answer));
        }

        auto own = std::make_shared<Turn>();
        auto isNext = always([before = std::exchange(last_, own)] { return before.expired(); });
        auto tell = always([handler, reply, own] { handler(reply); });
        after(happens == Late ? 9000 : delay, always([=] { pollUntil(1, isNext, tell); }));
        return 1;
    }

private:
    // As on the real line no answer overtakes another: each says how much there is of a thing, and the last one counts.
    // A turn ends when its answer has come, or was forgotten.
    struct Turn {};
    std::weak_ptr<Turn> last_;

    static ErrorMsgCode codeOf(Trouble trouble) {
        using enum ErrorMsgCode;
        if (trouble == Trouble::Refused) return SERVER_CLOSED;
        return trouble == Trouble::NotSent ? Client_Timeout_Not_Sented_To_Server : Client_Timeout_Sented_To_Server;
    }
    void damage(Bytes& answer) {
        for (int i = luck.below(1, 9); i > 0; --i) {
            int place = luck.below(0, int(answer.size()));
            answer[std::size_t(place)] = std::uint8_t(luck.below(0, 256));
        }
    }
};

}  // namespace pelagor
