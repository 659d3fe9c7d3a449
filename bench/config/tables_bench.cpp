// Loads 50 MB of tables as the game does: packed, five at a time, into all the records. The time is that of the whole
// load; "memory" is its peak, packs included, in sizes of the data.
#include "base/log.h"
#include "base/main_thread.h"
#include "config/all_tables.h"
#include "config/reading/pack.h"
#include "config/reading/table_files.h"
#include "config/reading/table_loader.h"
#include "core/fixed_texts.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

#include <fstream>
#include <thread>

namespace pelagor {
namespace {

constexpr double MB = 1 << 20;

// The leading 1 keeps the zeros in front and is then cut off: group 3 and number 1 give 103010001,
// then 03010001, and at last 03-01-0001. The group must stay below 100, or the digits shift.
std::string code(int group, int number) {
    auto digits = std::to_string(100'000'000 + group * 1'000'000 + 10'000 + number).substr(1);
    return digits.substr(0, 2) + '-' + digits.substr(2, 2) + '-' + digits.substr(4);
}

// An entity with the attributes of its family. Those from 30000 on grow with the level.
std::string entity(int group, int number, const std::vector<int>& attrs) {
    constexpr auto about = "Deals [#00-03-0000 * 100] damage to all enemies in range, and again when the moon is full";
    std::string row = R"({"code":")" + code(group, number) + R"(","name":"entity","attrs":[)";
    for (int attr : attrs) {
        // Attribute 20000 holds the code of the entity itself; those from 30000 to 31999 get a
        // rule for growing from level 2 to 60.
        bool isCode = attr == 20000 || attr == 10000, grows = attr >= 30000 && attr < 32000;
        // Spreads the values over 0 to 4999, the same ones in every run, so that results can be
        // compared.
        std::string value = isCode ? code(group, number) : std::to_string((number * 7919 + attr) % 5000);
        // Written like the code of a message: entities 1 and 5001 both name 99-01-100001.
        if (attr == 20030) value = "[@99-01-" + std::to_string(100000 + number % 5000) + "]";
        if (attr == 20032) value = about;
        row += R"({"code":")" + code(group, attr - 10000) + R"(","name":"attribute","value":")" + value + '"';
        if (grows) row += R"(,"upgrade_add":[{"beg_lv":2,"end_lv":60,"diff_lv":1,"add_val":1.25}])";
        row += "},";
    }
    // Turns the last comma into the closing bracket. With no attributes it would overwrite the
    // opening one, so attrs mustn't be empty.
    row.back() = ']';
    return row + '}';
}

std::string message(int number) {
    return R"({"Code":"99-01-)" + std::to_string(100000 + number) + R"(","Content":"The )" + std::to_string(number) +
           R"(th thing that somebody on the island has to say"})";
}

std::string levels(int group, int number) {
    std::string row = R"({"code":")" + code(group, number) + R"(","levels":[)";
    // Sixty levels, whose need_point grows with the square: 10 for level 1, 36000 for level 60.
    for (int level = 1; level <= 60; ++level)
        row += R"({"lv":)" + std::to_string(level) + R"(,"need_point":)" + std::to_string(level * level * 10) +
               R"(,"player_lv":1,"upgrade_time":60,"need_properties":[{"code":"14-01-0002","qty":50}]},)";
    row.back() = ']';
    return row + '}';
}

// Adds rows until the size is reached, so a table exceeds it by less than a row and the closing
// brackets. The first row is written whatever the size.
template <class Row> std::string table(const std::string& list, double megabytes, Row row) {
    std::string text = "{\"" + list + "\":[" + row(1);
    for (int number = 2; double(text.size()) < megabytes * MB; ++number) text += ',' + row(number);
    return text + "]}";
}

// Both ends of a range belong to it: {20000, 20012} gives 13 numbers.
std::vector<int> numbers(std::initializer_list<std::pair<int, int>> ranges) {
    std::vector<int> all;
    for (auto [first, last] : ranges)
        for (int attr = first; attr <= last; ++attr) all.push_back(attr);
    return all;
}

// The tables that grow with a game. The others have no rows.
std::map<std::string, std::string> sampleTables(const std::vector<TableLoadClosure>& queue) {
    std::map<std::string, std::string> files;
    // One text with the list names of many tables, each list empty, so that it can stand for
    // whichever file has no rows of its own.
    constexpr auto noRows = R"({"types":[],"areas":[],"levels":[],"Params":[],"Groups":[],"Attrs":[],"soldiers":[],
        "ADs":[],"Bags":[],"UIs":[],"activities":[],"Mails":[],"scenes":[],"ai_troops":[],"assemblys":[],
        "conditions":[],"constitutes":[]})";
    // Comes first, as the larger tables below replace their entries.
    for (auto& entry : queue) files[entry.FileName] = noRows;

    auto entities = [&](std::initializer_list<const char*> names, double megabytes, int group, auto& attrs) {
        auto row = [&](int number) { return entity(group, number, attrs); };
        for (auto name : names) files[name] = table("types", megabytes, row);
    };
    auto role = numbers({{20000, 20012}, {20030, 20030}, {20032, 20032}, {30000, 30007}, {31000, 31007}});
    auto skill = numbers({{20000, 20014}, {20030, 20030}, {20032, 20032}, {30000, 30008}});
    auto thing = numbers({{20000, 20011}, {20030, 20030}, {20032, 20032}});
    // The sizes add up to 6 + 12 + 4 + 11.9 for the entities, 11.9 for the levels and 4 for the
    // messages, 49.8 MB in all.
    entities({"Skills"}, 6, 5, skill);
    entities({"Soldiers", "Monsters"}, 6, 3, role);
    entities({"Battletowers", "SoulStones"}, 2, 2, role);
    entities({"Goods", "Stuff", "Commodities", "Exchanges", "Techs", "Illus", "IlluAsms"}, 1.7, 15, thing);
    for (auto name : {"Soldier", "Battletower", "Skill", "Building", "Tech", "Illu", "IlluAsm"})
        files[name + std::string("UpgradeNeeds")] = table("types", 1.7, [](int number) { return levels(3, number); });
    files[std::string(MessageTableName)] = table("Msgs", 4, message);
    return files;
}

// Linux gives the peak of resident memory in kB, hence the division. strtod skips the blanks after
// the six characters of the label and stops at the unit. Without such a line the result is 0.
double peakMemory() {
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmHWM:")) return std::strtod(line.c_str() + 6, nullptr) / 1024;
    return 0;
}

void loadTables(benchmark::State& state) {
    LogCapture log;
    double size = 0;
    std::map<std::string, std::string> files;
    // Nothing can be loaded until the pack is made from the queue of a first, empty ConfigTables.
    GameMessageStatics::LoadResource = [](auto&) { return std::nullopt; };
    for (auto& [name, text] : sampleTables(ConfigTables().Queue())) {
        size += double(text.size()) / MB;
        files[name + std::string(TableSuffix)] = text;
    }
    auto pack = MakePack(files);
    // The plain texts are no longer needed and would only take up memory beside the pack.
    files.clear();
    GameMessageStatics::LoadResource = [&](const std::string& name) {
        return name.ends_with(PackIndexSuffix) ? pack.Index : pack.Data;
    };

    double most = 0;
    for (auto _ : state) {
        // Hands freed memory back to the system. Otherwise the load could reuse pages that are
        // already counted in `before`, and its peak would look too small.
        malloc_trim(0);
        std::ofstream("/proc/self/clear_refs") << 5;  // the peak starts anew
        // Read right after the reset, this is what the process holds before the load.
        double before = peakMemory();
        // Made before the loader, so that the tables outlive it at the end of the round.
        ConfigTables tables;
        BasicDataLoader loader;
        // Empty until the load has ended, then whether it went well.
        std::optional<bool> ok;
        auto start = std::chrono::steady_clock::now();
        loader.BeginLoad(tables.Queue(), always([&](bool result) { ok = result; }));
        // No frame loop runs here, so this thread has to call runPosted itself. The pause of 200
        // microseconds is also about how much too long the time can be.
        while (!ok) {
            std::this_thread::sleep_for(std::chrono::microseconds(200));
            runPosted(0);
        }
        // Only the load counts. Resetting the peak, reading it and destroying the tables lie
        // outside this span.
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        if (!*ok) state.SkipWithError(log.lines.back().c_str());
        // Keeps the worst round, not the mean.
        most = std::max(most, peakMemory() - before);
    }
    state.counters["MB"] = size;
    // A peak of 150 MB for 50 MB of tables would show as 3.
    state.counters["memory"] = most / size;
}
BENCHMARK(loadTables)->Unit(benchmark::kMillisecond)->UseManualTime();

}  // namespace
}  // namespace pelagor
