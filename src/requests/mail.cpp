#include "requests/mail.h"

#include "data/data_center.h"
#include "data/player_mails.h"

namespace pelagor::DMServerHandler {

int PlayerReadMail(int mailID, Callback<> done) {
    return request(ask::readMail(mailID), done, [mailID](Done) { data().PlayerMails.MarkMailRead(mailID); });
}

int RemoveCommonMail(int mailID, Callback<> done) {
    return request(ask::removeMail(mailID), done, [mailID](Done) { data().PlayerMails.RemoveCommonMail(mailID); });
}

int ReceiveThingsFromMail(const std::vector<int>& receivingIDList, Callback<GainedThings> done) {
    return request(ask::takeFromMails(receivingIDList), done, [receivingIDList](const Received& received) {
        data().UpdateEntities(received.Entities);
        for (int id : receivingIDList) data().PlayerMails.RemoveToolMail(id);
        return received.Things;
    });
}

}  // namespace pelagor::DMServerHandler
