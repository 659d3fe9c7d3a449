// The screen of the backpack. It hands what the player asks for to the scene's manager, and shows what came of it.
#pragma once
#include "requests/request.h"
#include "screens/backpack/backpack_form.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

struct BackpackGameInfo {};  // the screen asks the data center itself

class MonoUI_BackpackHandler : public SceneHandler<MonoUI_BackpackHandler, BackpackGameInfo> {
public:
    Event<int, Callback<>> OnAddCapacity;  // so many cells more
    Event<const std::vector<SellPropertyQtyVo>&, Callback<int>> OnConfirmSell;
    Event<const std::vector<int>&, Callback<GainedThings>> OnReceiveItem;

    // A stack, how many of it, and a building or what is wished for.
    Event<int, int, int, Callback<GainedThings>> OnUseItem;
    Event<int, int, const std::string&, Callback<GainedThings>> OnExchangeItem;

    void SetupData(BackpackGameInfo&);
    void Release() override;

private:
    void addCapacityEvent(int count);
    void confirmSellEvent(const std::vector<SellPropertyQtyVo>& sold);
    void useItemEvent(const DataUI_BackpackItem& item, int count, const std::string& wish);
    void chouseReceiveEvent(const std::vector<int>& ids);
    void showPay(int shells);
    void showGains(const GainedThings& gains);

    Ref<UIForm_Backpack> form_;
};

}  // namespace pelagor
