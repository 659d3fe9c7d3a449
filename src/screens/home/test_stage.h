// A panel for developers: it starts the battle of any stage by its numbers, which are kept, without the world map.
#pragma once
#include "config/world/world_map.h"
#include "ui/user_interface.h"

namespace pelagor {

class UITool_TestStage : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiTool_TestStage";
    Event<StageNumbers> OnStartTestStage, OnStartTestPlayerFightStage;
    Event<int> OnStartTestSpecifiedStage;  // the number of a prepared team, which then fights

    void Initial() override;
    void SetStage(StageNumbers stage);

private:
    void startStage(const Event<StageNumbers>& start);

    Ref<InputField> txtin_Area = child("txtin_Area");
    Ref<InputField> txtin_Line = child("txtin_Line");
    Ref<InputField> txtin_Node = child("txtin_Node");
    Ref<InputField> txt_SpecifiedIndex = child("txt_SpecifiedIndex");
};

}  // namespace pelagor
