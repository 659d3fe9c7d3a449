/*
 * Builds mail records from table rows or server messages, and keeps the server's ones in memory
 * and in files. Lookups try the table first and then the cache, whose key is the number together
 * with whether the mail has goods. Loading reads both files and passes each mail through the same
 * path as a newly arrived one. Saving writes only the list it is handed, not the cache, so callers
 * must supply all that should remain. The player's own dates and read state are kept apart, in
 * Mail.
 */
#include "config/trade/mails.h"

#include "base/text.h"
#include "config/reading/code_table_load.h"
#include "config/reading/marked_text.h"
#include "core/code_text.h"
#include "core/global_state.h"
#include "core/user_data.h"

namespace pelagor {

template class CodeTable<Mail_XML, MailRecord>;

namespace {

// A mail with goods, as the files hold it.
struct ToolMailInfo : MailInfoVo {
    std::vector<PropertyTypeQtyVo> QtyList;
    static const Fields fields;
};
// Names the inherited fields again beside QtyList, so that the base part of the mail goes into the
// file as well.
const Fields ToolMailInfo::fields{
    FIELDS(ToolMailInfo, ID, Category, Subjet, Sender_Name, Active_Time, Expired_Time, Content, QtyList)};

// Reads both IDs at each call, so the same pattern leads to another file once the player or the
// server changes.
std::string fileOf(std::string_view pattern) {
    return fill(pattern, {std::to_string(PGGlobal.PlayerID), std::to_string(PGGlobal.GameServerID)});
}

}  // namespace

void MailRecord::SetupData(const Mail_XML& row) {
    Code = row.Code;
    Category = ENUM_Data_MailCategory(row.Category);
    Subject = ResolveMessages(row.Subject);
    SenderName = ResolveMessages(row.Sender);
    Content = ResolveMessages(row.Content);

    // HasGains() looks at Category, which therefore has to be set above. Gains is appended to, not
    // emptied, so the record should be a fresh one.
    if (HasGains())
        for (auto& gain : row.GainProperties) Gains.push_back({CodeDataToInt(gain.Code), gain.Qty});
}

// Fills in the texts only; a message of this type brings no attachments, so Gains stays as it was.
void MailRecord::SetupData(const MailInfoVo& mail) {
    Code = mail.ID;
    Category = ENUM_Data_MailCategory(ValueDataToInt(mail.Category));
    Subject = ResolveMessages(mail.Subjet);
    SenderName = ResolveMessages(mail.Sender_Name);
    Content = ResolveMessages(mail.Content);
}

void MailRecord::SetupData(const ToolMailInfoVo& mail) {
    // The cast picks the overload for plain mails. Without it the method would call itself without
    // end.
    SetupData(static_cast<const MailInfoVo&>(mail));
    if (HasGains())
        for (auto& gain : mail.ToolInfo) Gains.push_back({CodeDataToInt(gain.Type_Code), gain.Qty});
}

std::shared_ptr<MailRecord> Data_BasicMailCollection::GetMail(int code, bool hasGains) const {
    auto mail = Get(code);
    // A table mail of the other kind doesn't count: if the table has 7 without goods, GetMail(7,
    // true) goes on to the cache entry {7, true}.
    if (mail && mail->HasGains() == hasGains) return mail;

    auto cached = cached_.find({code, hasGains});
    return cached == cached_.end() ? nullptr : cached->second;
}

template <class Vo>
std::shared_ptr<MailRecord> Data_BasicMailCollection::addCached(const Vo& mail, bool hasGains) {
    // The first description wins: a mail already known, from the table or the cache, is returned
    // and not updated.
    if (auto known = GetMail(mail.ID, hasGains)) return known;

    auto record = std::make_shared<MailRecord>();
    record->SetupData(mail);
    // The kind in the key comes from the message's type, not from the record's category.
    cached_[{mail.ID, hasGains}] = record;
    return record;
}

std::shared_ptr<MailRecord> Data_BasicMailCollection::AddCachedMail(const MailInfoVo& mail) {
    return addCached(mail, false);
}
std::shared_ptr<MailRecord> Data_BasicMailCollection::AddCachedMail(const ToolMailInfoVo& mail) {
    return addCached(mail, true);
}

void Data_BasicMailCollection::LoadCachedMail() {
    // Must come first, since addCached would otherwise keep the former player's mail wherever the
    // numbers coincide.
    cached_.clear();
    for (auto& mail : LoadCommonMail()) AddCachedMail(mail);
    for (auto& mail : LoadToolMail()) AddCachedMail(mail);
}

std::vector<MailInfoVo> Data_BasicMailCollection::LoadCommonMail() {
    auto cached = PGUserData::LoadFromFile<MailInfoVo>(fileOf(CommonMailFile));
    return cached.value_or(std::vector<MailInfoVo>());
}

std::vector<ToolMailInfoVo> Data_BasicMailCollection::LoadToolMail() {
    auto cached = PGUserData::LoadFromFile<ToolMailInfo>(fileOf(ToolMailFile));
    if (!cached) return {};

    std::vector<ToolMailInfoVo> mails;
    // Takes the MailInfoVo part of the file's mail and moves QtyList over to ToolInfo;
    // SaveToolMail does the reverse.
    for (auto& mail : *cached) mails.push_back({mail, mail.QtyList});
    return mails;
}

void Data_BasicMailCollection::SaveCommonMail(const std::vector<MailInfoVo>& mails) {
    PGUserData::SaveToFile(fileOf(CommonMailFile), mails);
}

void Data_BasicMailCollection::SaveToolMail(const std::vector<ToolMailInfoVo>& mails) {
    std::vector<ToolMailInfo> cached;
    for (auto& mail : mails) cached.push_back({mail, mail.ToolInfo});
    PGUserData::SaveToFile(fileOf(ToolMailFile), cached);
}

void Mail::MarkRead() {
    ReadTime.Set(DateTime::localNow());
    Readed = true;
}

void Mail::SetupData(const CommonMailInfoVo& mail) {
    ID = mail.ID;
    // Zero ticks mean unread. ReadTime is then left alone, so Readed is the one to ask.
    Readed = mail.Read_Time.ticks() != 0;
    if (Readed) ReadTime.Set(mail.Read_Time);
    ActiveTime.Parse(mail.Active_Time);
    ExpiredTime.Parse(mail.Expired_Time);
}

// Leaves Readed and ReadTime untouched, as nothing about reading is taken from this message.
void Mail::SetupData(const ToolMailReceivingVo& mail) {
    ID = mail.Mail_ID;
    ReceivingID = mail.Receiving_ID;
    ActiveTime.Parse(mail.Active_Time);
    ExpiredTime.Parse(mail.Expired_Time);
}

}  // namespace pelagor
