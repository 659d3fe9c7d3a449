// What the player does with letters.
#pragma once
#include "requests/request.h"

#include <vector>

namespace pelagor::DMServerHandler {

int PlayerReadMail(int mailID, Callback<> done);
int RemoveCommonMail(int mailID, Callback<> done);
int ReceiveThingsFromMail(const std::vector<int>& receivingIDList, Callback<GainedThings> done);

}  // namespace pelagor::DMServerHandler
