/*
 * Fetches the notices: Request begins anew, while LoadNewEmergentMessage asks just for what came
 * after newest_; both answers go through onMessagesReply, which adds to messages_ and counts the
 * new ones.
 */
#include "data/emergent_messages.h"

#include "net/questions.h"

namespace pelagor {

void EmergentMessageCollection::Request() {
    messages_.clear();
    SendRequest(ask::GetPlayerEmergentMessages(), Answer(bind(this, &EmergentMessageCollection::onMessagesReply)));
}

void EmergentMessageCollection::LoadNewEmergentMessage(Fetched done) {
    auto tell = [this, done = std::move(done)](DMServerResultStatus status) { done(status, newOnes_); };
    if (!BeginMore(bind(this, tell))) return;

    auto answer = Answer(bind(this, &EmergentMessageCollection::onMessagesReply));
    SendRequest(ask::GetPlayerEmergentMessagesSince(newest_), std::move(answer));
}

bool EmergentMessageCollection::onMessagesReply(const Reply& reply) {
    // Reset before the answer is read, so that a failed one leaves no old count behind.
    newOnes_ = 0;
    auto messages = ask::GetPlayerEmergentMessages.AnswerIn(reply);
    if (!messages) return false;

    for (auto& vo : *messages) {
        auto message = std::make_shared<EmergentMessage>();
        message->SetupData(vo);

        newest_ = std::max(newest_, vo.Create_Time);
        // An id that is held already isn't counted: with 4 held, an answer of 4 and 5 adds 1.
        newOnes_ += messages_.tryAdd(vo.ID, std::move(message));
    }
    return true;
}

std::vector<std::shared_ptr<EmergentMessage>> EmergentMessageCollection::GetMessageList() const {
    std::vector<std::shared_ptr<EmergentMessage>> list;
    for (auto& [id, message] : messages_) list.push_back(message);
    return list;
}

}  // namespace pelagor
