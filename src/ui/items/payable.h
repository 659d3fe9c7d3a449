// A button that makes something better: gold if that can be paid now, blue if not.
#pragma once
#include "engine/screens/controls.h"

namespace pelagor {

void showPayable(const Ref<Button>& button, bool isPayable);
bool isPayable(const Control& button);  // also where nothing has to be paid

}  // namespace pelagor
