#include "servers/operations.h"

#include "base/log.h"
#include "base/numbers.h"
#include "config/all_tables.h"
#include "core/codes.h"
#include "core/fixed_texts.h"
#include "net/protocol_texts.h"
#include "servers/things.h"

#include <algorithm>

namespace pelagor {

namespace {

using enum OperationCode;
using enum ErrorMsgCode;

DateTime serverTime() { return DateTime::localNow(); }

Values letIn(World& world, const Player& player) {
    std::string ticket = secretText();
    world.tickets[player.Info.ID] = Bytes(ticket.begin(), ticket.end());
    return {player.ClientID, world.tickets[player.Info.ID]};
}

template <class Records, class Condition> Records only(const Records& records, Condition condition) {
    Records some;
    std::ranges::copy_if(records, std::back_inserter(some), condition);
    return some;
}

// Mails with goods and those without are numbered apart.
template <class Record> std::vector<Record> textsOf(const Asked& asked) {
    constexpr bool withGoods = std::is_same_v<Record, ToolMailInfoVo>;
    auto ids = asked.get<std::vector<int>>(0);
    std::vector<Record> texts;
    for (auto& mail : asked.player().MailTexts)
        if (std::ranges::count(ids, mail.ID) && (mail.Category == "2") == withGoods) texts.push_back(mail);
    return texts;
}

// Of a producing building, as the sample game's tables have it at level 1.
constexpr int unitSeconds = 600, mostUnits = 12, unitAmount = 60;

Values harvest(Asked& asked) {
    constexpr int buildings = 1'000'000, stuff = 14'000'000;
    auto& player = asked.change();
    auto& building = owned(player.Buildings, asked.get<int>(1), HARVEST_PLAYER_HAVE_NO_RESOURCE_FIELD);
    auto& last = attribute(building, BuildingAttr::LastProduceDateTime);
    auto now = serverTime(), since = std::max(DateTime::parse(last, LongDateFormat).value_or(DateTime()), now + -mostUnits * unitSeconds);
    int units = std::min(asked.get<int>(2), int((now - since) / unitSeconds));
    if (units < 1) throw Refusal{HARVEST_ACCU_TIME_INSUFFICIENT};
    last = (since + units * unitSeconds).text(LongDateFormat);  // what is left in the store goes on growing
    auto gains = gain(player, asked.world.rules, {{kindCode(building) - buildings + stuff, units * unitAmount}});  // 01-01-0002 makes 14-01-0002
    return {last, units * unitAmount, gains.Entities[0]};
}

// Each day begins anew at a fixed time, with as much pluck as a day takes. Who has more keeps it.
Values tellStuff(Asked& asked) {
    auto& params = asked.world.rules->BasicGlobalParams;
    auto now = serverTime();
    std::int64_t day = DateTime::TicksPerDay, begins = params.GetTimeOfActionUpdate().ticks() % day;
    auto today = DateTime::of((now.ticks() - begins) / day * day + begins);
    if (asked.player().Renewed < today) {
        auto& player = asked.change();
        player.Renewed = now;
        constexpr int pluck = int(ENUM_UIResourcesType::Action);
        gain(player, asked.world.rules, {{pluck, params.GetActionLimitedOfDay() - amountOf(player, pluck)}});
    }
    return {asked.player().Stuff};
}

// The first change is free, each other one takes a pot of paint.
Values rename(Asked& asked) {
    constexpr int paint = 15015011;
    auto& player = asked.change();
    Value paid = nullptr;
    if (player.Info.NameUpdated == SetMark) paid = pay(player, {{paint, 1}}, UPDATE_PLAYER_NAME_TOOL_NOT_ENOUGH)[0];
    player.Info.playerName = asked.get<std::string>(1);
    player.Info.NameUpdated = SetMark;
    return {paid};
}

template <auto... fields> Values tell(Asked& asked) { return {asked.player().*fields...}; }

const OperationTable operations{
    // ---- The way in and out
    {Init_Check, [](Asked& asked) -> Values {
        if (asked.get<std::string>(0) != asked.world.initCheckKey) throw Refusal{InitCheck_Validate_Fail};
        if (auto& address = asked.world.newVersion; !address.empty())
            throw Refusal{INI_CHECK_INVALID_CLIENT_VERSION, {nullptr, nullptr, nullptr, nullptr, nullptr, nullptr, address}};
        return {true, asked.world.bundleAddress, serverTime().ticks(), nullptr, asked.world.sealedSessionKey};
    }},
    {Get_game_server_list, [](Asked& asked) -> Values { return {asked.world.gameServers}; }},
    {login_with_client_id, [](Asked& asked) -> Values {
        auto player = asked.world.players.withClientId(asked.get<std::string>(0));
        if (!player) throw Refusal{CLIENT_ID_LOGIN_INVALID_CLIENT_ID};
        return letIn(asked.world, *player);
    }},
    {login_social_account, [](Asked& asked) -> Values {
        Account account{asked.get<GameAccountType>(0), asked.get<std::string>(1)};
        if (account.ID.empty()) throw Refusal{REG_ACCT_EMPTY_SOCIAL_ID};
        auto player = asked.world.players.withAccount(account);
        return letIn(asked.world, player ? *player : asked.world.players.add(account));
    }},
    {Add_Game_Server_Session, [](Asked&) -> Values { return {}; }},
    {Retrieve_Login_Succ_PlayerInfo, [](Asked& asked) -> Values {
        auto ticket = asked.world.tickets.find(asked.player().Info.ID);
        if (ticket == asked.world.tickets.end() || ticket->second != asked.get<Bytes>(0)) throw Refusal{LOGIN_FAIL};
        return {asked.player().Info};
    }},
    {logout, [](Asked& asked) -> Values { return {asked.world.tickets[asked.player().Info.ID]}; }},
    {game_server_logout, [](Asked& asked) -> Values {
        asked.world.tickets.erase(asked.player().Info.ID);
        return {};
    }},

    // ---- The account
    {update_player_name, rename},
    {binding_social_to_change, [](Asked& asked) -> Values {
        Account account{GameAccountType(asked.get<int>(1)), asked.get<std::string>(2)};
        if (account.ID.empty()) throw Refusal{REG_ACCT_EMPTY_SOCIAL_ID};
        if (asked.world.players.withAccount(account)) throw Refusal{REG_ACCT_DUPLICATE_SOCIAL_ACCOUNT};
        auto& player = asked.change();
        std::erase_if(player.Accounts, [&](auto& own) { return own.Type == account.Type; });
        player.Accounts.push_back(account);
        player.Info.GameAccountType2.clear();
        for (auto& own : player.Accounts) player.Info.GameAccountType2.push_back(own.Type);
        return {player.Info.GameAccountType2};
    }},

    // ---- What a player has
    {get_player_properties_by_group, [](Asked& asked) -> Values {
        return {asked.get<std::string>(1) == "16" ? asked.player().Technologies : asked.player().Soldiers};
    }},
    {get_player_all_battleTower, tell<&Player::BattleTowers>},
    {Get_Player_All_Skill_Entity, tell<&Player::Skills>},
    {get_player_building_properties, tell<&Player::Buildings>},
    {get_player_all_buy_type_record, tell<&Player::Commodities>},
    {get_player_exchange_properties, tell<&Player::Exchanges>},
    {get_player_reward_properties, tellStuff},
    {Get_Player_BackPack_Propertys, tell<&Player::Backpack, &Player::BackpackCells>},
    {Get_Player_Temp_BackPack_Propertys, tell<&Player::TemporaryBag>},
    {Get_Player_All_Team, tell<&Player::Teams>},
    {Get_Player_Supply_Ship, tell<&Player::SupplyShip>},
    {get_player_atlas_section, tell<&Player::Illustrations>},
    {Get_Player_World_Map, tell<&Player::Areas, &Player::Stages, &Player::LineRewards>},
    {Get_All_Activity_Init_Data, tell<&Player::Activities, &Player::PointRewards, &Player::ActivityStages>},
    {Get_player_ads_play_times, tell<&Player::Ads>},
    {Get_Ads_Provider, tell<&Player::AdsProviders>},

    {exec_harvest, harvest},

    // ---- Mail and notices. The client names the last ones it knows
    {Get_player_emergent_msg, [](Asked& asked) -> Values {
        return {only(asked.player().Notices, [since = asked.get<DateTime>(0)](auto& notice) { return notice.Create_Time > since || !since.ticks(); })};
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
            if (mail.ID == asked.get<int>(1)) mail.Read_Time = serverTime();
        return {};
    }},
    {Remove_common_mail, [](Asked& asked) -> Values {
        std::erase_if(asked.change().Mails, [id = asked.get<int>(1)](auto& mail) { return mail.ID == id; });
        return {};
    }},
};

}  // namespace

Values answer(World& world, OperationCode operation, const OpenedRequest& request) {
    auto refused = [&](ErrorMsgCode code) {
        logWarning(std::string(codeName(operation)) + " refused: " + std::string(codeName(code)));
        return Values{ErrMsgVo{code, std::string(codeName(code))}};
    };
    Values (*run)(Asked&) = nullptr;
    for (auto* table : {&operations, &fightOperations, &mapOperations, &teamOperations, &goodsOperations})
        if (auto known = table->find(operation); known != table->end()) run = known->second;
    if (!run || !request.args) return refused(SYSTEM_ERROR);
    try {
        Asked asked(world, request);
        Values items = run(asked);
        items.insert(items.begin(), ErrMsgVo{Server_Response_OK, ""});
        return items;
    } catch (const Refusal& refusal) {
        Values items = refused(refusal.code);
        items.insert(items.end(), refusal.details.begin(), refusal.details.end());
        return items;
    }
}

}  // namespace pelagor
