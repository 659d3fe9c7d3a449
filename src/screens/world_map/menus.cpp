/*
 * Fills the windows that open over the map and passes on what is pressed in them. Initial()
 * connects the buttons and gets the cells that SetData() fills, so it has to run first. A stage
 * starts only if the action points cover its cost, and a chest is handed on only if the backpack
 * has room. Chests and star gifts share showTake(), which shows from the recorded state whether
 * something can be taken.
 */
#include "screens/world_map/menus.h"

#include "base/numbers.h"
#include "core/codes.h"
#include "core/messages.h"
#include "data/backpack_capacity.h"
#include "data/player_info.h"
#include "engine/objects/stage.h"
#include "engine/pictures/material.h"
#include "ui/cells.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/stars.h"
#include "ui/player/common_top.h"
#include "ui/scene/navigation.h"
#include "ui/tints.h"

namespace pelagor {

// ---- a stage ----

void UIMenu_WorldMap_StageInfo::Initial() {
    UIMenu_StageInfo_Base::Initial();
    onClick("btn_AddAction", &UIMenu_WorldMap_StageInfo::OnActionAddEvent);
}

static int actionPoints() { return DataUI_PlayerInfo::GetNowCount(ENUM_UIResourcesType::Action); }

void UIMenu_WorldMap_StageInfo::SetData(Stage stage) {
    UIMenu_StageInfo_Base::SetData(stage);
    for (int i = 0; i < 3; ++i) img_StarFight[i]->sprite = StarSprite(i < stage->StarCount);
    ShowActionCount(actionPoints(), stage->ActionCost);
}

void UIMenu_WorldMap_StageInfo::OnStartChallengeEvent() {
    // Exactly the cost is enough. If the points fall short, the message about them appears only
    // when TellOfNewDay() returns false.
    if (actionPoints() >= dataStage_->ActionCost) UIMenu_StageInfo_Base::OnStartChallengeEvent();
    else if (!UI_DMServerHandler::TellOfNewDay()) UIWin_DialogSystem::Dialog_Center(Message::NotEnoughPluck);
}

void UIMenu_WorldMap_StageInfo::OnActionAddEvent() {
    auto openStore = [] {
        auto page = StorePageOf(ENUM_UIResourcesType::Action);
        UISystem_Scene::ChangeScene(ENUM_UIScene::Store, {page->Kind, page->Tab});
    };
    UIWin_DialogSystem::Ask({Message::RunningLowTitle, Message::RunningLow}, openStore);
}

// ---- what can be taken, now, later or no more ----

constexpr Color white, faded{0.745f, 0.745f, 0.745f};
struct TakeLook {
    Color face, text;
    const char* material;
};
// Ordered like the states of ENUM_WorldMap_RewardStatus from Unavailable on, because showTake()
// uses the distance from that state as the index. The messages need the same order.
constexpr TakeLook takeLooks[] = {{DisabledTint, white, ""}, {white, white, ""}, {faded, faded, "UIGrayMaterial"}};

// The messages for the three states follow each other, from `first` on.
static void showTake(const Ref<Button>& button, const Ref<Text>& text, ENUM_WorldMap_RewardStatus status,
                     Message first) {
    int number = int(status) - int(ENUM_WorldMap_RewardStatus::Unavailable);
    auto& look = takeLooks[number];

    auto face = button->object()->get<Image>();
    face->color = look.face;
    face->material = stage().assets.load<Material>(look.material);
    button->interactable = status == ENUM_WorldMap_RewardStatus::Available;

    text->color = look.text;
    text->text = PGGameMessage::GetMessage(first + number);
}

// ---- a chest ----

void UIMenu_WorldMap_RewardView::Initial() {
    ClosesOnPress();
    on(btn_Receive->OnClick, &UIMenu_WorldMap_RewardView::onReceiveEvent);
}

void UIMenu_WorldMap_RewardView::SetData(Ref<Mono2D_MapReward> reward,
                                         const std::vector<DataUI_GoodsItemAmount>& items) {
    uiReward_ = reward;
    FillCells(cellList_, obj_LayoutGroup, items, &UI_Cell_StageInfo_Item::SetData);
    showTake(btn_Receive, txt_Receive, reward->Line->RewardReceivedStatus, Message::ChestStates);
    Show();
}

void UIMenu_WorldMap_RewardView::onReceiveEvent() {
    Things goods;
    for (auto& gain : uiReward_->Line->GainPropList) goods.push_back({gain.Code, gain.Qty});
    bool hasRoom = DataUI_BackpackCapacity_Handler::CheckCapacity(goods);
    // The window stays open here, so the player can try again once there is room.
    if (!hasRoom) return UIWin_DialogSystem::Dialog_Center(Message::NoRoomInBackpack);

    // The event and the chest are members of this window, so both are copied before DestroyMe()
    // gives it up. The listener is called after that.
    auto receive = OnReciveReward;
    auto reward = uiReward_;
    DestroyMe();
    receive(reward);
}

// ---- the gifts for stars ----

void UI_WorldMap_StarReward::Initial() {
    ui_Goods_ = CreateScreen<UI_Cell_StageInfo_Item>(RootUI());
    // star_ is read when the button is pressed, so the number sent is that of the latest
    // SetData().
    on(btn_Receive->OnClick, [this] { OnReceive(star_); });
}

void UI_WorldMap_StarReward::SetData(const Data_WorldMap_StarRewards& reward, int frontStar, int currentSumStars) {
    star_ = reward.StarNum;
    txt_Star->text = numberText(star_);

    // The amount of a star gift is fixed, but BuildItem() takes a gain with a range, so both ends
    // of the range get the same quantity.
    Data_GainProperty gift{.Code = reward.GainThingsCode, .Probability = 100,
                           .Qty = reward.Qty, .Min_qty = reward.Qty, .Max_qty = reward.Qty};
    ui_Goods_->SetData(DataUI_GoodsItemAmount_Generater::BuildItem(gift, true));

    // The bar covers only the stars between the gift before and this one. With gifts at 5 and 10
    // and 7 stars won, the second shows (7 - 5) / 5 = 0.4, and the first gets 7 / 5, cut to 1. The
    // lower limit of 1 prevents a division by zero when two gifts need the same number.
    int needed = std::max(star_ - frontStar, 1);
    float part = float(currentSumStars - frontStar) / float(needed);
    img_Progressbar->fill = std::clamp(part, 0.0f, 1.0f);
    showTake(btn_Receive, txt_Receive, reward.Record_RewardStatus, Message::StarGiftStates);
}

void UIMenu_WorldMap_StarView::Initial() {
    ClosesOnPress();
    for (int i = 0; auto& gift : ui_StarRewards_) {
        auto place = findChild(RootUI(), "ui_WorldMap_StarReward_" + std::to_string(i++));
        gift = ScreenOver<UI_WorldMap_StarReward>(place);
        on(gift->OnReceive, &UIMenu_WorldMap_StarView::OnReciveStar);
    }
}

void UIMenu_WorldMap_StarView::SetData(const Data_WorldMap_Area& area) {
    if (!CanShow(area)) return DestroyMe();

    int stars = area.GetAllLineTotalStarCount();
    int before = 0;  // so many were needed for the gift before
    // CanShow() has made sure of exactly as many gifts as there are places, so the index stays in
    // range. The bars rely on gifts that go from few stars to many: for 5, 10 and 15, `before` is
    // 0, 5 and 10 in turn and ends as 15, the total shown below.
    for (int i = 0; auto& [needed, reward] : area.StarRewards) {
        ui_StarRewards_[i++]->SetData(reward, before, stars);
        before = needed;
    }

    int most = before;
    txt_TotalProgress->text = "<color=#fff000>" + numberText(stars) + "<color=#ffffff>/" + numberText(most);
    Show();
}

}  // namespace pelagor
