/*
 * Turns an action's text into tables of linked nodes. The text is split in stages: into sets, each
 * a SkillActionNodeTable; into up to five sections; into groups that follow each other; and into
 * pieces that begin together. Each piece becomes a node that reads its own marks, name and
 * letters. Nodes point to their successors inside the same vector, so a finished chain may be
 * moved but not copied or resized.
 */
#include "config/heroes/action_nodes.h"

#include "base/text.h"
#include "core/fixed_texts.h"

#include <algorithm>
#include <charconv>

namespace pelagor {
namespace {

constexpr char notPlainMark = '!', bareNameMark = '=', parameterMark = '?', parallelMark = '|';

// A letter with a number behind it, or a flag, which is on when its letter is there. In the order of NodeParam.
struct Parameter {
    char letter;
    float fallback;
    bool isFlag = false;
};

// The index in this table is the index in NodeParam: 't' at 0 is Duration, 'n' at 9 is
// Repetitions, 'q' at 19 is Scale. Inserting a letter in the middle shifts all behind it.
constexpr Parameter parameters[20] = {
    {'t', 5}, {'a', 0}, {'b', 0}, {'l', -1, true}, {'e', 0, true}, {'f', -1, true}, {'@', 0},
    {'c', 0}, {'d', 0}, {'n', 1}, {'s', 1}, {'r', 0}, {'h', 5}, {'m', 0}, {'x', 0}, {'y', 0}, {'z', 0},
    {'g', -1, true}, {'k', 0}, {'q', 1}};

float leadingNumber(std::string_view text, float fallback) {
    float number = fallback;  // and stays so if there is none to read
    // The fixed format takes no exponent, so the flag letter 'e' behind a number is never read as
    // part of it.
    std::from_chars(text.data(), text.data() + text.size(), number, std::chars_format::fixed);
    return number;
}

float numberAfter(std::string_view text, char letter, float fallback) {
    auto at = text.find(letter);
    // A letter without a number behind it counts like a missing one.
    return at == text.npos ? fallback : leadingNumber(text.substr(at + 1), fallback);
}

bool take(std::string_view& text, char mark) {
    bool there = text.starts_with(mark);
    if (there) text.remove_prefix(1);
    return there;
}

// "a|b,c": a and b begin together, c after them.
std::vector<SkillActionNode> readChain(int event, std::string_view text) {
    std::vector<SkillActionNode> chain;
    for (auto& group : split(text, std::string_view(&ListSeparator, 1))) {
        SkillActionNode* first = nullptr;
        for (auto& piece : split(group, std::string_view(&parallelMark, 1))) {
            if (piece.empty()) continue;
            // The chain doesn't grow within a group, so the pointer to its first node stays good
            // while children are added.
            if (first) first->Children.emplace_back(event, piece);
            else first = &chain.emplace_back(event, piece);
        }
    }

    // Only now: while the chain grows, its nodes move.
    for (std::size_t i = 1; i < chain.size(); ++i) chain[i - 1].Next = &chain[i];
    return chain;
}

}  // namespace

SkillActionNode::SkillActionNode(int eventCode, std::string_view text) : EventCode(eventCode) {
    // The marks are taken in this order only: in "=!slash" the '!' would stay in the name.
    IsPlain = !take(text, notPlainMark);
    KeepsBareName = take(text, bareNameMark);
    bool isNumbered = take(text, ConditionMark);
    float code = isNumbered ? leadingNumber(text, 0) : 0;  // and remains in the name

    auto end = text.find(parameterMark);
    NodeName = text.substr(0, end);

    auto written = end == text.npos ? "" : text.substr(end + 1);
    for (std::size_t i = 0; i < params_.size(); ++i) {
        auto [letter, fallback, isFlag] = parameters[i];
        // A flag is 0 when its letter is there and -1 when not, which Flag() tells apart by >= 0.
        if (isFlag) params_[i] = written.find(letter) == written.npos ? -1 : 0;
        else if (letter == ConditionMark) params_[i] = code;
        else params_[i] = numberAfter(written, letter, fallback);
    }
}

std::string SkillActionNode::DisplayName() const {
    if (NodeName.empty() || KeepsBareName) return NodeName;
    return NodeName + ConditionMark + std::to_string(EventCode);
}

SkillActionNodeTable::SkillActionNodeTable(int ownerAttr, std::string_view text) {
    auto parts = split(text, std::string_view(&ActionEventSeparator, 1));
    // Sections beyond the fifth are dropped, and those not written stay empty.
    auto count = std::min(parts.size(), chains_.size());
    // Moving a vector hands over its buffer, so the nodes keep their addresses and the Next
    // pointers hold.
    for (std::size_t i = 0; i < count; ++i) chains_[i] = readChain(ownerAttr, parts[i]);
}

const SkillActionNode* SkillActionNodeTable::GetChain(ActionSection section) const {
    auto index = std::size_t(section);
    return index < chains_.size() && !chains_[index].empty() ? &chains_[index].front() : nullptr;
}

SkillActionNodeTables ReadActionNodes(int ownerAttr, std::string_view text) {
    SkillActionNodeTables tables;
    for (auto& part : split(text, std::string_view(&ActionSetSeparator, 1)))
        if (!part.empty()) tables.emplace_back(ownerAttr, part);
    return tables;
}

std::string NamesOfActions(const SkillActionNodeTables& tables) {
    std::string names;
    for (auto& table : tables)
        for (auto node = table.GetChain(ActionSection::Motion); node; node = node->Next) {
            auto name = node->DisplayName();
            if (name.empty()) continue;

            if (!names.empty()) names += ',';
            names += name;
        }
    return names;
}

}  // namespace pelagor
