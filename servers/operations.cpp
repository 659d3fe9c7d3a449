#include "servers/operations.h"

#include "base/log.h"
#include "core/player_name.h"
#include "net/protocol_texts.h"
#include "servers/day.h"
#include "servers/things.h"

namespace pelagor {

namespace {

using enum ErrorMsgCode;

LetIn letIn(World& world, const Player& player) {
    std::string ticket = secretText();
    world.tickets[player.Info.ID] = Bytes(ticket.begin(), ticket.end());
    return {player.ClientID, world.tickets[player.Info.ID]};
}

// Somebody unknown may be the owner of a file that can't be read, and should hear of that before a new island begins.
LetIn comeBack(Asked& asked, const std::string& clientId) {
    auto& players = asked.world.players;
    if (auto player = players.withClientId(clientId)) return letIn(asked.world, *player);
    if (players.damaged().empty()) throw Refusal{CLIENT_ID_LOGIN_INVALID_CLIENT_ID};
    auto text = "Your island can't be read: " + players.damaged() + " is damaged. The file stays as it is. "
                "Mend it and start again or sign in to begin a new island.";
    throw Refusal{Server_Response_Error, {}, text};
}

// The first change is free, each other one takes a pot of paint.
std::optional<PropertyQtyVo> rename(Asked& asked, const std::string& name) {
    constexpr int paint = 15015011;
    auto& player = asked.changeAndSave();
    if (ProblemOfName(name)) throw Refusal{SYSTEM_ERROR};  // the game's own window lets none of these through
    std::optional<PropertyQtyVo> paid;
    if (player.Info.NameUpdated == SetMark) paid = pay(player, {{paint, 1}}, UPDATE_PLAYER_NAME_TOOL_NOT_ENOUGH)[0];
    player.Info.playerName = name;
    player.Info.NameUpdated = SetMark;
    return paid;
}

template <auto field> auto tell(Asked& asked) { return asked.player().*field; }

const OperationTable operations{
    // ---- The way in and out
    {ask::CheckVersion, [](Asked& asked, const std::string& key, bool, const std::string&, int) -> CheckedVersion {
        if (key != asked.world.initCheckKey) throw Refusal{InitCheck_Validate_Fail};
        if (auto& address = asked.world.newVersion; !address.empty())
            throw Refusal{INI_CHECK_INVALID_CLIENT_VERSION, ValuesOf(CheckedVersion{.NewVersion = address})};
        return {true, asked.world.bundleAddress, asked.now().ticks(), nullptr, asked.world.sealedSessionKey};
    }},
    {ask::GameServers, [](Asked& asked, const std::string&) { return asked.world.gameServers; }},
    {ask::SignIn, comeBack},
    {ask::SignInWithAccount, [](Asked& asked, GameAccountType type, const std::string& id) {
        Account account{type, id};
        if (account.ID.empty()) throw Refusal{REG_ACCT_EMPTY_SOCIAL_ID};
        auto player = asked.world.players.withAccount(account);
        if (!player) player = asked.world.players.add(account);
        if (!player) throw Refusal{cantBeWritten};
        player->Info.GameAccountType = int(account.Type);
        return letIn(asked.world, *player);
    }},
    {ask::GoToGameServer, [](Asked&, const std::string&, int) { return Done(); }},
    {ask::Enter, [](Asked& asked, const Bytes& shown, const std::string&) {
        auto ticket = asked.world.tickets.find(asked.player().Info.ID);
        if (ticket == asked.world.tickets.end() || ticket->second != shown) throw Refusal{LOGIN_FAIL};
        beginVisit(asked);
        return asked.player().Info;
    }},
    {ask::SignOut, [](Asked& asked, const std::string&) { return asked.world.tickets[asked.player().Info.ID]; }},
    {ask::Leave, [](Asked& asked, const Bytes&) {
        asked.world.tickets.erase(asked.player().Info.ID);
        return Done();
    }},

    // ---- The account
    {ask::Rename, rename},
    {ask::BindAccount, [](Asked& asked, int type, const std::string& id, const std::string&) {
        Account account{GameAccountType(type), id};
        if (account.ID.empty()) throw Refusal{REG_ACCT_EMPTY_SOCIAL_ID};
        if (asked.world.players.withAccount(account)) throw Refusal{REG_ACCT_DUPLICATE_SOCIAL_ACCOUNT};
        auto& player = asked.changeAndSave();
        std::erase_if(player.Accounts, [&](auto& own) { return own.Type == account.Type; });
        player.Accounts.push_back(account);
        player.Info.GameAccountType2.clear();
        for (auto& own : player.Accounts) player.Info.GameAccountType2.push_back(own.Type);
        return player.Info.GameAccountType2;
    }},

    // ---- What a player has
    {ask::GetPlayerPropertiesByGroup, [](Asked& asked, const std::string& group) {
        return group == "16" ? asked.player().Technologies : asked.player().Soldiers;
    }},
    {ask::GetPlayerAllBattleTower, tell<&Player::BattleTowers>},
    {ask::GetPlayerAllSkillEntity, tell<&Player::Skills>},
    {ask::GetPlayerBuildingProperties, tell<&Player::Buildings>},
    {ask::GetPlayerAllBuyTypeRecord, tell<&Player::Commodities>},
    {ask::GetPlayerExchangeProperties, tell<&Player::Exchanges>},
    {ask::GetPlayerRewardProperties, tell<&Player::Stuff>},
    {ask::GetPlayerBackPackProperties, [](Asked& asked) -> BackpackContent {
        return {asked.player().Backpack, asked.player().BackpackCells};
    }},
    {ask::GetPlayerTempBackPackProperties, tell<&Player::TemporaryBag>},
    {ask::GetPlayerAllTeam, tell<&Player::Teams>},
    {ask::GetPlayerSupplyShip, tell<&Player::SupplyShip>},
    {ask::GetPlayerAtlasSection, tell<&Player::Illustrations>},
    {ask::GetPlayerWorldMap, [](Asked& asked) -> MapProgress {
        auto& player = asked.player();
        return {player.Areas, player.Stages, player.LineRewards};
    }},
    {ask::GetAllActivityInitData, [](Asked& asked) -> ActivityProgress {
        auto& player = asked.player();
        return {player.Activities, player.PointRewards, player.ActivityStages};
    }},
    {ask::GetPlayerAdsPlayTimes, tell<&Player::Ads>},
    {ask::GetAdsProvider, tell<&Player::AdsProviders>},
};

}  // namespace

Values answer(World& world, OperationCode operation, const OpenedRequest& request) {
    auto refused = [&](ErrorMsgCode code, const std::string& text = "") {
        logWarning(std::string(codeName(operation)) + " refused: " + std::string(codeName(code)));
        return Values{ErrMsgVo{code, text.empty() ? std::string(codeName(code)) : text}};
    };
    const Operation* asks = nullptr;
    for (auto* table : {&operations, &fightOperations, &mapOperations, &teamOperations, &growthOperations, &islandOperations,
                        &goodsOperations, &tradeOperations, &letterOperations, &filmOperations, &atticOperations, &pictureOperations})
        for (auto& known : *table)
            if (known.code == operation) asks = &known;
    if (!asks || !request.Args) return refused(SYSTEM_ERROR);
    Asked asked(world, request);
    try {
        Values items = asks->run(asked);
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
