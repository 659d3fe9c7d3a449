// Splits a piece of work among the processor's cores, and returns when all of it is done.
#pragma once
#include <functional>

namespace pelagor {

void inParallel(int parts, const std::function<void(int part)>& work);

}  // namespace pelagor
