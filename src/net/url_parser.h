// Lists of addresses that share the players among several servers, and addresses that say who the player is.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

// "a?60;b;c": a takes 60 of 100 players, b and c share the rest. What follows the first "?" is always the rate, so such
// an address has no query of its own.
struct URLParser {
    // Each address once, the likelier ones mostly in front.
    static std::vector<std::string> ParseMultiUrl(std::string_view multiUrl);
    static std::string GetRandomURL(std::string_view multiUrl);  // the first of them
    static std::vector<std::string> RebuildURLList(const std::vector<std::string>& multiUrls);
};

// "page?UserID&OS" becomes "page?UserID=…&OS=1". The other names are Name and Version.
struct PGUrlUserDataParser {
    static std::string GetFullData(const std::string& sourceUrl);
};

}  // namespace pelagor
