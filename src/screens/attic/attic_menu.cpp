#include "screens/attic/attic_menu.h"

#include "base/random.h"
#include "base/text.h"
#include "core/audio_manager.h"
#include "core/messages.h"
#include "data/data_center.h"
#include "engine/motion/armature.h"
#include "engine/objects/stage.h"
#include "engine/screens/layout.h"
#include "ui/dialogs/description.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/parts/animation.h"
#include "ui/parts/hold_screen.h"
#include "ui/parts/presses.h"
#include "ui/rectangles.h"

namespace pelagor {

using enum ENUM_StepMine_ItemType;

static std::optional<DataUI_StepMine_ItemType> thingOf(int code) {
    auto thing = GetStepMineType(code, Data().Tables);
    if (thing && AssetName(thing->StepMineType).empty()) return {};  // newer tables may have kinds that this version doesn't know
    return thing;
}

// ---- as it is ----

void UIMenu_StepMine::SetBaseGameInfo(const DataUI_StepMine_AllGameInfo& game) {
    game_ = &game;
    txt_Name->text = game.GameInfo.ActivityName;
    for (auto& item : game.GameInfo.RewardItems) addCounter(item.Code);
    for (std::size_t i = 0; i < places_.size(); ++i) {
        places_[i] = obj_LayoutGroup->addChild("obj_Position_" + std::to_string(i));
        places_[i]->add<Placement>()->size = Vec2(140, 140);
    }
    SetDefaultDisplay();
}

void UIMenu_StepMine::addCounter(int code) {
    auto type = thingOf(code);
    if (!type || type->StepMineType < RewardItem_1) return;
    auto name = "obj_Recycled_" + std::to_string(int(type->StepMineType) - int(RewardItem_1));
    auto counter = counters_[code] = findChild(RootUI(), name, Among::All);
    counter->setOn(true);
    auto icon = findChild(counter, "img_RecycledIcon");
    auto explain = [icon, type] { UIWin_Description::ShowDescription(type->Name, type->UIDesc, icon, {}); };
    UIWin_Description::ShowWhileHeld(icon.get(), bind(this, explain));
}

void UIMenu_StepMine::SetDefaultDisplay() {
    stopRoutines();
    for (auto& cell : game_->GetDisplay()) {
        auto& view = views_[std::size_t(cell.int_Position)];
        stage().destroy(view);
        view = instantiateCell(cell);
        if (auto find = findChild(view, "img_Main_Surface")) find->setOn(false);  // it has been taken along
    }
    updateData();
}

void UIMenu_StepMine::updateData() {
    auto& info = game_->GameInfo;
    txt_Layer->text = fill("{0} / {1}", {std::to_string(info.Current_Layer), std::to_string(info.Max_Layer)});
    bar_->MaxHp = info.Max_HP;
    bar_->SetHp(info.Current_HP);
    updateRecycledCount();
}

void UIMenu_StepMine::updateRecycledCount() {
    for (auto& item : game_->GameInfo.RewardItems)
        if (auto counter = counters_.find(item.Code); counter != counters_.end())
            findUi<Text>(counter->second, "txt_RecycledCount")->text =
                fill("X {0}/<color=#e7dd13>{1}", {std::to_string(item.Current_Count), std::to_string(item.Max_Count)});
}

void UIMenu_StepMine::ShowHPAn() { bar_->SetHpAn(game_->GameInfo.Current_HP, 0.5f); }

// ---- planks ----

Ref<Object> UIMenu_StepMine::instantiateCell(const Cell& cell) {
    auto& place = places_[std::size_t(cell.int_Position)];
    if (cell.Code == Cell::Covered) {
        auto cover = LoadScreen(place, "ui_StepMine_Cover");
        on(cover->get<Button>()->OnClick, [this, cell] { OnOpenCellClick(cell); });
        return cover;
    }
    auto type = thingOf(cell.Code);
    if (!type) {
        auto open = LoadScreen(place, "ui_StepMine_Base");
        constexpr std::string_view inks[] = {"", "link", "good", "bad"};
        int digit = std::clamp(-cell.Code, 0, 8);  // what nobody knows looks empty
        auto ink = std::string(inks[std::min(digit, 3)]);
        if (digit > 0) findUi<Text>(open, "txt_Main")->text = fill("<color={0}>{1}", {ink, std::to_string(digit)});
        return open;
    }
    auto thing = LoadScreen(place, AssetName(type->StepMineType));
    bool isFought = game_->MonsterStageIsBreaked.has(cell.int_Position);
    if (auto button = findUi<Button>(thing, "img_BG")) {
        button->interactable = !isFought;
        on(button->OnClick, [this, cell] { OnSpCellClick(cell); });
        findChild(thing, "img_CanClick")->setOn(!isFought);
    }
    return thing;
}

static Ref<Running> turnSide(const Ref<Object>& side, float from, float to, Easing curve) {
    return side->getOrAdd<Mono_Animation>()->Change_Rotation(Vec3(0, from, 0), Vec3(0, to, 0), 0.1f, curve);
}

Routine UIMenu_StepMine::turn(Cell cell, float delay) {
    auto back = instantiateCell(cell);
    auto front = std::exchange(views_[std::size_t(cell.int_Position)], back);
    back->setOn(false);
    co_await seconds(delay);
    auto turning = turnSide(front, 0, -90, Easing::QuadOut);
    co_await turning;
    stage().destroy(front);
    back->setOn(true);
    turning = turnSide(back, 90, 0, Easing::QuadIn);
    co_await turning;
}

// What opens together spreads from where it was pressed.
Routine UIMenu_StepMine::ie_OpenCells(std::vector<Cell> cells) {
    HeldScreen held;
    bar_->SetHpAn(game_->GameInfo.OpenCell_HP, 0.2f);
    AudioManager::Instance()->PlayOneShot("plank");
    std::vector<Ref<Running>> turning;
    auto column = [](const Cell& cell) { return cell.int_Position % AtticColumns; };
    auto row = [](const Cell& cell) { return cell.int_Position / AtticColumns; };
    for (auto& cell : cells) {
        int distance = std::max(std::abs(column(cell) - column(cells[0])), std::abs(row(cell) - row(cells[0])));
        turning.push_back(start(turn(cell, 0.05f * float(distance))));
    }
    for (auto& each : turning) co_await each;
    ShowHPAn();
    if (!cells.empty()) co_await reveal(cells[0]);
    OnCellAnEnd();
}

Routine UIMenu_StepMine::ie_OpenNewLayer() {
    HeldScreen held;
    AudioManager::Instance()->PlayOneShot("ladder");
    updateData();
    Ref<Running> turning;
    for (auto& cell : game_->GetDisplay()) turning = start(turn(cell));
    co_await turning;
    UIWin_DialogSystem::Dialog_Center(Message::AtticFloor, {std::to_string(game_->GameInfo.Current_Layer)});
}

// ---- what was under them ----

Routine UIMenu_StepMine::reveal(Cell cell) {
    auto type = thingOf(cell.Code);
    if (!type) {
        float pitch = 1 + 0.13f * float(std::clamp(-cell.Code - 1, 0, 2));
        if (cell.Code) AudioManager::Instance()->PlayOneShot("digit", {.Pitch = pitch});
        co_return;
    }
    constexpr std::string_view sounds[] = {"", "trap", "trap", "creature", "creature", "heal", "find", "find", "find", "piano"};
    AudioManager::Instance()->PlayOneShot(sounds[std::size_t(type->StepMineType)]);
    auto view = views_[std::size_t(cell.int_Position)];
    view->getOrAdd<Armature>()->play("Found", 1);
    if (type->StepMineType == Landmine) start(shakeBG());
    auto effect = findChild(view, "obj_Effect", Among::All);
    effect->setOn(true);
    auto motion = effect->get<Armature>();
    motion->play({}, 1);
    while (motion->isPlaying()) co_await nextFrame();
    effect->setOn(false);
    auto find = findChild(view, "img_Main_Surface");
    auto counter = counters_.find(cell.Code);
    if (find && counter != counters_.end()) co_await fly(find, counter->second);
}

Routine UIMenu_StepMine::fly(Ref<Object> find, Ref<Object> counter) {
    find->setParent(RootUI(), true);
    Vec2 there = GetLocalRelativePosition(*findChild(counter, "img_RecycledIcon"), *RootUI());
    auto flight = find->getOrAdd<Mono_Animation>()->Change_UIPosition(there, 0.35f, Easing::QuadIn);
    co_await flight;
    stage().destroy(find);
    updateRecycledCount();
}

Routine UIMenu_StepMine::shakeBG() {
    for (float most = 30; most > 1; most *= 0.8f) {
        BG->rect.shift = {chance().between(-most, most), chance().between(-most, most)};
        co_await seconds(0.03);
    }
    BG->rect.shift = {};
}

}  // namespace pelagor
