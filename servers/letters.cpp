// Mail and notices. The game asks for those that came after the last ones it knows.
#include "servers/letters.h"

#include "config/all_tables.h"
#include "config/trade/mails.h"
#include "core/code_text.h"
#include "core/fixed_texts.h"
#include "servers/things.h"

namespace pelagor {

constexpr std::string_view WithThings = "2";  // the category of such letters, which are numbered apart

void sendLetter(Player& player, int number, DateTime now) {
    player.ToolMails.push_back({.Receiving_ID = number, .Mail_ID = number, .Active_Time = now.text(LongDateFormat)});  // it waits for ever
}

void writeLetter(Player& player, ToolMailInfoVo letter, DateTime now) {
    letter.ID = ++player.LastLetter;
    letter.Category = WithThings;
    player.MailTexts.push_back(std::move(letter));
    sendLetter(player, player.LastLetter, now);
}

std::vector<PropertyTypeQtyVo> enclosed(const std::vector<Data_GainProperty>& things) {
    std::vector<PropertyTypeQtyVo> contents;
    for (auto& thing : things) contents.push_back({codeText(thing.Code), thing.Qty});
    return contents;
}

namespace {

using enum OperationCode;
using enum ErrorMsgCode;

template <class Records, class Condition> Records only(const Records& records, Condition condition) {
    Records some;
    std::ranges::copy_if(records, std::back_inserter(some), condition);
    return some;
}

template <class Record> std::vector<Record> textsOf(const Asked& asked) {
    constexpr bool withThings = std::is_same_v<Record, ToolMailInfoVo>;
    auto ids = asked.get<std::vector<int>>(0);
    std::vector<Record> texts;
    for (auto& mail : asked.player().MailTexts)
        if (std::ranges::count(ids, mail.ID) && (mail.Category == WithThings) == withThings) texts.push_back(mail);
    return texts;
}

void unpack(const Player& player, Rules& rules, int number, Things& things) {
    for (auto& mail : player.MailTexts)
        if (mail.ID == number && mail.Category == WithThings)
            for (auto& thing : mail.ToolInfo) things.push_back({CodeDataToInt(thing.Type_Code), thing.Qty});
    if (auto mail = rules->BasicMails.GetMail(number, true))
        for (auto& thing : mail->Gains) things.push_back({thing.TypeCode, thing.Qty});
}

Values takeFromLetters(Asked& asked) {
    auto& player = asked.change();
    Things things;
    auto taken = std::erase_if(player.ToolMails, [&, ids = asked.get<std::vector<int>>(1)](auto& letter) {
        bool isAsked = std::ranges::count(ids, letter.Receiving_ID);
        if (isAsked) unpack(player, asked.rules, letter.Mail_ID, things);
        return isAsked;
    });
    if (!taken) throw Refusal{Mail_not_found_player_mail};  // some may have been emptied on another device
    auto gains = gainIfItFits(player, asked.world, together(things));
    return {gains.Things, gains.Entities};
}

}  // namespace

const OperationTable letterOperations{
    {Get_player_emergent_msg, [](Asked& asked) -> Values {
        auto since = asked.get<DateTime>(0);
        return {only(asked.player().Notices, [since](auto& notice) { return notice.Create_Time > since || !since.ticks(); })};
    }},
    {Get_player_non_tool_mail, [](Asked& asked) -> Values {
        return {only(asked.player().Mails, [last = asked.get<int>(1)](auto& mail) { return mail.ID > last; })};
    }},
    {Get_player_tool_mail, [](Asked& asked) -> Values {
        return {only(asked.player().ToolMails, [last = asked.get<int>(1), lowest = asked.get<int>(2)](auto& mail) {
            return mail.Mail_ID > last || mail.Mail_ID < lowest;
        })};
    }},
    {Get_Multi_Mail_Info, [](Asked& asked) -> Values { return {textsOf<MailInfoVo>(asked)}; }},
    {Get_Multi_Tool_Mail_Info, [](Asked& asked) -> Values { return {textsOf<ToolMailInfoVo>(asked)}; }},
    {Player_Read_mail, [](Asked& asked) -> Values {
        for (auto& mail : asked.change().Mails)
            if (mail.ID == asked.get<int>(1)) mail.Read_Time = asked.now();
        return {};
    }},
    {Remove_common_mail, [](Asked& asked) -> Values {
        std::erase_if(asked.change().Mails, [id = asked.get<int>(1)](auto& mail) { return mail.ID == id; });
        return {};
    }},
    // Numbers of letters: what was in them, and the player's things that changed. All of it or, without room, nothing.
    {Receive_tool_from_mail, takeFromLetters},
};

}  // namespace pelagor
