/*
 * Reads and changes what a player owns: attributes, stacks, payments, gains, skills and levels.
 * Entities have their kind as a code text and their values as texts under attribute codes, which
 * the small readers and writers at the top look up. Payments are checked in full before anything
 * is taken. Gains are sent by group to the list they belong to, and experience goes on to the
 * growth of levels. Several functions return references into the player's vectors, which hold
 * until something is added there or removed.
 */
#include "servers/things.h"

#include "base/numbers.h"
#include "config/all_tables.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "config/trade/property_tables.h"
#include "config/trade/upgrade_needs.h"
#include "core/code_text.h"
#include "core/codes.h"
#include "net/protocol_texts.h"

namespace pelagor {

int kindCode(const EntityVo& entity) { return CodeDataToInt(entity.TypeCode); }

std::string codeText(int code) {
    // Adding 100'000'000 and dropping the first digit pads with zeros: 5030021 becomes 05030021,
    // then 05, 03 and 0021 with separators between. The later separator goes in first, so that it
    // isn't shifted by the other. Codes have to lie between 0 and 99'999'999.
    auto digits = std::to_string(100'000'000 + code).substr(1);
    return digits.insert(4, 1, CodeSeparator).insert(2, 1, CodeSeparator);
}

static std::string attributeCode(const EntityVo& entity, int number) {
    // Group 5 and attribute 12 give 5000012, so entities of one group share their attribute codes.
    return codeText(ToGroupTypeCode(kindCode(entity)) * 1'000'000 + number);
}

// Adds the attribute when it's missing, which can move the entity's other attributes; a reference
// from an earlier call must not be used afterwards.
static AttrVo& wholeAttribute(EntityVo& entity, int number) {
    auto code = attributeCode(entity, number);
    auto at = std::ranges::find(entity.Attrs, code, &AttrVo::Code);
    return at == entity.Attrs.end() ? entity.Attrs.emplace_back(AttrVo{.Code = code}) : *at;
}

std::string& attribute(EntityVo& entity, int number) { return wholeAttribute(entity, number).Value; }

int numberOf(const EntityVo& entity, int number) {
    // Only looks, where attribute() would add an entry; a missing attribute counts as 0.
    auto at = std::ranges::find(entity.Attrs, attributeCode(entity, number), &AttrVo::Code);
    return at == entity.Attrs.end() ? 0 : ValueDataToInt(at->Value);
}

DateTime dateOf(const EntityVo& entity, int number) {
    auto at = std::ranges::find(entity.Attrs, attributeCode(entity, number), &AttrVo::Code);
    return at == entity.Attrs.end() ? DateTime() : DateTime::parse(at->Value, LongDateFormat).value_or(DateTime());
}

void setDate(EntityVo& entity, int number, DateTime date) { attribute(entity, number) = date.text(LongDateFormat); }

int nextId(Player& player) {
    int& last = player.LastId;
    auto count = [&](auto& things) {
        // Raises the counter to the highest number in use: with a LastId of 40 and a stack
        // numbered 57, the next is 58. The counter never goes down, so numbers of things that are
        // gone don't come back. A new list of entities has to be counted below too.
        for (auto& thing : things) last = std::max(last, thing.ID);
    };

    count(player.Stuff);
    count(player.Backpack);
    count(player.TemporaryBag);
    count(player.Soldiers);
    count(player.BattleTowers);
    count(player.Skills);
    count(player.Buildings);
    count(player.Technologies);
    count(player.Commodities);
    count(player.Exchanges);
    for (auto& chapter : player.Illustrations) {
        count(chapter.Atlas);
        count(chapter.Atlas_sets);
    }
    return ++last;
}

// ---- Paying ----

// Goods may lie in several stacks, and an empty one goes.
template <class Fits>
static void take(std::vector<BagEntityVo>& things, Fits fits, int amount, std::vector<PropertyQtyVo>& left) {
    // With stacks of 3 and 5 and an amount of 6, the first goes to 0 and the second to 2. When the
    // stacks hold less, it takes what there is, so callers check the amount beforehand.
    for (auto& thing : things) {
        if (!fits(thing) || !amount) continue;

        int has = numberOf(thing, StuffAttr::Amount);
        int taken = std::min(has, amount);
        amount -= taken;
        attribute(thing, StuffAttr::Amount) = std::to_string(has - taken);
        // Noted before the erasing, so the caller also hears of emptied stacks, with 0.
        left.push_back({thing.ID, thing.TypeCode, has - taken});
    }

    // Things that aren't goods stay in the list with an amount of 0.
    auto isUsedUp = [](auto& thing) { return IsGoodsType(kindCode(thing)) && numberOf(thing, StuffAttr::Amount) < 1; };
    std::erase_if(things, isUsedUp);
}

// The temporary bag is left out, so what waits there can't be used for paying.
static auto& placeOf(auto& player, int code) { return IsGoodsType(code) ? player.Backpack : player.Stuff; }

int amountOf(const Player& player, int code) {
    int amount = 0;
    for (auto& thing : placeOf(player, code))
        if (kindCode(thing) == code) amount += numberOf(thing, StuffAttr::Amount);
    return amount;
}

void afford(const Player& player, const Things& things, ErrorMsgCode poor) {
    auto missing = MissingOf(things, {.AmountOf = [&](int code) { return amountOf(player, code); }});
    if (!missing.empty()) throw Refusal{poor};
}

std::vector<PropertyQtyVo> pay(Player& player, const Things& things, ErrorMsgCode poor) {
    // The whole list is checked before anything is taken, so a refusal leaves the player's things
    // untouched.
    afford(player, things, poor);
    std::vector<PropertyQtyVo> left;
    for (auto& [code, amount] : things) {
        auto isThat = [code](auto& thing) { return kindCode(thing) == code; };
        take(placeOf(player, code), isThat, amount, left);
    }
    return left;
}

PropertyQtyVo useUp(Player& player, int stack, int amount, ErrorMsgCode poor) {
    int has = numberOf(owned(player.Backpack, stack, poor), StuffAttr::Amount);
    if (has < amount) throw Refusal{poor};

    std::vector<PropertyQtyVo> left;
    take(player.Backpack, [stack](auto& thing) { return thing.ID == stack; }, amount, left);
    // take() notes exactly one stack here provided that `amount` is at least 1, which callers have
    // to see to.
    return left.front();
}

// ---- Gaining ----

// Fills up the stacks that there are, and says what is left.
static int fillStacks(Player& player, int code, int amount, int stackHolds, Gains& gains) {
    for (auto& thing : player.Backpack) {
        int has = numberOf(thing, StuffAttr::Amount);
        // A stack of 95 with room for 99 takes 4 of 10, and 6 go on. Full stacks give less than 1
        // and are passed over, as are the rest once nothing is left.
        int more = std::min(stackHolds - has, amount);
        if (kindCode(thing) != code || more < 1) continue;

        amount -= more;
        attribute(thing, StuffAttr::Amount) = std::to_string(has + more);
        gains.Entities.push_back(thing);
    }
    return amount;
}

// What finds no room in the backpack waits in the temporary bag.
static void addStack(Player& player, DateTime now, int code, int amount, Gains& gains) {
    auto fill = [amount](auto& thing) {
        attribute(thing, StuffAttr::Amount) = std::to_string(amount);
        thing.is_new = SetMark;
    };

    if (int(player.Backpack.size()) < player.BackpackCells) {
        auto& thing = add(player, &Player::Backpack, code);
        fill(thing);
        gains.Entities.push_back(thing);
    } else {
        constexpr double week = 7 * 86400;
        auto& thing = add(player, &Player::TemporaryBag, code);
        thing.expire_date = now + week;
        fill(thing);
        gains.TemporaryBag.push_back(thing);
    }
}

static void store(Player& player, World& world, int code, int amount, Gains& gains) {
    auto goods = world.rules->BasicGoods.GetGoods(code);
    // At least 1, or the loop below would never end. Goods that don't stack, or that the table
    // lacks, get a stack for each piece.
    int stackHolds = goods && goods->IsStackingValid() ? std::max(goods->StakingAmount(), 1) : 1;

    int left = fillStacks(player, code, amount, stackHolds, gains);
    // 250 new pieces at 99 to a stack make 99, 99 and 52.
    while (left > 0) {
        addStack(player, world.clock.now(), code, std::min(stackHolds, left), gains);
        left -= stackHolds;
    }
}

EntityVo& stuffOf(Player& player, int code) {
    auto at = std::ranges::find(player.Stuff, code, kindCode);
    if (at != player.Stuff.end()) return *at;
    auto& thing = add(player, &Player::Stuff, code);
    attribute(thing, StuffAttr::Amount) = "0";
    return thing;
}

EntityVo& addStuff(Player& player, int code, int amount) {
    auto& thing = stuffOf(player, code);
    // Summed in 64 bits and cut to the range of int: 2'000'000'000 and 1'000'000'000 more give
    // 2'147'483'647 instead of overflowing.
    auto all = std::int64_t(numberOf(thing, StuffAttr::Amount)) + amount;
    attribute(thing, StuffAttr::Amount) = std::to_string(saturate<int>(all));
    return thing;
}

static EntityVo& addSkill(Player& player, int code) {
    auto& skill = add(player, &Player::Skills, code);
    attribute(skill, SkillAttr::CurrentLevel) = "1";
    return skill;
}

static EntityVo& addRole(Player& player, std::vector<EntityVo> Player::*roles, int code) {
    auto& role = add(player, roles, code);
    attribute(role, RoleAttr::CurrentLevel) = "1";
    return role;
}

// Skills that the role has already stay as they are.
static void learn(Player& player, EntityVo& role, const std::vector<int>& codes) {
    auto& own = wholeAttribute(role, RoleAttr::BindedSkillIDs).Vals;
    for (int code : codes) {
        auto isThat = [&](int id) {
            auto* skill = withId(player.Skills, id);
            return skill && kindCode(*skill) == code;
        };
        // The role's skills are read again for each code, so a code listed twice is learned once.
        if (std::ranges::any_of(skillsOf(role), isThat)) continue;

        auto place = std::to_string(own.size() + 1);
        auto id = std::to_string(addSkill(player, code).ID);
        own.push_back({place, id});
    }
}

std::vector<int> skillsOf(const EntityVo& role) {
    std::vector<int> ids;
    auto at = std::ranges::find(role.Attrs, attributeCode(role, RoleAttr::BindedSkillIDs), &AttrVo::Code);
    if (at != role.Attrs.end())
        for (auto& own : at->Vals) ids.push_back(ValueDataToInt(own.value));
    return ids;
}

// Works on a copy: the stored role keeps skill numbers, and the copy gets the skills themselves.
// Numbers without a skill are passed over.
EntityVo withSkills(const Player& player, EntityVo role) {
    for (int id : skillsOf(role))
        if (auto* skill = withId(player.Skills, id)) role.Skills.push_back(*skill);
    return role;
}

// Takes the skills whose star the role's phase has reached: in phase 2, those for star 2 but not
// 3. It can run again after the kind has changed, since learn() adds just what is new.
void learnTalents(Player& player, Rules& rules, EntityVo& soldier) {
    auto& role = known(rules->BasicSoldiers.GetRole(kindCode(soldier)), ErrorMsgCode::Upgrade_not_found_player_soldier);
    std::vector<int> skills;
    for (auto* list : {&role.AvailableBindSkillCodeList, &role.AttackMotionBindSkillCodeList})
        for (auto& [skill, star] : *list)
            if (star <= role.Phase()) skills.push_back(skill);
    learn(player, soldier, skills);
}

// New heroes begin at the player's level, so that they are of use at once.
static EntityVo addSoldier(Player& player, Rules& rules, int code) {
    auto& soldier = addRole(player, &Player::Soldiers, code);
    attribute(soldier, RoleAttr::CurrentLevel) = std::to_string(player.Info.lv);
    learnTalents(player, rules, soldier);
    return withSkills(player, soldier);
}

static EntityVo addTower(Player& player, Rules& rules, int code) {
    auto& tower = addRole(player, &Player::BattleTowers, code);
    auto& role = known(rules->BasicBattletowers.GetRole(code), ErrorMsgCode::Upgrade_not_found_player_property);
    learn(player, tower, role.CodeList);
    return withSkills(player, tower);
}

Gains gain(Player& player, World& world, const Things& things) {
    Gains gains;
    auto& rules = world.rules;
    // Order matters: experience listed before a hero may raise the player's level, at which the
    // hero then begins.
    for (auto& [code, amount] : things) {
        if (amount < 1) continue;
        gains.Things.push_back({codeText(code), amount});

        switch (ENUM_PGGroupType(ToGroupTypeCode(code))) {
            case ENUM_PGGroupType::Goods: store(player, world, code, amount, gains); break;
            case ENUM_PGGroupType::Soldier: gains.Entities.push_back(addSoldier(player, rules, code)); break;
            case ENUM_PGGroupType::Battletower: gains.Entities.push_back(addTower(player, rules, code)); break;
            case ENUM_PGGroupType::Skill: gains.Entities.push_back(addSkill(player, code)); break;
            case ENUM_PGGroupType::Stuff:
                // Experience goes through the levels instead of just piling up, and isn't listed
                // among the entities.
                if (code == int(ENUM_UIResourcesType::Experience)) teachPlayer(player, rules, amount);
                else gains.Entities.push_back(addStuff(player, code, amount));
                break;
            default: throw Refusal{ErrorMsgCode::SYSTEM_ERROR};
        }
    }
    return gains;
}

Things together(const Things& things) {
    Things kinds;
    for (auto& thing : things) {
        auto same = std::ranges::find(kinds, thing.Code, &Data_NeedThings::Code);
        if (same == kinds.end()) kinds.push_back(thing);
        else same->Quantity += thing.Quantity;
    }
    return kinds;
}

Gains gainIfItFits(Player& player, World& world, const Things& things) {
    Things stacks;
    // The room is judged on a separate list of stacks, so the player is unchanged when this
    // refuses. gain() alone would put the surplus into the temporary bag.
    for (auto& thing : player.Backpack) stacks.push_back({kindCode(thing), numberOf(thing, GoodsAttr::Amount)});
    bool fits = HasRoomFor(world.rules->BasicGoods, std::move(stacks), player.BackpackCells, things);
    if (!fits) throw Refusal{ErrorMsgCode::Player_bag_full};
    return gain(player, world, things);
}

// ---- Growing ----

namespace {

struct Growth {
    int level, points, need;
};

// `needOf` gives the points that lead out of a level; 0 when nothing does. Where `isHeld` stops the growth, one point
// stays missing, so that a later lesson still helps.
Growth grow(int level, int points, auto needOf, auto isHeld) {
    int need = needOf(level);
    // With needs of 100, 200 and 300 from level 1 on, 350 points pass levels 1 and 2 and leave 50
    // at level 3. Held at level 2, the 250 left are cut to 199.
    while (need > 0 && points >= need && !isHeld(level)) {
        points -= need;
        need = needOf(++level);
    }
    // Where nothing leads further, the need is 0 and no points are kept.
    return {level, std::min(points, std::max(need - 1, 0)), need};
}

}  // namespace

GainPlayerPointVo teachPlayer(Player& player, Rules& rules, int points) {
    auto& needs = rules->BasicPlayerLevelNeeds;
    auto needOf = [&](int level) { return needs.GetNeedExp(level); };
    // Holds at the last level that has a need: if level 50 has one and 51 has none, the player
    // stays at 50.
    auto isHeld = [&](int level) { return needs.GetNeedExp(level + 1) < 1; };

    // Adds the new points to those kept from before; the sum is replaced by the remainder once the
    // levels are counted.
    auto& experience = addStuff(player, int(ENUM_UIResourcesType::Experience), points);
    int before = std::max(player.Info.lv, 1);
    int all = numberOf(experience, StuffAttr::Amount);
    auto [level, left, need] = grow(before, all, needOf, isHeld);

    player.Info.lv = level;
    attribute(experience, StuffAttr::Amount) = std::to_string(left);
    return {player.Info.ID, points, left, need, level};
}

GainSoldierPointVo teachSoldier(const Player& player, Rules& rules, EntityVo& soldier, int points) {
    auto& needs = rules->BasicSoldierUpgradeNeeds;
    int code = kindCode(soldier);
    auto role = rules->BasicSoldiers.GetRole(code);
    auto needOf = [&](int level) { return needs.GetNeedExp(code, level); };
    auto isHeld = [&](int level) {
        auto need = needs.GetNeedAttr(code, level);
        // A role that the table lacks counts as being at its last level.
        bool isLastLevel = !role || level >= role->MaxLevel();
        // Asked again at each level, so a hero can rise through several in one lesson and still
        // stop where the player's level sets the limit.
        return LearningStatus(need.get(), isLastLevel, player.Info.lv) != ENUM_UpgradeStatus::Sucess;
    };

    int before = std::max(numberOf(soldier, RoleAttr::CurrentLevel), 1);
    int all = numberOf(soldier, RoleAttr::CurrentLevelExperience) + points;
    auto [level, left, need] = grow(before, all, needOf, isHeld);

    attribute(soldier, RoleAttr::CurrentLevel) = std::to_string(level);
    attribute(soldier, RoleAttr::CurrentLevelExperience) = std::to_string(left);
    return {soldier.ID, points, left, need, level};
}

}  // namespace pelagor
