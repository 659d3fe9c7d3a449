// The exchange: things for things, by a list of offers.
#pragma once
#include "requests/trade.h"
#include "screens/trade/exchange_form.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

struct ExchangeGameInfo {};  // the screen asks the data center itself

class MonoUI_ExchangeHandler : public SceneHandler<MonoUI_ExchangeHandler, ExchangeGameInfo> {
public:
    Event<const std::string&, int, Callback<GainedThings>> OnExchange;  // by the offer's code, so many times

    void SetupData(ExchangeGameInfo&);

private:
    void onExchangeEvent(const DataUI_ExchangeItem& item);

    Ref<UIForm_Exchange> form_;
};

}  // namespace pelagor
