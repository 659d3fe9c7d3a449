#include "screens/home/farm.h"

#include "base/text.h"
#include "core/audio_manager.h"
#include "data/player_info.h"
#include "engine/objects/collider.h"
#include "screens/home/home_info.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"

namespace pelagor {

constexpr int fullStore = 12;

void Farm::Initial(const HomeGameInfo& info, bool usable) {
    info_ = &info;
    for (auto& crop : crops_->children()) crop->setOn(false);
    spr_FarmCollect->object()->setOn(false);
    if (!usable) return;
    spr_FarmCollect->OnClick = bind(this, &Farm::CollectEvent);
    start(FarmUpdate());
}

Routine Farm::FarmUpdate() {
    for (;;) {
        RefreshCollect();
        co_await realSeconds(60);
    }
}

void Farm::RefreshCollect() {
    int units = int(info_->GetCollectCount(ENUM_BuildingCodeType::Farm)), shown = 0;
    for (auto& crop : crops_->children()) crop->setOn(shown++ < units);
    spr_FarmCollect->object()->setOn(units > 0);
    txt_FarmcollectCount->text = std::to_string(info_->GetAllCount(ENUM_BuildingCodeType::Farm));
    txt_FarmcollectCount->color = Color::named(units == fullStore ? "red" : "paperInk");
    OnRefresh();
}

void Farm::CollectEvent() {
    if (!UI_DMServerHandler::ConnectBefore()) return;
    spr_FarmCollect->object()->get<Collider>()->setOn(false);
    OnCollect(ENUM_BuildingCodeType::Farm, int(info_->GetCollectCount(ENUM_BuildingCodeType::Farm)), bind(this, &Farm::CollectEvent_Callback));
}

void Farm::CollectEvent_Callback(DMServerResultStatus status, const DMServerHandler::Harvested& harvest) {
    spr_FarmCollect->object()->get<Collider>()->setOn(true);
    if (!UI_DMServerHandler::ConnectAfter(status)) return;
    RefreshCollect();
    AudioManager::Instance()->PlayOneShot("harvest");
    auto name = DataUI_PlayerInfo::GetInfo(harvest.Type).Name;
    UIWin_DialogSystem::Dialog_Center(Message::Harvested, {std::to_string(harvest.Amount), name});
}

}  // namespace pelagor
