// The crystals beside the paths. A press on one offers the soul stones of the player's tower;
// the chosen one rises there and stays for the rest of the battle.
#pragma once
#include "battle_scene/battle_info.h"
#include "battle_scene/controls/speed.h"
#include "ui/dialogs/description.h"
#include "ui/user_interface.h"

namespace pelagor {

class SimpleClick;

struct DataUI_SoulStone {
    std::shared_ptr<const Data_Skill> Skill;
    bool IsUnderUsing = false;  // it stands on the map
};

class UI_SoulStone : public IUserInterface {
public:
    static constexpr auto Asset = "ui_SoulStone";
    Event<> OnClick;
    void Initial() override { onClick("btn_Main", &UI_SoulStone::OnClick); }
    void UpdateData(const DataUI_SoulStone& stone);

private:
    Ref<Button> btn_Main = child("btn_Main");
    Ref<Image> img_Icon = child("img_Icon");
    Ref<Text> txt_Name = child("txt_Name");
};

// The strip of stones that opens at a crystal. While it explains them the battle stands still.
class UIToolbar_SoulStonePreview : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_SoulStonePreview";
    void SetData(BattleGameInfo& info, UISystem_Battle_Speed& speed);
    void Hide() override;

private:
    struct Cell {
        Ref<UI_SoulStone> Stone;
        Ref<UIToolbar_Description> Description;
    };

    void update() override;
    void fillCells();
    void addCrystal(Vec3 position);
    bool canAdd() const;
    void onClickEvent(const Ref<SimpleClick>& crystal);
    void onAddSoulStoneEvent(int index);
    void showDescription(bool shows);
    void explain();
    void spreadCells(bool explains);
    bool standAtCrystal();  // true above it, false below

    BattleGameInfo* info_ = nullptr;
    Ref<UISystem_Battle_Speed> speed_;
    std::vector<DataUI_SoulStone> stones_;
    std::vector<Cell> cells_;
    Ref<Object> crystal_;  // at which it is open
    Ref<Toggle> toggle_Description = child("toggle_Description");
    Ref<Object> img_Tail = child("img_Tail");
};

}  // namespace pelagor
