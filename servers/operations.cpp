/*
 * Finds the operation for a request, runs it and builds the answer, with the result as its first
 * item. Operations report failure by throwing a Refusal, which answer turns into an error item
 * after taking the call's changes back. Signing in leaves a ticket in the World that entry server
 * and game server share, and entering compares what the client shows with it, so a sign-in has to
 * come first. The table here holds the way in and out, the account and plain questions about what
 * a player has; the other tables are searched along with it.
 */
#include "servers/operations.h"

#include "base/log.h"
#include "core/player_name.h"
#include "net/protocol_texts.h"
#include "servers/day.h"
#include "servers/things.h"

namespace pelagor {

namespace {

using enum ErrorMsgCode;

// The key is compared first, so a client with a wrong one isn't told of a new version. The version
// that the client names isn't looked at: once newVersion is set, everybody with the right key is
// refused, and the address goes along in the refusal's details.
CheckedVersion checkVersion(Call& call, const std::string& key, bool, const std::string&, int) {
    auto& world = call.world;
    if (key != world.initCheckKey) throw Refusal{InitCheck_Validate_Fail};

    CheckedVersion tooOld{.NewVersion = world.newVersion};
    if (!world.newVersion.empty()) throw Refusal{INI_CHECK_INVALID_CLIENT_VERSION, ValuesOf(tooOld)};
    return {.MayPlay = true,
            .BundleAddress = world.bundleAddress,
            .Time = call.now().ticks(),
            .SessionKey = world.sealedSessionKey};
}

// A new ticket replaces the player's earlier one. After a second sign-in, what the first one gave
// out no longer passes Enter.
LetIn letIn(World& world, const Player& player) {
    std::string ticket = secretText();
    world.tickets[player.Info.ID] = Bytes(ticket.begin(), ticket.end());
    return {player.ClientID, world.tickets[player.Info.ID]};
}

// Somebody unknown may be the owner of a file that can't be read, and should hear of that before a new island begins.
LetIn comeBack(Call& call, const std::string& clientId) {
    auto& players = call.world.players;
    if (auto player = players.withClientId(clientId)) return letIn(call.world, *player);
    // With no damaged file the id is simply unknown, and the code says enough. Otherwise the
    // refusal brings its own text, which refused then sends in place of the code's name.
    if (players.damaged().empty()) throw Refusal{CLIENT_ID_LOGIN_INVALID_CLIENT_ID};

    auto text = "Your island can't be read: " + players.damaged() + " is damaged. The file stays as it is. "
                "Mend it and start again or sign in to begin a new island.";
    throw Refusal{Server_Response_Error, {}, text};
}

LetIn signIn(Call& call, GameAccountType type, const std::string& id) {
    Account account{type, id};
    if (account.ID.empty()) throw Refusal{REG_ACCT_EMPTY_SOCIAL_ID};

    auto& players = call.world.players;
    auto player = players.withAccount(account);
    // An account that nobody has begins a new island. A null from add means that the player
    // couldn't be written down; if the file for new players can't be read, add throws a Refusal of
    // its own.
    if (!player) player = players.add(account);
    if (!player) throw Refusal{cantBeWritten};

    // A player may have accounts of several kinds, so Info is told which of them was used this
    // time.
    player->Info.GameAccountType = int(account.Type);
    return letIn(call.world, *player);
}

// The first change is free, each other one takes a pot of paint.
std::optional<PropertyQtyVo> rename(Call& call, const std::string& name) {
    constexpr int paint = 15015011;
    auto& player = call.changeAndSave();
    if (ProblemOfName(name)) throw Refusal{SYSTEM_ERROR};  // the game's own window lets none of these through

    std::optional<PropertyQtyVo> paid;
    // The mark is set by the first change, so that one leaves paid empty; from the second on, one
    // paint is taken. The list of needs has a single entry, hence [0].
    if (player.Info.NameUpdated == SetMark) paid = pay(player, {{paint, 1}}, UPDATE_PLAYER_NAME_TOOL_NOT_ENOUGH)[0];
    player.Info.playerName = name;
    player.Info.NameUpdated = SetMark;
    return paid;
}

// A player has one account of each kind. Gives the kinds that the player then has.
auto bindAccount(Call& call, int type, const std::string& id, const std::string&) {
    Account account{GameAccountType(type), id};
    if (account.ID.empty()) throw Refusal{REG_ACCT_EMPTY_SOCIAL_ID};
    // The search goes over all players, the asking one included: binding an account that one
    // already has is refused as a duplicate too.
    if (call.world.players.withAccount(account)) throw Refusal{REG_ACCT_DUPLICATE_SOCIAL_ACCOUNT};

    auto& player = call.changeAndSave();
    // An older account of the same kind goes, so that there is one of each. Signing in with the
    // dropped one later finds nobody and begins a new island.
    std::erase_if(player.Accounts, [&](auto& own) { return own.Type == account.Type; });
    player.Accounts.push_back(account);

    // Built anew from Accounts so that the two lists agree. The kind just bound stands last.
    auto& types = player.Info.GameAccountType2;
    types.clear();
    for (auto& own : player.Accounts) types.push_back(own.Type);
    return types;
}

// The field is a template argument, so each table entry gets a function of its own. The return
// type auto makes a copy, so the answer doesn't point into the player.
template <auto field> auto tell(Call& call) { return call.player().*field; }

const OperationTable operations{
    // ---- The way in and out
    {ask::CheckVersion, checkVersion},
    {ask::GetGameServers, [](Call& call, const std::string&) { return call.world.gameServers; }},
    {ask::SignIn, comeBack},
    {ask::SignInWithAccount, signIn},
    {ask::GoToGameServer, [](Call&, const std::string&, int) { return Done(); }},
    {ask::Enter, [](Call& call, const Bytes& shown, const std::string&) {
        // Compared before beginVisit, so that a wrong ticket throws before the visit begins. The
        // find doesn't add an entry for a player without a ticket, as [] would.
        auto ticket = call.world.tickets.find(call.player().Info.ID);
        if (ticket == call.world.tickets.end() || ticket->second != shown) throw Refusal{LOGIN_FAIL};
        beginVisit(call);
        return call.player().Info;
    }},
    {ask::SignOut, [](Call& call, const std::string&) { return call.world.tickets[call.player().Info.ID]; }},
    {ask::Leave, [](Call& call, const Bytes&) {
        // Erasing a ticket that is already gone does nothing, so a repeated request gets the same
        // answer.
        call.world.tickets.erase(call.player().Info.ID);
        return Done();
    }},

    // ---- The account
    {ask::Rename, rename},
    {ask::BindAccount, bindAccount},

    // ---- What a player has
    {ask::GetPlayerPropertiesByGroup, [](Call& call, const std::string& group) {
        // Each group other than "16" gets the soldiers; an unknown one isn't refused.
        return group == "16" ? call.player().Technologies : call.player().Soldiers;
    }},
    {ask::GetPlayerAllBattleTower, tell<&Player::BattleTowers>},
    {ask::GetPlayerAllSkillEntity, tell<&Player::Skills>},
    {ask::GetPlayerBuildingProperties, tell<&Player::Buildings>},
    {ask::GetPlayerAllBuyTypeRecord, tell<&Player::Commodities>},
    {ask::GetPlayerExchangeProperties, tell<&Player::Exchanges>},
    {ask::GetPlayerRewardProperties, tell<&Player::Stuff>},
    {ask::GetPlayerBackPackProperties, [](Call& call) -> BackpackContent {
        return {call.player().Backpack, call.player().BackpackCells};
    }},
    {ask::GetPlayerTempBackPackProperties, tell<&Player::TemporaryBag>},
    {ask::GetPlayerAllTeam, tell<&Player::Teams>},
    {ask::GetPlayerSupplyShip, tell<&Player::SupplyShip>},
    {ask::GetPlayerAtlasSection, tell<&Player::Illustrations>},
    {ask::GetPlayerWorldMap, [](Call& call) -> MapProgress {
        auto& player = call.player();
        return {player.Areas, player.Stages, player.LineRewards};
    }},
    {ask::GetAllActivityInitData, [](Call& call) -> ActivityProgress {
        auto& player = call.player();
        return {player.Activities, player.PointRewards, player.ActivityStages};
    }},
    {ask::GetPlayerAdsPlayTimes, tell<&Player::Ads>},
    {ask::GetAdsProvider, tell<&Player::AdsProviders>},
};

}  // namespace

// The first match wins, so a code that stood in two tables would be answered by the earlier one.
// The pointer leads into a table, and the caller doesn't own it. Null means that no table has the
// code.
static const Operation* operationWith(OperationCode code) {
    for (auto* table : {&operations, &fightOperations, &mapOperations, &teamOperations, &growthOperations,
                        &islandOperations, &goodsOperations, &tradeOperations, &letterOperations, &filmOperations,
                        &atticOperations, &pictureOperations})
        for (auto& operation : *table)
            if (operation.code == code) return &operation;
    return nullptr;
}

static Values refused(OperationCode operation, const Refusal& refusal) {
    std::string code(codeName(refusal.code));
    logWarning(std::string(codeName(operation)) + " refused: " + code);

    // The message stands first and the details follow, so a refusal begins with an ErrMsgVo just
    // as a success does.
    Values items{ErrMsgVo{refusal.code, refusal.text.empty() ? code : refusal.text}};
    items.insert(items.end(), refusal.details.begin(), refusal.details.end());
    return items;
}

Values answer(World& world, OperationCode code, const OpenedRequest& request) {
    auto* operation = operationWith(code);
    // Refused before there is a Call, so nothing has to be taken back.
    if (!operation || !request.Args) return refused(code, {SYSTEM_ERROR});

    Call call(world, request);
    try {
        Values items = operation->run(call);
        // Kept only after the operation has run to its end, and inside the try, so that a Refusal
        // thrown while keeping is also taken back. Operations must fail by Refusal: another
        // exception would pass through here without takeBack.
        call.keep();
        items.insert(items.begin(), ErrMsgVo{Server_Response_OK, ""});
        return items;
    } catch (const Refusal& refusal) {
        call.takeBack();
        return refused(code, refusal);
    }
}

}  // namespace pelagor
