// Lists of cells: as many as there are data, made when they are first needed and used again.
//
//     fillCells(servers_, scroll_Main->content, all, &UI_SignIn_Server::SetData);
#pragma once
#include "ui/user_interface.h"

#include <functional>
#include <vector>

namespace pelagor {

template <class Cell, class Data, class Fill> void fillCells(std::vector<Ref<Cell>>& cells, Object* parent, const Data& data, const Fill& fill) {
    std::erase_if(cells, [](auto& cell) { return !cell; });
    size_t count = 0;
    for (auto& one : data) {
        if (count == cells.size()) cells.push_back(createNewScreen<Cell>(parent));
        auto cell = cells[count++];
        if (!cell) break;  // without its asset no other one can be made either
        cell->Show();
        std::invoke(fill, *cell, one);
    }
    for (; count < cells.size(); ++count) if (cells[count]) cells[count]->Hide();
}

}  // namespace pelagor
