/*
 * Turns weighted address lists into a random order of addresses, and fills the player's data into
 * queries. ParseMultiUrl splits a list, gives the unrated addresses what is left of 100, then
 * draws one after another until none remain. The other two list methods build on it, while
 * GetFullData works on a single address.
 */
#include "net/url_parser.h"

#include "base/numbers.h"
#include "base/random.h"
#include "base/text.h"
#include "core/global_state.h"

#include <utility>

namespace pelagor {

namespace {

struct UrlRateParam {
    int Rate;  // of 100; below 0 when none is given
    std::string Url;
};

UrlRateParam buildUrlRateParam(std::string_view item) {
    // A rate of 0 makes the caller drop the item, so stray semicolons do no harm. An address
    // written as "a?0" is dropped the same way.
    if (item.empty()) return {0, ""};
    auto mark = item.find('?');
    if (mark == 0 || mark == item.npos) return {-1, std::string(item)};

    auto rate = trim(item.substr(mark + 1));
    if (rate.starts_with('+')) rate.remove_prefix(1);
    return {parseNumber<int>(rate).value_or(-1), std::string(item.substr(0, mark))};
}

// Draws one of them and takes it out. The higher its rate, the likelier it is drawn.
UrlRateParam draw(std::vector<UrlRateParam>& items) {
    std::int64_t sum = 0;
    for (auto& item : items) sum += item.Rate;
    std::int64_t drawn = chance().below(0, saturate<int>(sum));

    auto at = items.begin();
    // Walks along the running sum until it reaches the drawn number. With rates 60, 20, 20 and 70
    // drawn, 60 is too little and 80 is enough, so the second is taken. The list must not be
    // empty.
    for (sum = at->Rate; sum < drawn; sum += at->Rate) ++at;

    auto item = std::move(*at);
    items.erase(at);
    return item;
}

}  // namespace

std::vector<std::string> URLParser::ParseMultiUrl(std::string_view multiUrl) {
    std::vector<UrlRateParam> items, unrated;
    std::int64_t rated = 0;
    for (auto& piece : split(multiUrl, ";")) {
        auto item = buildUrlRateParam(piece);
        rated += std::max(item.Rate, 0);
        if (item.Rate > 0) items.push_back(std::move(item));
        else if (item.Rate < 0) unrated.push_back(std::move(item));
    }

    if (rated >= 100) unrated.clear();  // nothing is left for them to share
    for (auto& item : unrated) {
        // For "a?60;b;c" this is (100 - 60) / 2 = 20 each. The division rounds down: three unrated
        // ones would get 13 each. Moving items out leaves the size of unrated as it is, so the
        // divisor stays the same.
        item.Rate = int((100 - rated) / std::int64_t(unrated.size()));
        items.push_back(std::move(item));
    }

    std::vector<std::string> urls;
    while (!items.empty()) urls.push_back(draw(items).Url);
    return urls;
}

std::string URLParser::GetRandomURL(std::string_view multiUrl) {
    auto urls = ParseMultiUrl(multiUrl);
    return urls.empty() ? "" : urls.front();
}

std::vector<std::string> URLParser::RebuildURLList(const std::vector<std::string>& multiUrls) {
    std::vector<std::string> urls;
    // The lists keep their order; only the addresses within each are shuffled.
    for (auto& multiUrl : multiUrls)
        for (auto& url : ParseMultiUrl(multiUrl)) urls.push_back(std::move(url));
    return urls;
}

std::string PGUrlUserDataParser::GetFullData(const std::string& sourceUrl) {
    auto parts = split(sourceUrl, "?");
    if (parts.size() != 2) return sourceUrl;

    // An & or ? within the id would split the query, so each travels as a backslash and a digit:
    // "a&b" becomes "a\1b".
    auto userId = replaceAll(replaceAll(PGGlobal.UserID, "&", "\\1"), "?", "\\2");
    const std::pair<std::string_view, std::string> known[] = {
        {"UserID", userId}, {"Name", PGGlobal.PlayerNickname}, {"Version", PGGlobal.ClientVer}, {"OS", "1"}};

    std::string query;
    for (auto& piece : split(parts[1], "&")) {
        query += (query.empty() ? "?" : "&") + piece;
        // Only a bare name gets a value; "UserID=5" passes through unchanged.
        for (auto& [name, value] : known)
            if (piece == name) query += "=" + value;
    }
    return parts[0] + query;
}

}  // namespace pelagor
