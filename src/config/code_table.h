// The tables that are lists of entries with a code. Each names its row, its record and its rules:
//
//     class TechTable : public CodeTable<Family_XML, Data_Tech> {
//     public:
//         TechTable() : CodeTable("types", {.reportsRepeated = true}) {}
//         auto GetTech(int code) const { return get(code); }
//     };
//
// A record has SetupData(row), and Code or Code(). It is made for every row, also for one that is then left out.
#pragma once
#include "base/json.h"
#include "base/log.h"
#include "base/ordered_map.h"
#include "config/config_table.h"

#include <memory>

namespace pelagor {

enum class Refused { None, Zero, ZeroOrLess };

struct TableRules {
    Refused codes = Refused::None;
    bool reportsRefused = false;
    bool reportsRepeated = false;
    bool lastWins = false;   // of entries with one code
    bool needsList = false;  // a file without the list fails to load
};

template <class Record> auto codeOf(const Record& record) {
    if constexpr (requires { record.Code(); }) return record.Code();
    else return record.Code;
}

template <class Row, class Record>
class CodeTable : public ConfigTableBase {
protected:
    using Code = std::remove_cvref_t<decltype(codeOf(std::declval<const Record&>()))>;
    using Records = OrderedMap<Code, std::shared_ptr<Record>>;

    explicit CodeTable(std::string_view list, TableRules rules = {}) : list_(list), rules_(rules) {}

    bool Load(const TableSource& source, const std::string& fileName) override {
        replace(records_);
        auto text = source.Read(fileName);
        if (!text) return false;
        Records read;  // so that a bad row leaves nothing behind
        bool found = eachRow<Row>(*text, list_, [&](const Row& row) { add(read, row, fileName); });
        replace(records_, std::move(read));
        return found || !rules_.needsList;
    }

    // For tables whose records need more than their row. None leaves the row out.
    virtual std::shared_ptr<Record> make([[maybe_unused]] const Row& row) const {
        if constexpr (requires(Record record) { Record(), record.SetupData(row); }) {
            auto record = std::make_shared<Record>();
            record->SetupData(row);
            return record;
        }
        return nullptr;
    }

    std::shared_ptr<Record> get(const Code& code) const {
        std::lock_guard guard(lock_);
        return records_.get(code);
    }
    std::vector<std::shared_ptr<Record>> all() const {
        std::lock_guard guard(lock_);
        std::vector<std::shared_ptr<Record>> records;
        for (auto& [code, record] : records_) records.push_back(record);
        return records;
    }
    template <class F> std::vector<std::shared_ptr<Record>> where(F fits) const {
        auto found = all();
        std::erase_if(found, [&](auto& record) { return !fits(*record); });
        return found;
    }

    Records records_;

private:
    void add(Records& records, const Row& row, const std::string& fileName) const {
        auto record = make(row);
        if (!record) return;
        Code code = codeOf(*record);
        bool refused = false;
        if constexpr (std::integral<Code>) refused = (rules_.codes == Refused::Zero && code == 0) || (rules_.codes == Refused::ZeroOrLess && code <= 0);
        auto complain = [&](const char* what) {
            std::string line = fileName + ": " + what + " code ";
            if constexpr (std::integral<Code>) line += std::to_string(code);
            else line += code;
            if constexpr (requires { row.Name; }) line += ' ' + row.Name;
            logError(line);
        };
        if (refused) {
            if (rules_.reportsRefused) complain("refused");
        } else if (rules_.lastWins) {
            records.set(code, std::move(record));
        } else if (!records.tryAdd(code, std::move(record)) && rules_.reportsRepeated) {
            complain("repeated");
        }
    }

    std::string_view list_;
    TableRules rules_;
};

}  // namespace pelagor
