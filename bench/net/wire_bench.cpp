/*
 * Measures how fast a large list of entities is written to bytes and read back. Both directions
 * use the same list from manyEntities, and both report bytes per second.
 */
#include "net/records.h"
#include "net/wire.h"

#include <benchmark/benchmark.h>

namespace pelagor {
namespace {

// 10,000 entities with ten attributes each, 100,000 attributes in all.
Values manyEntities() {
    std::vector<EntityVo> entities(10000);
    for (int i = 0; i < int(entities.size()); ++i) {
        entities[i].ID = i;
        // The remainder keeps the number at four digits: entity 9000 has 1000 again, like entity
        // 0.
        entities[i].TypeCode = "03-01-" + std::to_string(1000 + i % 9000);
        for (int a = 0; a < 10; ++a)
            entities[i].Attrs.push_back({"03-03-100" + std::to_string(a), std::to_string(i * 7 + a)});
    }
    // The entities are the second value, which is why ReadEntities asks for index 1.
    return {nullptr, std::move(entities)};
}

void WriteEntities(benchmark::State& state) {
    Values items = manyEntities();
    std::size_t bytes = 0;
    for (auto _ : state) bytes += Encode(items).size();
    state.SetBytesProcessed(std::int64_t(bytes));
}
BENCHMARK(WriteEntities)->Unit(benchmark::kMillisecond);

void ReadEntities(benchmark::State& state) {
    Bytes payload = Encode(manyEntities());
    // Decoding and fetching the list are both timed; the payload is encoded only once, beforehand.
    for (auto _ : state) benchmark::DoNotOptimize(Payload::Decode(payload)->Get<std::vector<EntityVo>>(1));
    state.SetBytesProcessed(std::int64_t(payload.size() * state.iterations()));
}
BENCHMARK(ReadEntities)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace pelagor
