/*
 * Shows how far a hero has come in levels and stars, and turns clicks on the two upgrade buttons
 * into requests. SetData keeps the role and redraws name, level, strengths and star costs from it.
 * A click checks the means, asks the player, and his yes raises OnUpgradeLevel or OnUpgradeStar
 * with the role's ID; the role itself isn't changed here. Initial has to come before SetData,
 * because it makes the chooser and the strengths that SetData fills.
 */
#include "screens/team/pages/role_ability.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/messages.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/payable.h"
#include "ui/items/trades.h"
#include "ui/player/feature_lock.h"
#include "ui/tints.h"

namespace pelagor {

constexpr int levelLock = 22, starLock = 25;  // rows of UILimits

void UIMenu_Troop_RoleAbility::Initial() {
    chooser_ = CreateScreen<UIToolbar_ChouseQuantity_TroopExp>(RootUI());
    chooser_->btn_UpgradeLevel = btn_UpgradeLevel;
    strengths_ = ScreenOver<RoleStrengths>(child("obj_Center").object);

    on(btn_UpgradeLevel->OnClick, &UIMenu_Troop_RoleAbility::onUpgradeLevelEvent);
    on(btn_UpgradeStar->OnClick, &UIMenu_Troop_RoleAbility::onUpgradeStarEvent);
    CoverFeature(child("btn_UpgradeLevel_Lock"), levelLock);
    CoverFeature(child("btn_UpgradeStar_Lock"), starLock);
}

void UIMenu_Troop_RoleAbility::SetData(RoleRef role) {
    role_ = std::move(role);
    // Without a role the page keeps its old texts, but role_ is empty by now, so both click
    // handlers do nothing.
    if (!role_) return;

    showName();
    showLevel();
    strengths_->SetData(role_);
    showStarNeeds();
}

void UIMenu_Troop_RoleAbility::showName() {
    auto trade = TradeOf(role_->RoleClass());
    // A role whose class has no trade gets his bare name.
    auto sign = trade ? fill(" <size=85%><sprite={0}>", {trade->Sign}) : "";
    txt_Name->text = role_->Name() + sign;
}

void UIMenu_Troop_RoleAbility::showLevel() {
    int level = role_->RecordCurrentLevel();
    int last = role_->MaxLevel();
    int experience = role_->CurrentLevelExperience();
    int needed = MaxExperience(*role_, level);
    bool isLast = level >= last;

    constexpr int sizeOfLast = 70;  // in percent
    txt_Level->text = LevelText(level, last, sizeOfLast);
    txt_Exp->text = groupedText(experience) + " / " + groupedText(needed);
    txt_Exp->object()->setOn(!isLast);
    // The bar is full at the last level and also where nothing is needed, which keeps the division
    // from a zero. Otherwise 150 of 600 fills 0.25 of it.
    img_ExpMask->fill = isLast || needed == 0 ? 1 : float(experience) / float(needed);
    img_IsMaxLevel->object()->setOn(isLast);

    bool isOwned = role_->ID > 0;
    // Both must hold: a hero who isn't owned keeps chooser and button even when he is shown at his
    // last level. A click on it then ends at the ownership check in onUpgradeLevelEvent.
    bool isDone = isOwned && isLast;
    chooser_->object()->setOn(!isDone);
    btn_UpgradeLevel->object()->setOn(!isDone);
    txtTitle_MaxLevel->object()->setOn(isDone);

    auto whyDone = role_->Phase() == LastStar ? Message::LearntAll : Message::LearntAllForStar;
    txtTitle_MaxLevel->text = PGGameMessage::GetMessage(whyDone);
    chooser_->SetData(role_);
}

void UIMenu_Troop_RoleAbility::showStarNeeds() {
    bool isOwned = role_->ID > 0;
    bool isDone = isOwned && role_->Phase() >= LastStar;

    ShowNeeds(upgradeNeedItems_, obj_StarUpgradeNeed, StarCost(*role_));
    obj_StarUpgradeNeed->setOn(!isDone);
    btn_UpgradeStar->object()->setOn(!isDone);
    // For a hero who isn't owned the button stays in sight, with the costs, but can't be pressed.
    btn_UpgradeStar->interactable = isOwned;
    ShowPayable(btn_UpgradeStar, CanStarUpgrade(*role_));
    txtTitle_MaxStar->setOn(isDone);
}

// ---- levels and stars: what they cost is gone for good, so the player is asked first ----

void UIMenu_Troop_RoleAbility::onUpgradeLevelEvent() {
    int items = chooser_->ItemCount();
    bool isOwned = role_ && role_->ID > 0;
    if (!isOwned || items == 0) return;

    // Having just enough will do: 5 items asked for and 5 in stock pass.
    bool canPay = Data_CommonGoods::GetPlayerCount(ExpItemCode) >= items;
    if (!canPay) return UIWin_DialogSystem::Dialog_Center(Message::TooFewStories);

    auto title = PGGameMessage::GetMessage(Message::StoryTimeTitle);
    auto words = items == 1 ? Message::StoryTime : Message::StoriesTime;
    auto question = PGGameMessage::GetMessage(words, {groupedText(items), role_->Name()});
    // ID and number are copied, so the request is for what the question named, even if the page
    // shows another role or the chooser has moved on by the time of the answer.
    auto yes = [this, role = role_->ID, items] { OnUpgradeLevel(role, items); };
    UIWin_DialogSystem::Ask({title, question}, bind(this, yes));
}

void UIMenu_Troop_RoleAbility::onUpgradeStarEvent() {
    if (!role_) return;
    if (!CanStarUpgrade(*role_)) return UIWin_DialogSystem::Dialog_Center(Message::StarNeedsMore);

    auto yes = [this, role = role_->ID] { OnUpgradeStar(role); };
    UIWin_DialogSystem::Ask({Message::NextStarTitle, Message::NextStar}, bind(this, yes));
}

}  // namespace pelagor
