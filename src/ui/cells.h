// Lists of cells: as many as there are data, made when they are first needed and used again.
//
//     FillCells(servers_, scroll_Main->content, all, &UI_SignIn_Server::SetData);
#pragma once
#include "engine/screens/entrance.h"
#include "ui/user_interface.h"

#include <functional>
#include <vector>

namespace pelagor {

template <class Cell, class Data, class Fill>
void FillCells(std::vector<Ref<Cell>>& cells, Object* parent, const Data& data, const Fill& fill) {
    std::erase_if(cells, [](auto& cell) { return !cell; });

    size_t count = 0;
    std::vector<Ref<Object>> newOnes;
    for (auto& one : data) {
        bool isNew = count == cells.size();
        auto cell = isNew ? CreateNewScreen<Cell>(parent) : cells[count];
        if (!cell) break;  // without its asset no other one can be made either
        if (isNew) cells.push_back(cell);
        if (isNew || !cell->IsVisible()) newOnes.push_back(cell->object());

        cell->Show();
        std::invoke(fill, *cell, one);
        ++count;
    }

    for (; count < cells.size(); ++count) cells[count]->Hide();
    comeOneByOne(newOnes);
}

// The screen over a cell of a recycling list, which comes back with other data: assign its callbacks each time.
//
//     auto cell = CellOver<UI_Mail_Cell>(object);
//     cell->OnClick = bind(this, &UIMenu_Mail::OnCellClick);
//     cell->SetData(mails_[index]);
template <class Cell> Ref<Cell> CellOver(Object* object) {
    auto cell = object->get<Cell>();
    return cell ? cell : ScreenOver<Cell>(object);
}

}  // namespace pelagor
