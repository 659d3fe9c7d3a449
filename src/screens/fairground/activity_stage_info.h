// A daily activity in up to four difficulties: what is found in each, what a go costs, and the way in.
#pragma once
#include "screens/fairground/activity_records.h"
#include "ui/items/stage_info.h"
#include "ui/parts/toggle_strip.h"

namespace pelagor {

class UIMenu_Activity_StageInfo : public UIMenu_StageInfo_Base {
public:
    static constexpr auto Asset = "uiMenu_Activity_StageInfo";
    void Initial() override;
    void SetActivityData(const DataUI_Activity& activity);  // without a stage the window closes

private:
    void onDifficultEvent(int index);
    void ShowStageName() override;
    void ShowDescription() override;
    void ShowActionCount(int currentAction, int costAction) override;
    void OnStartChallengeEvent() override;
    std::string key() const;  // of the player's settings, where the last difficulty stands

    DataUI_Activity activityData_;
    Ref<ToggleStrip> toggle_Difficult_;
    Ref<Object> obj_Goods = child("obj_Goods");
    Ref<Image> img_Goods = child("img_Goods");
    Ref<Text> txt_GoodsCount = child("txt_GoodsCount");
};

}  // namespace pelagor
