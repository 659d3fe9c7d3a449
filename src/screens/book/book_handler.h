// The screen of the picture book. It hands what the player asks for to the scene's manager, and shows what came of it.
#pragma once
#include "requests/request.h"
#include "screens/book/book_form.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

struct PictureGameInfo {};  // the screen asks the data center itself

class MonoUI_PictureHandler : public SceneHandler<MonoUI_PictureHandler, PictureGameInfo> {
public:
    // A group, its cell from 1 on, and a picture.
    Event<int, int, int, Callback<>> OnSetIlluToAsmCell, OnRemoveIlluFromAsmCell;
    Event<int, Callback<int>> OnResearchIllu;  // a picture

    void SetupData(PictureGameInfo&) { start(ie_SetupData()); }

private:
    Routine ie_SetupData();
    void onAddEvent(int group, int index, int picture);
    void onRemoveEvent(int group, int index, int picture);
    void onUpgradeEvent(const Data_Illu& picture);

    Ref<UIForm_Picture> form_;
};

}  // namespace pelagor
