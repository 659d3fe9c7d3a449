#include "screens/team/towers/tower_need.h"

#include "base/numbers.h"
#include "core/global_state.h"

namespace pelagor {

constexpr Color red{1, 0, 0};

void showNeed(const TowerNeed& need, const Ref<Text>& playerLevel, const Ref<Image>& icon, const Ref<Text>& amount) {
    bool isHighEnough = PGGlobal.PlayerLevel >= need.LimitedPlayerLevel;
    playerLevel->text = (isHighEnough ? "LV." : "LV.<color=#ff0000ff>") + numberText(need.LimitedPlayerLevel);

    bool isFree = need.Cost.empty();
    icon->object()->setOn(!isFree);
    amount->object()->setOn(!isFree);
    if (isFree) return;
    icon->sprite = need.Cost[0].MainIcon;
    amount->text = numberText(need.Cost[0].Amount);
    amount->color = canPay(need.Cost) ? Color() : red;
}

}  // namespace pelagor
