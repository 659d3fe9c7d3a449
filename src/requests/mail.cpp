/*
 * Marks, removes and empties letters. The local list follows the server: a letter changes here
 * only when the answer has been taken, so a refused request leaves it as it was.
 */
#include "requests/mail.h"

#include "data/data_center.h"
#include "data/player_mails.h"

namespace pelagor::DMServerHandler {

int PlayerReadMail(int mailID, Callback<> done) {
    return RequestForLatest(ask::ReadMail(mailID), done, [mailID](Done) { Data().PlayerMails.MarkMailRead(mailID); });
}

int RemoveCommonMail(int mailID, Callback<> done) {
    return RequestForLatest(ask::RemoveMail(mailID), done, [mailID](Done) {
        Data().PlayerMails.RemoveCommonMail(mailID);
    });
}

int ReceiveThingsFromMail(const std::vector<int>& receivingIDList, Callback<GainedThings> done) {
    // The list is copied, as the answer comes after this call has returned. `done` is called after
    // the letters are gone, so a screen that redraws then no longer finds them.
    return RequestForLatest(ask::TakeFromMails(receivingIDList), done, [receivingIDList](const Received& received) {
        Data().UpdateEntities(received.Entities);
        for (int id : receivingIDList) Data().PlayerMails.RemoveToolMail(id);
        return received.Things;
    });
}

}  // namespace pelagor::DMServerHandler
