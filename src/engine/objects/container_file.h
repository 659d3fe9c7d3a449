// The form of a file that holds many, for the game that opens it and the tool that makes it.
#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace pelagor {

std::string packFiles(const std::vector<std::pair<std::string, std::string>>& files);  // name and content

// The files in it, as parts of the same bytes. It may come from outside, so a DataError is thrown when anything is not
// as it should be.
std::vector<std::pair<std::string, std::string_view>> packedFiles(std::string_view bytes);

}  // namespace pelagor
