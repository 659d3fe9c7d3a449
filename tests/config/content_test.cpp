// Follows every code of the sample game, from table to table, to messages, waves, stages and icons.
#include "base/files.h"
#include "base/json.h"
#include "base/main_thread.h"
#include "base/text.h"
#include "config/config_tables.h"
#include "core/code_text.h"
#include "core/fixed_texts.h"
#include "core/game_message.h"
#include "engine/sprites.h"
#include "engine/theme.h"

#include <gtest/gtest.h>

#include <regex>

namespace pelagor {
namespace {

class ContentTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        GameMessageStatics::LoadResource = [](const std::string& name) { return readFile(PACKS "/" + name); };
        config = GameMessageStatics::CreateConfigPackSource(), waves = GameMessageStatics::CreateWavePackSource();
        tables = std::make_unique<ConfigTables>();
        LogCapture log;
        BasicDataLoader loader;
        std::optional<bool> loaded;
        loader.BeginLoad(tables->Queue(), always([&](bool ok) { loaded = ok; }));
        for (int i = 0; i < 5000 && !loaded; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1)), runPosted(0.001);
        EXPECT_EQ(loaded, true);
        EXPECT_EQ(log.lines, std::vector<std::string>());
        theme().load(CONTENT);
    }
    static void TearDownTestSuite() { config.reset(), waves.reset(), tables.reset(); }

    static inline std::unique_ptr<TableSource> config, waves;
    static inline std::unique_ptr<ConfigTables> tables;

    static bool exists(int code) {
        auto& all = *tables;
        switch (ENUM_PGGroupType(code / 1'000'000)) {
            using enum ENUM_PGGroupType;
            case Building: return all.BasicBuildings.GetBuilding(code) != nullptr;
            case Battletower: return all.BasicBattletowers.GetRole(code) != nullptr;
            case Soldier: return all.BasicSoldiers.GetRole(code) != nullptr;
            case Monster: return all.BasicMonsters.GetRole(code) != nullptr;
            case Skill: return all.BasicSkills.GetSkill(code) != nullptr;
            case Illustration: return all.BasicIllus.GetIllu(code) != nullptr;
            case IllustrationAsm: return all.BasicIlluAsms.GetIlluAsm(code) != nullptr;
            case IllustrationChapter: return all.BasicIlluChapters.GetChapter(code) != nullptr;
            case Commodity: return true;  // nothing refers to one but the player
            case Activity: return all.BasicActivities.GetActivity(code) || all.BasicStepMines.GetStepMine(code);
            case ModelResources: return all.BasicModels.GetModel(code) != nullptr;
            case Stuff: return all.BasicStuff.GetStuff(code) != nullptr;
            case Goods: return all.BasicGoods.GetGoods(code) != nullptr;
            case Technology: return all.BasicTechs.GetTech(code) != nullptr;
            case SoulStone: return all.BasicSoulStones.GetRole(code) != nullptr;
            case LuckyBag: return all.BasicLuckyBags.GetLuckyBag(code) != nullptr;
            case AttrCoefficient: case UpgradeEnhance: return true;  // names of numbers
            default: return false;
        }
    }

    static bool isStage(std::string_view code) {
        auto [area, line, stage] = StageNumbers::SplitStageCode(code);
        return tables->BasicWorldMap.GetStage(area, line, stage) != nullptr;
    }
    static bool isIcon(const std::string& name) { return fonts().icon(name).face || sprites().find(name + "@icon").frame != sprites().find("?@icon").frame; }

    // The row is named as it begins, which is where its code stands.
    struct Place {
        std::string file, row;
        void expect(bool found, const std::string& code) const { EXPECT_TRUE(found) << file << ": " << code << " leads nowhere, in " << row; }
    };

    static void follow(const Place& place, const Json& json) {
        static const std::regex code(R"((^|[^0-9-])(\d\d-\d\d-\d{4})(?![0-9-]))"), message(R"(\[@([0-9-]+)\])");
        auto& text = json.text;
        for (std::sregex_iterator at(text.begin(), text.end(), code), end; at != end; ++at) place.expect(exists(CodeDataToInt((*at)[2].str())), (*at)[2]);
        for (std::sregex_iterator at(text.begin(), text.end(), message), end; at != end; ++at)
            place.expect(!PGGameMessage::GetMessage(std::string_view((*at)[1].str())).empty(), (*at)[1]);
        if (json.kind == Json::Kind::Number && (json.name.ends_with("code") || json.name == "type") && text.size() > 6) place.expect(exists(CodeDataToInt(text)), text);
        if (json.name == "monster_assembly_code") place.expect(waves->Read(std::string(StageWavePrefix) + text).has_value(), text);
        if (json.name == "monster_assembly") place.expect(tables->BasicWaveMonsters.GetWaveMonsters(text) != nullptr, text);
        if (json.name == "stage_code") place.expect(isStage(text), text);

        bool areAttributes = lowerCase(json.name).ends_with("attrs");  // their codes are numbers of their own
        for (auto& item : json.items) {
            if (!areAttributes) follow(place, item);
            else for (auto& member : item.items) if (lowerCase(member.name) != "code") follow(place, member);
        }
    }
    static void follow(const std::string& file, const std::string& text) {
        for (auto& list : Json::parse(text).items)
            for (auto& row : list.items) follow({file, row.print().substr(0, 150)}, row);
    }
};

TEST_F(ContentTest, EveryCodeLeadsSomewhere) {
    for (auto& entry : tables->Queue())
        if (&entry.Table != &tables->Messages) follow(entry.FileName, entry.Source->Read(entry.FileName).value_or("{}"));
    follow("player.json", readFile(CONTENT "/player.json").value_or(""));
}

}  // namespace
}  // namespace pelagor
