// A player on a server that a test plays, with tables that the test writes.
#pragma once
#include "base/log.h"
#include "base/main_thread.h"
#include "config/all_tables.h"
#include "config/reading/table_loader.h"
#include "core/fixed_texts.h"
#include "core/global_state.h"
#include "data/data_center.h"
#include "data/player_data_manager.h"
#include "tests/config/attributes.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <map>
#include <thread>

namespace pelagor {

// Requests wait in `asked` until a test answers them, so the test decides on the order, on
// failures and on delays.
struct PlayedServer : RequestSender {
    struct Asked {
        OperationCode operation;
        std::shared_ptr<const Payload> args;
        ReplyHandler handler;

        // Over the real wire form, as often as the test likes.
        void answer(const Values& items) const { handler(Reply(Payload::Decode(Encode(items)))); }
    };
    std::vector<Asked> asked;  // and not yet answered
    std::map<OperationCode, Values> owned;  // what it answers; nothing at all for the others

    // Arguments also pass through the wire form. The result is the queue's length, at least 1, and
    // can repeat once requests have been taken.
    int Send(OperationCode operation, const Values& args, ReplyHandler handler, int) override {
        asked.push_back({operation, Payload::Decode(Encode(args)), std::move(handler)});
        return int(asked.size());
    }
    Values wordOn(OperationCode operation) const {
        auto at = owned.find(operation);
        // The first value is the error, null for success. One owned list gives null, the list and
        // two empty values, so a handler finds at least four places even for an operation without
        // an entry.
        Values items{nullptr};
        if (at != owned.end()) items.insert(items.end(), at->second.begin(), at->second.end());
        items.resize(std::max<std::size_t>(items.size(), 4));
        return items;
    }
    // Removes the oldest request of that kind before it is answered, so its handler can add to
    // `asked` freely.
    Asked take(OperationCode operation) {
        auto at = std::ranges::find(asked, operation, &Asked::operation);
        if (at == asked.end()) throw std::runtime_error("not asked for " + std::string(codeName(operation)));
        Asked one = *at;
        asked.erase(at);
        return one;
    }
    void answer(OperationCode operation) { take(operation).answer(wordOn(operation)); }
    // Also answers what the handlers ask meanwhile, and so ends only when an answer leads to no
    // further request.
    void answerAll() {
        while (!asked.empty()) answer(asked.back().operation);
    }
};

class PlayerTest : public testing::Test {
protected:
    // The data center outlives a test, so it is released first; handlers set before that would be
    // lost.
    PlayerTest() {
        PGDataCenter::Release();
        signIn(77);
        Data().OnEntityDataLoadComplete = always([this] { told += "loaded;"; });
        Data().OnEntityDataLoadError = always([this] { told += "failed;"; });
    }
    ~PlayerTest() override {
        PGDataCenter::Release();
        forgetPosted();
    }

    void signIn(int player) {
        PGGlobal.PlayerID = player;
        PGGlobal.GameServerID = 1;
    }

    void loadTables() {
        std::map<std::string, std::string> packed;
        // With nothing to read, the queue still yields every table's name, and each gets a text
        // without rows.
        GameMessageStatics::LoadResource = [](auto&) { return std::nullopt; };
        {
            LogCapture missingPacks;
            for (auto& entry : ConfigTables().Queue()) packed[entry.FileName + std::string(TableSuffix)] = NoRows;
        }
        // `at` throws for an unknown name, so a misspelt table can't go unnoticed.
        for (auto& [file, text] : tables) packed.at(file + std::string(TableSuffix)) = text;
        GameMessageStatics::LoadResource = [pack = MakePack(packed)](const std::string& name) {
            return name.ends_with(PackIndexSuffix) ? pack.Index : pack.Data;
        };
        bool ended = false;
        Data().OnBasicDataLoadComplete = always([&] { ended = true; });
        Data().LoadBasicXML();
        frames([&] { return ended; });
        Data().OnBasicDataLoadComplete = Event<>();  // which may load again when `ended` is gone
    }
    // The ASSERT leaves only this method, not the test that called it. Emptying `told` lets later
    // checks start afresh.
    void loadPlayer() {
        loadTables();
        Data().LoadEntity();
        server.answerAll();
        ASSERT_EQ(std::exchange(told, ""), "loaded;");
    }

    // Gives other threads time and runs what they post, for at most 5000 rounds of a millisecond
    // or more, then fails the test.
    template <class F> void frames(F until) {
        for (int i = 0; i < 5000 && !until(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            runPosted(0.001);
        }
        EXPECT_TRUE(until());
    }

    // Shared by all tables, hence the empty lists under so many names.
    static constexpr const char* NoRows = R"({"types":[],"areas":[],"levels":[],"Params":[],"Groups":[],"Attrs":[],
        "soldiers":[],"ADs":[],"Bags":[],"UIs":[],"Msgs":[],"activities":[],"Mails":[],"scenes":[],"ai_troops":[],
        "assemblys":[],"conditions":[],"constitutes":[]})";
    std::map<std::string, std::string> tables;  // by file; the others are empty
    PlayedServer server;
    // One word per event, so a comparison shows both their order and their number.
    std::string told;
};

}  // namespace pelagor
