// What starts a film: a button, how long it still has to wait, and how many of these films are left today.
#pragma once
#include "config/trade/ads.h"
#include "engine/screens/controls.h"

#include <memory>

namespace pelagor {

class PlayAdsButton : public Component {
public:
    Event<> OnPlayAds;
    void SetData(std::shared_ptr<const Ads> ads);

private:
    void created() override { onClick("btn_Play", &PlayAdsButton::OnPlayAds); }
    void update() override;

    std::shared_ptr<const Ads> ads_;
    Ref<Object> img_AdsCount = child("img_AdsCount");
    Ref<Text> txt_AdsCount = child("txt_AdsCount");
    Ref<Text> txt_Play = child("txt_Play");
    Ref<Button> btn_Play = child("btn_Play");
};

}  // namespace pelagor
