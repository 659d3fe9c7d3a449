/*
 * Starts the home screen and links the island with game data, scene changes and server requests.
 * SetupData begins a routine that builds the limits, then the island and the test panel, and calls
 * InitialEnd after a short wait. The info is kept as a pointer and read later by marks and
 * notices, so it has to outlive their use. Notices show at once; after that, each successful reply
 * sets the timer for the next request.
 */
#include "screens/home/home_handler.h"

#include "config/ui_limits.h"
#include "core/global_state.h"
#include "engine/objects/object_files.h"
#include "engine/objects/stage.h"
#include "engine/pictures/scenery.h"
#include "screens/home/growing_building.h"
#include "screens/home/idle_motion.h"
#include "screens/home/new_content.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/player/display_names.h"

namespace pelagor {

void MonoUI_HomeHandler::SetupData(HomeGameInfo& info) {
    info_ = &info;
    start(ie_SetupData());
}

Routine MonoUI_HomeHandler::ie_SetupData() {
    // Comes first, because the island takes these limits as soon as it is created.
    buildData_UILimit();
    LoadingProgress = 0.5f;
    locateSceneObjects();
    co_await seconds(0.3);
    InitialEnd();
}

void MonoUI_HomeHandler::buildData_UILimit() {
    for (int number = 0; number <= int(ENUM_UIScene::Battle); ++number) {
        auto limit = info_->GetUILimitPlayerLevel(number);
        // Numbers without a limit get no entry, and the island treats their scenes as closed.
        if (!limit) continue;

        auto scene = ENUM_UIScene(number);
        uiLimitCollection_[scene] = {.SceneType = scene, .IsOpen = limit->Open,
                                     .TitleName = ENUM_UISceneExtention::GetTitle(scene),
                                     .LimitLevel = limit->PlayerLevel};
    }
}

void MonoUI_HomeHandler::locateSceneObjects() {
    // Home is the scene already shown, so a click on it changes nothing.
    auto enter = [](ENUM_UIScene scene) { if (scene != ENUM_UIScene::Home) UISystem_Scene::ChangeScene(scene); };
    islandCtrl_ = UI3D_FloatingIsland::Create(bind(this, &MonoUI_HomeHandler::getBuildingIsNew));
    islandCtrl_->OnBuildingClick = enter;
    // Has to precede Initial_Farm, which looks up there whether the farm is usable.
    islandCtrl_->SetBuildingData(uiLimitCollection_);

    islandCtrl_->Initial_Farm(*info_);
    islandCtrl_->OnCollect = bind(this, &MonoUI_HomeHandler::OnCollect);
    islandCtrl_->InitialAds(*info_);
    islandCtrl_->OnExchange = bind(this, &MonoUI_HomeHandler::OnExchange);
    islandCtrl_->Initial_Ship(info_->GetActiveTower(), info_->GetActiveSoliders());

    initialTestStage();
    showEmergentMessage();
    // Runs once. The reply's callback schedules the next round.
    schedule(&MonoUI_HomeHandler::updateEmergent, UpdateEmergentMessageTime);
}

// Players never see the switch that opens the panel: the scene's file has it off.
void MonoUI_HomeHandler::initialTestStage() {
    auto canvas = stage().findInScene("IslandCanvas");
    tool_TestStage_ = CreateScreen<UITool_TestStage>(canvas);
    auto& panel = *tool_TestStage_;
    panel.Hide();
    auto opener = findUi<Toggle>(canvas, "toggle_TestStage");
    // A scene without this switch is accepted; the panel then stays hidden.
    if (opener) opener->OnChange = bind(&panel, &UITool_TestStage::Show);

    // One launcher serves three requests, as its auto parameters take stage numbers as well as an
    // index. The handlers below capture it by value, because this local is gone when a button is
    // pressed.
    auto launch = [this](auto& request, auto stage) { UI_DMServerHandler::Ask(this, request, [] {}, stage); };
    on(panel.OnStartTestStage, [=, this](StageNumbers stage) { launch(OnLaunchStage, stage); });
    on(panel.OnStartTestPlayerFightStage, [=, this](StageNumbers stage) { launch(OnLaunchPlayerFightStage, stage); });
    on(panel.OnStartTestSpecifiedStage, [=, this](int index) { launch(OnLaunchSpecifiedStage, index); });
}

// The sky turns steadily.
void MonoUI_HomeHandler::update() { skyMaterial().set("_Rotation", -float(stage().gameTime())); }

void MonoUI_HomeHandler::Show() {
    object()->setOn(true);
    // What the counters and marks show may have changed while the island was hidden.
    RefreshTop();
}

bool MonoUI_HomeHandler::getBuildingIsNew(ENUM_UIScene scene) {
    switch (scene) {
        case ENUM_UIScene::WorldMap: return UISystem_Home_WorldMapIsNew::GetIsNew();
        case ENUM_UIScene::TroopConfig: return UISystem_Home_CampIsNew::GetIsNew();
        case ENUM_UIScene::Collections: return UISystem_Home_PictureIsNew::GetIsNew();
        case ENUM_UIScene::Mail: return info_->GetMailIsNew();
        case ENUM_UIScene::Backpack: return info_->GetBackpackIsNew();
        case ENUM_UIScene::Building_Food: return info_->GetFarmIsNew();
        // Other scenes have no rule for news, so they show no mark.
        default: return false;
    }
}

// ---- Notices ----

// Each minute another notice comes first, so that short visits don't always show the same one.
void MonoUI_HomeHandler::showEmergentMessage() {
    auto now = PGGlobal.CurrentServerTime();
    std::vector<std::string> messages;
    for (auto& notice : info_->GetPlayerEmergentMessageList()) {
        // Both ends belong to the period: a notice still shows at the very moment it expires.
        bool isCurrent = notice->ActiveTime.Value() <= now && now <= notice->ExpiredTime.Value();
        if (isCurrent) messages.push_back(notice->Message);
    }

    // With an empty list the remainder below would divide by zero.
    if (!messages.empty()) {
        auto minute = now.ticks() / (60 * DateTime::ticksPerSecond);
        // With three messages, minute 100 gives 100 % 3 = 1, so the second comes first and the
        // first goes to the end. A minute later the third leads.
        std::ranges::rotate(messages, messages.begin() + minute % std::ssize(messages));
    }
    islandCtrl_->ShowMarquee(std::move(messages));
}

// After a failure the servers aren't asked again until the next visit to the island.
void MonoUI_HomeHandler::updateEmergent() {
    if (!UI_DMServerHandler::ConnectBefore(InBackground)) return;
    info_->LoadNewEmergentMessage(bind(this, &MonoUI_HomeHandler::loadNewEmergentMessage_CallBack));
}

void MonoUI_HomeHandler::loadNewEmergentMessage_CallBack(DMServerResultStatus status, const int& newOnes) {
    if (!UI_DMServerHandler::ConnectAfter(status, InBackground)) return;

    // Without new notices the marquee isn't given its messages again.
    if (newOnes > 0) showEmergentMessage();
    // Set only after a good reply, so one request is over before the wait for the next begins.
    schedule(&MonoUI_HomeHandler::updateEmergent, UpdateEmergentMessageTime);
}

void MonoUI_HomeHandler::RegisterParts() {
    // Farm and FilmStations aren't listed, as the island adds them in code.
    REGISTER(AroundAlignCamera, AlignMark, IdleMotion, FacesCamera, GrowingBuilding,
             MonoUI_FloatingIsland_BuildingOperation, MonoUI_Home_OutputAnimation, MonoUI_Home_Ads);
}

}  // namespace pelagor
