/*
 * Draws the floor of one go and plays what happens on it, reading everything from the game that
 * SetBaseGameInfo points to. places_ holds a fixed spot for each position and views_ what lies
 * there now, so SetBaseGameInfo has to come before the other calls. A cell's code decides its
 * view: a plank, a known thing, or else a digit. OpenCells turns the lifted planks, reveals the
 * first of them and then raises OnCellAnEnd, while OpenNewLayer turns the whole floor over.
 */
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

// Newer tables may have kinds that this version doesn't know.
static std::optional<DataUI_StepMine_ItemType> thingOf(int code) {
    auto thing = GetStepMineType(code, Data().Tables);
    // A kind without an asset counts as unknown too, so layThing is never asked to load a screen
    // that has no name.
    if (thing && AssetName(thing->StepMineType).empty()) return {};
    return thing;
}

// ---- the floor as it is ----

void UIMenu_StepMine::SetBaseGameInfo(const DataUI_StepMine_AllGameInfo& game) {
    // Only the address is kept: what changes in the game later is seen here at the next update,
    // without another call.
    game_ = &game;
    txt_Name->text = game.GameInfo.ActivityName;
    for (auto& item : game.GameInfo.RewardItems) addCounter(item.Code);

    for (std::size_t i = 0; i < places_.size(); ++i) {
        places_[i] = obj_LayoutGroup->addChild("obj_Position_" + std::to_string(i));
        places_[i]->add<Placement>()->size = Vec2(140, 140);
    }

    // Comes last, as it lays a view in each place and writes into the counters made above.
    SetDefaultDisplay();
}

void UIMenu_StepMine::addCounter(int code) {
    auto type = thingOf(code);
    // Relies on the order of the kinds: those before RewardItem_1 are not collected and get no
    // counter.
    if (!type || type->StepMineType < RewardItem_1) return;

    // RewardItem_1 itself uses obj_Recycled_0, the kind after it obj_Recycled_1, and so on.
    int number = int(type->StepMineType) - int(RewardItem_1);
    auto counter = findChild(RootUI(), "obj_Recycled_" + std::to_string(number), Among::All);
    counter->setOn(true);
    counters_[code] = counter;

    auto icon = findChild(counter, "img_RecycledIcon");
    // Icon and type are captured by value, because the explanation is shown long after this method
    // has returned.
    auto explain = [icon, type] { UIWin_Description::ShowDescription(type->Name, type->UIDesc, icon, {}); };
    UIWin_Description::ShowWhileHeld(icon.get(), bind(this, explain));
}

void UIMenu_StepMine::SetDefaultDisplay() {
    // A turn or flight still under way would go on using views that are destroyed below.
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
    for (auto& item : game_->GameInfo.RewardItems) {
        auto counter = counters_.find(item.Code);
        // A reward whose kind got no counter is left out here as well.
        if (counter == counters_.end()) continue;

        auto present = std::to_string(item.Current_Count), most = std::to_string(item.Max_Count);
        auto line = findUi<Text>(counter->second, "txt_RecycledCount");
        line->text = fill("X {0}/<color=#e7dd13>{1}", {present, most});
    }
}

void UIMenu_StepMine::ShowHPAn() { bar_->SetHpAn(game_->GameInfo.Current_HP, 0.5f); }

// ---- planks ----

Ref<Object> UIMenu_StepMine::instantiateCell(const Cell& cell) {
    auto& place = places_[std::size_t(cell.int_Position)];
    // The plank is asked for first, so that a covered cell never tells what lies under it. When
    // thingOf finds nothing, the negated code is the number of traps: -2 becomes the digit 2.
    if (cell.Code == Cell::Covered) return layPlank(place, cell);

    auto type = thingOf(cell.Code);
    return type ? layThing(place, cell, type->StepMineType) : layDigit(place, -cell.Code);
}

Ref<Object> UIMenu_StepMine::layPlank(const Ref<Object>& place, const Cell& cell) {
    auto plank = LoadScreen(place, "ui_StepMine_Cover");
    // The handler keeps its own copy of the cell, since the reference may be gone by the time of
    // the press.
    on(plank->get<Button>()->OnClick, [this, cell] { OnOpenCellClick(cell); });
    return plank;
}

// Shows how many traps lie around the place. A thing of an unknown kind looks like none.
Ref<Object> UIMenu_StepMine::layDigit(const Ref<Object>& place, int traps) {
    constexpr std::string_view inks[] = {"", "link", "good", "bad"};
    auto floor = LoadScreen(place, "ui_StepMine_Base");
    int digit = std::clamp(traps, 0, 8);
    if (digit == 0) return floor;

    // One trap takes "link", two take "good", and from three on it stays "bad": a 5 reads inks[3].
    std::string ink(inks[std::min(digit, 3)]);
    findUi<Text>(floor, "txt_Main")->text = fill("<color={0}>{1}", {ink, std::to_string(digit)});
    return floor;
}

Ref<Object> UIMenu_StepMine::layThing(const Ref<Object>& place, const Cell& cell, ENUM_StepMine_ItemType kind) {
    auto thing = LoadScreen(place, AssetName(kind));
    auto button = findUi<Button>(thing, "img_BG");
    // Things without a button are only looked at.
    if (!button) return thing;

    // After a fight the monster stays in sight, but loses both its press and the sign that invites
    // one.
    bool isFought = game_->MonsterStageIsBreaked.has(cell.int_Position);
    button->interactable = !isFought;
    on(button->OnClick, [this, cell] { OnSpCellClick(cell); });
    findChild(thing, "img_CanClick")->setOn(!isFought);
    return thing;
}

static Ref<Running> turnSide(const Ref<Object>& side, float from, float to, Easing curve) {
    return side->getOrAdd<Mono_Animation>()->Change_Rotation(Vec3(0, from, 0), Vec3(0, to, 0), 0.1f, curve);
}

// The new view is put into views_ at once, before the delay, so that reveal finds it there later.
// It stays hidden until the old one is out of the way.
Routine UIMenu_StepMine::turn(Cell cell, float delay) {
    auto back = instantiateCell(cell);
    auto front = std::exchange(views_[std::size_t(cell.int_Position)], back);
    back->setOn(false);
    co_await seconds(delay);

    // The old side turns until it stands edge-on and can't be seen; there the sides are swapped,
    // and the new one turns in from the other edge. Each half takes 0.1 s.
    auto turning = turnSide(front, 0, -90, Easing::QuadOut);
    co_await turning;
    stage().destroy(front);

    back->setOn(true);
    turning = turnSide(back, 90, 0, Easing::QuadIn);
    co_await turning;
}

// Counts a diagonal step as one: a plank two columns and one row away is at distance 2.
static int distance(int plank, int other) {
    int columns = std::abs(plank % AtticColumns - other % AtticColumns);
    int rows = std::abs(plank / AtticColumns - other / AtticColumns);
    return std::max(columns, rows);
}

// Planks that open together turn over one after the other, outwards from the one that was pressed.
Routine UIMenu_StepMine::ie_OpenCells(std::vector<Cell> cells) {
    HeldScreen held;
    // The strength moves in two steps: to OpenCell_HP while the planks turn, and to Current_HP
    // once they lie open.
    bar_->SetHpAn(game_->GameInfo.OpenCell_HP, 0.2f);
    AudioManager::Instance()->PlayOneShot("plank");

    std::vector<Ref<Running>> turning;
    for (auto& cell : cells) {
        int planks = distance(cell.int_Position, cells[0].int_Position);
        // A plank three steps away starts 0.15 s after the pressed one, which has to be the first
        // in the list.
        turning.push_back(start(turn(cell, 0.05f * float(planks))));
    }
    // They run side by side, and the last one started needn't be the last to end, so each is
    // waited for.
    for (auto& each : turning) co_await each;

    ShowHPAn();
    // Only the pressed plank is revealed. The event below is raised even for an empty list, so
    // whoever waits for it isn't left waiting.
    if (!cells.empty()) co_await reveal(cells[0]);
    OnCellAnEnd();
}

Routine UIMenu_StepMine::ie_OpenNewLayer() {
    HeldScreen held;
    AudioManager::Instance()->PlayOneShot("ladder");
    // The new floor's number, strength and counts are written before its cells turn up.
    updateData();

    Ref<Running> last;  // all take equally long
    for (auto& cell : game_->GetDisplay()) last = start(turn(cell));
    co_await last;

    UIWin_DialogSystem::Dialog_Center(Message::AtticFloor, {std::to_string(game_->GameInfo.Current_Layer)});
}

// ---- what was under the planks ----

// The more traps lie around, the higher it sounds.
static void playDigit(int traps) {
    // One trap sounds at 1, two at 1.13, three or more at 1.26; without a trap there is no sound.
    float pitch = 1 + 0.13f * float(std::clamp(traps - 1, 0, 2));
    if (traps != 0) AudioManager::Instance()->PlayOneShot("digit", {.Pitch = pitch});
}

static void playFind(ENUM_StepMine_ItemType kind) {
    constexpr std::string_view sounds[] = {"",     "trap", "trap", "creature", "creature",
                                           "heal", "find", "find", "find",     "piano"};  // in the order of the kinds
    // The kind's own number is the index, so a new kind needs an entry at the same place in the
    // list.
    AudioManager::Instance()->PlayOneShot(sounds[std::size_t(kind)]);
}

// A digit only makes its sound. A thing plays its motion and effect to the end, and then flies to
// its counter if it has one.
Routine UIMenu_StepMine::reveal(Cell cell) {
    auto type = thingOf(cell.Code);
    if (!type) {
        playDigit(-cell.Code);
        co_return;
    }

    playFind(type->StepMineType);
    auto view = views_[std::size_t(cell.int_Position)];
    view->getOrAdd<Armature>()->play("Found", 1);
    // Not waited for: the floor shakes while the effect plays.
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
    // Hung under the root, it can be moved in the same coordinates in which the target is measured
    // below.
    find->setParent(RootUI(), true);
    auto icon = findChild(counter, "img_RecycledIcon");
    Vec2 there = GetLocalRelativePosition(*icon, *RootUI());

    auto flight = find->getOrAdd<Mono_Animation>()->Change_UIPosition(there, 0.35f, Easing::QuadIn);
    co_await flight;
    stage().destroy(find);
    // The count goes up only now, when the find has arrived at its counter.
    updateRecycledCount();
}

Routine UIMenu_StepMine::shakeBG() {
    // The shaking starts at 30 and loses a fifth with each step: 30, 24, 19.2 and so on, 16 steps
    // in about half a second.
    for (float most = 30; most > 1; most *= 0.8f) {
        BG->rect.shift = {chance().between(-most, most), chance().between(-most, most)};
        co_await seconds(0.03);
    }
    BG->rect.shift = {};
}

}  // namespace pelagor
