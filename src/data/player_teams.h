// The player's teams, and which of them goes into battle.
#pragma once
#include "config/heroes/fight_cards.h"
#include "data/player_data_manager.h"

namespace pelagor {

class PlayerSupplyShipManager;

class PlayerTroopManager : public PlayerDataManagerBase {
public:
    using Team = std::shared_ptr<Data_FightCardAssembly>;

    PlayerTroopManager(const TeamSources& sources, const PlayerSupplyShipManager& ship)
        : sources_(sources), ship_(ship) {}
    void Build();  // once the soldiers, skills, towers and ship that teams name are there

    int ActiveTeamOrder() const { return config_.DefaultTeamOrder; }  // from 1
    Team ActiveAssembly() const { return GetAssembly(ActiveTeamOrder() - 1); }
    Team GetAssembly(int index) const { return teams_.get(index); }
    std::vector<Team> GetAssemblies() const;

    void UpdateAssembly(int index, const FightCardAssemblly& team);  // or a new one
    void SetActiveTeam(int order);
    void SetBattleTowerForAll(int tower);         // those still to come included
    void RebindRole(int oldId, int newId) const;  // a soldier that enters its next phase is a new one

private:
    void Request() override;
    void Clear() override {
        records_ = {};
        Build();
    }
    bool onTeamsReply(const Reply& reply);

    TeamSources sources_;
    const PlayerSupplyShipManager& ship_;
    PlayerFightCardVO records_;
    PlayerConfigTeam config_;
    OrderedMap<int, Team> teams_;
};

}  // namespace pelagor
