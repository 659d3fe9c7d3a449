// Mails: their texts and attachments, from the tables or from the server, and what the player did with them.
#pragma once
#include "config/reading/code_table.h"
#include "config/reading/rows.h"
#include "core/date_value.h"
#include "net/records.h"

#include <map>

namespace pelagor {

enum class ENUM_Data_MailCategory { Common = 1, GoodsStuff, Important };

struct MailGainItem {
    int TypeCode = -1, Qty = 0;
};

struct MailRecord {
    int Code = -1;
    ENUM_Data_MailCategory Category = ENUM_Data_MailCategory::Common;
    std::string Subject, SenderName, Content;
    std::vector<MailGainItem> Gains;  // of mails of goods and stuff

    bool HasGains() const { return Category == ENUM_Data_MailCategory::GoodsStuff; }
    void SetupData(const Mail_XML& row);
    void SetupData(const MailInfoVo& mail);
    void SetupData(const ToolMailInfoVo& mail);
};

// The mails that the tables know, and those that the server described before:
// they are kept in files, one pair for each player on each server.
class Data_BasicMailCollection : public CodeTable<Mail_XML, MailRecord> {
public:
    Data_BasicMailCollection() : CodeTable("Mails", {.ReportsRepeated = true}) {}
    // Looks in the table first, then among the server's mails. Mails with goods and those without are numbered apart.
    std::shared_ptr<MailRecord> GetMail(int code, bool hasGains) const;

    // All below is for the main thread, once the player has signed in.
    void LoadCachedMail();  // forgets those of the player before
    std::shared_ptr<MailRecord> AddCachedMail(const MailInfoVo& mail);
    std::shared_ptr<MailRecord> AddCachedMail(const ToolMailInfoVo& mail);
    static std::vector<MailInfoVo> LoadCommonMail();
    static std::vector<ToolMailInfoVo> LoadToolMail();
    static void SaveCommonMail(const std::vector<MailInfoVo>& mails);  // in place of those in the file
    static void SaveToolMail(const std::vector<ToolMailInfoVo>& mails);

private:
    template <class Vo> std::shared_ptr<MailRecord> addCached(const Vo& mail, bool hasGains);

    std::map<std::pair<int, bool>, std::shared_ptr<MailRecord>> cached_;  // by number and kind
};

// One mail of the player.
class Mail {
public:
    explicit Mail(std::shared_ptr<const MailRecord> record) : record_(std::move(record)) {}

    int ID = -1;
    int ReceivingID = -1;  // under which the server pays out the attachments
    ServerDateTimeValue ActiveTime, ExpiredTime, ReadTime;
    bool Readed = false;

    const MailRecord& Record() const { return *record_; }
    void MarkRead();
    void SetupData(const CommonMailInfoVo& mail);
    void SetupData(const ToolMailReceivingVo& mail);

private:
    std::shared_ptr<const MailRecord> record_;
};

}  // namespace pelagor
