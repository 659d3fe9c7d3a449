// Arithmetic in the texts of the tables: "x * 100", "round(x / 60)".
#pragma once
#include <optional>
#include <string_view>

namespace pelagor {

// Knows + - * /, brackets, pi, abs, ceil, floor, round, sqrt, min and max. None for what is no formula.
std::optional<double> Calculate(std::string_view formula, double x);

}  // namespace pelagor
