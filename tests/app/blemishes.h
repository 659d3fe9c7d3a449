// What a player would complain about on the screens that are open: something stands outside, covers a control, or cuts
// a text. What lies behind a darkened screen may be covered, and what a list or another mask cuts off may be cut.
#pragma once
#include <string>
#include <string_view>

namespace pelagor {

// Looks at what is open in three shapes of window. The first one always goes into pictures/, the others if something is
// wrong, or with PICTURES=all before the command: files take longer than all the rest. Parts of the drawer may stand
// outside.
void lookAt(const std::string& name, std::string_view drawer = "");

}  // namespace pelagor
