// The attributes of one configured or owned thing, by number. A schema says what each of them is.
#pragma once
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "base/date_time.h"
#include "config/rows.h"
#include "net/records.h"

namespace pelagor {

struct CodeValuePair {
    int code = 0;
    int value = 0;
};

enum class AttrKind : std::uint8_t {
    Int,
    Float,
    IntAsFloat,   // written as a whole number, kept as a float
    Code,         // a number that is also wanted as written
    Date,
    Text,
    Message,      // its marks are replaced by messages when it is read
    Description,  // and those that name attributes whenever it is shown
    Pairs         // codes and quantities
};

// What becomes of an attribute when the player's thing is made from the configured one.
enum class AttrPart : std::uint8_t { Shared, Copied, Own };

struct AttrRange {
    int first, last;
    AttrKind kind;
    AttrPart part = AttrPart::Shared;
};

struct AttrSchema {
    std::string_view thing;
    std::vector<AttrRange> attrs;
    bool reportsUnknown = true;
    bool describesOrigin = true;  // a shared description shows the numbers of the thing that it was written for
};

class AttrStore {
public:
    explicit AttrStore(const AttrSchema& schema);

    void read(const std::vector<Attribute_XML>& rows);
    void read(const std::vector<AttrVo>& attrs);
    void set(int attr, std::string_view text);
    void setNumber(int attr, int value);

    // Missing attributes are 0, empty, or an empty list.
    int whole(int attr) const;
    float real(int attr) const;
    bool isOn(int attr) const { return whole(attr) == 1; }
    DateTime date(int attr) const;
    std::string text(int attr) const;
    std::vector<CodeValuePair> pairs(int attr) const;

    void assignBasic(const AttrStore& other) { shared_ = other.shared_; }
    void assignRecord(const AttrStore& other);

private:
    using Value = std::variant<int, float, DateTime, std::string, std::vector<CodeValuePair>>;
    using Values = std::vector<std::pair<int, Value>>;  // by attribute, a few dozen at most
    struct Shared {
        Values values;
        std::shared_ptr<Values> origin;  // the own values of the store that made this
    };

    const AttrRange* find(int attr) const;
    const Value* value(int attr) const;
    Value& slot(const AttrRange& range, int attr);
    std::string shown(int attr, const Values& own) const;

    const AttrSchema* schema_;
    std::shared_ptr<Values> own_ = std::make_shared<Values>();
    std::shared_ptr<Shared> shared_ = std::make_shared<Shared>(Shared{{}, own_});
};

}  // namespace pelagor
