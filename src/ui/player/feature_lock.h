// Parts of a screen that open later than the screen: a page, a button. Until then they say from which level on, or that
// they are closed.
//
//     lockFeature(child("toggle_Tower"), 21);         // a row of UILimits
//     coverFeature(child("btn_Upgrade_Lock"), 23);    // a lock of its own, which lies over the button
#pragma once
#include "engine/screens/controls.h"

#include <string>

namespace pelagor {

std::string whyLocked(int feature);  // empty once it is open
void lockFeature(const Ref<Control>& control, int feature);
void coverFeature(const Ref<Button>& lock, int feature);

}  // namespace pelagor
