// Bytes that travel, made smaller.
#pragma once
#include <string>

namespace pelagor {

std::string Compress(const std::string& bytes);

// What isn't compressed stays as it is. Throws a DataError for what is damaged or far too large.
std::string Decompress(std::string bytes);

}  // namespace pelagor
