// Fills the game's messages. Texts of a later file replace those of an earlier one, code by code.
#pragma once
#include "config/reading/config_table.h"

namespace pelagor {

class GameMessageTable : public ConfigTableBase {
public:
    static bool Initial();  // with the texts that come with the program, before the first screen

private:
    bool Load(const TableSource& source, const std::string& fileName) override;
};

}  // namespace pelagor
