// A player who has no strength left in the attic goes home, or sees a film and goes on. If he only closes this window,
// it comes back with his next press on a plank.
#pragma once
#include "ui/items/ads_button.h"
#include "ui/user_interface.h"

namespace pelagor {

class UIMenu_StepMine_AdsInfo : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiMenu_StepMine_AdsInfo";
    Event<> OnExit, OnPlayAds;  // the window has gone by then

    void Initial() override;
    void Show() override;
    void SetAdsData(const std::shared_ptr<const Ads>& ads) { button_->SetData(ads); }

private:
    void exitEvent();

    Ref<PlayAdsButton> button_ = object()->add<PlayAdsButton>();
    double openedAt_ = 0;  // by Stage::seenTime
};

}  // namespace pelagor
