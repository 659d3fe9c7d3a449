// Pictures to look at while bundles download. Each stays a while, and the next one fades in over it.
#pragma once
#include "ui/scene/scene_change_form.h"

namespace pelagor {

class UIToolbar_BundleDownload_Background : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_BundleDownload_Background";
    void Initial() override;
    void Show() override;

private:
    void Set_Immediately(int index);
    void Change(int by);
    void BGClickEvent() { if (isAnimg) Change(1); }  // no need to wait for the rest of a change
    Routine PlayAn();

    struct ui_BG {
        Ref<Image> img_BG;
        void SetData(const SpriteRatioSt& picture, bool visible);
        CanvasGroup& canvasGroup() const { return *img_BG->object()->get<CanvasGroup>(); }
    };
    ui_BG shown_{child("img_BG_0")}, next_{child("img_BG_1")};  // the next one lies in front, and can't be seen yet
    std::shared_ptr<const ScriptTable_SceneChange> table_;
    int DataIndex_ = 0;
    bool isAnimg = false;
};

}  // namespace pelagor
