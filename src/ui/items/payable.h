// The colour of a button that makes something better: gold if that can be paid now, blue if not.
#pragma once
#include "engine/screens/controls.h"

namespace pelagor {

void showPayable(const Ref<Button>& button, bool isPayable);

}  // namespace pelagor
