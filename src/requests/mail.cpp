#include "requests/mail.h"

#include "core/global_state.h"
#include "data/data_center.h"
#include "data/player_mails.h"

namespace pelagor::DMServerHandler {

using enum OperationCode;

int PlayerReadMail(int mailID, Callback<> done) {
    return request(Player_Read_mail, {PGGlobal.PlayerID, mailID}, Needs(1), done, [mailID](const Reply&) {
        data().PlayerMails.MarkMailRead(mailID);
    });
}

int RemoveCommonMail(int mailID, Callback<> done) {
    return request(Remove_common_mail, {PGGlobal.PlayerID, mailID}, Needs(1), done, [mailID](const Reply&) {
        data().PlayerMails.RemoveCommonMail(mailID);
    });
}

int ReceiveThingsFromMail(const std::vector<int>& receivingIDList, Callback<GainedThings> done) {
    return request(Receive_tool_from_mail, {PGGlobal.PlayerID, receivingIDList}, Needs(3), done, [receivingIDList](const Reply& reply) {
        data().UpdateEntities(reply.get<std::vector<EntityVo>>(2));
        for (int id : receivingIDList) data().PlayerMails.RemoveToolMail(id);
        return reply.get<GainedThings>(1);
    });
}

}  // namespace pelagor::DMServerHandler
