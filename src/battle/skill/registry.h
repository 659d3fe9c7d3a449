// The skills that hold a role, and what they do to it meanwhile.
#pragma once
#include "base/ordered_map.h"
#include "battle/skill/actions.h"
#include "config/heroes/attribute_modifier.h"

#include <bitset>
#include <map>
#include <vector>

namespace pelagor {

class IRole;
class ISkill;
struct SkillEffectSpec;
enum class SkillEffectStackMode;

class RoleSkillRegistry {
public:
    explicit RoleSkillRegistry(IRole& owner) : owner_(owner) {}

    bool TryAccept(ISkill& skill);
    void Release(ISkill& skill);
    void ReleaseAll();

    bool Has(int action) const { return active_[std::size_t(action)]; }
    int StateCode() const;                                             // Frozen, else Controlled, else 0
    const AttributeModifier* Modifier(int action, int index) const;
    std::vector<ISkill*> RandomSkillsOfGroup(int group, int count) const;  // all at a count of 0 or less
    std::vector<ISkill*> EndingWith(int event) const;                  // all casts of the first skill that it ends

private:
    struct Entry {
        int action;
        std::vector<const SkillEffectSpec*> specs;                     // the skills own them, and live longer
        TypedValueGroupList combined;
    };

    bool canAccept(const ISkill& skill) const;
    void addToGroup(ISkill& skill);
    void addSpec(const SkillEffectSpec& spec);
    void removeSpec(const SkillEffectSpec& spec);
    static void combine(Entry& entry, SkillEffectStackMode mode);

    IRole& owner_;
    std::bitset<SkillAction::Codes> active_;
    std::vector<Entry> entries_;                                       // a handful at most
    OrderedMap<int, std::vector<ISkill*>> byCode_;
    std::map<int, std::vector<ISkill*>> byGroup_;
};

}  // namespace pelagor
