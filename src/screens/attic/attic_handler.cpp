/*
 * Runs a go in the attic between its menu and the server. A click on a cell becomes a question,
 * the answer changes game_, and the menu then shows the change; a fight leaves for its own scene
 * and comes back through EndMonsterBattle(). StartStepMineGame() must have filled game_ before
 * InitialUIMenu() builds the menu from it, and Release() undoes what the menu set up. Wherever the
 * go may have ended, showEnd() decides what comes next.
 */
#include "screens/attic/attic_handler.h"

#include "battle_scene/stage_launcher.h"
#include "config/all_tables.h"
#include "config/global_params.h"
#include "core/code_text.h"
#include "core/messages.h"
#include "data/data_center.h"
#include "data/player_ads.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/escape_handler.h"
#include "ui/items/ads_handler.h"
#include "ui/items/rewards.h"
#include "ui/parts/hold_screen.h"
#include "ui/rectangles.h"
#include "ui/sounds/scene_sounds.h"

namespace pelagor {

constexpr int atticMusic = 97, fairMusic = 6;
constexpr int secondChanceFilm = int(ENUM_AdsTypeCode::StepMineReplay);

// ---- the way in ----

void MonoUI_StepMine_Handler::StartStepMineGame(const Activity& activity, const Area& area) {
    // The members change only in here, when the answer has come, so until then the last game stays
    // whole.
    auto started = [this, activity, area](const StartedStepMine& game) {
        activity_ = activity;
        area_ = area;

        // Clears what the last go has left behind, such as its beaten monsters, before the new
        // layout is read.
        game_ = {};
        game_.Start(*area, game.Layout, game.Finds);
        auto& info = game_.GameInfo;
        info.GameID = game.GameID;
        // The full strength comes from the tables, the present one from the server, as the two may
        // differ.
        info.Max_HP = Data().Tables.BasicGlobalParams.GetStepMine_DefaultHP();
        info.Current_HP = game.HP;

        OnStarted();
    };

    UI_DMServerHandler::Ask(this, OnStartStepMineGame, started, activity->Code, std::to_string(area->ID));
}

void MonoUI_StepMine_Handler::InitialUIMenu(Object* parent) {
    menu_ = CreateNewScreen<UIMenu_StepMine>(parent);
    menu_->SetBaseGameInfo(game_);
    on(menu_->OnOpenCellClick, &MonoUI_StepMine_Handler::onOpenCellClickEvent);
    on(menu_->OnSpCellClick, &MonoUI_StepMine_Handler::onSpCellClickEvent);
    on(menu_->OnCellAnEnd, [this] { start(ie_CellAnEnd()); });

    PlaySceneMusic(atticMusic);
    // Release() takes this off again with an equal binding, so the two must stay alike.
    MonoUI_System_EscapeHandler::Instance->AddAction(bind(this, &MonoUI_StepMine_Handler::OnBackClickEvent));
    // The game may already be over when the menu opens. Then its end is shown at once, without
    // waiting for a click.
    showEnd();
}

// ---- planks ----

void MonoUI_StepMine_Handler::onOpenCellClickEvent(const Cell& cell) {
    // When the go is over, a click brings its end back instead of lifting a plank.
    if (showEnd()) return;

    auto& info = game_.GameInfo;
    // Only a forecast: with a strength of 10 and a cost of 1 it is 9. Current_HP itself waits for
    // the server's figure.
    info.OpenCell_HP = info.Current_HP - Data().Tables.BasicGlobalParams.GetStepMine_HPCost();

    // Takes the position out of the cell, as the reference may not last until the answer.
    auto opened = [this, position = cell.int_Position](const OpenedStepMineCell& answer) {
        game_.GameInfo.Current_HP = answer.HP;
        game_.GameInfo.LastLayerEnd = answer.LastLayerEnd;
        // Kept until the menu reports the end of the animation. Then ie_CellAnEnd() shows them.
        gains_ = answer.Gains;

        int found = CodeDataToInt(answer.Found);
        menu_->OpenCells(game_.OpenCell(position, found));
    };
    UI_DMServerHandler::Ask(this, OnOpenCell, opened, info.GameID, cell.int_Position);
}

// What was found is told of before a window covers it.
Routine MonoUI_StepMine_Handler::ie_CellAnEnd() {
    constexpr float readingTime = 2.5f;
    HeldScreen held;

    // Takes the gains out, so that the end of a later animation doesn't show them a second time.
    auto gains = std::exchange(gains_, {});
    if (!gains.empty()) {
        UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
        // The wait is needed only when showEnd() is about to open a window. Otherwise play goes on
        // at once.
        if (isOver()) co_await seconds(readingTime);
    }

    showEnd();
}

void MonoUI_StepMine_Handler::onSpCellClickEvent(const Cell& cell) {
    auto type = GetStepMineType(cell.Code, Data().Tables);
    // The end has precedence: it is shown even if the cell is of no known type.
    if (showEnd() || !type) return;

    int position = cell.int_Position;
    if (type->StepMineType == ENUM_StepMine_ItemType::Ladder) {
        auto climb = [this, position] { goDown(position); };
        UIWin_DialogSystem::Ask({Message::LadderTitle, Message::Ladder}, bind(this, climb));
    } else {
        auto attack = [this, position, stage = type->BattleStage] { fight(position, stage); };
        UIWin_DialogSystem::Ask({Message::AtticFightTitle, Message::AtticFight}, bind(this, attack));
    }
}

void MonoUI_StepMine_Handler::goDown(int position) {
    auto arrived = [this](const StepMineStair& stair) {
        // The layer is changed in the data first, since the menu builds its new view from there.
        game_.EnterLayer(stair.Layout);
        menu_->OpenNewLayer();
    };
    UI_DMServerHandler::Ask(this, OnNewLayer, arrived, game_.GameInfo.GameID, position);
}

void MonoUI_StepMine_Handler::fight(int position, StageNumbers numbers) {
    auto stage = area_->GetStage(numbers.Line, numbers.Stage);
    // If the area has no such stage, nothing is sent and the player stays in the attic.
    if (!stage) return;

    auto setOut = [] {};  // the fight has its own scene
    UI_DMServerHandler::Ask(this, OnBattleMonster, setOut, *activity_, stage, game_.GameInfo.GameID, position);
}

void MonoUI_StepMine_Handler::EndMonsterBattle() {
    if (!menu_) return;
    PlaySceneMusic(atticMusic);

    auto fight = BattleStageLauncher::Entry();
    // The launcher's entry is shared with the fight, which has left its results there.
    if (fight->Validation.empty()) return;  // one that never began can still be fought

    game_.MonsterStageIsBreaked |= fight->StepMinePlace;
    menu_->SetDefaultDisplay();  // with the strength from before the fight: what it has cost is seen to go

    bool hasChanged = fight->StepMineHP != -1;
    // Zero is a real strength and is taken over. Only -1 keeps the old one.
    if (hasChanged) game_.GameInfo.Current_HP = fight->StepMineHP;
    game_.GameInfo.LastLayerEnd = fight->LastLayerEnd;
    menu_->ShowHPAn();
    showEnd();
}

// ---- the end of a go ----

bool MonoUI_StepMine_Handler::showEnd() {
    if (!isOver()) return false;

    // The last floor counts first: who has finished it is praised, even with no strength left.
    if (game_.GameInfo.LastLayerEnd) sayThatItIsDone();
    else offerSecondChance();
    return true;
}

void MonoUI_StepMine_Handler::sayThatItIsDone() {
    // Starts leaveAttic() without an area, unlike a break, which names the one where the game
    // waits.
    auto leave = [this](ENUM_DialogButtonType) { start(leaveAttic()); };
    DialogText praise{Message::LastFloorTitle, Message::LastFloor};
    UIWin_DialogSystem::Dialog_Window(praise, bind(this, leave), MustAnswer, {ENUM_DialogButtonType::Confirm});
}

void MonoUI_StepMine_Handler::offerSecondChance() {
    auto film = Data().PlayerAds.GetAds(secondChanceFilm);
    if (!film) {
        // Without a film the window has nothing to offer, so its button only closes it. The next
        // click on a cell brings it back through showEnd(), and the back key still leads out.
        UIMenu_DialogWindow::OnKind nothing;
        UIWin_DialogSystem::Dialog_Window({Message::WentWrongTitle, Message::NoFilm}, nothing, MustAnswer,
                                          {ENUM_DialogButtonType::Confirm});
        return;
    }

    // Made at the first need and then used again. The film is set each time, as its data may have
    // changed since.
    if (!secondChance_) createSecondChance();
    secondChance_->SetAdsData(film);
    secondChance_->Show();
}

void MonoUI_StepMine_Handler::createSecondChance() {
    // It hangs on the topmost canvas, not on the menu, which is why Release() has to destroy it
    // separately.
    auto canvas = GetTopmostCanvas(menu_->RootUI());
    secondChance_ = CreateNewScreen<UIMenu_StepMine_AdsInfo>(canvas->object());
    on(secondChance_->OnExit, &MonoUI_StepMine_Handler::exitGame);
    on(secondChance_->OnPlayAds, &MonoUI_StepMine_Handler::playAdsEvent);
}

void MonoUI_StepMine_Handler::playAdsEvent() {
    auto played = [this](DMServerResultStatus status, const GainedThings&) {
        PlaySceneMusic(atticMusic);  // after a film the fairground's begins

        auto& info = game_.GameInfo;
        // A film seen to the end restores the full strength: 0 of 20 becomes 20.
        if (status.Success) info.Current_HP = info.Max_HP;
        // After a failure the go is still over, so showEnd() offers the choice again instead of
        // showing the strength.
        if (!showEnd()) menu_->ShowHPAn();
    };

    PGAdsHandler::Instance()->OfferAds(secondChanceFilm, game_.GameInfo.GameID, bind(this, played));
}

// ---- leaving ----

void MonoUI_StepMine_Handler::OnBackClickEvent() {
    using Button = DataUI_DialogWindow_Button;
    auto goHome = Button::GetData(ENUM_DialogButtonType::Cancel, Message::GoHomeButton);
    auto takeBreak = Button::GetData(ENUM_DialogButtonType::Confirm, Message::TakeBreakButton);
    std::vector buttons{goHome, takeBreak};

    // Buttons are told apart by reference, so the list must hold the very goHome that is captured
    // here. Going home ends the game on the server, while a break only closes the attic and passes
    // on the area, so that the game can wait there.
    auto answered = [this, goHome](const Button::Ref& pressed) {
        if (pressed == goHome) exitGame();
        else start(leaveAttic(area_->ID));
    };
    DialogText question{Message::LeaveAtticTitle, Message::LeaveAttic};
    UIWin_DialogSystem::Dialog_Window(question, bind(this, answered), MayLeave, buttons);
}

void MonoUI_StepMine_Handler::exitGame() {
    auto left = [this] { start(leaveAttic()); };
    // The attic closes only when the answer has come, as the game ends on the server first.
    UI_DMServerHandler::Ask(this, OnExitGame, left, game_.GameInfo.GameID);
}

// Waits a frame until the question that the player has answered is gone, as the back key still belongs to it. No plank
// can be lifted meanwhile.
Routine MonoUI_StepMine_Handler::leaveAttic(int waitingArea) {
    HeldScreen held;
    co_await nextFrame();
    OnClose(waitingArea);
}

void MonoUI_StepMine_Handler::Release() {
    // Without a menu there is nothing to undo, as the back action and the attic's music come with
    // it.
    if (!menu_) return;
    MonoUI_System_EscapeHandler::Instance->RemoveLastAction(bind(this, &MonoUI_StepMine_Handler::OnBackClickEvent));
    if (secondChance_) secondChance_->DestroyMe();
    menu_->DestroyMe();
    PlaySceneMusic(fairMusic);
}

}  // namespace pelagor
