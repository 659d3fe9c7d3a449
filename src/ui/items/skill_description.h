// What a skill does, in titled rows: how likely, how often, when, to whom and what. Its text holds them all in this
// order, with "||" between them; a text without "||" only says what the skill does.
//
//     CreateScreen<UIToolbar_Troop_SkillDesc>(panel)->SetDescription(skill->UIDesc);
#pragma once
#include "ui/user_interface.h"

#include <map>
#include <span>

namespace pelagor {

class UI_Troop_SkillDesc : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Troop_SkillDesc";
    void SetTitle(std::string title) { txt_Title->text = std::move(title); }
    void SetDesc(const std::string& desc);  // nothing to say: no row
    void SetDescColor(Color color) { txt_Desc->color = color; }

private:
    Ref<Text> txt_Title = child("txt_Title");
    Ref<Text> txt_Desc = child("txt_Desc");
};

class UIToolbar_Troop_SkillDesc : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_Troop_SkillDesc";
    enum class ENUM_SkillDescType { Probability, CoolDown, Condition, Target, Desc };
    std::map<ENUM_SkillDescType, Ref<UI_Troop_SkillDesc>> Cells;  // those that the block has

    void Initial() override;
    void SetDescription(std::string_view text);
    void SetDescription(const std::string& probability, const std::string& coolDown, const std::string& condition,
                        const std::string& target, const std::string& desc);
    void SetAllDescColor(Color color) { for (auto& [type, cell] : Cells) cell->SetDescColor(color); }

protected:
    virtual std::span<const ENUM_SkillDescType> Order() const;  // in which the text names them
};

std::string SimpleDescription(std::string_view text);  // of a soul stone: only what it does

// Soul stones only say to whom, how often and what.
class UIToolbar_Troop_SkillDesc_SoulStone : public UIToolbar_Troop_SkillDesc {
    std::span<const ENUM_SkillDescType> Order() const override;
};

}  // namespace pelagor
