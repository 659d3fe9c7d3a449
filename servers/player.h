// The players of the local servers. Each is one readable file, made of the very records that the game asks for.
#pragma once
#include "config/attic/go.h"
#include "net/records.h"
#include "servers/under_way.h"

#include <map>

namespace pelagor {

struct Account {
    GameAccountType Type{};
    std::string ID;
    static const Fields fields;
};

struct WeekInStorm {
    int Week = 0;
    int Seconds = 0;  // the player's best time
    bool HasPrize = false;
    static const Fields fields;
};

struct Player {
    std::string ClientID;  // whoever knows it is let in as this player
    std::vector<Account> Accounts;
    PlayerInfo Info;
    DateTime Renewed;      // when they last came
    int Days = 0;          // on which they have come

    int LastId = 0;        // of their things. None is given twice, as one answer may name lost things and new ones
    std::vector<BagEntityVo> Stuff, Backpack;
    int BackpackCells = 0;
    std::vector<TempBagEntityVo> TemporaryBag;
    std::vector<EntityVo> Soldiers, BattleTowers, Skills, Buildings, Technologies, Commodities, Exchanges;
    PlayerFightCardVO Teams;
    FightCardSupplyShip SupplyShip;
    std::vector<PlayerAtlasSectionVo> Illustrations;

    std::vector<PlayerMapArea> Areas;
    std::vector<PlayerStageVo> Stages;
    std::vector<PlayerLineRewardReceiveVO> LineRewards;
    std::vector<PlayerActivityStatusVo> Activities;
    std::vector<StepMinePointRewardReceiveStatusVo> PointRewards;
    std::vector<PlayerActivityStagesVo> ActivityStages;
    AtticGo Attic;                      // the last one
    std::vector<WeekInStorm> Storms;    // all stay, because players who come later are ranked among them
    int StormTime = 0, StormWeek = 0;   // the last of them, as older versions kept it

    std::vector<CommonMailInfoVo> Mails;
    std::vector<ToolMailReceivingVo> ToolMails;
    std::vector<ToolMailInfoVo> MailTexts;  // of both kinds
    int LastLetter = 999;  // that was written for them: the game keeps texts by their number, so none comes twice
    std::vector<EmergentMsgVo> Notices;
    std::vector<PlayerAdsPlayTimesVo> Ads;
    std::vector<int> AdsProviders;
    std::vector<std::string> Receipts;  // of what was paid with money

    // Forgotten when the servers end.
    Fight LastFight;
    Film LastFilm;
    std::map<std::string, Delivery> Deliveries;  // by receipt, since the sign-in: the game may ask for each once more
    AtticStep LastStep;

    static const Fields fields;
};

class Players {
public:
    // A new player is a copy of `beginning`. The folder holds one file for each player.
    Players(std::string folder, std::string beginning);

    Player* withClientId(std::string_view clientId);
    Player* withAccount(const Account& account);
    Player* withReceipt(const std::string& receipt);  // none: nobody has had it yet
    Player* add(const Account& account);              // none when a new player can't be written down
    bool save(const Player& player) const;            // false when there is no room for it
    const std::map<int, Player>& all() const { return players_; }

    // "1001.json or 1002.json": islands that can't be read. The files stay.
    const std::string& damaged() const { return damaged_; }

private:
    void read(int id);

    std::string folder_, beginning_, damaged_;
    std::map<int, Player> players_;  // by PlayerInfo::ID

    // In a new folder players are numbered from a random thousand on: games keep settings by these numbers, also for
    // players of other servers.
    int lastId_ = 0;
};

// 32 characters that nobody guesses.
std::string secretText();

}  // namespace pelagor
