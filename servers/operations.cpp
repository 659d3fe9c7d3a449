#include "servers/operations.h"

#include <algorithm>

#include "base/log.h"
#include "base/numbers.h"
#include "core/fixed_texts.h"
#include "net/protocol_texts.h"

namespace pelagor {

namespace {

using enum OperationCode;
using enum ErrorMsgCode;

struct Refusal {
    ErrorMsgCode code;
    Values details = {};
};

class Asked {
public:
    Asked(World& world, const OpenedRequest& request) : world(world), request_(request), player_(world.players.withClientId(request.clientId)) {}
    ~Asked() {
        if (changed_) world.players.save(*player_);
    }

    World& world;

    // The arguments as the client lists them; of most operations the first one is the player's number.
    template <class T> T get(std::size_t index) const { return request_.args->get<T>(index).value_or(T()); }

    const Player& player() const {
        if (!player_) throw Refusal{COMMON_INVALID_CLIENT_ID};
        return *player_;
    }
    Player& change() {
        player(), changed_ = true;
        return *player_;
    }

private:
    const OpenedRequest& request_;
    Player* player_;
    bool changed_ = false;
};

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

PlayerConfigTeam& teamConfig(Asked& asked) {
    auto& config = asked.change().Teams.PlayerConfig_Team;
    return config ? *config : config.emplace();
}

std::string& attribute(EntityVo& entity, std::string_view code) {
    auto at = std::ranges::find(entity.Attrs, code, &AttrVo::Code);
    return (at == entity.Attrs.end() ? entity.Attrs.emplace_back(AttrVo{.Code = std::string(code)}) : *at).Value;
}

// Of a producing building, as the sample game's tables have it at level 1.
constexpr int unitSeconds = 600, mostUnits = 12, unitAmount = 60;

Values harvest(Asked& asked) {
    auto& player = asked.change();
    auto building = std::ranges::find(player.Buildings, asked.get<int>(1), &EntityVo::ID);
    if (building == player.Buildings.end()) throw Refusal{HARVEST_PLAYER_HAVE_NO_RESOURCE_FIELD};
    auto stuff = std::ranges::find(player.Stuff, "14" + building->TypeCode.substr(2), &EntityVo::TypeCode);  // 01-01-0002 makes 14-01-0002
    if (stuff == player.Stuff.end()) throw Refusal{HARVEST_PLAYER_HAVE_NO_RESOURCE_FIELD};

    auto& last = attribute(*building, "01-04-0001");
    auto now = serverTime(), since = std::max(DateTime::parse(last, LongDateFormat).value_or(DateTime()), now + -mostUnits * unitSeconds);
    int units = std::min(asked.get<int>(2), int((now - since) / unitSeconds));
    if (units < 1) throw Refusal{HARVEST_ACCU_TIME_INSUFFICIENT};
    last = (since + units * unitSeconds).text(LongDateFormat);  // what is left in the store goes on growing
    auto& amount = attribute(*stuff, "14-03-0000");
    amount = std::to_string(parseNumber<int>(amount).value_or(0) + units * unitAmount);
    return {last, units * unitAmount, EntityVo(*stuff)};
}

// The first change is free, each other one takes a pot of paint.
Values rename(Asked& asked) {
    auto& player = asked.change();
    Value paid = nullptr;
    if (player.Info.NameUpdated == SetMark) {
        auto pot = std::ranges::find(player.Backpack, "15-01-5011", &EntityVo::TypeCode);
        if (pot == player.Backpack.end()) throw Refusal{UPDATE_PLAYER_NAME_TOOL_NOT_ENOUGH};
        auto& amount = attribute(*pot, "15-03-0000");
        int left = parseNumber<int>(amount).value_or(1) - 1;
        amount = std::to_string(left);
        paid = PropertyQtyVo{.ID = pot->ID, .Type_code = pot->TypeCode, .qty = left};
        if (left < 1) player.Backpack.erase(pot);
    }
    player.Info.playerName = asked.get<std::string>(1);
    player.Info.NameUpdated = SetMark;
    return {paid};
}

using Operation = Values (*)(Asked& asked);

template <auto... fields> Values tell(Asked& asked) { return {asked.player().*fields...}; }

const std::map<OperationCode, Operation> operations{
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
    {game_server_logout, [](Asked& asked) -> Values { return asked.world.tickets.erase(asked.player().Info.ID), Values(); }},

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
    {get_player_reward_properties, tell<&Player::Stuff>},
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

    // ---- Fights
    {validate_stage_entry_fight, [](Asked&) -> Values { return {}; }},
    {Start_Fight, [](Asked&) -> Values { return {secretText(), -1, nullptr}; }},
    {On_fight_change_speed, [](Asked&) -> Values { return {0}; }},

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
        for (auto& mail : asked.change().Mails) if (mail.ID == asked.get<int>(1)) mail.Read_Time = serverTime();
        return {};
    }},
    {Remove_common_mail, [](Asked& asked) -> Values {
        std::erase_if(asked.change().Mails, [id = asked.get<int>(1)](auto& mail) { return mail.ID == id; });
        return {};
    }},

    // ---- Teams
    {Set_Team_Roles, [](Asked& asked) -> Values {
        auto changed = asked.get<std::vector<FightCardAssemblly>>(1);
        if (changed.empty()) throw Refusal{Team_no_any_update_data};
        auto& teams = asked.change().Teams.Assembllys;
        auto team = std::ranges::find(teams, changed[0].Order, &FightCardAssemblly::Order);
        if (team == teams.end()) {
            int id = 1;  // the client's word for it doesn't count
            for (auto& other : teams) id = std::max(id, other.Id + 1);
            team = teams.insert(team, {.Id = id, .Order = changed[0].Order});
        }
        team->Sets = changed[0].Sets;
        return {Array<int>{team->Id}};
    }},
    {Set_Player_Default_Team, [](Asked& asked) -> Values { return teamConfig(asked).DefaultTeamOrder = asked.get<int>(1), Values(); }},
    {Set_Player_Default_BattleTower, [](Asked& asked) -> Values { return teamConfig(asked).BattleTower = asked.get<int>(1), Values(); }},
};

}  // namespace

Values answer(World& world, OperationCode operation, const OpenedRequest& request) {
    auto refused = [&](ErrorMsgCode code) {
        logWarning(std::string(codeName(operation)) + " refused: " + std::string(codeName(code)));
        return Values{ErrMsgVo{code, std::string(codeName(code))}};
    };
    auto known = operations.find(operation);
    if (known == operations.end() || !request.args) return refused(SYSTEM_ERROR);
    try {
        Asked asked(world, request);
        Values items = known->second(asked);
        items.insert(items.begin(), ErrMsgVo{Server_Response_OK, ""});
        return items;
    } catch (const Refusal& refusal) {
        Values items = refused(refusal.code);
        items.insert(items.end(), refusal.details.begin(), refusal.details.end());
        return items;
    }
}

}  // namespace pelagor
