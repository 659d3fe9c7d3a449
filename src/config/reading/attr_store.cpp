/*
 * Turns the texts of table rows and server records into typed values, and gives them back as
 * numbers, dates, lists or texts. The schema maps an attribute number to a kind and a slot in one
 * of two vectors: the state, which is each store's own, and the rest, which stores can share
 * together with all texts and lists. A slot holds just the index of its text or list, so a state
 * slot means nothing without the shared part that it was written with. Marks for messages are
 * resolved when a text is set, marks for attributes each time it is shown.
 */
#include "config/reading/attr_store.h"

#include "base/json.h"
#include "base/log.h"
#include "base/numbers.h"
#include "base/text.h"
#include "config/reading/marked_text.h"
#include "core/code_text.h"

namespace pelagor {

// "14010001,5"; what is no pair is left out.
static std::vector<CodeValuePair> readPairs(const std::vector<AttrValue_XML>& values) {
    std::vector<CodeValuePair> pairs;
    for (auto& value : values) {
        auto parts = split(value.Value, ",");
        // Without a second part there is no quantity, so "14010001" alone is reported as a misfit.
        // Parts after the second are ignored.
        auto quantity = parts.size() > 1 ? parseNumber<int>(trim(parts[1])) : std::nullopt;
        if (quantity) pairs.push_back({CodeDataToInt(parts[0]), *quantity});
        else tellMisfit(value.Value);
    }
    return pairs;
}

// Servers write dates in more than one way.
static std::optional<DateTime> readDate(std::string_view text) {
    constexpr std::string_view patterns[] = {"yyyy-MM-dd HH:mm:ss", "yyyy/M/d H:mm:ss", "yyyy-MM-ddTHH:mm:ss",
                                             "M/d/yyyy H:mm:ss", "yyyy-MM-dd"};
    // The first pattern that fits wins, so their order decides wherever a text could be read in
    // two ways.
    for (auto pattern : patterns)
        if (auto date = DateTime::parse(text, pattern)) return date;
    return {};
}

static bool isSet(const auto& value) { return !std::holds_alternative<std::monostate>(value); }

static bool isOfState(int attr) { return attr >= FirstStateAttr; }
static std::size_t sizeOf(const AttrRange& range) { return std::size_t(range.Last - range.First + 1); }

AttrStore::AttrStore(const AttrSchema& schema) : schema_(&schema) {}

void AttrStore::Read(const std::vector<Attribute_XML>& rows) {
    for (auto& row : rows) {
        int attr = ParseAttrCode(row.Code);
        auto place = find(attr);

        // Only this kind needs the row's list of values. The others take its single value through
        // Set, which also reports numbers that the schema doesn't have.
        if (place && place->kind == AttrKind::Pairs) {
            // The index is taken before the push, while the size still equals the place that the
            // new list will get.
            put(*place, ListIndex(basic_->lists.size()));
            basic_->lists.push_back(readPairs(row.Vals));
        } else if (attr > 0) {
            Set(attr, row.Value);
        } else {
            complain(AttrReports::BadCodes, row.Code + " " + row.Name);
        }
    }
}

void AttrStore::Read(const std::vector<AttrVo>& attrs) {
    for (auto& [code, value, values] : attrs) {
        int attr = ParseAttrCode(code);
        if (attr > 0) Set(attr, value);
        else complain(AttrReports::BadCodes, code + " " + value);
    }
}

void AttrStore::Set(int attr, std::string_view text) {
    if (text.empty()) return;
    auto place = find(attr);
    if (!place) return complain(AttrReports::UnknownToo, std::to_string(attr) + " " + std::string(text));

    switch (place->kind) {
        case AttrKind::Int: return put(*place, ValueDataToInt(text));
        case AttrKind::Float: return put(*place, ParseFloatValue(text));
        case AttrKind::Date:
            // A date in none of the known patterns leaves the slot as it was.
            if (auto date = readDate(text)) put(*place, *date);
            return;
        case AttrKind::Code:
        case AttrKind::Text: return putText(attr, std::string(text));
        case AttrKind::Message:
        // Marks for attributes stay in the text, so a description may name attributes that are
        // read after it.
        case AttrKind::Description: return putText(attr, ResolveMessages(text));
        case AttrKind::Pairs: return;  // only rows have them
    }
}

// Unlike the overload for texts, these three throw std::bad_optional_access for a number outside
// the schema. They don't compare the type with the attribute's kind either.
void AttrStore::Set(int attr, int value) { put(find(attr).value(), value); }
void AttrStore::Set(int attr, float value) { put(find(attr).value(), value); }
void AttrStore::Set(int attr, DateTime value) { put(find(attr).value(), value); }

int AttrStore::Whole(int attr) const {
    auto held = value(attr);
    if (auto number = std::get_if<int>(held)) return *number;
    if (auto number = std::get_if<float>(held)) return saturate<int>(*number);

    // Codes are kept as written, so their number is parsed from the text on each call. Dates,
    // lists and missing values end up as 0.
    auto text = textOf(attr);
    return text ? ValueDataToInt(*text) : 0;
}

float AttrStore::Real(int attr) const {
    auto number = std::get_if<float>(value(attr));
    return number ? *number : float(Whole(attr));
}

DateTime AttrStore::Date(int attr) const {
    auto date = std::get_if<DateTime>(value(attr));
    return date ? *date : DateTime();
}

std::vector<CodeValuePair> AttrStore::Pairs(int attr) const {
    auto list = std::get_if<ListIndex>(value(attr));
    return list ? basic_->lists[std::size_t(*list)] : std::vector<CodeValuePair>();
}

const std::string* AttrStore::textOf(int attr) const {
    auto text = std::get_if<TextIndex>(value(attr));
    return text ? &basic_->texts[std::size_t(*text)] : nullptr;
}

std::string AttrStore::Unresolved(int attr) const {
    auto text = textOf(attr);
    return text ? *text : "";
}

std::string AttrStore::Text(int attr) const {
    auto place = find(attr);
    if (!place || place->kind != AttrKind::Description) return Unresolved(attr);

    // If a configured thing has 5 in a state attribute and the owned one made from it has 8,
    // OfOrigin shows 5, and without it the description shows 8.
    const Values& state = schema_->OfOrigin ? *basic_->origin : *state_;
    return ResolveAttributes(Unresolved(attr), [&](int marked) { return textIn(marked, state); });
}

// Gives what stands in place of one mark. Descriptions and plain texts yield nothing, and a
// message comes back unresolved, so a description that names itself can't recurse.
std::string AttrStore::textIn(int attr, const Values& state) const {
    auto place = find(attr);
    if (!place) return "";

    auto value = at(place->isState ? state : basic_->values, place->index);
    switch (place->kind) {
        case AttrKind::Int:
        case AttrKind::Float:
            if (auto number = std::get_if<int>(value)) return numberText(*number);
            if (auto number = std::get_if<float>(value)) return digitsText(*number, 7);
            // State that was never set counts as zero. For a missing configured number the schema
            // chooses the text.
            return place->isState ? "0" : std::string(schema_->WhenMissing);
        case AttrKind::Code: return numberText(Whole(attr));
        case AttrKind::Message: return schema_->NamesTexts ? Unresolved(attr) : "";
        default: return "";
    }
}

void AttrStore::Share(const AttrStore& other) { basic_ = other.basic_; }

// Call Share() with the same store first: copied text and list indexes point into its shared part.
// Both stores need the same schema, because slots are matched by position.
void AttrStore::CopyState(const AttrStore& other) {
    const Values& state = *other.state_;
    // Slots that the other store never set are passed over, so they don't erase what this one
    // already has.
    for (std::size_t i = 0; i < state.size(); ++i)
        if (isSet(state[i])) put({.isState = true, .index = i}, state[i]);
}

// A thing's state lies apart from what the tables set up. In each of the two, range follows range.
std::optional<AttrStore::Place> AttrStore::find(int attr) const {
    // With the ranges 20000 to 20006, 20007, and 30000 to 30002, attribute 20007 gets index 7,
    // after the seven slots of the first range. Attribute 30001 gets index 1, since ranges of the
    // other vector aren't counted.
    bool isState = isOfState(attr);
    std::size_t before = 0;
    for (auto& range : schema_->Attrs) {
        bool isHere = range.First <= attr && attr <= range.Last;
        if (isHere) return Place{range.Kind, isState, before + std::size_t(attr - range.First)};
        if (isOfState(range.First) == isState) before += sizeOf(range);
    }
    return {};
}

const AttrStore::Value* AttrStore::at(const Values& values, std::size_t index) {
    // The vector stays empty until the first put, so this has to be checked before indexing.
    return !values.empty() && isSet(values[index]) ? &values[index] : nullptr;
}

const AttrStore::Value* AttrStore::value(int attr) const {
    auto place = find(attr);
    if (!place) return nullptr;
    return at(place->isState ? *state_ : basic_->values, place->index);
}

void AttrStore::put(const Place& place, Value value) {
    Values& values = place.isState ? *state_ : basic_->values;
    // The first value allocates the slots of all ranges on this side at once. Every index from
    // find() then fits, and the vector never grows again.
    if (values.empty()) {
        std::size_t size = 0;
        for (auto& range : schema_->Attrs)
            if (isOfState(range.First) == place.isState) size += sizeOf(range);
        values.resize(size);
    }
    values[place.index] = std::move(value);
}

// A text that is set again keeps its place.
void AttrStore::putText(int attr, std::string text) {
    if (auto known = std::get_if<TextIndex>(value(attr))) {
        basic_->texts[std::size_t(*known)] = std::move(text);
    } else {
        put(find(attr).value(), TextIndex(basic_->texts.size()));
        basic_->texts.push_back(std::move(text));
    }
}

void AttrStore::complain(AttrReports about, std::string what) const {
    if (tellAuthor) tellAuthor("unknown attribute " + what);
    // The levels are ordered: a schema with BadCodes logs unreadable codes but not unknown
    // numbers, and UnknownToo logs both. tellAuthor, where set, hears of everything.
    if (schema_->Reports < about) return;
    logError("Unknown attribute of " + std::string(schema_->Thing) + ": " + std::move(what));
}

}  // namespace pelagor
