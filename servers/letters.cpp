// Mail and notices. The game asks for those that came after the last ones it knows.
#include "servers/letters.h"

#include "config/all_tables.h"
#include "config/trade/mails.h"
#include "core/code_text.h"
#include "core/fixed_texts.h"
#include "servers/things.h"

namespace pelagor {

constexpr std::string_view thingsCategory = "2";  // of letters with things in them, which are numbered apart

// Receiving_ID is what the game names when it empties the letter, and Mail_ID is where unpack
// finds the contents. Here both are the same number.
void sendLetter(Player& player, int number, DateTime now) {
    ToolMailReceivingVo letter{.Receiving_ID = number, .Mail_ID = number, .Active_Time = now.text(LongDateFormat)};
    player.ToolMails.push_back(letter);  // it waits for ever
}

// Stores the text and the letter under one new number, so that unpack can find the contents later.
// An ID or Category that the caller has set is overwritten.
void writeLetter(Player& player, ToolMailInfoVo letter, DateTime now) {
    letter.ID = ++player.LastLetter;
    letter.Category = thingsCategory;
    player.MailTexts.push_back(std::move(letter));
    // Takes the number from the player, since the letter has been moved away.
    sendLetter(player, player.LastLetter, now);
}

// Writes the codes as text, and unpack turns them back into numbers.
std::vector<PropertyTypeQtyVo> enclosed(const std::vector<Data_GainProperty>& things) {
    std::vector<PropertyTypeQtyVo> contents;
    for (auto& thing : things) contents.push_back({codeText(thing.Code), thing.Qty});
    return contents;
}

namespace {

using enum ErrorMsgCode;

template <class Records, class Condition> Records only(const Records& records, Condition condition) {
    Records some;
    std::ranges::copy_if(records, std::back_inserter(some), condition);
    return some;
}

// Both kinds of letters lie in one list and their numbers may coincide, so the type of record
// asked for decides which category fits. Numbers that aren't found are simply missing from the
// answer.
template <class Record> std::vector<Record> textsOf(const Call& call, const std::vector<int>& ids) {
    constexpr bool withThings = std::is_same_v<Record, ToolMailInfoVo>;
    std::vector<Record> texts;
    for (auto& mail : call.player().MailTexts) {
        bool hasThings = mail.Category == thingsCategory;
        if (hasThings == withThings && std::ranges::count(ids, mail.ID)) texts.push_back(mail);
    }
    return texts;
}

// Looks among the player's own texts and in the tables, and appends what either has under this
// number.
void unpack(const Player& player, Rules& rules, int number, Things& things) {
    for (auto& mail : player.MailTexts)
        if (mail.ID == number && mail.Category == thingsCategory)
            for (auto& thing : mail.ToolInfo) things.push_back({CodeDataToInt(thing.Type_Code), thing.Qty});

    constexpr bool hasGains = true;
    if (auto mail = rules->BasicMails.GetMail(number, hasGains))
        for (auto& thing : mail->Gains) things.push_back({thing.TypeCode, thing.Qty});
}

// All of it or, without room, nothing.
Received takeFromLetters(Call& call, const std::vector<int>& ids) {
    auto& player = call.changeAndSave();
    Things things;
    // The condition runs once for each letter, so its contents are added once, even if the game
    // lists a number twice. Only the entry in ToolMails goes, the text stays in MailTexts.
    auto taken = std::erase_if(player.ToolMails, [&](auto& letter) {
        bool isAsked = std::ranges::count(ids, letter.Receiving_ID);
        if (isAsked) unpack(player, call.rules, letter.Mail_ID, things);
        return isAsked;
    });
    // Refused only if none of the numbers fits. Otherwise the unknown ones are passed over.
    if (!taken) throw Refusal{Mail_not_found_player_mail};  // some may have been emptied on another device

    auto gains = gainIfItFits(player, call.world, together(things));
    return {gains.Things, gains.Entities};
}

}  // namespace

const OperationTable letterOperations{
    {ask::GetPlayerEmergentMessagesSince, [](Call& call, DateTime since) {
        // A date of zero ticks asks for all notices.
        auto isNew = [since](auto& notice) { return notice.Create_Time > since || !since.ticks(); };
        return only(call.player().Notices, isNew);
    }},
    {ask::GetPlayerNonToolMail, [](Call& call, int last) {
        auto isNew = [last](auto& mail) { return mail.ID > last; };
        return only(call.player().Mails, isNew);
    }},
    {ask::GetPlayerToolMail, [](Call& call, int last, int lowest) {
        // The game names both ends of what it knows. With last 20 and lowest 5, letters 3 and 21
        // are sent and 12 isn't.
        auto isNew = [=](auto& mail) { return mail.Mail_ID > last || mail.Mail_ID < lowest; };
        return only(call.player().ToolMails, isNew);
    }},
    {ask::GetMultiMailInfo, textsOf<MailInfoVo>},
    {ask::GetMultiToolMailInfo, textsOf<ToolMailInfoVo>},
    {ask::ReadMail, [](Call& call, int id) {
        // An unknown number changes nothing and is answered like any other.
        for (auto& mail : call.changeAndSave().Mails)
            if (mail.ID == id) mail.Read_Time = call.now();
        return Done();
    }},
    {ask::RemoveMail, [](Call& call, int id) {
        std::erase_if(call.changeAndSave().Mails, [id](auto& mail) { return mail.ID == id; });
        return Done();
    }},
    {ask::TakeFromMails, takeFromLetters},
};

}  // namespace pelagor
