// The attic's floor: planks that turn over when they are lifted, the strength that is left, and what has been found.
//
//     auto menu = CreateNewScreen<UIMenu_StepMine>(form);
//     menu->SetBaseGameInfo(game);          // as it is, without a motion
//     menu->OpenCells(game.OpenCell(22));   // OnCellAnEnd says when all of it has been seen
#pragma once
#include "config/attic/game_info.h"
#include "screens/attic/strength_bar.h"
#include "ui/user_interface.h"

#include <array>

namespace pelagor {

class UIMenu_StepMine : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_StepMine";
    using Cell = DataUI_StepMine_Cell;

    Event<Cell> OnOpenCellClick;  // a plank that is closed
    Event<Cell> OnSpCellClick;    // a ladder, or a monster that nobody has fought yet
    Event<> OnCellAnEnd;

    void Initial() override { bar_ = child("obj_HpBarAn").object->add<MonoUI_StepMine_HpBarAn>(); }
    void SetBaseGameInfo(const DataUI_StepMine_AllGameInfo& game);  // which lives as long as the menu
    void SetDefaultDisplay();
    void OpenCells(std::vector<Cell> cells) { start(ie_OpenCells(std::move(cells))); }
    void OpenNewLayer() { start(ie_OpenNewLayer()); }
    void ShowHPAn();

private:
    void addCounter(int code);
    void updateData();
    void updateRecycledCount();
    Ref<Object> instantiateCell(const Cell& cell);
    Ref<Object> layPlank(const Ref<Object>& place, const Cell& cell);
    Ref<Object> layThing(const Ref<Object>& place, const Cell& cell, ENUM_StepMine_ItemType kind);
    static Ref<Object> layDigit(const Ref<Object>& place, int traps);
    Routine turn(Cell cell, float delay = 0);
    Routine reveal(Cell cell);
    Routine fly(Ref<Object> find, Ref<Object> counter);
    Routine shakeBG();
    Routine ie_OpenCells(std::vector<Cell> cells);
    Routine ie_OpenNewLayer();

    const DataUI_StepMine_AllGameInfo* game_ = nullptr;
    std::array<Ref<Object>, AtticPlanks> places_, views_;
    std::map<int, Ref<Object>> counters_;  // by the code of what they count
    Ref<Object> obj_LayoutGroup = child("obj_LayoutGroup"), BG = child("BG");
    Ref<Text> txt_Name = child("txt_Name"), txt_Layer = child("txt_Layer");
    Ref<MonoUI_StepMine_HpBarAn> bar_;
};

}  // namespace pelagor
