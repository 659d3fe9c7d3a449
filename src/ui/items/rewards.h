// Shows what a server has given. New heroes, towers and tricks get the screen for themselves, goods that unlock one are
// used at once, and of all else a line tells.
//
//     UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains, bind(this, &Backpack::Refresh));
//
// A screen that shows gains in its own way asks for each of them:
//
//     if (UIWin_ReceiveReward::CheckSpecialReward(code)) co_await rewards->ShowSpecial(code);
#pragma once
#include "net/request_sender.h"
#include "ui/items/goods_item.h"
#include "ui/user_interface.h"

namespace pelagor {

struct DataUI_ReceiveGoodsStuff {
    std::string Name;
    int Count = 0;
    ENUM_ItemColor NameColor = ENUM_ItemColor::None_;
    std::string IconName;  // none: without a picture
    std::string ShowString() const;
};

class UIWin_ReceiveReward : public Component {
public:
    static Ref<UIWin_ReceiveReward> Instance();

    // Gains that come while an earlier list is still shown wait for its end.
    void ShowReceiveReward(GainedThings gains, Delegate<void()> onRefresh = {});

    static bool CheckSpecialReward(int code);  // a hero, a tower or a trick
    static bool CheckUse(int code);            // goods that unlock one of these that the player lacks
    Routine ShowSpecial(int code);             // until it is tapped away
    Routine UseGoods(int code);                // and shows what they have unlocked, if anything
    void Close();                              // whatever it shows

private:
    Routine show(GainedThings gains, Delegate<void()> onRefresh, Ref<Running> earlier);
    void useItemEvent_CallBack(DMServerResultStatus status, const GainedThings& gains);

    Ref<Running> last_;
    Ref<IUserInterface> card_;
    enum { Refused, Asked, Failed, Used } use_ = Used;  // what became of the last use
    int unlocked_ = 0;                         // by the last use; 0: nothing
};

}  // namespace pelagor
