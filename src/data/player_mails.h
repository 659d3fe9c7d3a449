// The player's mails. The server says only which they are; what stands in them comes from the tables, or is asked for
// once and then kept in a file.
#pragma once
#include "config/trade/mails.h"
#include "data/player_data_manager.h"

namespace pelagor {

class PlayerMailCollection : public PlayerDataManagerBase {
public:
    explicit PlayerMailCollection(Data_BasicMailCollection& texts) : texts_(texts) {}

    void LoadNewMail(Round::Ended done);
    bool HasNew() const;  // unread ones, or goods that wait
    std::vector<std::shared_ptr<Mail>> GetMailList() const;  // the oldest first

    void RemoveCommonMail(int id) { common_.erase(id); }
    void RemoveToolMail(int receivingId) { tool_.erase(receivingId); }
    void MarkMailRead(int id);

private:
    void Request() override;
    void Clear() override;
    void ask(int lastCommon, int lastTool, int lowestTool);
    void forgetMarks() { lastCommon_ = lastTool_ = lowestTool_ = 0; }

    // Common mails and those with goods take the same steps. `Kind` names their records and questions.
    template <class Kind> bool onListReply(const Reply& reply);
    template <class Kind> bool onTextsReply(const std::vector<typename Kind::Info>& mails, const Reply& reply);
    void add(const std::shared_ptr<const MailRecord>& text, const CommonMailInfoVo& mail);
    void add(const std::shared_ptr<const MailRecord>& text, const ToolMailReceivingVo& mail);

    Data_BasicMailCollection& texts_;
    OrderedMap<int, std::shared_ptr<Mail>> common_, tool_;  // by the mail's ID, and by its ReceivingID

    // Beyond these ids mails are new. Some with goods count down below 0.
    int lastCommon_ = 0, lastTool_ = 0, lowestTool_ = 0;
};

}  // namespace pelagor
