/*
 * Loads two kinds of mail, common and tool, each in up to two steps: first the list, then the
 * texts that aren't cached yet. CommonMail and ToolMail hold what differs between the kinds, so
 * that onListReply and onTextsReply are written once. The marks lastCommon_, lastTool_ and
 * lowestTool_ move as mails are added and tell the server what LoadNewMail has already seen. Texts
 * that arrive are saved for the next start.
 */
#include "data/player_mails.h"

#include "net/questions.h"

#include <algorithm>
#include <set>

namespace pelagor {
namespace {

struct CommonMail {
    using Info = CommonMailInfoVo;
    static constexpr auto& list = ask::GetPlayerNonToolMail;
    static constexpr auto& texts = ask::GetMultiMailInfo;
    static constexpr bool hasGains = false;
    static int idOf(const Info& mail) { return mail.ID; }
    static constexpr auto cached = Data_BasicMailCollection::LoadCommonMail;
    static constexpr auto save = Data_BasicMailCollection::SaveCommonMail;
};

// The id here is that of the text. Each mail received also has a ReceivingID, under which it is
// stored.
struct ToolMail {
    using Info = ToolMailReceivingVo;
    static constexpr auto& list = ask::GetPlayerToolMail;
    static constexpr auto& texts = ask::GetMultiToolMailInfo;
    static constexpr bool hasGains = true;
    static int idOf(const Info& mail) { return mail.Mail_ID; }
    static constexpr auto cached = Data_BasicMailCollection::LoadToolMail;
    static constexpr auto save = Data_BasicMailCollection::SaveToolMail;
};

}  // namespace

void PlayerMailCollection::Request() {
    texts_.LoadCachedMail();  // of the player, who is known by now
    // Emptied before asking, because 0 for all marks asks from the beginning.
    common_.clear();
    tool_.clear();
    ask(0, 0, 0);
}

void PlayerMailCollection::LoadNewMail(Round::Ended done) {
    // While another round is open, nothing is asked, and done hears of the end of that one.
    if (BeginMore(std::move(done))) ask(lastCommon_, lastTool_, lowestTool_);
}

void PlayerMailCollection::ask(int lastCommon, int lastTool, int lowestTool) {
    auto common = Answer(bind(this, &PlayerMailCollection::onListReply<CommonMail>));
    auto tool = Answer(bind(this, &PlayerMailCollection::onListReply<ToolMail>));
    SendRequest(ask::GetPlayerNonToolMail(lastCommon), std::move(common));
    SendRequest(ask::GetPlayerToolMail(lastTool, lowestTool), std::move(tool));
}

void PlayerMailCollection::Clear() {
    common_.clear();
    tool_.clear();
    forgetMarks();
}

template <class Kind> bool PlayerMailCollection::onListReply(const Reply& reply) {
    auto mails = Kind::list.AnswerIn(reply);
    if (!mails) return false;

    std::vector<typename Kind::Info> unknown;
    std::set<int> ids;
    for (auto& mail : *mails) {
        // A mail whose text is cached can be shown at once; the others wait for their texts.
        if (auto text = texts_.GetMail(Kind::idOf(mail), Kind::hasGains)) {
            add(text, mail);
        } else {
            unknown.push_back(mail);
            // A set, so that a text shared by several mails is asked for once.
            ids.insert(Kind::idOf(mail));
        }
    }

    auto take = bind(this, &PlayerMailCollection::onTextsReply<Kind>, std::move(unknown));
    // Answer is called while the list's own reply is still being handled, so the round doesn't end
    // before the texts are there, too.
    if (!ids.empty()) SendRequest(Kind::texts({ids.begin(), ids.end()}), Answer(take));
    return true;
}

template <class Kind>
bool PlayerMailCollection::onTextsReply(const std::vector<typename Kind::Info>& mails, const Reply& reply) {
    auto texts = Kind::texts.AnswerIn(reply);
    if (!texts) {
        forgetMarks();  // the marks may be beyond these mails, which would then never be asked for again
        return false;
    }

    auto cache = Kind::cached();
    // Texts of mails that are gone leave the cache, or it would grow forever. With 4, 5 and 6
    // cached, 5 and 6 still held and 9 just arrived, 5, 6 and 9 are saved.
    std::set<int> held;
    for (auto& mail : GetMailList()) held.insert(mail->ID);
    std::erase_if(cache, [&](auto& text) { return !held.contains(text.ID); });

    for (auto& text : *texts) {
        auto record = texts_.AddCachedMail(text);
        // No early end: several mails may share this text.
        for (auto& mail : mails)
            if (Kind::idOf(mail) == text.ID) add(record, mail);
        cache.push_back(text);
    }

    Kind::save(cache);
    return true;
}

void PlayerMailCollection::add(const std::shared_ptr<const MailRecord>& text, const CommonMailInfoVo& info) {
    auto mail = std::make_shared<Mail>(text);
    mail->SetupData(info);
    common_.set(mail->ID, mail);
    lastCommon_ = std::max(lastCommon_, mail->ID);
}

void PlayerMailCollection::add(const std::shared_ptr<const MailRecord>& text, const ToolMailReceivingVo& info) {
    // A tool mail with nothing to gain isn't listed and doesn't move the marks.
    if (!text->HasGains()) return;

    auto mail = std::make_shared<Mail>(text);
    mail->SetupData(info);
    // Stored by ReceivingID, since two mails with the same text would otherwise replace each
    // other.
    tool_.set(mail->ReceivingID, mail);

    lastTool_ = std::max(lastTool_, mail->ID);
    lowestTool_ = std::min(lowestTool_, mail->ID);
}

bool PlayerMailCollection::HasNew() const {
    // Any tool mail in the list counts as new, read or not.
    return !tool_.empty() || std::ranges::any_of(common_, [](auto& entry) { return !entry.second->Readed; });
}

std::vector<std::shared_ptr<Mail>> PlayerMailCollection::GetMailList() const {
    std::vector<std::shared_ptr<Mail>> mails;
    for (auto kind : {&common_, &tool_})
        for (auto& [id, mail] : *kind) mails.push_back(mail);
    // Oldest first. At equal times, common mails stay ahead of tool mails, as they were collected
    // in that order.
    std::ranges::stable_sort(mails, {}, [](auto& mail) { return mail->ActiveTime.Ticks(); });
    return mails;
}

void PlayerMailCollection::MarkMailRead(int id) {
    // Looks among common mails only.
    if (auto mail = common_.get(id)) mail->MarkRead();
}

}  // namespace pelagor
