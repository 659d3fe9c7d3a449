/*
 * Sorts a list of gains into cards, goods to use at once and lines of text, then works through
 * them in that order as a coroutine. ShowReceiveReward queues each list behind the one before, and
 * show waits for one card or one server answer at a time. ShowSpecial checks card_ every frame
 * until the card is gone, and UseGoods checks use_ until useItemEvent_CallBack has changed it.
 * These steps share use_, unlocked_ and card_, which hold one value each, so a second use or card
 * must not begin before the first has ended.
 */
#include "ui/items/rewards.h"

#include "base/log.h"
#include "base/numbers.h"
#include "core/code_text.h"
#include "core/codes.h"
#include "core/messages.h"
#include "data/common_goods.h"
#include "data/data_center.h"
#include "data/player_goods.h"
#include "requests/goods.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/goods_amount.h"
#include "ui/items/new_faces.h"
#include "ui/items/reward_cards.h"
#include "ui/root_canvas.h"

#include <algorithm>

namespace pelagor {

Ref<UIWin_ReceiveReward> UIWin_ReceiveReward::Instance() { return RootCanvas()->getOrAdd<UIWin_ReceiveReward>(); }

// ---- the kinds of gains ----

bool UIWin_ReceiveReward::CheckSpecialReward(int code) {
    using enum ENUM_PGGroupType;
    auto group = ENUM_PGGroupType(ToGroupTypeCode(code));
    return group == Battletower || group == Soldier || group == Skill;
}

bool UIWin_ReceiveReward::CheckUse(int code) {
    auto goods = IsGoodsType(code) ? Data().GetBasicGoodsByCode(code) : nullptr;
    if (!goods) return false;

    switch (goods->GoodsType()) {
        // Goods whose hero or trick the player already has aren't used; they get a line like any
        // other gain.
        case ENUM_GoodsType::GeneStone: return !Data_CommonGoods::CheckRoleCodeOwn(goods->ProduceThingsCode());
        case ENUM_GoodsType::SkillFormula: return !Data_CommonGoods::CheckSkillCodeOwn(goods->ProduceThingsCode());
        default: return false;
    }
}

std::string DataUI_ReceiveGoodsStuff::ShowString() const {
    std::string color(DataUI_GoodsItem_Extention::GetNameColorCode(NameColor));
    auto count = groupedText(Count);
    if (IconName.empty()) return PGGameMessage::GetMessage(Message::Gained, {color, Name, count});
    return PGGameMessage::GetMessage(Message::GainedWithIcon, {IconName, color, Name, count});
}

// Adds no line for goods and stuff that the tables don't have. A gain of no known kind shows its code.
static void addLine(std::vector<std::string>& lines, const GainPropertyVo& gain, int count) {
    int code = CodeDataToInt(gain.Code);
    // The bare code serves as the name until BuildItem finds a better one.
    DataUI_ReceiveGoodsStuff line{gain.Code, count};
    if (auto item = DataUI_GoodsItemAmount_Generater::BuildItem({.Code = code}))
        line = {item->Name, count, item->NameColor, item->MainIcon};
    else if (IsGoodsType(code) || IsStuffType(code)) return;

    lines.push_back(line.ShowString());
}

struct SortedRewards {
    std::vector<int> special;
    GainedThings toUse;
    std::vector<std::string> lines;

    explicit SortedRewards(const GainedThings& gains) {
        for (auto& gain : gains)
            if (gain.Qty > 0) add(gain);
    }

private:
    void add(const GainPropertyVo& gain) {
        int code = CodeDataToInt(gain.Code);
        if (UIWin_ReceiveReward::CheckSpecialReward(code)) {
            // The quantity is ignored here: one entry makes one card.
            special.push_back(code);
            return;
        }

        int count = gain.Qty;
        bool isFirst = !std::ranges::count(toUse, gain.Code, &GainPropertyVo::Code);
        // With a quantity of 3, one goes into toUse and the line tells of 2. With 1, the count
        // falls to 0 and no line is added yet.
        if (isFirst && UIWin_ReceiveReward::CheckUse(code)) {  // the first one unlocks; the others just stay
            toUse.push_back(gain);
            --count;
        }
        if (count > 0) addLine(lines, gain, count);
    }
};

// ---- a whole list ----

void UIWin_ReceiveReward::ShowReceiveReward(GainedThings gains, Delegate<void()> onRefresh) {
    // Only the newest run is kept, since it waits for the one before it.
    last_ = start(show(std::move(gains), std::move(onRefresh), last_));
}

Routine UIWin_ReceiveReward::show(GainedThings gains, Delegate<void()> onRefresh, Ref<Running> earlier) {
    co_await earlier;
    SortedRewards rewards(gains);
    for (int code : rewards.special) co_await ShowSpecial(code);

    // An earlier list may have left Refused here, which would skip every use in this one.
    use_ = Used;
    for (auto& gain : rewards.toUse) {
        // After a refusal no further use is tried and the remaining goods get a line each; a mere
        // failure doesn't stop the next one.
        if (use_ != Refused) co_await UseGoods(CodeDataToInt(gain.Code));
        if (use_ != Used) addLine(rewards.lines, gain, 1);  // the goods lie unused in the backpack, or wait for room
    }

    UIWin_DialogSystem::Dialog_Center(rewards.lines);
    onRefresh();
}

// ---- one by one ----

template <class Card> static Ref<IUserInterface> present(const DataUI_ReceiveReward& reward) {
    auto card = CreateNewScreen<Card>(RootCanvas());
    card->SetData(reward);
    return card;
}

Routine UIWin_ReceiveReward::ShowSpecial(int code) {
    auto reward = DataUI_ReceiveReward::Build(code);
    if (!reward) co_return;

    if (ENUM_PGGroupType(ToGroupTypeCode(code)) == ENUM_PGGroupType::Soldier) NewFaces::Join(code);
    // A tap or Close destroys the card, and the loop below counts on card_ turning empty with it.
    card_ = reward->Role ? present<UIMenu_ReceiveReward_Role>(*reward) : present<UIMenu_ReceiveReward_Skill>(*reward);
    while (card_) co_await nextFrame();
}

Routine UIWin_ReceiveReward::UseGoods(int code) {
    // Stands for the case that the backpack has none of these goods, so that show still adds their
    // line.
    use_ = Failed;
    unlocked_ = 0;
    auto stacks = Data().PlayerBackpack.GetGoodsByCode(code);
    if (stacks.empty()) co_return;

    // Has to be Asked before the request goes out: set afterwards, it could overwrite an answer
    // that came during the call, and the loop would wait forever.
    use_ = UI_DMServerHandler::ConnectBefore() ? Asked : Refused;
    if (use_ == Refused) co_return;
    DMServerHandler::UseGeneralGoods(stacks[0]->ID, 1, 0, bind(this, &UIWin_ReceiveReward::useItemEvent_CallBack));
    while (use_ == Asked) co_await nextFrame();

    // After a failure unlocked_ is still 0. ShowSpecial returns at once when Build has no card for
    // a code.
    co_await ShowSpecial(unlocked_);
}

void UIWin_ReceiveReward::useItemEvent_CallBack(DMServerResultStatus status, const GainedThings& gains) {
    // Stays Used even if the gains turn out odd below: the server took the request, so show adds
    // no line for unused goods.
    use_ = UI_DMServerHandler::ConnectAfter(status) ? Used : Failed;
    if (use_ == Failed) return logError("使用道具失敗");
    if (gains.empty()) return logError("使用道具無獲得");

    SortedRewards rewards(gains);
    bool isOne = rewards.special.size() == 1 && rewards.toUse.empty() && rewards.lines.empty();
    if (!isOne) return logError("使用道具資料有誤");
    unlocked_ = rewards.special[0];
}

void UIWin_ReceiveReward::Close() { card_->DestroyMe(); }

}  // namespace pelagor
