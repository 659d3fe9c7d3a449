/*
 * Reads the stage numbers from the text fields and hands them to the event of the pressed button.
 * Initial fills the fields from the stored settings, and startStage writes them back, so the last
 * stage started is offered next time.
 */
#include "screens/home/test_stage.h"

#include "base/numbers.h"
#include "core/settings.h"

namespace pelagor {

constexpr auto areaKey = "TestStageArea";
constexpr auto lineKey = "TestStageLine";
constexpr auto nodeKey = "TestStageNode";

void UITool_TestStage::Initial() {
    onClick("btn_Close", &UITool_TestStage::Hide);
    onClick("btn_Start", [this] { startStage(OnStartTestStage); });
    onClick("btn_StartPlayerFight", [this] { startStage(OnStartTestPlayerFightStage); });
    onClick("btn_StartSpecified", [this] {
        // Text that is not a number counts as team 0, whereas startStage refuses such input.
        auto index = parseNumber<int>(*txt_SpecifiedIndex->text);
        OnStartTestSpecifiedStage(index.value_or(0));
    });

    auto& stored = StoredSettings::Instance();
    // Until something has been stored, the panel offers 99, 1 and 1.
    SetStage({stored.GetInt(areaKey, 99), stored.GetInt(lineKey, 1), stored.GetInt(nodeKey, 1)});
}

void UITool_TestStage::SetStage(StageNumbers stage) {
    txtin_Area->text = std::to_string(stage.Area);
    txtin_Line->text = std::to_string(stage.Line);
    txtin_Node->text = std::to_string(stage.Stage);
}

void UITool_TestStage::startStage(const Event<StageNumbers>& start) {
    auto area = parseNumber<int>(*txtin_Area->text);
    auto line = parseNumber<int>(*txtin_Line->text);
    auto node = parseNumber<int>(*txtin_Node->text);
    bool isStage = area && line && node;
    // Nothing is stored unless all three fields hold numbers and the event is set, so a mistyped
    // field leaves the last good stage in the settings.
    if (!start || !isStage) return;

    auto& stored = StoredSettings::Instance();
    stored.SetInt(areaKey, *area);
    stored.SetInt(lineKey, *line);
    stored.SetInt(nodeKey, *node);
    // Comes last, so the numbers are already stored when the listener runs.
    start({*area, *line, *node});
}

}  // namespace pelagor
