/*
 * Reads attributes from text, keeps them by number and gives them back in the type that is asked
 * for. The schema decides the type of each value and whether it goes into the shared list or the
 * store's own; slot finds the place for writing, and value looks through both lists for reading. A
 * player's thing takes over the shared list as a whole with assignBasic and gets copies of some
 * own values with assignRecord. Descriptions keep their attribute marks until text fills in the
 * numbers.
 */
#include "config/attr_store.h"

#include <algorithm>
#include <charconv>

#include "core/code_text.h"
#include "base/log.h"
#include "config/marked_text.h"

namespace pelagor {
namespace {

// The pointer leads into the vector, so adding an entry may make it invalid.
template <class Values>
auto* findIn(Values& values, int attr) {
    auto at = std::ranges::find(values, attr, [](auto& entry) { return entry.first; });
    return at == values.end() ? nullptr : &at->second;
}

std::vector<CodeValuePair> readPairs(const std::vector<AttrValue_XML>& texts) {
    std::vector<CodeValuePair> pairs;
    // From "1001,5,80" this takes 1001 and 5. Without a second comma the value runs to the end of
    // the text, and a text without any comma is left out.
    for (auto& [text, desc, flag, data, growth] : texts)
        if (auto comma = text.find(','); comma != text.npos)
            pairs.push_back({CodeDataToInt(text.substr(0, comma)), ValueDataToInt(text.substr(comma + 1, text.find(',', comma + 1) - comma - 1))});
    return pairs;
}

}  // namespace

// The schema is kept by pointer and must outlive the store. A plain copy of a store shares both
// lists with it, so writing to one changes the other.
AttrStore::AttrStore(const AttrSchema& schema) : schema_(&schema) {}

void AttrStore::read(const std::vector<Attribute_XML>& rows) {
    for (const Attribute_XML& row : rows) {
        int attr = ParseAttrCode(row.Code);
        auto range = find(attr);
        // Pairs come from the row's list of values, the other kinds from its single value, so they
        // can't go through set.
        if (range && range->kind == AttrKind::Pairs) slot(*range, attr) = readPairs(row.Vals);
        else if (attr > 0) set(attr, row.Value);
        else logError("Attribute without a number: " + row.Code + " " + row.Name);
    }
}

void AttrStore::read(const std::vector<AttrVo>& attrs) {
    for (const AttrVo& attr : attrs)
        if (int code = ParseAttrCode(attr.Code); code > 0) set(code, attr.Value);
}

void AttrStore::set(int attr, std::string_view text) {
    // An empty text keeps the value that was there before.
    if (text.empty()) return;
    auto range = find(attr);
    if (!range) {
        if (schema_->reportsUnknown) logError("Unknown attribute of " + std::string(schema_->thing) + ": " + std::to_string(attr) + " " + std::string(text));
        return;
    }
    Value& value = slot(*range, attr);
    switch (range->kind) {
    case AttrKind::Int: value = ValueDataToInt(text); break;
    case AttrKind::Float: value = ParseFloatValue(text); break;
    case AttrKind::IntAsFloat: value = float(ValueDataToInt(text)); break;
    case AttrKind::Date: value = DateTime::of(ParseLong(text, 0, 0)); break;  // the real one reads the usual forms
    case AttrKind::Code:
    case AttrKind::Text: value = std::string(text); break;
    case AttrKind::Message:
    // Marks with @ are settled now, once. Those with # stay in the text, because the numbers they
    // name may still change.
    case AttrKind::Description: value = resolveMarks(text, '@', messageText); break;
    case AttrKind::Pairs: break;
    }
}

void AttrStore::setNumber(int attr, int value) {
    // Float kinds must hold a float, as the readers go by the type that is stored. Unknown
    // attributes are passed over without a log entry.
    if (auto range = find(attr)) slot(*range, attr) = range->kind == AttrKind::Int ? Value(value) : Value(float(value));
}

int AttrStore::whole(int attr) const {
    auto value = this->value(attr);
    if (!value) return 0;
    if (auto number = std::get_if<int>(value)) return *number;
    if (auto text = std::get_if<std::string>(value)) return ValueDataToInt(*text);
    // Converting a float outside the range of int is undefined, hence the limits. They are
    // compared as doubles because a float can't hold 2147483647 exactly. The fraction is cut off:
    // 2.9 gives 2.
    return int(std::clamp(double(real(attr)), -2147483648.0, 2147483647.0));
}

float AttrStore::real(int attr) const {
    auto value = this->value(attr);
    if (!value) return 0;
    if (auto number = std::get_if<float>(value)) return *number;
    auto whole = std::get_if<int>(value);
    // Text gives 0 here, while whole would read a number from it.
    return whole ? float(*whole) : 0;
}

DateTime AttrStore::date(int attr) const {
    auto value = this->value(attr);
    // Throws if the attribute is there but isn't a date; pairs does the same for its lists.
    return value ? std::get<DateTime>(*value) : DateTime();
}

std::vector<CodeValuePair> AttrStore::pairs(int attr) const {
    auto value = this->value(attr);
    return value ? std::get<std::vector<CodeValuePair>>(*value) : std::vector<CodeValuePair>();
}

std::string AttrStore::text(int attr) const {
    auto value = this->value(attr);
    auto text = value ? std::get_if<std::string>(value) : nullptr;
    if (!text) return "";
    // find isn't checked for null, since a value gets in through a range of a schema. Stores that
    // share values therefore need schemas that know the same numbers.
    if (find(attr)->kind != AttrKind::Description) return *text;
    // If an own attribute is 10 in the store that made the shared values and 15 in this one, a
    // shared description shows 10 with describesOrigin and 15 without.
    const Values& own = schema_->describesOrigin ? *shared_->origin : *own_;
    return resolveMarks(*text, '#', [&](std::string_view code) { return shown(ParseAttrCode(code), own); });
}

std::string AttrStore::shown(int attr, const Values& own) const {
    auto range = find(attr);
    // Depends on the order of AttrKind: the kinds up to Code are numbers, and those after it can't
    // be shown inside a text.
    if (!range || range->kind > AttrKind::Code) return "";
    auto value = findIn(range->part == AttrPart::Shared ? shared_->values : own, attr);
    if (!value) return "0";
    if (range->kind == AttrKind::Code) return std::to_string(whole(attr));
    char text[32];
    auto write = [&](auto... number) { return std::string(text, std::to_chars(text, text + sizeof text, number...).ptr); };
    if (auto number = std::get_if<int>(value)) return write(*number);
    // Seven digits hide the inexact end of a float, so 0.1 is shown as 0.1 and not as 0.100000001.
    return write(std::get<float>(*value), std::chars_format::general, 7);
}

void AttrStore::assignRecord(const AttrStore& other) {
    // Own attributes of the other store stay behind, and so do its shared ones, which assignBasic
    // hands over.
    for (auto& [attr, value] : *other.own_)
        if (auto range = find(attr); range && range->part == AttrPart::Copied) slot(*range, attr) = value;
}

const AttrRange* AttrStore::find(int attr) const {
    // Both ends belong to a range. If ranges overlap, the earlier one wins.
    for (const AttrRange& range : schema_->attrs)
        if (range.first <= attr && attr <= range.last) return &range;
    return nullptr;
}

const AttrStore::Value* AttrStore::value(int attr) const {
    auto value = findIn(*own_, attr);
    return value ? value : findIn(shared_->values, attr);
}

AttrStore::Value& AttrStore::slot(const AttrRange& range, int attr) {
    // Writing a shared attribute changes it for all stores that hold the same shared list.
    Values& values = range.part == AttrPart::Shared ? shared_->values : *own_;
    auto value = findIn(values, attr);
    // A new entry starts as the whole number 0, whatever its kind, until the caller assigns a
    // value of the right type.
    return value ? *value : values.emplace_back(attr, 0).second;
}

}  // namespace pelagor
