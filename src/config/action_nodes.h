// What a model shows, plays and fires in an action: "slash?t1.5|dust,swing" is a slash of 1.5 seconds with dust around
// it, and a swing after it. The tables write this as one text for each action; fixed_texts.h has what parts it.
#pragma once
#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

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

    // Parameters 0 to 19, named by letters in the text. Flags are on when their letter is there.
    float Param(std::size_t number) const { return params_[number]; }
    bool Flag(std::size_t number) const { return params_[number] >= 0; }
    std::string DisplayName() const;

private:
    std::array<float, 20> params_;
};

// The chains of one action: what its five moments begin.
class SkillActionNodeTable {
public:
    SkillActionNodeTable(int ownerAttr, std::string_view text);
    SkillActionNodeTable(SkillActionNodeTable&&) = default;  // nodes point to each other: no copies

    const SkillActionNode* GetChain(std::size_t moment) const;

private:
    std::array<std::vector<SkillActionNode>, 5> chains_;
};

// All that belongs to one action: mostly one table, sometimes several.
using SkillActionNodeTables = std::vector<SkillActionNodeTable>;
SkillActionNodeTables readActionNodes(int ownerAttr, std::string_view text);
std::string describe(const SkillActionNodeTables& tables);  // the names in their first chains

}  // namespace pelagor
