// Lessons for new players. Each screen asks for one when it is ready, and whenever it is seen again.
// The first that holds begins.
#pragma once
#include "engine/objects/operations.h"
#include "presentation/lessons/lesson_table.h"
#include "ui/scene/screen_handler.h"

#include <set>

namespace pelagor {

class TeachingSystem {
public:
    static TeachingSystem& Instance();                // reads the table at its first use
    static bool Rigest(IMonoUIHandler& screen);       // whether a lesson leads there
    static const Operations* OperationsOf(std::string_view scene);  // that its lessons can call; null: they never come
    static void RegisterParts();

    const std::vector<DataUI_Teaching>& Datas() const { return table_.List; }
    const DataUI_Teaching* SelectData(std::string_view scene, const std::set<std::string>& besides = {}) const;
    void SkipAll();                                   // for good
    void ClearAllKey();                               // finished lessons can come again, but not after SkipAll()

private:
    TeachingSystem();
    ScriptTable_Teaching table_;
};

}  // namespace pelagor
