// What a model shows, plays and fires in an action: "slash?t1.5|dust,swing" is a slash of 1.5 seconds
// with dust around it, and a swing after it.
// The tables write this as one text for each action; fixed_texts.h has its separators.
#pragma once
#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

// What a node's letters say. Times are seconds.
struct NodeParam {
    enum : std::size_t {
        Duration,
        Delay,
        Interval,
        Loops,
        EndsWithAction,
        Queued,          // Spare: each motion repeats or holds its end, so one that waits would never begin
        Code,
        Repetitions = 9,
        DamageFactor,
        Range,           // of an attack that is chosen by the distance
        Speed,
        ShootMotion,
        X, Y, Z,         // where it begins, in the model's own axes
        AtBodyPoint,     // and not on a mount, even if the model has it
        Mount,           // the model's child "mount_2": an effect moves with it, a shot is seen to begin there
        Scale
    };
};

// What belongs to an action begins at one of five moments. For a skill or shot, Motion is what flies.
enum class ActionSection : std::size_t { Motion, Effect, Sound, HitEffect, HitSound };

// One motion, effect, sound or missile.
class SkillActionNode {
public:
    int EventCode = 0;  // the action that it belongs to
    std::string NodeName;
    bool IsPlain = true;
    bool KeepsBareName = false;
    std::vector<SkillActionNode> Children;  // begin with it
    const SkillActionNode* Next = nullptr;  // begins after it

    SkillActionNode(int eventCode, std::string_view text);

    float Param(std::size_t param) const { return params_[param]; }  // a NodeParam
    bool Flag(std::size_t param) const { return Param(param) >= 0; }
    std::string DisplayName() const;

private:
    std::array<float, 20> params_;
};

// The chains of one action: what its five moments begin.
class SkillActionNodeTable {
public:
    SkillActionNodeTable(int ownerAttr, std::string_view text);
    SkillActionNodeTable(SkillActionNodeTable&&) = default;  // nodes point to each other: no copies

    const SkillActionNode* GetChain(ActionSection section) const;

private:
    std::array<std::vector<SkillActionNode>, 5> chains_;
};

// All that belongs to one action: mostly one table, sometimes several.
using SkillActionNodeTables = std::vector<SkillActionNodeTable>;
SkillActionNodeTables ReadActionNodes(int ownerAttr, std::string_view text);
std::string NamesOfActions(const SkillActionNodeTables& tables);  // the names in their first chains

}  // namespace pelagor
