// The looks of roles and things: names of their assets, sizes, and what belongs to each of their actions.
#pragma once
#include "config/action_nodes.h"
#include "config/attr_store.h"
#include "config/code_table.h"

#include <map>

namespace pelagor {

enum class ENUM_ModelSize { Small, Medium, Big, Boss };
enum class ENUM_ModelAttackActionType { Attack01 = 20020, Attack02, Attack03 };

class Data_Model {
public:
    Data_Model();
    int Code() const { return attrs_.whole(10000); }
    std::string ModelCodeStr() const { return attrs_.text(10000); }
    std::string GetIconName() const;
    std::string GetSkinName() const;

    float GetAttr(int attr) const;  // a model without sizes is 2 wide and 2 high
    ENUM_ModelSize ModelSize() const { return ENUM_ModelSize(attrs_.whole(10006)); }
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
    ModelTable() : CodeTable("types", {.codes = Refused::Zero}) {}
    auto GetModel(int code) const { return get(code); }
};

}  // namespace pelagor
