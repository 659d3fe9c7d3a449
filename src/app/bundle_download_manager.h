// Hands the player on to the sign-in, once the game's files are all there.
#pragma once
#include "account/bundles/download_handler.h"

namespace pelagor {

class BundleDownloadGameManager : public IUIGameManager<SignInGameInfo, MonoUI_BundleDownloadHandler> {
    void SetHandlerEvent(MonoUI_BundleDownloadHandler& handler) override {
        handler.OnDownloadEnd = bind(this, &BundleDownloadGameManager::onDownloadEndEvent);
    }
    void onDownloadEndEvent();
};

}  // namespace pelagor
