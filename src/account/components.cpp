#include "account/components.h"

#include "account/signin/sign_in_handler.h"

namespace pelagor {

void registerAccountParts() { registerComponent<MonoUI_SignInHandler>("MonoUI_SignInHandler"); }

}  // namespace pelagor
