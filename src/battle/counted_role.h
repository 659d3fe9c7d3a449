// A role outside any battle, for the numbers that it would fight with:
//
//     int hp = CountedRole(tables, tower)->CalcAttrs_FullHP();
//     int more = CountedRole(tables, tower, 12)->CalcAttrs_FullHP();  // at level 12
#pragma once
#include "battle/context.h"
#include "battle/role.h"
#include "battle/views.h"

namespace pelagor {

class CountedRole {
public:
    CountedRole(const ConfigTables& tables, const std::shared_ptr<const Data_Role>& record)
        : context_(tables, unseen_, 0), role_(context_.Make<IRole>(context_, record)) {
        role_->RecalculateAttributes();
    }
    CountedRole(const ConfigTables& tables, const std::shared_ptr<const Data_Role>& record, int level)
        : CountedRole(tables, record) {
        role_->UpgradeToLevel(level, record->Phase());
    }

    const IRole& operator*() const { return *role_; }
    const IRole* operator->() const { return role_; }

private:
    IBattleViews unseen_;
    BattleContext context_;
    IRole* role_;
};

}  // namespace pelagor
