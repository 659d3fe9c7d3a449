/*
 * Checks how an area of the world map is built from configuration and then takes in a player's
 * records. The fixture sets up one area from JSON that mixes good entries with ones to be dropped,
 * such as codes with too few parts. Each test starts from that area and reaches its lines and
 * stages through the lookups of WorldMapAreas.
 */
#include "base/json.h"
#include "base/log.h"
#include "config/world/world_map.h"

#include <gtest/gtest.h>

namespace pelagor {
namespace {

// The base class finds lines and stages through GetArea(), so a single area is enough to test
// them.
struct OneArea : WorldMapAreas {
    std::shared_ptr<Data_WorldMap_Area> area = std::make_shared<Data_WorldMap_Area>();
    std::shared_ptr<Data_WorldMap_Area> GetArea(int areaNo) const override {
        return areaNo == area->ID ? area : nullptr;
    }
};

class WorldMap : public testing::Test {
protected:
    void SetUp() override {
        map.area->SetupData(fromJson<Area_XML>(R"({"type":"1","name":"Shore","default_status":123,
            "lines":[{"code":"1-2","stages":[
                {"id":7,"code":"1-2-5","power":6,"gain_properties":[
                    {"type":"14010005","category":"1","qty":"5"},{"type":"15010005","qty":"1"},
                    {"type":"14010002","qty":"2"},{"type":"14010002","qty":"3"}]},
                {"code":"1-2-6"},{"code":"1-2"}]},{"code":"1"}],
            "stars":[{"qty":3,"gain_property_type":"14-01-0005","gain_qty":10},{"qty":3},{"qty":6},{"qty":9}]})"));
    }
    std::string rewards() const {
        std::string shown;
        for (auto& [stars, reward] : map.area->StarRewards) shown += std::to_string(int(reward.Record_RewardStatus));
        return shown;
    }

    // Exists before SetUp() runs, so it also catches what the setup logs.
    LogCapture log;
    OneArea map;
};

TEST_F(WorldMap, HasLinesOfStages) {
    EXPECT_EQ(log.lines.size(), 1u);  // two rewards for three stars
    EXPECT_EQ(map.area->LineList.size(), 1u);
    EXPECT_EQ(map.GetLine(1, 2)->StageList.size(), 2u);
    auto stage = map.GetStage(1, 2, 5);
    ASSERT_TRUE(stage);
    // The three parts of 1-2-5 in one number: 100 + 20 + 5.
    EXPECT_EQ(stage->NodeIndex * 100 + stage->LineIndex * 10 + stage->StageIndex, 125);
    EXPECT_EQ(stage->EntryThingsCode, -1);
    EXPECT_EQ(stage->Status(), ENUM_WorldMap_StageStatus::Locked);
    EXPECT_FALSE(map.GetStage(1, 2, 9));
    EXPECT_FALSE(map.GetStage(3, 2, 5));
}

TEST_F(WorldMap, ListsEverydayGainsFirst) {
    std::string gains;
    for (auto& gain : map.GetStage(1, 2, 5)->GetSortedGainPropList())
        gains += std::to_string(gain.Code) + "x" + std::to_string(gain.Qty) + " ";
    // Category 1 goes last, although 14010005 is below 15010005. Of the two entries for 14010002
    // the 3 stands, not the sum of 5.
    EXPECT_EQ(gains, "14010002x3 15010005x1 14010005x5 ");
}

TEST_F(WorldMap, TakesInThePlayersProgress) {
    // Areas x and 2 and stage 1-9-6 aren't on this map and must be passed over. The other two
    // stages bring 3 + 3 = 6 stars, enough for the first two rewards.
    map.ApplyWorldMap({{"1", 120, {{6, 0}, {9, 3}}}, {"x", 120, {}}, {"2", 120, {}}},
                      {{"", "1-2-5", 111, 3}, {"", "1-2-6", 110, 3}, {"", "1-9-6", 110, 3}}, {{"1-2", DateTime()}});
    EXPECT_EQ(map.GetStage(1, 2, 5)->Status(), ENUM_WorldMap_StageStatus::Pass);
    EXPECT_EQ(rewards(), "223");  // for three and six stars, whatever 0 means; the third was received before
    EXPECT_EQ(map.GetLine(1, 2)->RewardReceivedStatus, ENUM_WorldMap_RewardStatus::Available);
    EXPECT_FALSE(map.area->CheckNewRecordStatus(true));

    map.ApplyLineReward({"1-2", DateTime::of(5)});
    EXPECT_EQ(map.GetLine(1, 2)->RewardReceivedStatus, ENUM_WorldMap_RewardStatus::Obtained);
    EXPECT_EQ(map.ApplyStages({{"", "1-2-5", 5, 1}}).size(), 1u);
    // A poorer result takes no stars away, while the status does follow the new record.
    EXPECT_EQ(map.GetStage(1, 2, 5)->StarCount, 3);
    EXPECT_EQ(map.GetStage(1, 2, 5)->Status(), ENUM_WorldMap_StageStatus::Locked);

    map.ApplyMapAreas({{"1", 124, {}}}, false);
    EXPECT_EQ(map.area->Record_Status, ENUM_WorldMap_AreaStatus::Locked);
    // Asking also uses up the mark, so the second call finds nothing new.
    EXPECT_TRUE(map.area->CheckNewRecordStatus(true));
    EXPECT_FALSE(map.area->CheckNewRecordStatus(true));
}

}  // namespace
}  // namespace pelagor
