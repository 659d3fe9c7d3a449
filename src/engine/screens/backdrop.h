// What lies around an open window: a press there closes it. The scene behind one that covers the screen stands still.
#pragma once
#include "engine/screens/controls.h"

namespace pelagor {

class Backdrop : public Button {};

struct Element;

bool standsStillBehind(const Element& element);

}  // namespace pelagor
