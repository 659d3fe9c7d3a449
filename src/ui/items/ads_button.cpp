/*
 * Refreshes a film button from its Ads in update, and at once when SetData changes them.
 */
#include "ui/items/ads_button.h"

#include "core/game_message.h"
#include "core/global_state.h"
#include "core/messages.h"
#include "core/number_format.h"
#include "ui/dialogs/server_bridge.h"

namespace pelagor {

void PlayAdsButton::SetData(std::shared_ptr<const Ads> ads) {
    ads_ = std::move(ads);
    update();
}

void PlayAdsButton::update() {
    if (!ads_) return;

    int limit = ads_->Record().LimitPlayTimes;  // 0: none
    int left = std::max(limit - ads_->PlayedTimes, 0);
    // With a limit of 5 and 5 films played, left is 0 and CheckReSignIn decides; without a limit
    // left is 0 too, but playing stays allowed.
    bool mayPlay = left || !limit || UI_DMServerHandler::CheckReSignIn();  // a new day has new films
    double wait = ads_->NextPlayTime() - PGGlobal.CurrentServerTime();
    // A wait of exactly 0 still counts as waiting, as in PGAdsHandler.
    bool waits = wait >= 0 && mayPlay;

    img_AdsCount->setOn(limit > 0);
    txt_AdsCount->text = "<color=#ffffff>" + std::to_string(left) + "/<color=#ff0000>" + std::to_string(limit);
    txt_Play->text = waits ? ClockText(wait) : PGGameMessage::GetMessage(Message::WatchButton);
    btn_Play->interactable = !waits && mayPlay;
}

}  // namespace pelagor
