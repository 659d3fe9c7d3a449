// The short joy over somebody who has become better, with the new number in it. Each kind has an asset of its own,
// which is made when it is first needed.
//
//     effect_.Play(RootUI(), "uiEffect_Troop_LevelUp", role->RecordCurrentLevel());
#pragma once
#include "engine/motion/armature.h"
#include "ui/user_interface.h"

namespace pelagor {

class UpgradeEffect {
public:
    // By default the icon is the asset's own.
    void Play(Object* page, std::string_view asset, int number, const std::string& icon = "");

private:
    struct View : IUserInterface {
        void Initial() override;
        void update() override { if (!page->active()) Hide(); }  // it lies above its page, and would outlast it

        Ref<Object> page;
        Ref<Armature> armature = object()->get<Armature>();
        Ref<Text> txt_Number = child("txt_Number");
        Ref<Image> img_Sign = child("img_Sign");
    };
    Ref<View> view_;
};

}  // namespace pelagor
