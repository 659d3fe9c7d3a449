/*
 * Keeps the players in memory and as one JSON file each. The constructor reads the folder, sorts
 * out copies and damaged files, and finds the highest number in use, from which add counts on.
 * Lookups walk through the players in memory and give pointers to them; a change made through such
 * a pointer reaches the disk only with save. A new player is written to disk first and joins the
 * others only if that worked.
 */
#include "servers/player.h"

#include "base/files.h"
#include "base/json.h"
#include "base/log.h"
#include "base/numbers.h"
#include "base/random.h"
#include "servers/call.h"

#include <algorithm>
#include <filesystem>
#include <limits>
#include <random>

namespace pelagor {

const Fields Account::fields{FIELDS(Account, Type, ID)};
const Fields WeekInStorm::fields{FIELDS(WeekInStorm, Week, Seconds, HasPrize)};
// What is listed here is what a player's file holds. Fields left out, such as LastFight and
// Deliveries, are empty after a restart.
const Fields Player::fields{
    FIELDS(Player, ClientID, Accounts, Info, Renewed, Days),
    FIELDS(Player, LastId, Stuff, Backpack, BackpackCells, TemporaryBag),
    FIELDS(Player, Soldiers, BattleTowers, Skills, Buildings, Technologies),
    FIELDS(Player, Commodities, Exchanges, Teams, SupplyShip, Illustrations),
    FIELDS(Player, Areas, Stages, LineRewards, Activities, PointRewards, ActivityStages, Attic),
    FIELDS(Player, Storms, StormTime, StormWeek),
    FIELDS(Player, Mails, ToolMails, MailTexts, LastLetter, Notices, Ads, AdsProviders, Receipts)};

namespace {

std::string fileOf(int id) { return std::to_string(id) + ".json"; }

std::optional<Player> readPlayer(const std::string& path) {
    try {
        return fromJson<Player>(readFile(path).value_or(""));
    } catch (const DataError& problem) {
        logError(path + ": " + problem.what());
        return {};
    }
}

// Without its ClientID nobody can sign in as this player.
bool isWhole(const std::optional<Player>& player) { return player && !player->ClientID.empty(); }

// The later visit counts, and with equal times the higher LastId. For two that are equal in both
// this is false, so read keeps the one it already has.
bool isFurther(const Player& player, const Player& other) {
    auto age = [](const Player& one) { return std::pair(one.Renewed, one.LastId); };
    return age(other) < age(player);
}

}  // namespace

Players::Players(std::string folder, std::string beginning)
    : folder_(std::move(folder)), beginning_(std::move(beginning)) {
    // With an error code, a folder that isn't there gives an empty loop instead of an exception.
    std::error_code missing;
    for (auto& file : std::filesystem::directory_iterator(folder_, missing)) {
        auto id = parseNumber<int>(file.path().stem().string());
        // The name must be the very one that save would write: 007.json gives the number 7 but
        // isn't 7.json, so it is passed over.
        if (id && file.path().filename() == fileOf(*id)) read(*id);
    }
    // Still 0 when no file bore a number above 0. If chance gives 7, the first player becomes
    // 7001.
    if (!lastId_) lastId_ = chance().below(1, 1000) * 1000;
}

// Somebody may have copied the file, here or from other servers: then its name and the number inside differ.
void Players::read(int id) {
    lastId_ = std::max(lastId_, id);  // also of a copy, or of a damaged file, which somebody may want to mend
    auto name = fileOf(id);
    auto player = readPlayer(folder_ + "/" + name);
    if (!isWhole(player)) {
        damaged_ += (damaged_.empty() ? "" : " or ") + name;
        return;
    }

    // A reference, so that setting number below renumbers the player. Take 1002.json with 1001
    // inside: beside a 1001.json of the same ClientID it is skipped, beside one of another
    // ClientID it becomes 1002, and without a 1001.json it stays 1001 and is saved under that
    // name.
    int& number = player->Info.ID;
    auto original = folder_ + "/" + fileOf(number);
    std::error_code missing;
    if (number != id && std::filesystem::exists(original, missing)) {
        auto other = readPlayer(original);
        if (!isWhole(other) || other->ClientID == player->ClientID) {
            logWarning(name + " is a copy of " + fileOf(number));  // whoever played it would save it over the island
            return;
        }
        number = id;  // somebody else's island, brought from other servers
    }
    // The number inside may be higher than the file's. Without this, add could later give it to
    // somebody else.
    lastId_ = std::max(lastId_, number);

    auto& island = players_[number];  // of several copies without their original, the latest
    // An empty ClientID shows that [] has just made the entry, because only whole players are
    // stored here.
    if (island.ClientID.empty() || isFurther(*player, island)) island = std::move(*player);
}

// The pointer stays good when others are added, as a std::map doesn't move its entries.
Player* Players::withClientId(std::string_view clientId) {
    for (auto& [id, player] : players_)
        if (!clientId.empty() && player.ClientID == clientId) return &player;
    return nullptr;
}

Player* Players::withAccount(const Account& account) {
    for (auto& [id, player] : players_)
        for (auto& own : player.Accounts)
            if (own.Type == account.Type && own.ID == account.ID) return &player;
    return nullptr;
}

Player* Players::withReceipt(const std::string& receipt) {
    for (auto& [id, player] : players_)
        if (std::ranges::count(player.Receipts, receipt)) return &player;
    return nullptr;
}

Player* Players::add(const Account& account) {
    constexpr auto why = "Nobody new can begin: player.json is damaged. The log says where.";
    // Read for each new player, so an edited file counts without a restart. Its ClientID may be
    // empty, as a new one is set below.
    auto beginning = readPlayer(beginning_);
    if (!beginning) throw Refusal{ErrorMsgCode::Server_Response_Error, {}, why};
    // Asked before counting on, since going past the highest int is undefined. A number whose save
    // then fails isn't given again while the servers run.
    if (lastId_ == std::numeric_limits<int>::max()) return nullptr;
    ++lastId_;

    Player player = std::move(*beginning);
    player.ClientID = secretText();
    player.Accounts = {account};
    player.Info.ID = player.Info.Member_ID = lastId_;
    player.Info.UID = std::to_string(lastId_);
    player.Info.GameAccountType = int(account.Type);
    player.Info.GameAccountType2 = {account.Type};
    if (!save(player)) return nullptr;

    auto& island = players_[lastId_];
    island = std::move(player);
    return &island;
}

bool Players::save(const Player& player) const {
    // Only the owner may read the file, because it holds the ClientID, which is enough to sign in.
    return writeFile(folder_ + "/" + fileOf(player.Info.ID), toJson(player, true), Access::Owner);
}

std::string secretText() {
    // Each draw gives one of 16 digits, which is 4 bits, so 32 of them make 128.
    std::random_device random;
    std::string text;
    while (text.size() < 32) text += "0123456789abcdef"[random() % 16];
    return text;
}

}  // namespace pelagor
