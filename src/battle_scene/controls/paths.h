// Chooses the path on which the player's heroes leave: a button for each one, and one that steps through them.
// With a single path there is nothing to choose, and nothing to see.
#pragma once
#include "config/world/world_map.h"
#include "ui/user_interface.h"

#include <vector>

namespace pelagor {

// Paths that the player should mind, by stage.
struct DataUI_Battle_StageFlags {
    std::vector<int> StageCode;  // area, line and stage
    std::vector<int> Flags;      // the paths, from 0 on
    static const Fields fields;
};
struct ScriptTable_BattlePath {
    std::vector<DataUI_Battle_StageFlags> Datas;
    static const Fields fields;
};

class UIToolbar_Battle_Path : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_Battle_Path";

    Event<int> OnShowFocusPath;
    void Initial() override;
    void SetPathNumbers(const std::vector<int>& numbers, const StageNumbers& stage);

private:
    void update() override;
    void onButtonMainEvent();
    void showFocusPath(int path);

    static constexpr int most = 3;
    Ref<Toggle> ui_paths[most] = {child("toggle_path_1"), child("toggle_path_2"), child("toggle_path_3")};
    Ref<Image> arrows_[most];
    std::vector<int> available_;
    int focused_ = -1;
    float slide_ = 0;
};

}  // namespace pelagor
