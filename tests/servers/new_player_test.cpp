// What a new player of the local servers has, against the sample game's own tables.
#include "data/player_buildings.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_teams.h"
#include "servers/operations.h"
#include "tests/data/player_fixture.h"

#include "base/files.h"

#include <filesystem>

namespace pelagor {
namespace {

// Asks the local game server's operations without a line between them.
struct DirectLine : RequestSender {
    std::string folder = testing::TempDir() + "pelagor_new_player";
    World world{.players = {folder, CONTENT "/player.json"}};
    std::string clientId = world.players.add({}).ClientID;

    ~DirectLine() override { std::filesystem::remove_all(folder); }
    int send(OperationCode operation, const Values& args, ReplyHandler handler) override {
        auto items = pelagor::answer(world, operation, {Payload::decode(encode(args)), clientId});
        post([=] { handler(Reply(Payload::decode(encode(items)))); });
        return 1;
    }
};

TEST(NewPlayerTest, FindsTheIslandInOrder) {
    LogCapture log;
    DirectLine line;
    PGDataCenter::Release();
    GameMessageStatics::LoadResource = [](const std::string& name) { return readFile(PACKS "/" + name); };
    std::string told;
    data().OnEntityDataLoadComplete = always([&] { told += "loaded;"; });
    data().OnEntityDataLoadError = always([&] { told += "failed;"; });
    data().LoadBasicXML();
    data().LoadEntity();
    for (int i = 0; i < 5000 && told.empty(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1)), runPosted(0.001);
    EXPECT_EQ(told, "loaded;");
    EXPECT_EQ(log.lines, std::vector<std::string>());

    auto team = data().GetPlayerActiveTeamAssemblyFightCardList();
    EXPECT_EQ(team.size(), 2u);
    for (auto& card : team) {
        ASSERT_TRUE(card.IsValidRoleCard() && card.Troop->Model);
        for (int skill : card.AppliedRole()->BindedSkillIDList) EXPECT_TRUE(data().PlayerSkills.GetSkill(skill)) << card.AppliedRole()->Name();
    }
    EXPECT_TRUE(data().GetActiveTeamAssemblyBattletower());
    EXPECT_EQ(data().GetWorldMapStageStatus(1, 1, 1), ENUM_WorldMap_StageStatus::Opened);

    // There is something to build at once.
    auto need = data().GetBasicBuildingUpgradeNeedAttr(int(ENUM_BuildingCodeType::ControlCenter), 1);
    ASSERT_TRUE(need && data().GetPlayerBuildingByCodeType(ENUM_BuildingCodeType::ControlCenter));
    for (auto& [code, quantity] : need->NeedThingsList) EXPECT_GE(data().GetPlayerStuffByCode(code)->Amount(), quantity);
    PGDataCenter::Release();
}

}  // namespace
}  // namespace pelagor
