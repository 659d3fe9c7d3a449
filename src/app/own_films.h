// Short films that come with the game. They take the place of those that advertising networks show, so that all that
// has to do with films can be played without one.
#pragma once
#include "engine/pictures/camera.h"
#include "engine/screens/raw_image.h"
#include "platform/ads_network.h"
#include "ui/user_interface.h"

namespace pelagor {

// A film covers everything, runs in real time, and goes by itself. The back key breaks it off.
class UIWin_Film : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiWin_Film";
    Event<ENUM_Ads_ShowResult, const std::string&> OnShowEnd;  // once, however it ends

    UIWin_Film();
    bool Play(const std::string& film);  // false if there is none of that name

private:
    Routine run();
    void Release() override;

    Ref<RawImage> rimg_Film = child("rimg_Film");
    Ref<Image> img_Time = child("img_Time");
    Ref<Object> stage_;   // stands far above the scene, in front of its own camera
    Ref<Camera> hidden_;  // the scene's own, off meanwhile
    ENUM_Ads_ShowResult result_ = ENUM_Ads_ShowResult::Skipped;
};

class OwnFilms : public IAdsProvide {
public:
    bool AdsIsReady() const override { return !window_; }
    void PlayAds(int code, OnStart start, OnShowEnd showEnd) override;

private:
    Ref<UIWin_Film> window_;
    std::size_t next_ = 0;
};

}  // namespace pelagor
