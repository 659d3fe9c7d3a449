#include "account/components.h"

#include "account/bundles/download_handler.h"
#include "account/signin/sign_in_handler.h"

namespace pelagor {

void registerAccountParts() {
    registerComponent<MonoUI_BundleDownloadHandler>("MonoUI_BundleDownloadHandler");
    registerComponent<MonoUI_SignInHandler>("MonoUI_SignInHandler");
}

}  // namespace pelagor
