#include "servers/operations.h"

#include "base/log.h"
#include "core/player_name.h"
#include "net/protocol_texts.h"
#include "servers/day.h"
#include "servers/things.h"

namespace pelagor {

namespace {

using enum OperationCode;
using enum ErrorMsgCode;

Values letIn(World& world, const Player& player) {
    std::string ticket = secretText();
    world.tickets[player.Info.ID] = Bytes(ticket.begin(), ticket.end());
    return {player.ClientID, world.tickets[player.Info.ID]};
}

// Somebody unknown may be the owner of a file that can't be read, and should hear of that before a new island begins.
Values comeBack(Asked& asked) {
    auto& players = asked.world.players;
    if (auto player = players.withClientId(asked.get<std::string>(0))) return letIn(asked.world, *player);
    if (players.damaged().empty()) throw Refusal{CLIENT_ID_LOGIN_INVALID_CLIENT_ID};
    auto text = "Your island can't be read: " + players.damaged() + " is damaged. The file stays as it is. "
                "Mend it and start again or sign in to begin a new island.";
    throw Refusal{Server_Response_Error, {}, text};
}

// The first change is free, each other one takes a pot of paint.
Values rename(Asked& asked) {
    constexpr int paint = 15015011;
    auto& player = asked.change();
    auto name = asked.get<std::string>(1);
    if (problemOfName(name)) throw Refusal{SYSTEM_ERROR};  // the game's own window lets none of these through
    Value paid = nullptr;
    if (player.Info.NameUpdated == SetMark) paid = pay(player, {{paint, 1}}, UPDATE_PLAYER_NAME_TOOL_NOT_ENOUGH)[0];
    player.Info.playerName = name;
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
        return {true, asked.world.bundleAddress, asked.now().ticks(), nullptr, asked.world.sealedSessionKey};
    }},
    {Get_game_server_list, [](Asked& asked) -> Values { return {asked.world.gameServers}; }},
    {login_with_client_id, comeBack},
    {login_social_account, [](Asked& asked) -> Values {
        Account account{asked.get<GameAccountType>(0), asked.get<std::string>(1)};
        if (account.ID.empty()) throw Refusal{REG_ACCT_EMPTY_SOCIAL_ID};
        auto player = asked.world.players.withAccount(account);
        if (!player) player = asked.world.players.add(account);
        if (!player) throw Refusal{CantBeWritten};
        player->Info.GameAccountType = int(account.Type);
        return letIn(asked.world, *player);
    }},
    {Add_Game_Server_Session, [](Asked&) -> Values { return {}; }},
    {Retrieve_Login_Succ_PlayerInfo, [](Asked& asked) -> Values {
        auto ticket = asked.world.tickets.find(asked.player().Info.ID);
        if (ticket == asked.world.tickets.end() || ticket->second != asked.get<Bytes>(0)) throw Refusal{LOGIN_FAIL};
        beginVisit(asked);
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
};

}  // namespace

Values answer(World& world, OperationCode operation, const OpenedRequest& request) {
    auto refused = [&](ErrorMsgCode code, const std::string& text = "") {
        logWarning(std::string(codeName(operation)) + " refused: " + std::string(codeName(code)));
        return Values{ErrMsgVo{code, text.empty() ? std::string(codeName(code)) : text}};
    };
    Values (*run)(Asked&) = nullptr;
    for (auto* table : {&operations, &fightOperations, &mapOperations, &teamOperations, &growthOperations, &islandOperations,
                        &goodsOperations, &tradeOperations, &letterOperations, &filmOperations, &atticOperations, &pictureOperations})
        if (auto known = table->find(operation); known != table->end()) run = known->second;
    if (!run || !request.args) return refused(SYSTEM_ERROR);
    Asked asked(world, request);
    try {
        Values items = run(asked);
        asked.keep();
        items.insert(items.begin(), ErrMsgVo{Server_Response_OK, ""});
        return items;
    } catch (const Refusal& refusal) {
        asked.takeBack();
        Values items = refused(refusal.code, refusal.text);
        items.insert(items.end(), refusal.details.begin(), refusal.details.end());
        return items;
    }
}

}  // namespace pelagor
