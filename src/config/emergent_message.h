// A notice that the servers publish for a while: maintenance, an event.
#pragma once
#include "core/date_value.h"
#include "net/records.h"

namespace pelagor {

struct EmergentMessage {
    int ID = -1;
    std::string Message;
    ServerDateTimeValue ActiveTime, ExpiredTime, CreateTime;

    void SetupData(const EmergentMsgVo& vo) {
        ID = vo.ID;
        Message = vo.Msg;
        ActiveTime.Parse(vo.Active_Time);
        ExpiredTime.Parse(vo.Expired_Time);
        CreateTime.Set(vo.Create_Time);
    }
};

}  // namespace pelagor
