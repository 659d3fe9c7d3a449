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
    void set_Immediately(int index);
    void change(int by);
    void bgClickEvent() { if (isAnimg_) change(1); }  // no need to wait for the rest of a change
    Routine playAn();

    struct ui_BG {
        Ref<Image> img_BG;
        void SetData(const SpriteRatioSt& picture, bool visible);
        CanvasGroup& canvasGroup() const { return *img_BG->object()->get<CanvasGroup>(); }
    };
    ui_BG shown_{child("img_BG_0")}, next_{child("img_BG_1")};  // the next one lies in front, and can't be seen yet
    std::shared_ptr<const ScriptTable_SceneChange> table_;
    int dataIndex_ = 0;
    bool isAnimg_ = false;
};

}  // namespace pelagor
