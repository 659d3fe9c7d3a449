/*
 * Deals the player's cards into the places of the hand and keeps them up to date. SetData gives
 * every cell a card or none, and a cell with a card then reads it and the battle in every frame
 * for costs, dots, shade and readiness. A press sends the hero through the battle, and the
 * fallBack routine animates the card afterwards. The shade has two writers, update and fallBack,
 * which take turns by fallingBack_.
 */
#include "battle_scene/controls/role_cards.h"

#include "base/numbers.h"
#include "config/all_tables.h"
#include "config/heroes/models.h"
#include "data/data_center.h"
#include "engine/motion/easing.h"
#include "engine/objects/stage.h"
#include "engine/pictures/material.h"
#include "ui/tints.h"

namespace pelagor {

constexpr Color notYet = DisabledTint.with(0.5f);

// Shows `most` dots, and lets the first `count` of them shine.
static void showDots(const std::vector<Ref<Image>>& dots, int count, int most) {
    // With count 2 and most 3, five images show two bright dots and a dim one, and the last two
    // are off. A limit above the number of images lights no more than there are.
    for (int i = 0; i < std::ssize(dots); ++i) {
        dots[size_t(i)]->object()->setOn(i < most);
        dots[size_t(i)]->color = i < count ? Color() : notYet;
    }
}

void UI_RoleCard_Battle::Initial() {
    for (int i = 0; i < 3; ++i) img_Accumulations.push_back(child("img_Accumulation_" + numberText(i)));
    for (int i = 0; i < 5; ++i) img_Lives.push_back(child("img_Live_" + numberText(i)));
    gray_ = stage().assets.load<Material>("UIGrayMaterial");
    on(btn_img_ChaterBg->OnClick, &UI_RoleCard_Battle::processClick);
}

void UI_RoleCard_Battle::SetCard(IPelagorBattleSystemManager& battle, IFightCard* card) {
    battle_ = &battle;
    card_ = card;
    btn_img_ChaterBg->interactable = false;
    if (!card) return SetData({});

    auto role = card->AppliedRole();
    DataUI_RoleCard shown{.ID = role->ID,
                          .Code = role->Code(),
                          .PhysicalProp = role->PhysicalProp(),
                          .Picture = Data().Tables.BasicModels.GetBustName(role->ModelCode())};
    SetData(shown);
    txt_Energy->text = numberText(card->DispatchCost());
    setStatus(false);
}

void UI_RoleCard_Battle::ShowNullData() {
    UI_RoleCard::ShowNullData();
    img_ChaterBg->sprite = "03_img_EmptyCharacterBg";
    img_ChaterBg->color = Color().with(0.2f);  // nothing can be put there now
    img_EffectCD->fill = 0;
    for (auto& group : groups_) group->setOn(false);
}

// After a victory the cards stay as they are.
void UI_RoleCard_Battle::update() {
    if (!card_ || battle_->IsVictory()) return;

    int supply = battle_->Camp(PlayerCamp).SupplyShip.CurrentResources();
    int cost = card_->DispatchCost();
    // With a supply of 30 and a cost of 40 the bar is three quarters full; from 40 on it is full.
    img_EnergyBar->fill = supply < cost ? float(supply) / float(cost) : 1;
    img_EnergyBar->color = supply < cost ? DisabledTint : Color();

    showDots(img_Accumulations, card_->CurrentAccumulationNumber(), card_->DispatchAccumulationCount());
    showDots(img_Lives, card_->CurrentLiveCount(), card_->DispatchLiveLimitedCount());
    txt_LiveNumber->text = numberText(card_->CurrentLiveCount());

    if (!fallingBack_) img_EffectCD->fill = covered();
    setStatus(card_->CanDispatch());
}

void UI_RoleCard_Battle::setStatus(bool canSend) {
    auto material = canSend ? nullptr : gray_;
    // Both are compared because SetCard has already switched the button off while the picture may
    // still lack the gray material. The button alone would end the method too early.
    if (btn_img_ChaterBg->interactable == canSend && img_Chacter->material == material) return;

    btn_img_ChaterBg->interactable = canSend;
    for (auto& image : {img_ChaterBg, img_Chacter}) {
        image->material = material;
        image->touch();
    }
}

// ---- sending ----

void UI_RoleCard_Battle::processClick() {
    // Read before the hero is sent, because sending can change the card's percentage and the shade
    // has to start from where it was.
    float before = covered();
    if (!battle_->IsFighting() || !battle_->DispatchSoldier(*card_)) return;

    // Two runs at once would both write the scale and the shade.
    fallingBack_->stop();
    fallingBack_ = start(fallBack(before));
}

// The card gives way under the finger while the shade comes down over it.
Routine UI_RoleCard_Battle::fallBack(float coveredBefore) {
    constexpr float time = 0.15f;
    for (float past = 0; past < time; past += stage().frameTime()) {
        float size = easeBack(Easing::Linear, 1.0f, 0.8f, past / time);
        object()->scale = {size, size, 1};
        img_EffectCD->fill = ease(Easing::Linear, coveredBefore, covered(), past / time);
        co_await nextFrame();
    }
    // The loop can end short of the last step, so the size is put right here.
    object()->scale = {1, 1, 1};
}

// ---- the hand ----

void UIToolbar_RoleCardList_Battle::SetData(const BattleGameInfo& info) {
    std::vector<IFightCard*> cards;
    // The cells keep plain pointers, so the deck has to outlive them.
    for (auto& card : info.Battle->Camp(PlayerCamp).Deck.FightCards())
        if (card->AppliedRole()) cards.push_back(card.get());

    // With three cards and five places, the last two get null; cards beyond the number of places
    // fall away.
    cards.resize(cells_.size());  // the other places are free
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        cells_[i]->SetCard(*info.Battle, cards[i]);
        if (cards[i] && !firstSoldier_) firstSoldier_ = cells_[i]->RootUI();
    }
}

}  // namespace pelagor
