// The enemy's waves: which monster comes when, and where.
#pragma once
#include "battle/manager/subsystem.h"
#include "config/waves.h"

namespace pelagor {

class IPelagorBattleSystemManager;

class BattleWaveSystem : public BattleSubsystemBase {
public:
    BattleWaveSystem(IPelagorBattleSystemManager& battle, std::string_view stageWaves);
    ~BattleWaveSystem() override;

    void Update() override;                           // at most one monster a frame
    int WaveCycleCount() const;
    int Stars(int seconds);                           // that can still be won
    // The enemy's tower: role code, phase, level and skills.

private:
    IPelagorBattleSystemManager& battle_;
};

}  // namespace pelagor
