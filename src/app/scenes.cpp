/*
 * Keeps one table of the game's scenes, each row joining the ids that lead to a scene, its content
 * file and what stands behind its screen. MakeScene finds the row for an id and then refuses,
 * turns a page of the open screen, or returns a state that makes the manager when it is wanted.
 * That manager gets its screen through SetHandlerEvent, where the wire functions tie the screen's
 * events to server requests, battles and the shop. RegisterScenes walks the same table, and
 * FillSceneSlots hands MakeScene and its helpers to the layers below.
 */
#include "app/scenes.h"

#include "account/purchases/purchases.h"
#include "app/battle_manager.h"
#include "app/bundle_download_manager.h"
#include "app/check_mail.h"
#include "app/island_managers.h"
#include "app/setting_manager.h"
#include "app/sign_in_manager.h"
#include "core/clock.h"
#include "core/messages.h"
#include "requests/attic.h"
#include "requests/goods.h"
#include "requests/mail.h"
#include "requests/map.h"
#include "requests/pictures.h"
#include "requests/troops.h"
#include "screens/attic/attic_handler.h"
#include "screens/backpack/backpack_handler.h"
#include "screens/book/book_handler.h"
#include "screens/buildings/building_handler.h"
#include "screens/fairground/activity_handler.h"
#include "screens/mail/mail_handler.h"
#include "screens/team/team_handler.h"
#include "screens/trade/exchange_handler.h"
#include "screens/trade/store_handler.h"
#include "screens/world_map/stage_detail.h"
#include "screens/world_map/world_map_handler.h"
#include "ui/dialogs/connect_hold.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/ads_handler.h"
#include "ui/items/rewards.h"
#include "ui/root_canvas.h"
#include "ui/scene/scene_change_form.h"
#include "ui/scene/scene_state_controller.h"

#include <algorithm>

namespace pelagor {

using enum ENUM_UIScene;

// ---- what stands behind a screen ----

struct Screen {
    void (*registers)();
    // A std::function, as it has to carry the captured way of making a manager. The other two are
    // plain pointers, since the handler's type is all they depend on.
    std::function<std::shared_ptr<IGameManager>(const OpenedAs&)> makeManager;
    bool (*turnsPage)(const OpenedAs&);  // of a screen that is open already; false: it has no pages
};

// Whether a handler has pages is settled at compile time, by whether it has an OpenPage that takes
// OpenedAs. The answer is true even while the screen is still loading: the page isn't turned then,
// but the scene isn't loaded a second time either.
template <class Handler> bool turnPage([[maybe_unused]] const OpenedAs& opened) {
    constexpr bool hasPages = requires(Handler& screen) { screen.OpenPage(opened); };
    if constexpr (hasPages)
        if (auto screen = OpenScreen<Handler>(); screen->LoadingProgress == 1) screen->OpenPage(opened);
    return hasPages;
}

template <class Handler, class Make> Screen screenOf(Make make) {
    auto makeManager = [make](const OpenedAs& opened) {
        auto manager = make();
        // What the scene is opened with goes to the manager before anybody else gets hold of it.
        // For a screen whose GameInfo has no Opened, this line falls away and the numbers are
        // dropped.
        if constexpr (requires(typename Handler::GameInfo& info) { info.Opened; }) manager->GameInfo().Opened = opened;
        return manager;
    };
    return {RegisterScreen<Handler>, makeManager, turnPage<Handler>};
}

// A manager that remembers something is a class of its own.
template <class Handler, class Manager> Screen managed() {
    // Each call makes a new manager, so what one remembers doesn't pass to the next opening of the
    // scene.
    return screenOf<Handler>([] { return std::make_shared<Manager>(); });
}

// Other managers only wire the events of their screen.
template <class Handler> class WiringManager : public IUIGameManager<typename Handler::GameInfo, Handler> {
public:
    using Wire = void (*)(Handler&);
    explicit WiringManager(Wire wire) : wire_(wire) {}

private:
    // Calls the pointer without a check, so a row must not be wired with null.
    void SetHandlerEvent(Handler& handler) override { wire_(handler); }
    Wire wire_;
};

// Lets a screen without a manager class of its own stand in the table: the function given here
// becomes its whole SetHandlerEvent.
template <class Handler> Screen wired(void (*wire)(Handler&)) {
    return screenOf<Handler>([wire] { return std::make_shared<WiringManager<Handler>>(wire); });
}

static void wireWorldMap(MonoUI_WorldMapHandler& map) {
    map.OnLaunchStage = [](const Mono2D_MapStage::Stage& stage, const Callback<>& done) {
        // The event brings the stage and the callback; the launcher also wants a scene, which is
        // the map here.
        BattleStageLauncher::PrepairLaunchGeneralStage(stage, WorldMap, done);
    };
    map.OnReceiveLineReward = &DMServerHandler::DoReceiveLineReward;
    map.OnReceiveAreaStar = &DMServerHandler::DoReceiveAreaStarReward;
}

// The attic has no row in the table. It is a part of the fairground's screen and is wired along
// with it.
static void wireAttic(MonoUI_StepMine_Handler& attic) {
    attic.OnStartStepMineGame = &DMServerHandler::StartNewStepMineGame;
    attic.OnOpenCell = &DMServerHandler::ProcessStepMineCellOpen;
    attic.OnNewLayer = &DMServerHandler::ProcessStepMineDownStair;
    attic.OnBattleMonster = &BattleStageLauncher::PrepairActivityStepMineLaunchStage;
    attic.OnExitGame = &DMServerHandler::ExitStepMineGame;
}

static void wireActivities(MonoUI_ActivityHandler& fairground) {
    // The attic is dereferenced at once, so the fairground must already have it when its events
    // are set.
    wireAttic(*fairground.StepMine());
    fairground.OnLaunchStage = &BattleStageLauncher::PrepairActivityLaunchStage;
    fairground.OnRefreshRank = &DMServerHandler::GetSurvivalRankList;
    fairground.OnReceiveScoreReward = &DMServerHandler::ReceiveStepMinePointReward;
    fairground.OnGetStepMine_OldAreaID = &DMServerHandler::GetStepMineGameAreaID;
}

static void wireBuilding(MonoUI_BuildingHandler& building) {
    building.OnUpgrade = &DMServerHandler::UpgradePlayerBuilding;
    building.OnSpeedUP = &DMServerHandler::SpeedupBuildingUpgradeFrozon;
    building.OnResearch = &DMServerHandler::UpgradePlayerTech;
    building.OnCollect = DoHarvesting;
}

static void wireExchange(MonoUI_ExchangeHandler& exchange) { exchange.OnExchange = &DMServerHandler::ExchangeGoods; }

static void wireStore(MonoUI_StoreHandler& store) {
    store.OnBuy = &DMServerHandler::BuyCommodity;
    // Purchases go to the one shop object, which sign-in sets up, while OnBuy above goes straight
    // to the servers.
    store.OnPurchase = bind(&CorvantaIAP::Instance(), &CorvantaIAP::PurchaseItem);
}

static void wireTeam(MonoUI_TroopCfgHandler& team) {
    team.OnTeamModifiedConfirm = &DMServerHandler::SetTeamRoles;
    team.OnActivateTeam = &DMServerHandler::SetPlayerActiveTeam;
    team.OnExpItemUse = &DMServerHandler::UpgradeSoldierLevel;
    team.OnStarUpgrade = &DMServerHandler::UpgradeSoldierVisual;
    team.OnUpgradeTowerLevel = &DMServerHandler::UpgradePlayerBattletower;
    team.OnJoinTower = &DMServerHandler::SetPlayerDefaultBattleTower;
    // One request serves all three events. The assignment runs from right to left, so each event
    // is copied from the one after it, and their types have to fit each other.
    team.OnTalentUpgrade = team.OnSkillUpgrade = team.OnUpgradeSoulStoneLevel = &DMServerHandler::UpgradeSkill;
}

static void wireBackpack(MonoUI_BackpackHandler& backpack) {
    backpack.OnAddCapacity = &DMServerHandler::BuyBackbagCell;
    backpack.OnConfirmSell = &DMServerHandler::SellGoods;
    backpack.OnUseItem = &DMServerHandler::UseGeneralGoods;
    backpack.OnExchangeItem = &DMServerHandler::UseExchangeLuckBagGoods;
    backpack.OnReceiveItem = &DMServerHandler::ReceiveTemporaryGoods;
}

static void wireMail(MonoUI_MailHandler& mail) {
    mail.OnReciveMails = &DMServerHandler::ReceiveThingsFromMail;
    mail.OnDeleteMail = &DMServerHandler::RemoveCommonMail;
    mail.OnReadMail = &DMServerHandler::PlayerReadMail;
    // Besides wiring, this asks for the mail at once, so opening the screen also brings it up to
    // date. The answer goes to this very screen through RefreshMail.
    CheckMailHandler::Instance().CheckMail(bind(&mail, &MonoUI_MailHandler::RefreshMail));
}

static void wirePicture(MonoUI_PictureHandler& book) {
    book.OnSetIlluToAsmCell = &DMServerHandler::SetIlluToAsmCell;
    book.OnRemoveIlluFromAsmCell = &DMServerHandler::RemoveIlluFromAsmCell;
    book.OnResearchIllu = &DMServerHandler::ResearchIllu;
}

// ---- the scenes ----

enum SceneKind { Usual, WayIn };  // a new player must not come back to the screens of the last one

// To add a scene, add a row. Its file name serves both to find the content and to recognise the
// scene when it is already open, so it must equal the name that the active scene bears.
struct SceneRow {
    std::vector<ENUM_UIScene> ids;  // several for a scene with pages
    const char* file;               // in content/scenes
    Screen screen;
    SceneKind kind = Usual;
    std::set<std::string, std::less<>> staysBehind = {};  // the scenes during which it is only hidden
};

// Building the table makes no manager; it just stores how to make one. The fairground stays hidden
// during a battle and also during the empty scene between two battles. Without "Rebattle" in its
// set it would not be kept through a second try, and that word must match the SceneName set in
// SceneState_Rebattle.
static const SceneRow scenes[] = {
    {{BundleDownload}, "BundleDownload", managed<MonoUI_BundleDownloadHandler, BundleDownloadGameManager>(), WayIn},
    {{SignIn}, "SignIn", managed<MonoUI_SignInHandler, SignInGameManager>(), WayIn},
    {{OpeningAnimation}, "OpeningAnimation", managed<MonoUI_OpeningHandler, OpeningGameManager>()},
    {{Home}, "Home", managed<MonoUI_HomeHandler, HomeGameManager>()},
    {{TroopConfig}, "TroopConfigUI", wired(wireTeam)},
    {{WorldMap}, "WorldMapUI", wired(wireWorldMap)},
    {{Building_Center, Building_Research, Building_Wood, Building_Food, Building_Mine},
     "BuildingUI",
     wired(wireBuilding)},
    {{Activity}, "ActivityUI", wired(wireActivities), Usual, {"Battle", "Rebattle"}},
    {{Mail}, "MailUI", wired(wireMail)},
    {{Backpack}, "BackpackUI", wired(wireBackpack)},
    {{Collections}, "PictureUI", wired(wirePicture)},
    {{Store}, "StoreUI", wired(wireStore)},
    {{Exchange}, "ExchangeUI", wired(wireExchange)},
    {{Battle}, "Battle", managed<MonoUI_BattleHandler, BattleGameManager>()},
};

void RegisterScenes() {
    for (auto& scene : scenes) scene.screen.registers();
}

// A battle that is fought again begins afresh: an empty scene comes between.
struct SceneState_Rebattle : ISceneState {
    // Has no row in the table and no manager: its name and the missing progress bar are all it
    // needs for the moment it lasts.
    SceneState_Rebattle() {
        SceneName = "Rebattle";
        ProgressBarVisable = false;
    }
    // Goes on to the battle as soon as it begins. By then the battle that was fought is no longer
    // the active scene, so the next one is loaded from the start.
    void StateBegin() override { Mono_SceneStateController::Instance->SetState(MakeScene(Battle)); }
};

std::shared_ptr<ISceneState> MakeScene(ENUM_UIScene id, const std::vector<int>& otherDatas) {
    // Comes before the search, which would find no row for this id and tell the player that the
    // scene is closed.
    if (id == Rebattle) return std::make_shared<SceneState_Rebattle>();

    // A row matches if any of its ids does: Building_Wood and Building_Mine both lead to the
    // "BuildingUI" row. What still tells them apart is the id in `opened`.
    auto row = std::ranges::find_if(scenes, [id](auto& row) { return std::ranges::count(row.ids, id); });
    if (row == std::end(scenes) || !stage().assets.load<Json>(row->file)) {
        UIWin_DialogSystem::Dialog_Center(Message::ClosedForNow);
        return nullptr;
    }

    OpenedAs opened{id, otherDatas};
    auto present = stage().activeScene();
    bool isOpen = present && present->name == row->file;
    // Asking for Building_Wood while "BuildingUI" is open ends here if that handler has pages, and
    // null tells the caller that nothing is to be loaded. A screen without pages goes on below and
    // is loaded anew.
    if (isOpen && row->screen.turnsPage(opened)) return nullptr;

    // Runs after MakeScene has returned, so `opened` is held by copy. The row may be held by
    // pointer, since the table lasts as long as the program.
    auto make = [row, opened] { return row->screen.makeManager(opened); };
    auto state = std::make_shared<IUISceneState>(row->file, make);
    // Both settings come from the row: a way in ends the scenes that are still hidden, and the set
    // names those during which this scene is kept.
    state->EndsHiddenScenes = row->kind == WayIn;
    state->CollaboratedScenes = row->staysBehind;
    return state;
}

// ---- what the layers below ask for ----

static Routine signInAnew() {
    // The change to the sign-in waits until a scene that is being loaded has finished.
    auto controller = Mono_SceneStateController::Instance;
    while (controller->IsLoading) co_await nextFrame();
    controller->SetState(MakeScene(SignIn));
}

// Leaves nothing of the last player on the root canvas, which outlasts the scenes, before the way
// back begins. Rewards and films go first, then the signs of waiting, then the windows, and last
// the scene itself.
static void returnToSignIn() {
    auto root = RootCanvas();
    root->get<UIWin_ReceiveReward>()->remove();  // it may still hold what the last player has gained
    root->get<PGAdsHandler>()->remove();         // and a film that the last player was watching
    // Time may still be slowed or halted by what has just been removed, and the sign-in should run
    // at normal speed.
    PGTime::ResetNormalTimeScale();

    for (auto& hold : allBelow<MonoUI_ConnectHold>(root)) hold->HideConnect();
    for (auto& window : allBelow<IUserInterface_Window>(root)) window->DestroyMe();  // whoever was asked has gone
    // Started on the controller, so that it doesn't hang on a window that has just gone.
    Mono_SceneStateController::Instance->start(signInAnew());
}

static Ref<IUserInterface> createPlayerInfo(Object* parent) { return CreateScreen<UI_SignIn_PlayerInfo>(parent); }

// The lower layers call through these slots without including this file. They have to be filled
// before navigation is first used.
void FillSceneSlots() {
    UISystem_Scene::MakeState = MakeScene;
    UIMenu_StageInfo_Base::OpenDetail = UIMenu_Stage_DetailInfo::Open;
    UISystem_Scene::OpenSetting = SettingGameManager::Open;
    UISystem_Scene::ReturnToSignIn = returnToSignIn;
    UIForm_SceneChange::CreatePlayerInfo = createPlayerInfo;
}

}  // namespace pelagor
