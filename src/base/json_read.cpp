/*
 * Fills records from JSON text or from a tree, and builds and prints trees. Text goes through
 * parse(), which runs the library's parser and throws a DataError on failure; the events go to
 * Binder, which writes straight into a record, or to Builder, which grows a Json. replay() sends
 * the same events from a tree, so Binder's rules hold for both sources. When Binder or Builder
 * returns false, the reading stops and `problem` holds the reason.
 */
#include "base/files.h"
#include "base/json.h"
#include "base/log.h"
#include "base/numbers.h"
#include "base/text.h"

#include <rapidjson/error/en.h>
#include <rapidjson/memorystream.h>
#include <rapidjson/reader.h>
#include <rapidjson/writer.h>

#include <algorithm>

namespace pelagor {
namespace {

using rapidjson::SizeType;

// Binder and Builder refuse what would be the 101st list or object open at once. The parser needs
// no call stack for nesting, but replay() calls itself level by level.
constexpr std::size_t maxDepth = 100;

// ---- into records ----

// Takes the parser's events and puts each value where the field tables say it belongs.
class Binder : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Binder> {
public:
    // The outermost value is treated as a member whose field is already known: the first take()
    // finds it in next_, as no list is open yet.
    Binder(const Type& type, void* target) : next_{&type, target} {}
    // Reads one list of the top object row by row.
    Binder(std::string_view list, const Type& row, void* target, const std::function<void()>& use)
        : list_(list), row_{&row, target}, use_(&use) {}

    std::string problem;  // empty while all is well
    bool opened = false;  // the object around the rows
    bool found = false;   // the list

    bool Null() {  // leaves the field, or a fresh element, as it is
        // take() and not takeValue(), which would fill an optional. In a list the null still
        // counts as an element, so those after it keep their places.
        take();
        return true;
    }
    bool Bool(bool value) {
        Slot slot = takeValue();
        if (!slot.type) return true;
        if (slot.type->kind != Kind::Bool) return fail("not " + expected(*slot.type));
        *static_cast<bool*>(slot.target) = value;
        return true;
    }
    // The number comes as it was written, so a 64-bit one isn't rounded on the way through a
    // double, and a text field keeps "1.50" with its last zero.
    bool RawNumber(const char* s, SizeType n, bool) {
        Slot slot = takeValue();
        if (!slot.type) return true;

        std::string_view text(s, n);
        switch (slot.type->kind) {
            case Kind::Text: return keep(text, slot);
            case Kind::Int: return number<std::int32_t>(text, slot.target);
            case Kind::Long: return number<std::int64_t>(text, slot.target);
            case Kind::Float: return number<float>(text, slot.target);
            case Kind::Double: return number<double>(text, slot.target);
            case Kind::Enum: return numberOfValue(text, slot);
            case Kind::Date: return date(text, slot.target);
            default: return fail("not " + expected(*slot.type));
        }
    }
    bool String(const char* s, SizeType n, bool) {
        Slot slot = takeValue();
        if (!slot.type) return true;

        std::string_view text(s, n);
        if (slot.type->kind == Kind::Text) return keep(text, slot);
        if (slot.type->kind == Kind::Written && slot.type->parse(slot.target, text)) return true;

        // Enums end here, and so do written values that parse() refused and kinds that take no
        // text. The position of the name is the number: with the values Low and High, "High"
        // stores 1.
        auto& values = slot.type->values;
        auto at = std::ranges::find(values, text);
        if (at == values.end()) return fail("not " + expected(*slot.type) + ": " + std::string(text));
        *static_cast<std::int32_t*>(slot.target) = std::int32_t(at - values.begin());
        return true;
    }
    bool Key(const char* s, SizeType n, bool) {
        if (skipping_) return true;

        Frame& frame = open_.back();
        std::string_view key(s, n);
        // A key without a field leaves this empty, and the value after it then goes nowhere.
        next_ = {};
        if (!frame.type) {  // the object around the rows
            if (!isSameIgnoringCase(key, list_)) return passOver(key);
            next_ = {&rows_, nullptr};
            return true;
        }

        const Fields& fields = *frame.type->fields;
        std::size_t i = frame.index;  // members mostly come in the order of the table
        if (i >= fields.size() || fields[i].name != key) i = find(fields, key);
        if (i == fields.size()) return passOver(key);

        // For a field `name`, {"Name": 1, "name": 2} stores 1 and then overwrites it with 2. The
        // other way round, "Name" finds the exact key noted and its value is skipped, as next_ is
        // still empty.
        bool isExact = fields[i].name == key;
        if (isExact) frame.noteExact(i);
        else if (frame.hadExact(i)) return true;  // the exact key wins, wherever it stands

        frame.index = i + 1;
        frame.field = fields[i].name;
        next_ = {fields[i].type, fields[i].in(frame.target)};
        // A key may come twice. List elements are added one by one, so without this the second
        // list would be put after the first.
        if (next_.type->clear) next_.type->clear(next_.target);
        return true;
    }
    bool StartObject() {
        if (skipping_) return skip();

        bool isAroundRows = use_ && open_.empty();
        if (isAroundRows) {
            open_.push_back({});
            opened = true;
            return true;
        }

        Slot slot = takeValue();
        if (!slot.type) return skip();
        if (slot.type->kind != Kind::Record) return fail("not " + expected(*slot.type));
        return enter(slot);
    }
    bool EndObject(SizeType) { return leave(); }
    bool StartArray() {
        if (skipping_) return skip();

        Slot slot = takeValue();
        if (!slot.type) return skip();
        if (slot.type == &rows_) found = true;

        auto kind = slot.type->kind;
        bool isList = kind == Kind::List || kind == Kind::Array || kind == Kind::Floats;
        if (!isList) return fail("not " + expected(*slot.type));
        return enter(slot);
    }
    bool EndArray(SizeType) { return leave(); }

    // Walks the open frames from the outside in, as in "types[3].attrs[0].value: ". The indexes
    // are 4 and 1 by then, as takeElement() has already moved past the element, hence the - 1. At
    // the outermost value the result is empty.
    std::string place() const {
        std::string place;
        for (auto& frame : open_) {
            if (frame.isList()) {
                place += '[' + std::to_string(frame.index - 1) + ']';
                continue;
            }

            auto member = frame.type ? frame.field : list_;
            if (!place.empty() && !member.empty()) place += '.';
            place += member;
        }
        return place.empty() ? place : place + ": ";
    }

private:
    struct Slot { const Type* type = nullptr; void* target = nullptr; };
    struct Frame {
        const Type* type = nullptr;  // none: the object around the rows
        void* target = nullptr;
        std::size_t index = 0;       // of the next element, or the field that probably comes next
        std::uint64_t exact = 0;     // a bit for each of the first 64 fields: its exact key was seen
        std::string_view field = {};

        bool isList() const { return type && type->kind != Kind::Record; }
        bool hadExact(std::size_t i) const { return i < 64 && exact >> i & 1; }
        void noteExact(std::size_t i) { if (i < 64) exact |= 1ull << i; }
    };

    // Says where the value that comes now belongs: nowhere when the record has no field for it.
    Slot take() {
        if (skipping_) return {};

        Slot member = std::exchange(next_, {});
        bool isInList = !open_.empty() && open_.back().isList();
        return isInList ? takeElement(open_.back()) : member;
    }
    Slot takeElement(Frame& list) {
        std::size_t index = list.index++;
        // There is one row object, so a row is handed to use() before the next one writes into it,
        // and the last by leave(). Three rows make a call at the second, at the third and at the
        // closing bracket.
        if (list.type == &rows_) {
            if (index) (*use_)();  // the row before this one is whole
            return row_;
        }
        if (list.type->kind == Kind::Floats) {
            // A field of 12 bytes has room for three floats; a fourth gets no slot and is dropped
            // without a complaint.
            bool hasRoom = index * sizeof(float) < list.type->size;
            return hasRoom ? Slot{&typeOf<float>, static_cast<float*>(list.target) + index} : Slot{};
        }
        // The new element's address stays good while it is open: its list can't grow before the
        // element has been read to its end.
        return {list.type->element, list.type->add(list.target)};
    }
    // The same for a value that isn't null: an optional makes room for it.
    Slot takeValue() {
        Slot slot = take();
        while (slot.type && slot.type->kind == Kind::Optional) slot = {slot.type->element, slot.type->add(slot.target)};
        return slot;
    }
    bool skip() {
        // Counts the open brackets of the skipped value. For an unknown member holding {"a": [1]}
        // it goes 1, 2, 1, 0, and at 0 values are stored again.
        ++skipping_;
        return true;
    }
    bool passOver(std::string_view key) {
        open_.back().field = {};
        if (tellAuthor) tellAuthor(place() + "nothing is called " + std::string(key));
        return true;
    }
    static bool keep(std::string_view text, Slot slot) {
        static_cast<std::string*>(slot.target)->assign(text);
        return true;
    }
    bool enter(Slot slot) {
        if (open_.size() >= maxDepth) return fail("nested too deeply");
        open_.push_back({slot.type, slot.target});
        return true;
    }
    bool leave() {
        if (skipping_) {
            --skipping_;
            return true;
        }

        // Asked before the frame goes. An index of 0 means that the list was empty: then there is
        // no row to hand over.
        bool endsRows = open_.back().type == &rows_ && open_.back().index;
        if (endsRows) (*use_)();
        open_.pop_back();
        return true;
    }
    template <class N> bool number(std::string_view text, void* target) {
        auto value = parseNumber<N>(text);
        if (!value) return fail("does not fit: " + std::string(text));
        *static_cast<N*>(target) = *value;
        return true;
    }
    bool numberOfValue(std::string_view text, Slot slot) {
        auto& names = slot.type->values;
        // With three names 2 passes and 3 doesn't. A negative number, or the -1 that stands for an
        // unreadable one, becomes huge as a size_t and fails as well. Without names the check is
        // left to number().
        bool isOneOfThem = names.empty() || std::size_t(parseNumber<std::int32_t>(text).value_or(-1)) < names.size();
        if (!isOneOfThem) return fail("not " + expected(*slot.type) + ": " + std::string(text));
        return number<std::int32_t>(text, slot.target);
    }
    bool date(std::string_view text, void* target) {
        std::int64_t ticks = 0;
        if (!number<std::int64_t>(text, &ticks)) return false;
        *static_cast<DateTime*>(target) = DateTime::of(ticks);
        return true;
    }
    bool fail(std::string why) {
        problem = place() + std::move(why);
        return false;
    }
    static std::string expected(const Type& type) {
        switch (type.kind) {
            case Kind::Bool: return "true or false";
            case Kind::Text: return "a text";
            case Kind::Record: return "an object";
            case Kind::List:
            case Kind::Array:
            case Kind::Floats: return "a list";
            case Kind::Enum:
            case Kind::Written: return "one of its values";
            default: return "a number";
        }
    }
    static std::size_t find(const Fields& fields, std::string_view key) {
        auto isMeant = [&](auto& field) { return isSameIgnoringCase(field.name, key); };
        auto found = std::ranges::find(fields, key, &Field::name);
        if (found == fields.end()) found = std::ranges::find_if(fields, isMeant);
        return std::size_t(found - fields.begin());
    }

    // Known by its address. As a List it passes StartArray() and counts as a list in its frame,
    // but it has no element and no add(), so takeElement() must catch it first.
    static constexpr Type rows_{.kind = Kind::List, .size = 0};
    std::vector<Frame> open_;
    Slot next_;
    std::size_t skipping_ = 0;
    std::string_view list_;
    Slot row_;
    const std::function<void()>* use_ = nullptr;
};

// ---- into trees ----

struct Builder : rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Builder> {
    Json root;
    // From the root to the innermost list or tree. The pointers stay good because items are added
    // to the innermost alone, and those around it don't grow until it is closed.
    std::vector<Json*> open;
    std::string name, problem;

    bool add(Json::Kind kind, std::string text = {}) {
        // Takes the name away with it, so that elements of a list, which come without a Key(),
        // have none.
        Json value{kind, std::exchange(name, {}), std::move(text), {}};
        Json* made = &root;
        if (open.empty()) root = std::move(value);
        else made = &open.back()->items.emplace_back(std::move(value));

        // Rests on List and Tree standing last in Kind.
        bool holdsOthers = kind >= Json::Kind::List;
        if (!holdsOthers) return true;
        if (open.size() >= maxDepth) problem = "nested too deeply";
        else open.push_back(made);
        return problem.empty();
    }
    bool close() {
        open.pop_back();
        return true;
    }

    bool Null() { return add(Json::Kind::None); }
    bool Bool(bool b) { return add(Json::Kind::Bool, b ? "true" : "false"); }
    bool RawNumber(const char* s, SizeType n, bool) { return add(Json::Kind::Number, {s, n}); }
    bool String(const char* s, SizeType n, bool) { return add(Json::Kind::Text, {s, n}); }
    bool Key(const char* s, SizeType n, bool) {
        name.assign(s, n);
        return true;
    }
    bool StartObject() { return add(Json::Kind::Tree); }
    bool StartArray() { return add(Json::Kind::List); }
    bool EndObject(SizeType) { return close(); }
    bool EndArray(SizeType) { return close(); }
};

// ---- the sources ----

// Refuses the second half of a surrogate pair when it stands alone. The library takes it for a letter, but other
// programs couldn't read a text that holds it.
struct Letters : rapidjson::UTF8<> {
    struct HalfPair {};
    template <class Output> static void Encode(Output& to, unsigned letter) {
        if (letter >= 0xDC00 && letter <= 0xDFFF) throw HalfPair();
        UTF8::Encode(to, letter);
    }
};

// Says what is wrong with the form of the text; null when all is well.
template <class Handler>
const char* problemOf(rapidjson::MemoryStream& bytes, std::size_t size, Handler& handler) {
    using namespace rapidjson;
    // Numbers as text lets RawNumber() see them as written; the iterative parser keeps deep
    // nesting off the call stack; the last flag refuses broken UTF-8.
    constexpr unsigned flags = kParseNumbersAsStringsFlag | kParseIterativeFlag | kParseValidateEncodingFlag;
    GenericReader<Letters, Letters> reader;

    try {
        auto result = reader.template Parse<flags>(bytes, handler);
        // Comes first: a handler that returned false also makes the result an error, but one that
        // says just that the parsing was stopped.
        if (!handler.problem.empty()) throw DataError(std::move(handler.problem));
        if (result.IsError()) return GetParseError_En(result.Code());
    } catch (Letters::HalfPair) {
        return "half a surrogate pair";
    }

    return bytes.Tell() < size ? "text after the end" : nullptr;  // a zero byte ends the parsing early
}

template <class Handler> void parse(const std::string& text, Handler& handler) {
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    std::string_view rest = text;
    if (rest.starts_with(byteOrderMark)) rest.remove_prefix(byteOrderMark.size());

    rapidjson::MemoryStream bytes(rest.data(), rest.size());
    const char* problem = problemOf(bytes, rest.size(), handler);
    if (!problem) return;

    auto linesBefore = std::ranges::count(rest.substr(0, bytes.Tell()), '\n');
    throw DataError("line " + std::to_string(1 + linesBefore) + ": " + problem);
}

template <class Handler> bool replay(const Json& json, Handler& to);

template <class Handler> bool replayList(const Json& list, Handler& to) {
    if (!to.StartArray()) return false;
    for (auto& item : list.items)
        if (!replay(item, to)) return false;
    return to.EndArray(0);
}

template <class Handler> bool replayTree(const Json& tree, Handler& to) {
    if (!to.StartObject()) return false;
    for (auto& item : tree.items) {
        if (!to.Key(item.name.data(), SizeType(item.name.size()), false)) return false;
        if (!replay(item, to)) return false;
    }
    return to.EndObject(0);
}

template <class Handler> bool replay(const Json& json, Handler& to) {
    auto size = SizeType(json.text.size());
    switch (json.kind) {
        case Json::Kind::None: return to.Null();
        case Json::Kind::Bool: return to.Bool(json.flag());
        case Json::Kind::Number: return to.RawNumber(json.text.data(), size, false);
        case Json::Kind::Text: return to.String(json.text.data(), size, false);
        case Json::Kind::List: return replayList(json, to);
        case Json::Kind::Tree: return replayTree(json, to);
    }
    return false;
}

struct Printer : rapidjson::Writer<rapidjson::StringBuffer> {
    using Writer::Writer;
    // The library's writer would put the number in quotes, as it does a text.
    bool RawNumber(const char* s, SizeType n, bool) { return RawValue(s, n, rapidjson::kNumberType); }
};

}  // namespace

// Values go straight into the target, so after a throw it holds what was read before the fault.
void readJson(const std::string& text, const Type& type, void* target) {
    Binder binder(type, target);
    parse(text, binder);
}

void readJson(const Json& json, const Type& type, void* target) {
    Binder binder(type, target);
    // Every refusal of Binder sets the problem, so it isn't empty here. A tree knows no lines, so
    // the message names the place alone.
    if (!replay(json, binder)) throw DataError(std::move(binder.problem));
}

bool readJsonRows(const std::string& text, std::string_view list, const Type& type, void* row,
                  const std::function<void()>& use) {
    Binder binder(list, type, row, use);
    parse(text, binder);
    // Binder skips a list or a plain value at the top without a complaint, so it is caught here.
    if (!binder.opened) throw DataError("not an object");
    return binder.found;
}

Json Json::parse(const std::string& source) {
    Builder builder;
    pelagor::parse(source, builder);
    return std::move(builder.root);
}

Json Json::read(const std::string& path) {
    try {
        if (auto text = readFile(path)) return parse(*text);
        logError(path + ": no such file");
    } catch (const DataError& error) {
        logError(path + ": " + error.what());
    }
    return {};
}

std::string Json::print() const {
    rapidjson::StringBuffer text;
    Printer printer(text);
    replay(*this, printer);
    return {text.GetString(), text.GetSize()};
}

// Case counts here, unlike in Binder, and of two members with one name the first is found.
const Json* Json::find(std::string_view member) const {
    for (auto& item : items)
        if (item.name == member) return &item;
    return nullptr;
}

double Json::number() const { return parseNumber<double>(text).value_or(0); }

}  // namespace pelagor
