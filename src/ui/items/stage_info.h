// What a stage is about, before it is fought: its name, what it costs, what may be found there, and the way in. The
// world map and the activities have windows of their own, made from this one.
#pragma once
#include "config/world/world_map.h"
#include "engine/screens/scroll_view.h"
#include "ui/items/goods_cells.h"

#include <vector>

namespace pelagor {

class UIMenu_StageInfo_Base : public IUserInterface_Window {
public:
    using Stage = std::shared_ptr<Data_WorldMap_Stage>;
    Event<Stage> OnStartChallenge;  // the window has gone by then
    Event<> OnClose;

    UIMenu_StageInfo_Base() { escapeHide_ = false; }
    void Initial() override;
    void Release() override;

    // Opens a page about the monsters of a stage. The application sets this at start-up.
    static inline void (*OpenDetail)(Object* parent, const Stage& stage, Delegate<void()> closed) = nullptr;

protected:
    virtual void OnStartChallengeEvent();  // windows that ask for more than a press check that first
    virtual void OnActionAddEvent() {}
    virtual void SetData(Stage dataStage);
    virtual void ShowStageName() { txt_StageName->text = dataStage_->Name; }
    virtual void ShowDescription() { txt_Description->text = dataStage_->UIDesc; }
    virtual void ShowActionCount(int currentAction, int costAction);
    virtual void ShowDetailInfo();

    Stage dataStage_;
    Ref<Text> txt_StageName = child("txt_StageName");
    Ref<Text> txt_Description = child("txt_Description");
    Ref<Text> txt_ActionCount = child("txt_ActionCount");
    Ref<Button> btn_Confirm = child("btn_Confirm");
    Ref<Image> img_Action = child("img_Action");
    Ref<Object> obj_Action = child("obj_Action");

private:
    void showDrops();
    Ref<ScrollView> Scroll = child("Scroll");
    std::vector<Ref<UI_Cell_StageInfo_Item_WorldMap>> cellList_;
};

}  // namespace pelagor
