// Gold is what makes somebody or something better, right now. What has to wait is blue.
#pragma once
#include "engine/screens/controls.h"

namespace pelagor {

void showPayable(const Ref<Button>& button, bool isPayable);

}  // namespace pelagor
