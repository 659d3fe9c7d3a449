// What one battle has to itself: its clock, its random numbers, and the memory of everything that lives in it.
// Nothing of a battle is static, so many can run at once. Screens that show a hero or a skill have one, too.
//
//     BattleContext context(Data().Tables, views, seed);
//     auto* skill = context.Make<ISkill>(…);   // belongs to the battle
//     context.Retire(skill);                   // whoever still holds it can read it until the frame is over
#pragma once
#include "base/random.h"

#include <concepts>
#include <map>
#include <utility>
#include <vector>

namespace pelagor {

class ConfigTables;
class IRole;
class IBattleViews;

inline constexpr int PlayerCamp = 0, EnemyCamp = 1;  // the two sides of each battle

// Seconds of the game. They run on while nobody fights, faster when the player speeds the battle up.
struct BattleClock {
    static constexpr float Step = 1 / 60.0f;
    double Now = 1;   // above 0, so that a deadline of 0 has passed from the start
    float Frame = 0;  // how long the present frame is
    float Ahead = 0;  // time that has passed and isn't simulated yet
    float Scale = 1;  // how much faster than the player's clock

    float RestrictedFrame() const { return Frame > 0.15f ? 0.1f : Frame; }  // a long frame must not carry anybody far
    double After(float seconds) const { return Now + seconds; }
    bool Passed(double time) const { return time < Now; }
};

// Anything that can end in the middle of a frame while a caller still works with it.
class BattleObject {
public:
    BattleObject() = default;
    BattleObject(const BattleObject&) = delete;
    BattleObject& operator=(const BattleObject&) = delete;
    virtual ~BattleObject() = default;

private:
    friend class BattleContext;
    BattleObject *before_ = nullptr, *behind_ = nullptr;
    bool retired_ = false;
};

// Roles that want to hear when the player's tower is hurt or mended.
class RoleInstanceRegistry {
public:
    void Register(IRole& role);
    void Unregister(const IRole& role);
    void NotifyAll(IRole& tower) const;

private:
    std::map<int, IRole*> roles_;  // by instance
};

class BattleContext {
public:
    BattleContext(const ConfigTables& tables, IBattleViews& views, std::uint64_t seed = std::random_device()());
    ~BattleContext();
    BattleContext(const BattleContext&) = delete;

    const ConfigTables& Tables;
    IBattleViews& Views;
    BattleClock Clock;
    Random Chance;                                               // shared; code that needs its own sequence forks it
    RoleInstanceRegistry Watchers;
    int ShiftCount = 0;                                          // how often somebody was moved by force
    int NextInstanceID() { return nextInstance_++; }             // of roles, skills and shots

    void BeginFrame(float seconds) {
        Clock.Frame = seconds;
        Clock.Now += seconds;
    }
    void EndFrame();                                             // frees what was retired

    template <std::derived_from<BattleObject> T, class... Args> T* Make(Args&&... args) {
        auto* made = new T(std::forward<Args>(args)...);
        own(*made);
        return made;
    }
    void Retire(BattleObject* object);                           // twice does no harm

private:
    void own(BattleObject& object);
    void disown(BattleObject& object);

    BattleObject* first_ = nullptr;
    std::vector<BattleObject*> retired_;
    int nextInstance_ = 0;
};

}  // namespace pelagor
