/*
 * Shows a hero's strengths in two forms, a shape with six corners and a list of titled rows, and a
 * toggle picks which of them is seen. Initial builds the rows from the strengths table, and
 * SetData has the role counted and fills both forms, whichever is visible. Row and table entry
 * belong together by their index alone.
 */
#include "screens/team/pages/role_strengths.h"

#include "base/numbers.h"
#include "base/text.h"
#include "battle/counted_role.h"
#include "core/game_message.h"
#include "data/data_center.h"
#include "ui/items/trades.h"
#include "ui/player/player_power.h"

#include <cmath>

namespace pelagor {

using enum RoleCalcAttrType;

static std::string twoParts(const std::string& own, const std::string& more) {
    return fill("{0} + <color=#3cff00>{1}", {own, more});
}

// Both parts are rounded up on their own, so they may add up to more than the true sum: 10.2 and
// 0.3 are shown as 11 + 1. After ceil the value is whole, and wholeHalfEven has nothing left to
// round.
template <RoleCalcAttrType Kind> std::string amount(const IRole& role) {
    auto up = [](float value) { return groupedText(wholeHalfEven(std::ceil(value))); };
    return twoParts(up(role.BasicAttrs.Get(Kind)), up(role.BasicAttrs.Enhance(Kind)));
}

// The values count as percent already: 12.4 becomes 12%, while 0.12 would become 0%.
template <RoleCalcAttrType Kind> std::string rate(const IRole& role) {
    auto percent = [](float value) { return numberText(wholeHalfEven(value)) + '%'; };
    return twoParts(percent(role.BasicAttrs.Get(Kind)), percent(role.BasicAttrs.Enhance(Kind)));
}

// Rounds to hundredths of a second: 1234 ms are 123.4, rounded 123, and so 1.23.
static std::string secondsText(float milliseconds) { return digitsText(std::round(milliseconds / 10) / 100, 7); }

// The tables have the time for a hundred points.
static float chargeTime(const Data_Role& role) {
    // A full charge of 50 points at 8000 ms for a hundred takes 50 * 8000 / 100 = 4000 ms.
    return role.Attrs.Real(RoleAttr::Dispatch_FullPoint) * role.Attrs.Real(RoleAttr::Dispatch_ChargeTime) / 100;
}

// From one strike to the next: a motion of 600 ms and a pause of 900 ms give 1.5.
static std::string attackTime(const IRole& role) {
    return secondsText(role.Properties.AttackMotionTime() + role.Properties.AttackInterval());
}

static std::string powerText(const IRole& role) {
    return groupedText(Data_PlayerPowerInfo::CalculatePowerValue_Role(role.DataRole));
}

static std::string aboutText(const IRole& role) {
    auto trade = TradeOf(role.DataRole->RoleClass());
    auto name = trade ? PGGameMessage::GetMessage(trade->Name) + ". " : "";
    return name + role.DataRole->UIDesc();
}

struct Strength {
    Message title;
    // A plain function pointer, so lambdas in the table can't capture anything; all they need must
    // come from the role.
    std::string (*text)(const IRole& role);
};
// The order here is the order of the rows on the screen.
static const Strength strengths[] = {
    {Message::About, aboutText},
    {Message::Life, amount<FullHP>},
    {Message::Damage, amount<Damage>},
    {Message::Armour, amount<AgainstDamage>},
    {Message::Aim, rate<AgainstDodgeRatio>},
    {Message::Bursts, rate<BurstRatio>},
    {Message::Dodging, rate<DodgeRatio>},
    {Message::Strikes, attackTime},
    {Message::Speed, [](const IRole& role) { return numberText(int(role.MoveSpeed())); }},
    {Message::ComesIn, [](const IRole& role) { return secondsText(chargeTime(*role.DataRole)); }},
    {Message::Costs, [](const IRole& role) { return numberText(role.DataRole->Dispatch_NeedResources()); }},
    {Message::Power, powerText},
};
// The control gets bare numbers without their kinds, so this order has to fit the corners it
// draws.
constexpr RoleCalcAttrType corners[] = {FullHP, Damage, AgainstDamage, AgainstDodgeRatio, BurstRatio, DodgeRatio};
constexpr Color valueColor{1, 156 / 255.f, 0, 1};

void RoleStrengths::Initial() {
    for (auto& strength : strengths) {
        auto row = CreateNewScreen<UI_Troop_SkillDesc>(scroll_Detail->content);
        // Stopping, rather than skipping one, keeps rows_[i] in step with strengths[i]. SetData
        // goes by the number of rows and copes with a shorter list.
        if (!row) break;

        row->SetTitle(PGGameMessage::GetMessage(strength.title) + ':');
        findUi<Text>(row->object(), "txt_Title")->color = Color();
        row->SetDescColor(valueColor);
        rows_.push_back(row);
    }

    on(toogle_Ability->OnChange, &RoleStrengths::abilityValuePage);
    // The event reports later changes; the state the toggle starts with has to be applied by hand.
    abilityValuePage(toogle_Ability->isSet());
}

void RoleStrengths::abilityValuePage(bool asList) {
    obj_Image->setOn(!asList);
    obj_Detail->setOn(asList);
}

void RoleStrengths::SetData(const RoleRef& role) {
    CountedRole counted(Data().Tables, role);

    std::vector<float> values;
    // The shape takes own value and addition as one total, where the list shows them apart.
    for (auto corner : corners) values.push_back(counted->BasicAttrs.Total(corner));
    monoUI_AbilityControl->SetData(values);

    for (size_t i = 0; i < rows_.size(); ++i) rows_[i]->SetDesc(strengths[i].text(*counted));
}

}  // namespace pelagor
