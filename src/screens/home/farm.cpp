/*
 * Keeps crops, sign and count in step with what is stored, and carries a harvest from the click to
 * the reply. A usable farm refreshes every 60 real seconds. A click turns the collider off and
 * asks for the units counted at that moment.
 */
#include "screens/home/farm.h"

#include "base/numbers.h"
#include "engine/objects/space.h"
#include "screens/home/home_info.h"
#include "ui/dialogs/server_bridge.h"

#include <algorithm>

namespace pelagor {

constexpr int fullStore = 12;

void Farm::Initial(const HomeGameInfo& info, bool usable) {
    info_ = &info;
    crops_->Initialization();
    spr_FarmCollect->object()->setOn(false);
    if (!usable) return;

    spr_FarmCollect->OnClick = bind(this, &Farm::collectEvent);
    start(farmUpdate());
}

Routine Farm::farmUpdate() {
    for (;;) {
        RefreshCollect();
        co_await realSeconds(60);
    }
}

void Farm::RefreshCollect() {
    int units = int(info_->GetCollectCount(ENUM_BuildingCodeType::Farm));
    // The picture stops at stage 12: with 30 units it shows 12, while a harvest still asks for 30.
    crops_->PlayStatus(std::min(units, fullStore));
    spr_FarmCollect->object()->setOn(units > 0);
    txt_FarmcollectCount->text = groupedText(info_->GetAllCount(ENUM_BuildingCodeType::Farm));
    OnRefresh();
}

void Farm::collectEvent() {
    if (!UI_DMServerHandler::ConnectBefore()) return;

    SetCollider(false);
    // Kept for the reply, since a timed refresh may find another count meanwhile.
    collectCount_ = int(info_->GetCollectCount(ENUM_BuildingCodeType::Farm));
    OnCollect(ENUM_BuildingCodeType::Farm, collectCount_, bind(this, &Farm::collectEvent_Callback));
}

void Farm::collectEvent_Callback(DMServerResultStatus status, const DMServerHandler::Harvested& harvest) {
    // Comes before the status check, so that a failed request leaves the farm pressable.
    SetCollider(true);
    if (!UI_DMServerHandler::ConnectAfter(status)) return;

    start(burst());

    GainedThings gains{{.Code = std::to_string(int(harvest.Type)), .Qty = harvest.Amount}};
    std::vector<Vec3> fields;
    for (auto& crop : crops_->object()->children()) fields.push_back(worldPosition(*crop));
    OnHarvested(gains, collectCount_, fields);
}

Routine Farm::burst() {
    bubble_->play("burst");
    co_await seconds(bubble_->state("burst")->length());
    bubble_->play("hop");
    RefreshCollect();
}

}  // namespace pelagor
