// How code tables are read. Only their own source files include this: it takes the compiler long.
#pragma once
#include "base/json.h"
#include "base/log.h"
#include "config/reading/code_table.h"

namespace pelagor {

// The maker for records that can be built empty and filled from their row alone. It never returns
// null, so here only IsBroken() and the table's rules leave rows out.
template <class Row, class Record> requires ReadsRow<Record, Row>
std::shared_ptr<Record> RecordMaker<Row, Record>::Make(const Row& row) const {
    auto record = std::make_shared<Record>();
    record->SetupData(row);
    return record;
}

template <class Row, class Record>
bool CodeTable<Row, Record>::Load(const TableSource& source, const std::string& fileName) {
    // The old records go before the file is read, so a reload that fails leaves the table empty.
    Replace(records_);
    auto text = source.Read(fileName);
    if (!text) return false;

    Records read;  // so that a bad row leaves nothing behind
    auto addRow = [&](const Row& row) { add(read, row, fileName); };
    bool hasList = eachRow<Row>(*text, list_, addRow);

    // Moved in as one step under the lock, so that lookups see either no records or all of them.
    Replace(records_, std::move(read));
    return hasList || !rules_.NeedsList;
}

template <class Record> bool IsBroken(const Record& record) {
    if constexpr (requires { record.IsBroken(); }) return record.IsBroken();
    else return false;
}

// Only integer codes can be refused. Under Zero, 0 is refused and -5 passes; under ZeroOrLess both
// are refused.
template <class Code> bool IsCodeRefused(Refused codes, const Code& code) {
    if constexpr (!std::integral<Code>) return false;
    else if (code == 0) return codes != Refused::None;
    else return code < 0 && codes == Refused::ZeroOrLess;
}

// "Goods: repeated code 15010001 Apple"
template <class Code, class Row>
void ComplainOfRow(const std::string& fileName, const char* what, const Code& code, const Row& row) {
    std::string line = fileName + ": " + what + " code ";
    if constexpr (std::integral<Code>) line += std::to_string(code);
    else line += code;
    if constexpr (requires { row.Name; }) line += ' ' + row.Name;
    logError(line);
}

template <class Row, class Record>
void CodeTable<Row, Record>::add(Records& records, const Row& row, const std::string& fileName) const {
    auto record = this->Make(row);
    if (!record) return;

    // A copy, because complain() may still need it after the record has been moved into the map.
    Code code = CodeOf(*record);
    auto complain = [&](const char* what) { ComplainOfRow(fileName, what, code, row); };
    if (IsBroken(*record)) return complain("broken");
    if (IsCodeRefused(rules_.Codes, code)) {
        if (rules_.ReportsRefused) complain("refused");
        return;
    }

    // A later entry replaces the earlier one without a report. Otherwise the first entry stays,
    // and the repeated one is dropped.
    if (rules_.LastWins) {
        records.set(code, std::move(record));
    } else {
        bool isNew = records.tryAdd(code, std::move(record));
        if (!isNew && (rules_.ReportsRepeated || tellAuthor)) complain("repeated");
    }
}

}  // namespace pelagor
