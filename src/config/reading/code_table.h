// The tables that are lists of entries with a code. Each names its row, its record and its rules:
//
//     class TechTable : public CodeTable<Family_XML, Data_Tech> {
//     public:
//         TechTable() : CodeTable("types", {.ReportsRepeated = true}) {}
//         auto GetTech(int code) const { return Get(code); }
//     };
//
// and its source file, which includes config/reading/code_table_load.h, says how it is read:
//
//     template class CodeTable<Family_XML, Data_Tech>;
//
// A record has SetupData(row), and Code or Code(). It may have IsBroken(): when that is true, its row is left out.
// Records are made for all rows, also for those that are left out.
#pragma once
#include "base/ordered_map.h"
#include "config/reading/config_table.h"

#include <concepts>
#include <memory>

namespace pelagor {

enum class Refused { None, Zero, ZeroOrLess };

struct TableRules {
    Refused Codes = Refused::None;
    bool ReportsRefused = false;
    bool ReportsRepeated = false;
    bool LastWins = false;   // of entries with one code
    bool NeedsList = false;  // a file without the list fails to load
};

template <class Record> auto CodeOf(const Record& record) {
    if constexpr (requires { record.Code(); }) return record.Code();
    else return record.Code;
}

template <class Record, class Row>
concept ReadsRow = std::default_initializable<Record> &&
                   requires(Record& record, const Row& row) { record.SetupData(row); };

// Makes the record of a row; null leaves the row out. A table whose records need more than their row overrides this.
template <class Row, class Record> class RecordMaker {
protected:
    virtual ~RecordMaker() = default;
    virtual std::shared_ptr<Record> Make(const Row& row) const = 0;
};

template <class Row, class Record> requires ReadsRow<Record, Row>
class RecordMaker<Row, Record> {
protected:
    virtual ~RecordMaker() = default;
    virtual std::shared_ptr<Record> Make(const Row& row) const;
};

template <class Row, class Record>
class CodeTable : public ConfigTableBase, protected RecordMaker<Row, Record> {
protected:
    using Code = std::remove_cvref_t<decltype(CodeOf(std::declval<const Record&>()))>;
    using Records = OrderedMap<Code, std::shared_ptr<Record>>;

    explicit CodeTable(std::string_view list, TableRules rules = {}) : list_(list), rules_(rules) {}

    bool Load(const TableSource& source, const std::string& fileName) override;

    std::shared_ptr<Record> Get(const Code& code) const {
        std::lock_guard guard(lock_);
        return records_.get(code);
    }

    std::vector<std::shared_ptr<Record>> All() const {
        std::lock_guard guard(lock_);
        std::vector<std::shared_ptr<Record>> records;
        for (auto& [code, record] : records_) records.push_back(record);
        return records;
    }

    template <class F> std::vector<std::shared_ptr<Record>> Where(F fits) const {
        auto found = All();
        std::erase_if(found, [&](auto& record) { return !fits(*record); });
        return found;
    }

    Records records_;

private:
    void add(Records& records, const Row& row, const std::string& fileName) const;

    std::string_view list_;
    TableRules rules_;
};

}  // namespace pelagor
