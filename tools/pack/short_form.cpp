/*
 * Rewrites a table in place, from the form that is short to write into plain rows, in five passes
 * over one Json tree. The order matters: common members are added while attributes still have
 * their short names, and may take in an {x} that the pass over the rows fills afterwards. Things
 * are split at spaces, so formulas have to be gone by then. Texts for players come last, when
 * their words are final. Codes and messages outlive a single table, so equal texts in several
 * tables share one code.
 */
#include "tools/pack/short_form.h"

#include "base/numbers.h"
#include "base/text.h"
#include "config/reading/formula.h"
#include "core/fixed_texts.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace pelagor {
namespace {

// Codes count up from here. The number is beyond 32 bits, hence the wider type.
constexpr std::int64_t FirstMovedText = 9'980'000'000;

Json text(std::string name, std::string value) { return {Json::Kind::Text, std::move(name), std::move(value), {}}; }

// "20013 price": 7 becomes {"code": "00-02-0013", "name": "price", "value": 7}.
Json attribute(Json value) {
    std::string code = value.name.substr(0, value.name.find(' '));
    // A name without a space is all code: min then keeps substr within bounds, and the second part
    // becomes empty.
    std::string name = value.name.substr(std::min(code.size() + 1, value.name.size()));
    if (code.size() == 5) code = "00-0" + code.substr(0, 1) + '-' + code.substr(1);
    Json row{Json::Kind::Tree, {}, {}, {text("code", code), text("name", name)}};

    if (value.isTree()) {
        for (auto& member : value.items) row.items.push_back(std::move(member));
    } else if (value.kind == Json::Kind::List) {
        // [3, 5] becomes "vals": [{"value": 3}, {"value": 5}].
        value.name = "vals";
        for (auto& item : value.items) {
            item.name = "value";
            item = {Json::Kind::Tree, {}, {}, {std::move(item)}};
        }
        row.items.push_back(std::move(value));
    } else {
        value.name = "value";
        row.items.push_back(std::move(value));
    }
    return row;
}

// What stands in braces, for one x: x itself, a calculation, or of "1-1-4 | 2-1-2 | 2-2-3" the x-th. Sentences say
// "1,230".
std::string valueOf(const std::string& written, const std::string& x, bool isInSentence) {
    if (written == FormulaVariable) return x;

    auto number = parseNumber<int>(x);
    auto choices = split(written, " | ");
    bool isPlace = number && *number >= 1 && *number <= int(choices.size());
    // Places count from 1. A number outside the list goes on to Calculate, with the whole text as
    // its formula.
    if (choices.size() > 1 && isPlace) return choices[std::size_t(*number) - 1];

    // An x that is no whole number can't be calculated with and ends in the error below.
    auto result = number ? Calculate(written, *number) : std::nullopt;
    if (!result) throw DataError("{" + written + "} says nothing for " + x);
    bool isWhole = *result == std::trunc(*result);
    return isInSentence && isWhole ? groupedText(std::int64_t(*result)) : numberText(*result);
}

// Puts x into texts such as "14-01-0002,{x * 40}". One that is nothing but a formula becomes a number.
void fillIn(Json& json, const std::string& x) {
    for (auto& item : json.items) fillIn(item, x);
    for (std::size_t from = 0; (from = json.text.find('{', from)) != json.text.npos;) {
        auto to = json.text.find('}', from);
        if (to == json.text.npos) throw DataError(json.text + ": a brace stays open");
        auto value = valueOf(json.text.substr(from + 1, to - from - 1), x, json.name.ends_with("desc"));
        // Tested before the replacement, while from and to still fit the text. With x = 3, "{x *
        // 40}" turns into the number 120, but "14-01-0002,{x * 40}" stays a text.
        if (from == 0 && to + 1 == json.text.size() && parseNumber<double>(value)) json.kind = Json::Kind::Number;
        json.text.replace(from, to + 1 - from, value);
        // Braces inside the inserted value are skipped, which leaves them to a later pass: a
        // common "{x}" may take in the code "03-01-000{x}" of a row that is still to be
        // multiplied.
        from += value.size();
    }
}

// { "for": "1..30", … } is thirty rows, { "for": ["03-01-0001", "03-01-0002"], … } two. Ranges may stand in a list.
std::vector<Json> rowsOf(Json row) {
    // A "for" counts only as the first member; other rows come back as they are.
    if (!row.isTree() || row.items.empty() || row.items[0].name != "for") return {std::move(row)};

    std::vector<std::string> values;
    auto add = [&](const std::string& text) {
        auto ends = split(text, "..");
        auto first = parseNumber<int>(ends.front()), last = parseNumber<int>(ends.back());
        // A text without ".." is a single part and stands for itself, as codes do.
        if (ends.size() != 2 || !first || !last) return values.push_back(text);
        if (*first > *last) throw DataError("for " + text + ": the lesser comes first");
        for (int x = *first; x <= *last; ++x) values.push_back(std::to_string(x));
    };
    if (row.items[0].items.empty()) add(row.items[0].text);
    for (auto& item : row.items[0].items) add(item.text);

    row.items.erase(row.items.begin());
    std::vector<Json> rows(values.size(), row);
    for (std::size_t i = 0; i < rows.size(); ++i) fillIn(rows[i], values[i]);
    return rows;
}

// Inner rows first: their x is their own.
void expandRows(Json& json) {
    // An inner list without a "for" keeps its braces, and the x of the outer row fills them.
    for (auto& item : json.items) expandRows(item);
    if (json.kind != Json::Kind::List) return;
    std::vector<Json> rows;
    for (auto& item : json.items) std::ranges::move(rowsOf(std::move(item)), std::back_inserter(rows));
    json.items = std::move(rows);
}

void expandAttributes(Json& json) {
    for (auto& item : json.items) expandAttributes(item);
    if (json.name != "attrs" || !json.isTree()) return;
    json.kind = Json::Kind::List;
    for (auto& item : json.items) item = attribute(std::move(item));
}

// { "every": { "20012 icon": "{x}" }, "types": [ … ] }: what all rows have unless they say otherwise; of entities,
// attributes. Here x is the entity's code.
void addCommon(Json& table) {
    auto every = std::ranges::find(table.items, "every", &Json::name);
    if (every == table.items.end()) return;
    Json common = std::move(*every);
    table.items.erase(every);

    // The rows are the items of the first remaining member if that is a list, otherwise the
    // members of the table itself.
    bool isList = table.items.front().kind == Json::Kind::List;
    for (auto& row : isList ? table.items.front().items : table.items) {
        auto attrs = std::ranges::find(row.items, "attrs", &Json::name);
        auto& members = attrs == row.items.end() ? row.items : attrs->items;
        auto code = std::ranges::find_if(members, [](auto& member) { return member.name.ends_with(" code"); });
        Json own = common;
        // The code is read before the loop below, whose push_back may move the members that it
        // points into. Without a code, x is empty.
        fillIn(own, code == members.end() ? "" : code->text);
        for (auto& member : own.items) {
            bool isThere = std::ranges::find(members, member.name, &Json::name) != members.end();
            // Added at the end, so that a "for" stays first, where rowsOf looks for it.
            if (!isThere) members.push_back(std::move(member));
        }
    }
}

// "15-04-0031 1..3 80% first": a thing, how many, how likely, and that it comes only once. Rows have several names for
// its code, so it is written under each.
Json thing(const std::string& written) {
    auto parts = split(written, " ");
    auto amount = split(parts.size() > 1 ? parts[1] : "", "..");
    // An amount of "2" is one part, both front and back, and so means 2 to 2.
    auto least = parseNumber<int>(amount.front()), most = parseNumber<int>(amount.back());
    if (!least || !most || *least > *most) throw DataError(written + ": how many?");

    int chance = 100, onlyFirst = 0;
    // A chance that can't be read becomes 0, which the check of the range then refuses.
    for (auto& part : std::span(parts).subspan(2))
        if (part.ends_with('%')) chance = parseNumber<int>(part.substr(0, part.size() - 1)).value_or(0);
        else if (part == "first") onlyFirst = 1;
        else throw DataError(written + ": what is " + part + '?');
    if (chance < 1 || chance > 100) throw DataError(written + ": how likely?");

    Json row{Json::Kind::Tree, {}, {}, {}};
    for (auto name : {"code", "type", "gain_type_code"}) row.items.push_back(text(name, parts[0]));
    // "1..3 80% first" gives 2, 1, 3, 80 and 1. The middle is rounded down: for 1..2 it is 1.
    const std::pair<const char*, int> numbers[] = {{"qty", (*least + *most) / 2},
                                                   {"min_qty", *least},
                                                   {"max_qty", *most},
                                                   {"probability", chance},
                                                   {"category", onlyFirst}};
    for (auto& [name, number] : numbers) row.items.push_back({Json::Kind::Number, name, std::to_string(number), {}});
    return row;
}

void expandThings(Json& json) {
    for (auto& item : json.items) {
        if (json.name.ends_with("_properties") && item.kind == Json::Kind::Text) item = thing(item.text);
        else expandThings(item);
    }
}

}  // namespace

// "[A warm bun]" is a text that players read: it becomes a message, whose code takes its place.
void ShortForm::moveTexts(Json& json) {
    for (auto& item : json.items) moveTexts(item);
    std::string_view text = json.text;
    if (!text.starts_with(OpenMark) || !text.ends_with(CloseMark)) return;
    // These marks show that a code stands here already, so there is nothing to move.
    if (text[1] == MessageMark || text[1] == AttributeMark) return;

    text = text.substr(1, text.size() - 2);
    // The first text gets 9980000000, the second 9980000001. A text that was met before keeps its
    // code, and this number goes unused.
    auto nextCode = FirstMovedText + std::int64_t(codes_.size());
    auto [code, isNew] = codes_.try_emplace(std::string(text), std::to_string(nextCode));
    // The local text hides the function of that name, hence the qualifier. It is also a view into
    // json.text, so it has to be used before the next line overwrites that.
    if (isNew) messages_.items.push_back(pelagor::text(code->second, std::string(text)));
    json.text = std::string(OpenMark) + MessageMark + code->second + std::string(CloseMark);
}

void ShortForm::expand(Json& table) {
    addCommon(table);
    expandRows(table);
    expandAttributes(table);
    expandThings(table);
    moveTexts(table);
}

}  // namespace pelagor
