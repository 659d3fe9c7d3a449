// Parts of a screen that open later than the screen: a page, a button. Until then they say from which level on, or that
// they are closed.
//
//     LockFeature(child("toggle_Tower"), 21);         // a row of UILimits
//     CoverFeature(child("btn_Upgrade_Lock"), 23);    // a lock of its own, which lies over the button
#pragma once
#include "engine/screens/controls.h"

#include <string>

namespace pelagor {

std::string WhyLocked(int feature);  // empty once it is open
void LockFeature(const Ref<Control>& control, int feature);
void CoverFeature(const Ref<Button>& lock, int feature);

}  // namespace pelagor
