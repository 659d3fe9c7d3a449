// Follows every code of the sample game, from table to table, to messages, waves, stages and icons.
#include "base/json.h"
#include "base/log.h"
#include "base/text.h"
#include "config/battle/stage_waves.h"
#include "config/battle/waves.h"
#include "config/heroes/enhance.h"
#include "config/heroes/models.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "config/reading/table_loader.h"
#include "config/trade/ads.h"
#include "config/trade/commodities.h"
#include "config/trade/exchanges.h"
#include "config/trade/lucky_bags.h"
#include "config/trade/property_tables.h"
#include "config/trade/upgrade_needs.h"
#include "config/world/activities.h"
#include "config/world/area_table.h"
#include "config/world/illustrations.h"
#include "core/code_text.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "engine/pictures/font.h"
#include "engine/pictures/sprites.h"
#include "engine/pictures/theme.h"
#include "tests/config/game_tables.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <regex>
#include <set>

namespace pelagor {
namespace {

// Loads the packed tables once for the whole suite, and the tests share them through static
// members without changing them. The helpers below fall into two groups: the ones that say whether
// a name or code exists, and the follow functions, which walk through parsed JSON and ask them.
class ContentTest : public testing::Test {
protected:
    // The tests are skipped while words are misspelt: they would stumble over what is missing then.
    static void SetUpTestSuite() {
        LogCapture log;
        // This comes before the sources are made, because loadGameTables also sets the
        // LoadResource hook that reads the packs.
        guarded("content", [] { tables = loadGameTables(); });
        config = GameMessageStatics::CreateConfigPackSource();
        waves = GameMessageStatics::CreateWavePackSource();
        EXPECT_EQ(log.lines, std::vector<std::string>());
        theme().load(CONTENT);

        // A second set of tables reads the same files, this time with tellAuthor set, so that
        // words and values which don't fit are reported under the name of their file. The set is
        // dropped at the end of the block, and the tests use the first one.
        ConfigTables again;
        for (auto& [source, table, file] : again.Queue())
            expectAllFits(file, [&] { table.LoadNow(*source, file); });
    }
    // Static members would otherwise live until the program ends, so the suite gives them up here.
    static void TearDownTestSuite() {
        config.reset();
        waves.reset();
        tables.reset();
    }

    static inline std::unique_ptr<TableSource> config, waves;
    static inline std::unique_ptr<ConfigTables> tables;

    // The digits above the last six are the group, and the group picks the table to ask: 15010001
    // gives 15, and 5070000 gives 5. A group without a case here counts as not found, so a new
    // kind of thing needs its own case before rows can refer to it.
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
            // Two tables share this group, so a code is good if either of them has it.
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

    // A stage code has three parts, area, line and stage, as in "1-2-5". It isn't a number of the
    // kind that exists() takes, so it is looked up on the world map.
    static bool isStage(std::string_view code) {
        auto [area, line, stage] = StageNumbers::SplitStageCode(code);
        return tables->BasicWorldMap.GetStage(area, line, stage) != nullptr;
    }

    // `row` is how the innermost row with a name begins, because its code stands there.
    struct Place {
        std::string file, row;
        void expect(bool found, const std::string& code) const {
            EXPECT_TRUE(found) << file << ": " << code << " leads nowhere, in " << row;
        }
    };

    // A word that no field has, or a value that doesn't fit, is passed over, and its row then has nothing there.
    static void expectAllFits(const std::string& file, const std::function<void()>& read) {
        // The packer gives things the names that any row has for them.
        static const std::regex ofThings(R"(_properties\[\d+\]: nothing is called )"
                                         "(code|type|gain_type_code|min_qty|max_qty|probability|category)$");
        // Removes the row numbers before complaints are compared: "Msgs[1].Code" and
        // "Msgs[2].Code" both become "Msgs.Code", and the second one isn't told again.
        static const std::regex index(R"(\[\d+\])");
        std::set<std::string> told;  // many rows may have been written as one
        tellAuthor = [&](const std::string& what) {
            if (std::regex_search(what, ofThings)) return;
            bool isNew = told.insert(std::regex_replace(what, index, "")).second;
            if (isNew) ADD_FAILURE() << file << ": " << what;
        };
        LogCapture log;
        guarded(file.c_str(), read);
        // The hook refers to the local set and to the file name of this call, so it has to be
        // emptied before they go out of scope.
        tellAuthor = {};
        // Lines that went to the log while reading are failures too, and these are told one by
        // one, even when they are alike.
        for (auto& line : log.lines) ADD_FAILURE() << line;
    }

    // Looks at the text of a single node and doesn't go down to its items, which is left to
    // follow. Dashed codes and message marks are found anywhere inside a longer text, but a plain
    // number has to be the whole text.
    static void followCodes(const Place& place, const Json& json) {
        // Also with a digit too few or too many at the end. Codes of messages have six there.
        static const std::regex code(R"((?:^|[^0-9#-])(\d\d-\d\d-\d{1,5})(?![0-9-]))");
        // A mark in a text, such as [@12], stands for the message with that code.
        static const std::regex message(R"(\[@([0-9-]+)\])");
        static const std::regex number(R"(\d{7,8})");
        auto& text = json.text;
        // Runs over all matches in the text, so a text with three codes is checked three times.
        // The pattern needs one group, because group 1 is what gets looked up and named in the
        // failure.
        auto each = [&](const std::regex& pattern, auto leads) {
            for (std::sregex_iterator at(text.begin(), text.end(), pattern), end; at != end; ++at)
                place.expect(leads(at->str(1)), at->str(1));
        };

        each(code, [](auto found) { return exists(CodeDataToInt(found)); });
        each(message, [](auto found) { return !PGGameMessage::GetMessage(std::string_view(found)).empty(); });

        // A plain number can be an amount as well, so it is taken for a code by the name of its
        // field, and by its length: one or two digits of group and six more, as in 3000001 or
        // 15010001. Shorter ones, such as "5", are passed over.
        bool isCode = json.name.ends_with("code") || json.name == "type";
        if (isCode && std::regex_match(text, number)) place.expect(exists(CodeDataToInt(text)), text);
    }

    static bool isModel(const std::string& name) {
        return std::filesystem::exists(CONTENT "/models/" + name + ".json");
    }

    // A map is a model, and a plan of its paths.
    static bool isMap(const std::string& name) {
        // Read at the first call and kept, because many rows ask for maps.
        static const Json plans = Json::read(CONTENT "/data/BattleMaps.json");
        auto isCalledSo = [&](const Json& plan) { return plan.find("Name")->text == name; };
        return isModel("FightMapContainer_" + name) && std::ranges::any_of(plans.find("Maps")->items, isCalledSo);
    }

    // "Pip glum": somebody of the tables, in a mood that pictures know.
    static bool isPerson(const std::string& written) {
        static const Json catalogue = Json::read(CONTENT "/sprites.json");
        // The last space divides name and mood, so a name may have spaces itself. "Pip glum" is
        // cut at 3 into "Pip" and "glum", and the catalogue is asked for "12-0*@glum". Without a
        // space the position is npos, which is not below the size, so the answer is false before
        // the mood is cut out.
        auto space = written.rfind(' ');
        auto isCalledSo = [&](auto& role) { return role->Name() == written.substr(0, space); };
        auto& all = *tables;
        bool isKnown = std::ranges::any_of(all.BasicSoldiers.GetAllRoles(), isCalledSo) ||
                       std::ranges::any_of(all.BasicMonsters.GetAllRoles(), isCalledSo);
        return isKnown && space < written.size() && catalogue.find("12-0*@" + written.substr(space + 1));
    }

    // Here the name of the field says what its text must lead to, and sometimes the file has a
    // say, because the same word means different things in different tables.
    static void followNames(const Place& place, const Json& json) {
        auto& text = json.text;
        bool isOfStory = place.file == "Stories" && (json.name == "left" || json.name == "right");
        if (isOfStory) place.expect(isPerson(text), text);
        // The field holds a name without a mood, so the one for talking is added to give isPerson
        // both parts.
        if (json.name == "by") place.expect(isPerson(text + " talk"), text);
        if (json.name == "film") place.expect(std::filesystem::exists(CONTENT "/screens/" + text + ".json"), text);
        if (json.name == "scene" && place.file != "Lessons") place.expect(isMap(text), text);
        if (json.name == "monster_assembly")
            place.expect(tables->BasicWaveMonsters.GetWaveMonsters(text) != nullptr, text);
        bool isOfStage = json.name == "stage_code" || json.name == "in" || json.name.ends_with("won");
        if (isOfStage) place.expect(isStage(text), text);
        // The code names a text in the pack of waves. That text is followed like a table, with a
        // place of its own, so failures name the wave and not the row that led there. Then
        // StageWaves loads it, which shows the words and values that don't fit its fields.
        if (json.name == "monster_assembly_code") {
            auto stage = waves->Read(std::string(StageWavePrefix) + text);
            place.expect(stage.has_value(), text);
            if (stage) follow({std::string(StageWavePrefix) + text, *stage}, Json::parse(*stage));
            StageWaves read(tables->BasicWaves, tables->BasicWaveMonsters);
            if (stage) expectAllFits("StageWaves, " + text, [&] { read.LoadNow(*waves, StageWaves::FileName(text)); });
        }

        // The codes in these two lists belong to tables that exists() doesn't know: groups of
        // waves, and conditions in the file Waves.
        bool ofGroups = json.name == "monster_constitute";
        bool ofConditions = json.name == "conditions" && place.file == "Waves";
        // An empty list still loads without complaint, but the fight would have nobody in it.
        bool isEmpty = (ofGroups || json.name == "monsters" || json.name == "waves") && json.items.empty();
        EXPECT_FALSE(isEmpty) << place.file << ": nobody comes in " << place.row;
        for (auto& item : json.items) {
            // Both flags are the same for all items, so for any other list the loop ends at the
            // first one.
            if (!ofGroups && !ofConditions) break;
            auto& code = item.find("code")->text;
            place.expect(ofGroups ? tables->BasicWaves.GetWaveGroup(code) != nullptr
                                  : tables->BasicWaveConditions.GetCondition(CodeDataToInt(code)) != nullptr, code);
        }
    }

    // Visits a node and then its items, depth first. A text in the pack of waves is entered from
    // followNames, which calls this again.
    static void follow(const Place& place, const Json& json) {
        followCodes(place, json);
        followNames(place, json);
        bool areAttributes = lowerCase(json.name).ends_with("attrs");  // their codes are numbers of their own
        for (auto& item : json.items) {
            // In a list of attributes the code tells which attribute it is, such as "15-02-0013",
            // and would be mistaken for the code of a thing. So it is left out, and the other
            // members, the value above all, are followed.
            if (areAttributes) {
                for (auto& member : item.items)
                    if (lowerCase(member.name) != "code") follow(place, member);
                continue;
            }
            // The first tree below the root starts a row, and so does a deeper one with a name.
            // Its first 150 characters are kept for the failures, and nodes below without a name
            // of their own keep the row they are in.
            bool beginsRow = item.isTree() && (place.row.empty() || item.find("name"));
            follow(beginsRow ? Place{place.file, item.print().substr(0, 150)} : place, item);
        }
    }

    // An icon has a figure, a sign in the icon font, or an entry for all its pictures in the catalogue.
    static bool isIcon(const std::string& name) {
        static const Json catalogue = Json::read(CONTENT "/sprites.json");
        auto& figure = sprites().find(name + "@icon").figure;
        // A figure without a model needs no file. One with a model is good only if the file is
        // there, and the font and the catalogue aren't asked in its place.
        if (figure) return figure->model.empty() || isModel(figure->model);
        return fonts().icon(name).face || catalogue.find(name + "@*");
    }
    static bool isMessage(int shortId) { return !PGGameMessage::GetMessage(Message(shortId)).empty(); }
};

TEST_F(ContentTest, EveryCodeLeadsSomewhere) {
    for (auto& entry : tables->Queue()) {
        // A table without a text counts as an empty one, so there is nothing to follow in it.
        auto table = entry.Source->Read(entry.FileName).value_or("{}");
        follow({entry.FileName, ""}, Json::parse(table));
    }
    follow({"Lessons", ""}, Json::parse(config->Read("Lessons").value()));
    follow({"player.json", ""}, Json::read(CONTENT "/player.json"));

    // The stage that opens a chapter is the value of an attribute, and nothing in the field's name
    // tells follow that it is a stage. So it is looked up here.
    for (auto& chapter : tables->BasicIlluChapters.GetChapterList()) {
        auto [area, line, stage] = chapter->OpenedByStageStruct();
        EXPECT_TRUE(tables->BasicWorldMap.GetStage(area, line, stage)) << chapter->Name();
    }
}

TEST_F(ContentTest, EverythingHasItsPicture) {
    // Pairs of a file and the attribute that holds a picture's name. Illus has two such
    // attributes, so it is read twice. The raw JSON is used, because a failure can then show the
    // row as written.
    constexpr std::pair<const char*, const char*> pictures[] = {
        {"Goods", "00-02-0012"}, {"Stuff", "00-02-0007"}, {"Techs", "00-02-0004"},
        {"Illus", "00-02-0004"}, {"Illus", "00-02-0005"}, {"Models", "00-01-0000"}};
    for (auto [file, attr] : pictures) {
        Json table = Json::parse(config->Read(file).value());
        for (auto& row : table.find("types")->items) {
            std::string name;
            for (auto& item : row.find("attrs")->items)
                if (item.find("code")->text == attr) name = item.find("value")->text;

            // The part from '@' on names one picture of several and is cut off, as isIcon adds its
            // own endings. A name without '@' stays whole, because find gives npos then.
            bool hasPicture = isIcon(name.substr(0, name.find('@')));
            EXPECT_TRUE(hasPicture) << file << ": no picture " << name << " for " << row.print().substr(0, 150);
        }
    }

    for (auto& skill : tables->BasicSkills.GetAllSkills())
        for (auto& look : skill->StatusEffects) {
            // The other types of effect don't take their picture from the sprites, so their names
            // aren't looked up.
            bool isSprite = look.StatusEffectType == ENUM_SkillStatusEffectType::EffectOrderedImage;
            bool hasPicture = !isSprite || sprites().find(look.ImageName).known;
            EXPECT_TRUE(hasPicture) << "Skills: no picture " << look.ImageName << " for " << skill->Name();
        }
}

TEST_F(ContentTest, EverythingCanGrowToItsLastLevel) {
    constexpr int FirstSkillOfMonsters = 5'070'000;
    auto& all = *tables;
    // Climbs from the first level as long as there is a row for leaving the current one. With 1 to
    // 5 and rows for 1, 2 and 3 it stops at 4, and the test fails with 4 < 5. The last level needs
    // no row, since nobody leaves it.
    auto expect = [](const UpgradeNeedTable& needs, int code, int first, int last, const std::string& name) {
        int level = first;
        while (level < last && needs.GetNeedAttr(code, level)) ++level;
        EXPECT_GE(level, last) << name << ' ' << code << " can't leave this level: its UpgradeNeeds don't say how";
    };

    for (auto& role : all.BasicSoldiers.GetAllRoles()) {
        expect(all.BasicSoldierUpgradeNeeds, role->Code(), 1, role->MaxLevel(), role->Name());
        bool canShine = all.BasicRoleVisualUpgradeNeeds.GetVisualNeed(role->Code()) != nullptr;
        EXPECT_TRUE(canShine) << role->Name() << " isn't in RoleVisualUpgradeNeeds";
    }

    for (auto& tower : all.BasicBattletowers.GetAllRoles()) {
        // Towers with this flag are passed over and need no rows for their levels.
        if (tower->CodeRangeFlag()) continue;
        expect(all.BasicBattletowerUpgradeNeeds, tower->Code(), 1, tower->MaxLevel(), tower->Name());
    }

    for (auto& skill : all.BasicSkills.GetAllSkills())
        if (skill->Code() < FirstSkillOfMonsters)
            expect(all.BasicSkillUpgradeNeeds, skill->Code(), 1, skill->BasicMaxLevel(), skill->Name());

    constexpr int firstBuilding = int(ENUM_BuildingCodeType::ControlCenter);
    constexpr int lastBuilding = int(ENUM_BuildingCodeType::ResearchCenter);
    for (int code = firstBuilding; code <= lastBuilding; ++code) {
        // With a MaxLevel of 10 the end is 11, so rows for 1 to 10 are needed, the last level
        // included.
        int end = all.BasicBuildings.GetBuilding(code)->MaxLevel() + 1;  // the last level has texts, too
        expect(all.BasicBuildingUpgradeNeeds, code, 1, end, "building");
    }

    for (int type = 1; type <= 7; ++type)
        for (auto& tech : all.BasicTechs.GetTechsByResearchType(ENUM_TechnologyResearchType(type))) {
            // Technologies begin at level 0, before anything is researched, and their last level
            // needs a row as well: a MaxLevel of 3 asks for rows 0 to 3.
            expect(all.BasicTechUpgradeNeeds, tech->Code(), 0, tech->MaxLevel() + 1, tech->Name());
            for (int level = 0; level <= tech->MaxLevel(); ++level)
                EXPECT_TRUE(all.BasicTechEnhanceSets.GetEnhanceSets(tech->Code(), level)) << tech->Name();
        }

    // This reaches the illustrations through the chapters. One that no chapter holds is caught by
    // EveryPictureHasItsPageInTheBook.
    for (auto& chapter : all.BasicIlluChapters.GetChapterList())
        for (auto& [cell, illu] : chapter->Illus)
            expect(all.BasicIlluUpgradeNeeds, illu->Code(), 0, illu->MaxLevel(), illu->Name());
}

// The player can't press a stage without one, and all that follow stay locked.
TEST_F(ContentTest, EveryStageHasItsPlaceOnTheMap) {
    // The map points into the scene read below, which therefore has to stay alive and unchanged to
    // the end of the test.
    std::map<std::string, const Json*> islands;
    Json scene = Json::read(CONTENT "/scenes/WorldMapUI.json");
    for (auto& map : scene.items)
        if (auto list = map.find("obj_AreaNodeList"))
            for (auto& island : list->items) islands[island.name] = island.find("obj_Detail");

    for (auto& area : tables->BasicWorldMap.GetAllAreas()) {
        auto name = "Area_" + std::to_string(area->ID);
        auto expect = [&, island = islands[name]](const char* list, const std::string& place) {
            auto places = island ? island->find(list) : nullptr;
            bool isThere = places && places->find(place);
            EXPECT_TRUE(isThere) << "WorldMapUI.json: no " << place << " in " << name << ", obj_Detail, " << list;
        };
        for (auto& [lineNo, line] : area->LineList) {
            auto number = std::to_string(lineNo);
            expect("obj_RewardsList", "Reward_" + number);
            for (auto& [stageNo, stage] : line->StageList)
                expect("obj_StageList", "Stage_" + number + '_' + std::to_string(stageNo));
        }
    }
}

TEST_F(ContentTest, EveryPictureHasItsPageInTheBook) {
    std::set<int> shown;
    for (auto& chapter : tables->BasicIlluChapters.GetChapterList())
        for (auto& [cell, illu] : chapter->Illus) shown.insert(illu->Code());

    Json all = Json::parse(config->Read("Illus").value());
    for (auto& row : all.find("types")->items) {
        // The code is taken from the first attribute, so a row in Illus has to begin with it.
        auto& code = row.find("attrs")->items.at(0).find("value")->text;
        EXPECT_TRUE(shown.contains(CodeDataToInt(code))) << code << " is in none of the five cells of a chapter";
    }
}

// The store shows the chances as they are written.
TEST_F(ContentTest, ChancesOfBagsAddUp) {
    Json bags = Json::parse(config->Read("LuckyBags").value());
    for (auto& row : bags.find("Bags")->items) {
        auto bag = tables->BasicLuckyBags.GetLuckyBag(CodeDataToInt(row.find("code")->text));
        // In bags of other categories the chances needn't add up to a whole.
        if (bag->Category != ENUM_LuckyBagCategoryType::Random) continue;
        int all = 0;
        for (auto& thing : bag->GainPropList) all += thing.Probability;
        // The whole is 100'000, so a chance of 1% is written as 1000, and a bag that adds up to
        // 99'000 fails.
        EXPECT_EQ(all, 100'000) << bag->Name;
    }
}

// Nobody sees what a window without its text wants to say.
TEST_F(ContentTest, WhatTheCodeSaysIsWritten) {
    using enum Message;
    // These are starting points to which the number of a menu or section is added, as in
    // MenusHaveTitles, so they need no text of their own.
    constexpr Message beginLists[] = {ExchangeMenus, ExchangeMarks, StoreMenus, StoreMarks};
    std::string members(membersOf(Message()));
    // Finds members written as a name, an equals sign and a number. Group 1 is named in the
    // failure, and group 2 is the id of the message.
    const std::regex member("(\\w+) = ([0-9]+)");
    for (std::sregex_iterator found(members.begin(), members.end(), member), end; found != end; ++found) {
        auto message = Message(std::stoi((*found)[2]));
        EXPECT_TRUE(std::ranges::count(beginLists, message) || isMessage(int(message))) << (*found)[1];
    }
}

TEST_F(ContentTest, MenusHaveTitles) {
    for (int kind : tables->BasicCommodities.GetCommodityKinds()) {
        // The number of the menu is added to the first id: kind 2 needs the message StoreMenus +
        // 2. Sections are counted from StoreMarks by their tab alone, so two menus that use the
        // same tab number share its title.
        EXPECT_TRUE(isMessage(int(Message::StoreMenus) + kind)) << "store menu " << kind;
        for (auto& [tab, commodities] : tables->BasicCommodities.GetCommodityTabList(kind))
            EXPECT_TRUE(isMessage(int(Message::StoreMarks) + tab)) << "store section " << tab;
    }
    for (int type : tables->BasicExchanges.GetExchangeTypeList()) {
        EXPECT_TRUE(isMessage(int(Message::ExchangeMenus) + type)) << "exchange menu " << type;
        for (auto& [tab, exchanges] : tables->BasicExchanges.GetExchangeListsByType(type))
            EXPECT_TRUE(isMessage(int(Message::ExchangeMarks) + tab)) << "exchange section " << tab;
    }
}

// Nobody waits for luck or a certain day to see a hero rise.
TEST_F(ContentTest, SomeStageAlwaysGivesEachHerosKeepsakes) {
    using enum ENUM_GainCategoryType;
    std::set<int> given;
    for (auto& area : tables->BasicWorldMap.GetAllAreas())
        for (auto& [lineNo, line] : area->LineList)
            for (auto& [stageNo, stage] : line->StageList)
                for (auto& gain : stage->GainPropList)
                    if (gain.Category == General && gain.Probability >= 100) given.insert(gain.Code);

    for (auto& hero : tables->BasicSoldiers.GetFirstPhaseRoles()) {
        // The last three digits of the hero's code pick the keepsake: 3000001 needs 15050041. A
        // new hero therefore needs goods with the matching number, given by some stage.
        int keepsake = 15'050'040 + hero->Code() % 1000;
        EXPECT_TRUE(given.contains(keepsake)) << hero->Name();
    }
}

// The fair has five tabs, and the attic a board of 9 x 5 planks.
TEST_F(ContentTest, ActivitiesFitTheirScreens) {
    auto activities = tables->BasicActivities.GetActivityList();
    EXPECT_LE(activities.size(), 5u);
    for (auto& activity : activities) {
        for (auto& area : activity->GetDataActivityAreaList()) {
            auto name = activity->Name + ", " + area->Name;
            auto entrance = area->GetLine(1);
            EXPECT_TRUE(entrance && !entrance->StageList.empty()) << name << " begins nowhere";
            // An area has both a start and an end, or neither of them.
            EXPECT_EQ(area->ReleaseStart.HasTime, area->ReleaseEnd.HasTime) << name << " never opens";
            EXPECT_TRUE(sprites().find(area->UIImageName).known) << name << ": no picture " << area->UIImageName;

            if (!area->StepMine) continue;
            EXPECT_EQ(area->StepMine->Row, 9) << name;
            EXPECT_EQ(area->StepMine->Column, 5) << name;

            for (auto& lies : area->StepMine->Items) {
                auto thing = tables->BasicStepMines.GetStepMine(lies.ThingsCode);
                // A thing in the attic may be guarded by a fight. Its line and stage are looked
                // for in the same area, and a thing without a related stage passes.
                auto fight = StageNumbers::SplitStageCode(thing->ReleatedStage());
                bool isFound = thing->ReleatedStage().empty() || area->GetStage(fight.Line, fight.Stage);
                EXPECT_TRUE(isFound) << name << ": " << thing->Name();
            }
        }
    }
}

// Buttons lead to these pages of the store.
TEST_F(ContentTest, WhoRunsShortFindsMoreInTheStore) {
    // Kind and tab of a page. It isn't enough that offers are listed there: at least one has to be
    // open.
    constexpr std::pair<int, int> pages[] = {{2, 3}, {2, 5}, {5, 10}, {5, 11}};
    for (auto [kind, tab] : pages) {
        auto offers = tables->BasicCommodities.GetCommodityList(kind, tab);
        EXPECT_TRUE(std::ranges::any_of(offers, &Data_Commodity::Opened)) << kind << '/' << tab;
    }
}

TEST_F(ContentTest, FilmsBringWhatTheirStationSwaps) {
    for (int station = 2; station <= 5; ++station) {
        auto film = tables->BasicAds.GetAds(station);
        auto swaps = tables->BasicAdsExchanges.GetOpenedExchanges(station);
        // Stops the test here, because the next line reads the film and the first swap. A station
        // has exactly one open swap.
        ASSERT_TRUE(film && swaps.size() == 1) << station;
        // The film must pay in the goods that the swap takes, or watching it wouldn't help with
        // the swap.
        EXPECT_EQ(swaps[0]->GetExchangeNeedGoodsList().at(0).Code, film->BaseItems.at(0).GoodsStuffCode) << station;
    }
}

}  // namespace
}  // namespace pelagor
