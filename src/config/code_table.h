// The tables that are lists of entries with a code. Each names its row, its record and its rules:
//
//     class TechTable : public CodeTable<Family_XML, Data_Tech> {
//     public:
//         TechTable() : CodeTable("types", {.reportsRepeated = true}) {}
//         auto GetTech(int code) const { return get(code); }
//     };
#pragma once
#include <memory>

#include "base/json.h"
#include "base/log.h"
#include "base/ordered_map.h"

namespace pelagor {

class TableSource {
public:
    virtual ~TableSource() = default;
    virtual std::optional<std::string> Read(const std::string& fileName) = 0;
};

class ConfigTableBase {
public:
    virtual ~ConfigTableBase() = default;
    virtual bool Load(TableSource& source, const std::string& fileName) = 0;
};

enum class Refused { None, Zero, ZeroOrLess };

struct TableRules {
    Refused codes = Refused::None;
    bool reportsRefused = false;
    bool reportsRepeated = false;
    bool lastWins = false;    // of entries with one code
    bool needsList = false;   // a file without the list fails to load
    bool merges = false;      // a second load adds to the first
};

template <class Row, class Record>
class CodeTable : public ConfigTableBase {
    using Code = decltype(std::declval<Record>().Code());

public:
    bool Load(TableSource& source, const std::string& fileName) override {
        if (!rules_.merges) records_.clear();
        auto text = source.Read(fileName);
        if (!text) return false;
        OrderedMap<Code, std::shared_ptr<Record>> read;  // so that a bad row leaves nothing behind
        try {
            bool found = eachRow<Row>(*text, list_, [&](const Row& row) {
                auto record = std::make_shared<Record>();
                record->SetupData(row);
                add(read, std::move(record));
            });
            if (!found && rules_.needsList) return false;
        } catch (const DataError& error) {
            logError(fileName + ": " + error.what());
            return false;
        }
        if (records_.empty()) records_ = std::move(read);
        else for (auto& [code, record] : read) records_.set(code, record);
        return true;
    }

    std::shared_ptr<Record> get(const Code& code) const { return records_.get(code); }

protected:
    CodeTable(std::string_view list, TableRules rules) : list_(list), rules_(rules) {}

    template <class F> std::vector<std::shared_ptr<Record>> where(F fits) const {
        std::vector<std::shared_ptr<Record>> found;
        for (auto& [code, record] : records_) if (fits(*record)) found.push_back(record);
        return found;
    }

private:
    void add(OrderedMap<Code, std::shared_ptr<Record>>& records, std::shared_ptr<Record> record) {
        Code code = record->Code();
        bool refused = (rules_.codes == Refused::Zero && code == 0) || (rules_.codes == Refused::ZeroOrLess && code <= 0);
        if (refused) {
            if (rules_.reportsRefused) logError(std::string(list_) + ": refused code " + std::to_string(code));
        } else if (rules_.lastWins) {
            records.set(code, std::move(record));
        } else if (!records.tryAdd(code, std::move(record)) && rules_.reportsRepeated) {
            logError(std::string(list_) + ": repeated code " + std::to_string(code));
        }
    }

    std::string_view list_;
    TableRules rules_;
    OrderedMap<Code, std::shared_ptr<Record>> records_;
};

}  // namespace pelagor
