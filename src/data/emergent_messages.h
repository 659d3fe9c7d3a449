// The notices that the servers have published, such as a maintenance.
#pragma once
#include "base/ordered_map.h"
#include "config/emergent_message.h"
#include "data/player_data_manager.h"

#include <memory>

namespace pelagor {

class EmergentMessageCollection : public PlayerDataManagerBase {
public:
    using Fetched = Delegate<void(DMServerResultStatus, const int& newOnes)>;
    void LoadNewEmergentMessage(Fetched done);  // those that came after the newest one
    std::vector<std::shared_ptr<EmergentMessage>> GetMessageList() const;

private:
    void Request() override;
    void Clear() override {
        messages_.clear();
        newest_ = {};
    }
    bool onMessagesReply(const Reply& reply);

    OrderedMap<int, std::shared_ptr<EmergentMessage>> messages_;
    DateTime newest_;
    int newOnes_ = 0;  // of the latest answer
};

}  // namespace pelagor
