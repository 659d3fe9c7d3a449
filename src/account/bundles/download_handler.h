// The screen on which the game brings its files up to date, before anybody signs in.
#pragma once
#include "account/bundles/bundle_manager.h"
#include "account/signin/sign_in_info.h"
#include "account/signin/sign_in_panels.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

// The declaration is enough for the Ref below; download_handler.cpp includes the whole class.
class UIToolbar_BundleDownload_Background;

// Two bars with a text each: the main one counts bundles, the sub one shows how far the present
// bundle is.
class UIToolbar_BundleDownload_Progress : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_BundleDownload_Progress";
    void SetProgress(int current, int total, float progress);

private:
    Ref<Image> img_MainProgressMask = child("img_MainProgressMask"), img_SubProgressMask = child("img_SubProgressMask");
    Ref<Text> txt_MainProgress = child("txt_MainProgress"), txt_SubProgress = child("txt_SubProgress");
};

class MonoUI_BundleDownloadHandler : public SceneHandler<MonoUI_BundleDownloadHandler, SignInGameInfo> {
public:
    // Raised at the end of run(), also when no server is set and nothing was downloaded.
    Event<> OnDownloadEnd;

    MonoUI_BundleDownloadHandler() { backQuits_ = true; }
    void SetupData(SignInGameInfo&);

private:
    void created() override;
    Routine run();
    Routine openShipped();
    Routine findManifest();
    Routine download();
    // The caller must keep the work alive until this routine ends.
    Routine watch(const BundleAsyncOperation& work);
    void ask(const DialogText& text, const std::vector<int>& answers);
    void answered(DataUI_DialogWindow_Button::Ref button);

    std::vector<std::string> servers_;  // the next one to ask comes first
    // Replaced by each request of findManifest(), and fit for use only once that has returned.
    AssetbundleBuildManifest manifest_;
    // There is one flag for all questions, so only one may be open at a time.
    bool asking_ = false;
    Ref<UIToolbar_SignIn_Message> toolbar_Message;
    Ref<UIToolbar_BundleDownload_Background> toolbar_Background;
    Ref<UIToolbar_BundleDownload_Progress> toolbar_Progress;
};

}  // namespace pelagor
