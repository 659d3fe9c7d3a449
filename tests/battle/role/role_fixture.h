// Roles of a test's own making, with coefficients of its own:
//
//     auto& archer = role({{RoleAttr::PhysicalProp, "2"}}, {{EnhanceAttr::Damage, 100}});
//
// Enhancements give a role any combat attribute, whatever the coefficients are.
#pragma once
#include "battle/behaviour/controller.h"
#include "battle/effect/shots.h"
#include "battle/role.h"
#include "battle/skill/registry.h"
#include "battle/skill/skill.h"
#include "battle/skill/skill_set.h"
#include "config/all_tables.h"
#include "config/heroes/coefficients.h"
#include "tests/config/attributes.h"
#include "tests/config/game_tables.h"

namespace pelagor {

// Every motion takes half a second. What was shown is counted.
struct InstantViews : IBattleViews {
    std::vector<std::string> motions, sounds;  // as they began
    std::vector<Vec3> shotsFrom;
    Vec3 lastPlace;                            // of a shot or an effect
    int shots = 0, effects = 0;                // that are there at present

    struct View : RoleViewBase {
        InstantViews& all;
        explicit View(InstantViews& all) : all(all) {}
        float MotionLength(const SkillActionNode&) const override { return 0.5f; }
        void PlayMotion(const SkillActionNode& motion, float) override { all.motions.push_back(motion.NodeName); }
        void PlaySound(const std::string& name) override { all.sounds.push_back(name); }
    };
    // Lives as long as the shot or effect it shows: made, it adds one to the count, and destroyed,
    // it takes it away. A count above 0 at the end therefore means that somebody still keeps a
    // view. It refers to fields of InstantViews, which has to outlive it.
    struct Counted : IBattleObjectView {
        int& count;
        Vec3& place;
        Counted(int& count, Vec3& place) : count(count), place(place) { ++count; }
        ~Counted() override { --count; }
        void Update(const BattleTransformProxy& thing) override { place = thing.Position; }
    };
    std::unique_ptr<RoleViewBase> CreateRoleView(IRole&) override { return std::make_unique<View>(*this); }
    std::unique_ptr<IBattleObjectView> CreateShotView(const ShootMotionState& shot) override {
        // Noted once, when the shot is made; lastPlace is overwritten at each later update, by
        // shots and effects alike.
        shotsFrom.push_back(shot.Place.Position);
        return std::make_unique<Counted>(shots, lastPlace);
    }
    std::unique_ptr<IBattleObjectView> CreateEffectView(const IEffect&, std::optional<Vec3>) override {
        return std::make_unique<Counted>(effects, lastPlace);
    }
};

class RoleTest : public testing::Test {
protected:
    using Enhancements = std::vector<std::pair<int, float>>;

    ConfigTables tables;
    InstantViews views;
    // Built from tables and views, so it must be declared after them. Members are destroyed in
    // reverse, which lets the context go while the counters are still there.
    BattleContext context{tables, views, 1};

    // A frame is already open when a test body starts, so tests can act at once.
    RoleTest() { context.BeginFrame(1); }

    // Replaces the coefficient table by way of its JSON text. The pair {2, 0.5} becomes a row with
    // the code 13-01-2, and an empty list gives an empty array.
    void setCoefficients(const std::vector<std::pair<int, float>>& values) {
        std::string rows;
        for (auto& [code, value] : values) {
            if (!rows.empty()) rows += ",";
            rows += "{\"code\":\"13-01-" + std::to_string(code) + "\",\"value\":" + numberText(value) + "}";
        }
        rewrite(tables, tables.BasicRoleAttrCoefficients, "{\"Attrs\":[{\"Coefficients\":[" + rows + "]}]}");
    }

    static std::shared_ptr<Data_Role> record(const Attributes& attrs, const Enhancements& enhancements = {}) {
        auto row = family(attrs);
        auto record = std::make_shared<Data_Role>();
        record->SetupData(row);
        // Kind 1 is a plain amount, so {FullHP, 100} means 100 life and not 100%.
        for (auto& [code, amount] : enhancements) record->Additions.Add(code, {1, amount});
        return record;
    }

    // The steps depend on each other: the body's view and the controller need the role, and the
    // attributes are calculated last, when everything is in place. The context makes the role, and
    // callers just borrow it.
    IRole& role(std::shared_ptr<const Data_Role> record) {
        auto* role = context.Make<IRole>(context, std::move(record));
        role->BodyProxy = std::make_unique<RoleBody>(context.Clock, views.CreateRoleView(*role));
        role->Controller = std::make_unique<RoleBehaviourController>(*role, nullptr);
        role->RecalculateAttributes();
        return *role;
    }
    IRole& role(const Attributes& attrs = {}, const Enhancements& enhancements = {}) {
        return role(record(attrs, enhancements));
    }

    // A skill holds the role: "@46" and the like.
    ISkill& hold(IRole& role, std::string actions) {
        // The actions go into the accept list, which works for as long as the skill holds the
        // role.
        auto data = std::make_shared<Data_Skill>();
        // Counting up gives each skill of a test its own code, beginning with 5010001, so that two
        // of them aren't taken for the same skill.
        data->SetupData(family({{SkillAttr::Code, std::to_string(++skills_)},
                                {SkillAttr::AcceptList, std::move(actions)}}));
        auto* skill = context.Make<ISkill>(context, data, nullptr);
        // The skill has no caster and isn't handed to anything that would end it in time; a test
        // that wants it over calls Finish.
        role.ReceiveSkill(*skill);
        return *skill;
    }

private:
    int skills_ = 5010000;
};

}  // namespace pelagor
