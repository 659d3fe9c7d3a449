#include "screens/home/test_stage.h"

#include "base/numbers.h"
#include "core/settings.h"

namespace pelagor {

constexpr auto s_TestStageAreaName = "TestStageArea", s_TestStageLineName = "TestStageLine", s_TestStageNodeName = "TestStageNode";

void UITool_TestStage::Initial() {
    onClick("btn_Close", &UITool_TestStage::Hide);
    onClick("btn_Start", [this] { startStage(OnStartTestStage); });
    onClick("btn_StartPlayerFight", [this] { startStage(OnStartTestPlayerFightStage); });
    onClick("btn_StartSpecified", [this] { OnStartTestSpecifiedStage(parseNumber<int>(*txt_SpecifiedIndex->text).value_or(0)); });
    auto& stored = StoredSettings::Instance();
    SetStage({stored.GetInt(s_TestStageAreaName, 99), stored.GetInt(s_TestStageLineName, 1), stored.GetInt(s_TestStageNodeName, 1)});
}

void UITool_TestStage::SetStage(StageNumbers stage) {
    txtin_Area->text = std::to_string(stage.Area);
    txtin_Line->text = std::to_string(stage.Line);
    txtin_Node->text = std::to_string(stage.Stage);
}

void UITool_TestStage::startStage(const Event<StageNumbers>& start) {
    auto area = parseNumber<int>(*txtin_Area->text), line = parseNumber<int>(*txtin_Line->text), node = parseNumber<int>(*txtin_Node->text);
    if (!start || !area || !line || !node) return;
    auto& stored = StoredSettings::Instance();
    stored.SetInt(s_TestStageAreaName, *area);
    stored.SetInt(s_TestStageLineName, *line);
    stored.SetInt(s_TestStageNodeName, *node);
    start({*area, *line, *node});
}

}  // namespace pelagor
