// What a player may be called. The window for names and the servers ask here.
#pragma once
#include "core/messages.h"

#include <optional>
#include <string>

namespace pelagor {

std::optional<Message> ProblemOfName(const std::string& name);  // none: it may be taken

}  // namespace pelagor
