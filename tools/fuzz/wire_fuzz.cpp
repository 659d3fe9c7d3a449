// Feeds the payload reader whatever libFuzzer thinks of, asks for items of every shape, and writes them again.
#include "base/files.h"
#include "net/records.h"
#include "net/wire.h"

using namespace pelagor;

// What the reader takes for a T goes straight into the writer, so that a value which can be read
// but not written shows up as well. A Get that finds no T is passed over.
template <class T> void ask(const Payload& payload, std::size_t index) {
    if (auto value = payload.Get<T>(index)) Encode(Value(std::move(*value)));
}

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    EntityVo hero{7, "03-01-0002", {{"03-04-0000", "12"}, {"03-04-0001", "", {{"a-b-1", "2"}}}}, {{8, "05-01-0001"}}};
    PlayerInfo player;
    player.GameAccountType2 = {GameAccountType::guest};
    PlayerFightCardVO team{PlayerConfigTeam(), {{.Sets = {{1, 2, 3}}}}};
    PlayerStepMineStairLayoutVo attic{1, {1, 2}, {{3, "4"}}};

    const Values seeds[] = {
        {ErrMsgVo(), std::vector{hero, hero}, std::vector{1, 2}, std::vector<std::string>{"a", "b"}},
        {TempBagEntityVo(), player, team},
        {attic, Bytes(9), DateTime::utcNow(), 1.5f, true, nullptr}};
    // Each seed is written as an encoded payload. Its distance from the start of the array gives
    // the names corpus/seed0 to corpus/seed2. The path is relative, so where they land depends on
    // the working directory.
    for (auto& seed : seeds) {
        Bytes bytes = Encode(seed);
        std::string_view content(reinterpret_cast<const char*>(bytes.data()), bytes.size());
        writeFile("corpus/seed" + std::to_string(&seed - seeds), content);
    }
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    auto payload = Payload::Decode(Bytes(data, data + size));
    if (!payload) return 0;
    payload->As<std::string>();
    payload->As<EntityVo>();
    // At most the first eight places are asked, since each takes a whole series of reads; an empty
    // payload gets none.
    for (std::size_t i = 0; i < std::min<std::size_t>(payload->size(), 8); ++i) {
        ask<ErrMsgVo>(*payload, i);
        ask<std::vector<EntityVo>>(*payload, i);
        ask<std::vector<int>>(*payload, i);
        ask<std::vector<std::string>>(*payload, i);
        ask<EntityVo>(*payload, i);
        ask<TempBagEntityVo>(*payload, i);
        ask<PlayerInfo>(*payload, i);
        ask<PlayerFightCardVO>(*payload, i);
        ask<PlayerStepMineStairLayoutVo>(*payload, i);
        // The results are dropped: these two shapes are read here but not encoded.
        payload->Get<Bytes>(i);
        payload->Get<DateTime>(i);
    }
    return 0;
}
