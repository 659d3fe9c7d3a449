// A button that is gold while a press is worth it, mostly because the price can be paid, and otherwise blue.
#pragma once
#include "engine/screens/controls.h"

namespace pelagor {

void ShowPayable(const Ref<Button>& button, bool isPayable);
bool MayPay(const Ref<Button>& button);  // false at the second press of a double click: the next price hasn't been read
bool IsPayable(const Control& button);   // also where nothing has to be paid

}  // namespace pelagor
