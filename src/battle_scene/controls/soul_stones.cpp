/*
 * Lets the player set his soul stones at the crystals on the map. SetData builds the list of
 * stones, up to four cells for them and a crystal for each place. A press on a crystal opens the
 * strip beside it, and a press on a stone sets it there and closes the strip. The toggle stops the
 * game while the stones are explained. stones_ and cells_ share their index, and crystal_ holds
 * the crystal pressed last.
 */
#include "battle_scene/controls/soul_stones.h"

#include "config/all_tables.h"
#include "config/heroes/models.h"
#include "data/data_center.h"
#include "ui/escape_handler.h"
#include "ui/items/skill_description.h"
#include "ui/parts/simple_click.h"
#include "ui/rectangles.h"
#include "ui/tints.h"

namespace pelagor {

constexpr int offered = 4;
// Narrower than the 330 between two stones that are being explained, so neighbouring words keep 10
// apart.
constexpr float wordsWidth = 320;

void UI_SoulStone::UpdateData(const DataUI_SoulStone& stone) {
    img_Icon->sprite = Data().Tables.BasicModels.GetIconName(stone.Skill->ModelCode());
    img_Icon->color = stone.IsUnderUsing ? DisabledTint.with(0.5f) : Color();
    txt_Name->text = stone.Skill->Name();
    btn_Main->interactable = !stone.IsUnderUsing;
}

void UIToolbar_SoulStonePreview::SetData(BattleGameInfo& info, UISystem_Battle_Speed& speed) {
    info_ = &info;
    speed_ = &speed;
    for (auto& skill : Data().GetActiveBattletowerSoulSkills()) stones_.push_back({skill});
    fillCells();
    for (Vec3 position : info.Map->SoulStones) addCrystal(position);

    on(toggle_Description->OnChange, &UIToolbar_SoulStonePreview::showDescription);
    Hide();
}

void UIToolbar_SoulStonePreview::fillCells() {
    for (int i = 0; i < offered; ++i) {
        auto root = child("SoulStone_" + std::to_string(i)).object;
        if (i >= int(stones_.size())) {
            root->setOn(false);
            continue;
        }

        auto stone = ScreenOver<UI_SoulStone>(root);
        auto words = UIToolbar_Description::Create(object().get(), "uiToolbar_Description");
        on(stone->OnClick, &UIToolbar_SoulStonePreview::onAddSoulStoneEvent, i);
        words->Hide();
        cells_.push_back({stone, words});
    }
}

void UIToolbar_SoulStonePreview::addCrystal(Vec3 position) {
    auto object = stage().instantiate("battle_soulstone", info_->Views->Ground.Map.get());
    object->position = position;

    auto crystal = object->get<SimpleClick>();
    crystal->OtherCondition = bind(this, &UIToolbar_SoulStonePreview::canAdd);
    on(crystal->OnClick, &UIToolbar_SoulStonePreview::onClickEvent, crystal);
}

bool UIToolbar_SoulStonePreview::canAdd() const {
    // For an empty list all_of is true, so without stones no crystal can be pressed.
    return info_->Battle->IsFighting() && !std::ranges::all_of(stones_, &DataUI_SoulStone::IsUnderUsing);
}

void UIToolbar_SoulStonePreview::onClickEvent(const Ref<SimpleClick>& crystal) {
    crystal_ = crystal->object();
    for (std::size_t i = 0; i < cells_.size(); ++i) cells_[i].Stone->UpdateData(stones_[i]);
    Show();
    object()->moveToFront();
    explain();
}

// Makes the strip as wide as its stones. They stand further apart while each of them is explained.
void UIToolbar_SoulStonePreview::spreadCells(bool explains) {
    constexpr float left = 24, forToggle = 90;
    float apart = explains ? 330 : 252;
    // Three stones make 24 + 3 * 252 + 90 = 870, or 1104 with words. Positions count from the
    // middle, so in the narrow strip the first stone stands at -285.
    float width = left + apart * float(cells_.size()) + forToggle;
    SetSizeDelta({width, SizeDelta().y});
    for (std::size_t i = 0; i < cells_.size(); ++i)
        cells_[i].Stone->SetAnchoredPosition({left + apart * (float(i) + 0.5f) - width / 2, 0});
}

// Puts the strip above or below the crystal, where there is more room, and beside the buttons of the paths. Its tail
// points to the crystal.
bool UIToolbar_SoulStonePreview::standAtCrystal() {
    constexpr float topBar = 170, hand = 250, paths = 400;  // what lies above, below and left of the fight
    constexpr float toCrystal = 180, toTail = 112, corner = 80, edge = 30;
    auto canvas = object()->parent();
    Vec2 crystal = WorldToCanvasPosition(*canvas, toWorld(*crystal_, {0, 2, 0}));
    // Counted from the middle of the canvas, the middle of the fight lies at (250 - 170) / 2 = 40.
    // A crystal below that gets the strip above it.
    bool isAbove = crystal.y < (hand - topBar) / 2;
    float side = isAbove ? 1 : -1;

    float half = SizeDelta().x / 2, reach = half - corner;
    float middle = ownRect(*canvas).size.x / 2;
    // Never below 0, or clamp would get its limits in the wrong order. A strip wider than the
    // canvas stays in the middle.
    float room = std::max(middle - edge - half, 0.0f);
    // The strip moves right of the crystal to clear the path buttons, but no further than its tail
    // can follow. With a canvas of 1920, a strip of 870 and the crystal at -300, x is -125 and the
    // tail stands at -175. With the crystal at 200 the strip is centred on it.
    float x = std::clamp(paths + half - middle, crystal.x, crystal.x + reach);
    x = std::clamp(x, -room, room);
    SetAnchoredPosition({x, crystal.y + side * toCrystal});

    float tail = std::clamp(crystal.x - x, -reach, reach);
    moveTo(*img_Tail, {tail, -side * toTail});
    img_Tail->rotation = Quat::euler({0, 0, isAbove ? 180.0f : 0.0f});
    return isAbove;
}

void UIToolbar_SoulStonePreview::onAddSoulStoneEvent(int index) {
    auto& stone = stones_[std::size_t(index)];
    Vec3 position = crystal_->position;
    // Only when the battle accepts the stone is it used up and the crystal taken away; otherwise
    // both stay. The strip closes either way.
    if (info_->Battle->GenerateSoulStone(stone.Skill->ID, position, position + Vec3(1, 0, 0))) {
        stone.IsUnderUsing = true;
        PlaySound(ENUM_UIAudio_Effect::SouleStone_Add);
        stage().destroy(crystal_);
    }
    Hide();
}

static bool isUnderFinger(const Object* strip) {
    auto hits = castAll(stage().input.position);
    // Only the foremost hit counts, and from there the search climbs to the strip or to the root.
    Object* hit = hits.empty() ? nullptr : hits.front().object.get();
    while (hit && hit != strip) hit = hit->parent();
    return hit;
}

void UIToolbar_SoulStonePreview::update() {
    if (!info_->Battle->IsFighting()) return Hide();

    // The words that explain the stones stop the fight. When the pause menu has let it go on, they disappear.
    bool areWordsOver = toggle_Description->isSet() && stage().timeScale > 0;
    if (areWordsOver) {
        // Silently, as OnChange would call PauseGame though the game already runs.
        toggle_Description->setSilently(false);
        explain();
    }

    // A press beside the strip closes it, unless a lesson explains it.
    bool isPressed = stage().input.down && MonoUI_System_EscapeHandler::Instance->CanEscape();
    if (isPressed && !isUnderFinger(object())) Hide();
}

void UIToolbar_SoulStonePreview::Hide() {
    // Through OnChange this also lets a game that the words had stopped go on.
    toggle_Description->set(false);
    IUserInterface_Window::Hide();
}

// ---- what the stones do ----

void UIToolbar_SoulStonePreview::showDescription(bool shows) {
    speed_->PauseGame(shows);
    explain();
}

void UIToolbar_SoulStonePreview::explain() {
    bool shows = toggle_Description->isSet();
    // The order matters: standAtCrystal reads the new width, and the words then go to the side of
    // the strip that faces away from the crystal.
    spreadCells(shows);
    bool isAbove = standAtCrystal();

    for (std::size_t i = 0; i < cells_.size(); ++i) {
        auto& [stone, words] = cells_[i];
        words->object()->setOn(shows);
        if (!shows) continue;

        words->SetDescription("", SimpleDescription(stones_[i].Skill->UIDesc()), "", {}, wordsWidth);
        Vec2 middle = GetLocalRelativePosition(*stone->object(), *object());
        Vec2 toEdge{0, stone->SizeDelta().y / 2};
        if (isAbove) words->SetTop(middle + toEdge, 0);
        else words->SetDown(middle - toEdge, 0);
        words->object()->moveToFront();
    }
}

}  // namespace pelagor
