// The player's hand in a battle: a card for each hero of the team. It shows how far he is from being ready,
// what he costs and how many of him are out; a press sends him.
#pragma once
#include "battle_scene/battle_info.h"
#include "ui/dialogs/small_windows.h"
#include "ui/items/role_card.h"

#include <vector>

namespace pelagor {

class UI_RoleCard_Battle : public UI_RoleCard {
public:
    static constexpr auto Asset = "ui_RoleCard_Battle";
    using UI_RoleCard::UI_RoleCard;
    void Initial() override;
    void SetCard(IPelagorBattleSystemManager& battle, IFightCard* card);  // none: the place is free

private:
    void ShowNullData() override;
    void update() override;
    void setStatus(bool canSend);
    void processClick();
    Routine fallBack(float coveredBefore);
    float covered() const { return 1 - card_->CurrentDispatchPercent(); }  // until the next one is ready

    IPelagorBattleSystemManager* battle_ = nullptr;
    IFightCard* card_ = nullptr;
    Ref<Running> fallingBack_;
    std::shared_ptr<Material> gray_;
    std::vector<Ref<Image>> img_Accumulations, img_Lives;
    Ref<Button> btn_img_ChaterBg = child("img_ChaterBg");
    Ref<Image> img_EnergyBar = child("img_EnergyBar"), img_EffectCD = child("img_EffectCD");
    Ref<Text> txt_Energy = child("txt_Energy"), txt_LiveNumber = child("txt_LiveNumber");
    Ref<Object> groups_[3] = {child("obj_Energy"), child("obj_AccumulationGroup"), child("obj_LiveGroup")};
};

class UIToolbar_RoleCardList_Battle : public UIToolbar_RoleCardList {
public:
    static constexpr auto Asset = "uiToolbar_RoleCardList_Battle";
    using UIToolbar_RoleCardList::UIToolbar_RoleCardList;
    void SetData(const BattleGameInfo& info);
    Ref<Object> GetFirstSolider() const { return firstSoldier_; }

private:
    void InitialCell(int index) override { cells_.push_back(CreateNewScreen<UI_RoleCard_Battle>(RootUI(), index)); }

    std::vector<Ref<UI_RoleCard_Battle>> cells_;
    Ref<Object> firstSoldier_;
};

}  // namespace pelagor
