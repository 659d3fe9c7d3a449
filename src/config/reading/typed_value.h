// Numbers with a unit: an amount as it stands, or a percentage of something else.
#pragma once
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

struct TypedValue {
    enum : int { Percentage, Amount };
    int TypeCode = Amount;  // any other than Percentage is an amount, too
    float Value = 0;

    float Resolve(float base) const { return TypeCode == Percentage ? Value / 100 * base : Value; }
    float ResolveClamped(float addend, float base, float min, float max) const;  // NaN is no limit
    std::string Text() const;
    bool operator==(const TypedValue&) const = default;
};

// One value in the text of a skill's action or of a condition. "^2" stands for the second script value of the skill,
// and follows it when the skill's level changes.
struct TypedValueParams {
    int ScriptIndex = -1;
    TypedValue Value{0, 0};

    static TypedValueParams Parse(std::string_view text, std::span<const float> scriptValues);
};

// The values of one action, by position.
struct TypedValueList : std::vector<TypedValueParams> {
    float ValueAt(std::size_t index, float otherwise) const {
        return index < size() ? (*this)[index].Value.Value : otherwise;
    }
    std::optional<TypedValue> TypedValueAt(std::size_t index) const {
        return index < size() ? std::optional((*this)[index].Value) : std::nullopt;
    }
    void BindParameters(std::span<const float> scriptValues);
};

// What enhancements can add to: numbers of roles, of buildings, of the supply ship, and of what advertisements pay out.
struct EnhanceAttr {
    enum : int {
        FullHP = 17030000,
        Damage,
        BurstMultiplying,
        BurstRatio,
        ShockRatio,
        DodgeRatio,
        AgainstDamage,
        AgainstBurstRatio,
        AgainstShockRatio,
        AgainstDodgeRatio,
        Power, Burst, Shock, Agility, Physique, Defense, Endurance,  // have names, but change nothing
        UnitProduceAmount = 17030100,
        LotResources = 17030200,
        MaxResources,
        InitResources,
        MaxUpgrade,
        UpgradeMaxResources = 17030210,
        UpgradeNeedResources,
        UpgradeLotResources,
        UpgradeUnitTime,
        RewardQuantity = 17030300
    };
};

// What enhancements add to the numbers of one thing.
class TypedValueTable {
public:
    void Add(int code, TypedValue value);
    void Clear() { sums_.clear(); }
    float ValueOf(int code, float base) const;  // what is added to the base
    float TotalOf(int code, float base) const { return base + ValueOf(code, base); }

private:
    struct Sum {
        float amount = 0, percentage = 0;
    };
    std::map<int, Sum> sums_;
};

}  // namespace pelagor
