// The form of a file that holds many, for the game that opens it and the tool that makes it.
#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace pelagor {

std::string packFiles(const std::vector<std::pair<std::string, std::string>>& files);  // name and content

// The files that a container holds, as parts of `bytes`. These may come from outside: when anything is not as it should
// be, a DataError is thrown.
std::vector<std::pair<std::string, std::string_view>> packedFiles(std::string_view bytes);

}  // namespace pelagor
