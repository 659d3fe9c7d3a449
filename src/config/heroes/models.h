// The looks of roles and things: names of their assets, sizes, and what belongs to each of their actions.
#pragma once
#include "config/heroes/action_nodes.h"
#include "config/reading/attr_store.h"
#include "config/reading/code_table.h"

#include <map>

namespace pelagor {

enum class ENUM_ModelSize { Small, Medium, Big, Boss };

// The numbers of a model's attributes.
struct ModelAttr {
    enum : int {
        Code = 10000,
        RunThreshold,  // a role that needs fewer milliseconds for one unit of the way runs
        RunClipSpeed,
        Radius,
        Height,
        CenterHeight,
        Size,
        AttackWeights
    };
};

// The actions of roles. Their numbers are those of the models' attributes.
namespace Action {
enum : int {
    Spawn = 20000, Walk, Run, Idle, Death,
    HitReaction1 = 20006, HitReaction2, HitReaction3, Hurt, Cooldown, Controlled, Revive, Victory, Defeat,
    Attack1 = 20020, Attack2, Attack3,
    Cast1 = 20025, Cast2, Cast3,
    RepeatedHit = 20030,
    SpecialAttack1 = 20100,
    LaunchSkill = 20105
};
}
std::string_view AttrTypeName(int action);  // for the log; empty for a number that is no action

class Data_Model {
public:
    Data_Model();
    int Code() const { return attrs_.Whole(ModelAttr::Code); }
    std::string ModelCodeStr() const { return attrs_.Text(ModelAttr::Code); }
    std::string GetIconName() const;
    std::string GetBustName() const;  // a hero as cards show him
    std::string GetSkinName() const;

    float GetAttr(int attr) const;  // without sizes, the radius and the height are 2
    ENUM_ModelSize ModelSize() const { return ENUM_ModelSize(attrs_.Whole(ModelAttr::Size)); }
    std::array<int, 3> AttackWeights() const;  // how often each of its attacks is chosen

    const SkillActionNodeTables* GetAction(int action) const;  // none for an action that it hasn't got
    std::string GetActionName(int action) const;

    void SetupData(const Family_XML& row);

private:
    AttrStore attrs_;
    std::map<int, SkillActionNodeTables> actions_;
};

class ModelTable : public CodeTable<Family_XML, Data_Model> {
public:
    ModelTable() : CodeTable("types", {.Codes = Refused::Zero}) {}
    auto GetModel(int code) const { return Get(code); }
    std::string GetIconName(int code) const;  // none without such a model
    std::string GetBustName(int code) const;
};

}  // namespace pelagor
