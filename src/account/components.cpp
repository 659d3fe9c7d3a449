/*
 * Passes the handlers of the download and sign-in screens to REGISTER.
 */
#include "account/components.h"

#include "account/bundles/download_handler.h"
#include "account/signin/sign_in_handler.h"

namespace pelagor {

void registerAccountParts() {
    REGISTER(MonoUI_BundleDownloadHandler, MonoUI_SignInHandler);
}

}  // namespace pelagor
