/*
 * Splits a skill's text at "||" and spreads the parts over titled rows. Initial collects the rows
 * that the block has into Cells, so it must run before SetDescription can reach any. Order, which
 * soul stones override, tells which row each part belongs to.
 */
#include "ui/items/skill_description.h"

#include "base/text.h"
#include "core/game_message.h"
#include "core/messages.h"

#include <array>

namespace pelagor {

using enum UIToolbar_Troop_SkillDesc::ENUM_SkillDescType;
using RowType = UIToolbar_Troop_SkillDesc::ENUM_SkillDescType;

struct SkillRow {
    RowType type;
    const char* child;
    Message title;
};
// Lists the types in the order of the enum, whose values index rows and texts below.
constexpr SkillRow skillRows[] = {
    {Probability, "Skill_Probability", Message::SkillChance},
    {CoolDown, "Skill_CoolDown", Message::SkillRests},
    {Condition, "Skill_Condition", Message::SkillWhen},
    {Target, "Skill_Target", Message::SkillWhom},
    {Desc, "Skill_Desc", Message::SkillDoes},
};

void UI_Troop_SkillDesc::SetDesc(const std::string& desc) {
    txt_Desc->text = desc;
    SetVisible(!desc.empty());
}

void UIToolbar_Troop_SkillDesc::Initial() {
    for (auto& [type, name, title] : skillRows) {
        // A row that is missing or switched off gets no cell and is left alone later.
        auto row = ScreenOver<UI_Troop_SkillDesc>(findChild(RootUI(), name, Among::SwitchedOn));
        if (!row) continue;
        row->SetTitle(PGGameMessage::GetMessage(title));
        Cells[type] = row;
    }
}

std::span<const RowType> UIToolbar_Troop_SkillDesc::Order() const {
    static constexpr RowType order[] = {Probability, CoolDown, Condition, Target, Desc};
    return order;
}

std::span<const RowType> UIToolbar_Troop_SkillDesc_SoulStone::Order() const {
    static constexpr RowType order[] = {Target, CoolDown, Desc};
    return order;
}

void UIToolbar_Troop_SkillDesc::SetDescription(std::string_view text) {
    auto parts = split(text, "||");
    auto order = Order();
    std::array<std::string, std::size(skillRows)> rows;
    if (parts.size() == 1) {
        rows[size_t(Desc)] = parts[0];
    } else if (parts.size() >= order.size()) {
        // For a soul stone "a||b||c" puts a into Target, b into CoolDown and c into Desc. The
        // other two stay empty, and SetDesc hides them. With too few parts all rows stay empty.
        for (size_t i = 0; i < order.size(); ++i) rows[size_t(order[i])] = parts[i];
    }

    SetDescription(rows[0], rows[1], rows[2], rows[3], rows[4]);
}

void UIToolbar_Troop_SkillDesc::SetDescription(const std::string& probability, const std::string& coolDown,
                                               const std::string& condition, const std::string& target,
                                               const std::string& desc) {
    const std::string* texts[] = {&probability, &coolDown, &condition, &target, &desc};
    for (auto& [type, cell] : Cells) cell->SetDesc(*texts[size_t(type)]);
}

std::string SimpleDescription(std::string_view text) {
    auto parts = split(text, "||");
    if (parts.size() == 1) return parts[0];
    // The third part is Desc in the order of soul stones.
    return parts.size() > 2 ? parts[2] : "";
}

}  // namespace pelagor
