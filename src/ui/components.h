// The components of this folder, under the names that assets use.
#pragma once

namespace pelagor {

void RegisterScreenParts();

}  // namespace pelagor
