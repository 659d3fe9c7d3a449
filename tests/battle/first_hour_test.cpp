// Whether the first island is an hour of fun: three kinds of players live through it, against the local servers. HOUR
// is how many battles there are on each stage, with a line about each; another LUCK gives other lives:
//
//     HOUR=20 LUCK=3 build/release/test_battle --gtest_filter='FirstHour.*'
#include "base/main_thread.h"
#include "config/all_tables.h"
#include "config/battle/waves.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "config/trade/upgrade_needs.h"
#include "core/global_state.h"
#include "data/player_goods.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_world_map.h"
#include "requests/battle.h"
#include "requests/goods.h"
#include "requests/map.h"
#include "requests/troops.h"
#include "servers/things.h"
#include "tests/battle/fighters.h"
#include "tests/servers/new_player.h"

namespace pelagor {
namespace {

int numberFrom(const char* variable) { return std::getenv(variable) ? std::atoi(std::getenv(variable)) : 0; }

struct Kind {
    const char* name;
    const Fighter& fighter;
    bool growsAtOnce, usesStones;  // or only after a defeat
    float minutesAtHome;           // between two fights: to look around, and to read
};
constexpr Kind kinds[] = {{"lets it run", letsItRun, false, false, 0.25f},
                          {"presses what shines", pressesWhatShines, true, false, 0.5f},
                          {"thinks", thinks, true, true, 1}};

// ---- how they live ----

class Career {
public:
    float minutes = 0, lastNews = 0, longestWait = 0;
    int defeats = 0, earlyDefeats = 0;

    explicit Career(const Kind& kind) : kind_(kind) {}

    // To the end of the first island, or of the day's pluck.
    bool live(int samples) {
        if (samples) std::printf("---- %s\n", kind_.name);
        for (auto& [lineNo, line] : Data().PlayerWorldMap.GetArea(1)->LineList)
            for (auto& [number, stage] : line->StageList)
                if (!conquer(stage, samples)) return false;
        return true;
    }

    // Goes back wherever a star is still to be won.
    int collectStars() {
        auto area = Data().PlayerWorldMap.GetArea(1);
        while (Data().PlayerAction() >= 5 && area->GetAllLineTotalStarCount() < 36) {
            grow(true);
            play(worthAnotherVisit(*area->GetStage(3, 4)));
        }
        grow(true);
        return area->GetAllLineTotalStarCount();
    }

private:
    Player& own() { return player_.judged(); }
    bool has(const std::vector<Data_NeedThings>& things) {
        return std::ranges::all_of(things, [&](auto& thing) { return amountOf(own(), thing.Code) >= thing.Quantity; });
    }
    void spend(float seconds) { runPosted(0), minutes += seconds / 60; }
    void report(const std::string& what) {
        longestWait = std::max(longestWait, minutes - std::exchange(lastNews, minutes));
        news_ += ", " + what + " at " + std::to_string(int(minutes));
    }

    bool usesStones() const { return kind_.usesStones || defeats > 0; }  // whoever has lost is told of them

    bool conquer(const std::shared_ptr<Data_WorldMap_Stage>& stage, int samples) {
        for (int tries = 1;; ++tries) {
            if (kind_.growsAtOnce || tries > 1) grow(tries > 1);
            if (Data().PlayerAction() < 5) return false;
            if (samples) print(*stage, samples);
            for (auto& monster : Data().GetStageWaveMonsters(*stage)) {
                bool isNew = met_.insert(monster.RoleCode).second;
                if (isNew) report(Data().Tables.BasicMonsters.GetRole(monster.RoleCode)->Name());
            }
            if (play(stage)) return true;

            ++defeats;
            lost_.insert(stage->ID);
            lastNews = minutes;  // it is another fight now
            earlyDefeats += stage->LineIndex == 1;
            if (tries > 1) play(worthAnotherVisit(*stage));
        }
    }
    // Where a star is still to be won, or else where it is easy.
    std::shared_ptr<Data_WorldMap_Stage> worthAnotherVisit(const Data_WorldMap_Stage& lost) const {
        for (auto& [lineNo, line] : Data().PlayerWorldMap.GetArea(1)->LineList)
            for (auto& [number, stage] : line->StageList) {
                if (kind_.usesStones && stage->StarCount < 3 && stage->StarCount > 0) return stage;
                if (stage->ID != lost.ID) continue;
                return number > 2 ? line->GetStage(2) : Data().GetWorldMapStage(1, std::max(lineNo - 1, 1), 3);
            }
        return nullptr;
    }
    bool play(const std::shared_ptr<Data_WorldMap_Stage>& stage) {
        constexpr float wayThere = 20, gifts = 25;
        auto entry = std::make_shared<DMServerHandler::StageEntry>(stage);
        DMServerHandler::ValidateStageEntryFight(*entry, {});
        spend(0);
        DMServerHandler::StartFight(entry, 100, {});
        spend(wayThere);

        auto outcome = fight(*stage, kind_.fighter, ++seed_, usesStones(), lost_.contains(stage->ID));
        spend(outcome.seconds);

        DMServerHandler::EndFight(entry, {outcome.isWon, int(outcome.seconds)}, {});
        spend(gifts);
        if (outcome.isWon) useGifts();  // the game does it by itself
        return outcome.isWon;
    }
    void useGifts() {
        for (auto& goods : Data().GetPlayerBackbagGoodsList()) {
            bool isHero = goods->GoodsType() == ENUM_GoodsType::GeneStone;
            bool isTrick = goods->GoodsType() == ENUM_GoodsType::SkillFormula;
            int code = goods->ProduceThingsCode();
            bool isKnown = isHero ? hasHero(code % 100) : bool(Data().PlayerSkills.GetSkillByCode(code));
            if (isKnown || !(isHero || isTrick)) continue;

            report(goods->Name());
            DMServerHandler::UseGeneralGoods(goods->ID, 1, -1, {});
            spend(10);
        }
    }

    // ---- at home ----
    static PlayerSoldierManager::Items heroes() { return Data().PlayerSoldiers.GetAll(); }
    static bool hasHero(int number) {
        return std::ranges::any_of(heroes(), [&](auto& hero) { return hero->UIOrder() == number; });
    }

    void grow(bool isNeeded) {
        LogCapture log;  // the servers refuse what is too dear
        minutes += kind_.minutesAtHome;
        for (int third : {1, 2, 3}) {
            DMServerHandler::DoReceiveLineReward(1, third, {});
            spend(0);
            DMServerHandler::DoReceiveAreaStarReward(1, third * 12, {});
            spend(0);
        }

        fillTeam();
        while (teach()) spend(4);
        for (auto& hero : heroes()) {
            auto need = Data().Tables.BasicRoleVisualUpgradeNeeds.GetVisualNeed(hero->Code());
            if (PGGlobal.PlayerLevel < 2 || !has(need->NeedThingsList)) continue;
            report("a star for " + hero->Name());
            DMServerHandler::UpgradeSoldierVisual(hero->ID, {});
            spend(10);
        }

        if (kind_.usesStones && !isNeeded) return;  // who thinks saves the rest until he knows what for
        for (int step = 0; step < 5; ++step)
            for (auto& tower : Data().PlayerBattletowers.GetAll()) {
                DMServerHandler::UpgradePlayerBattletower(tower->ID, {});
                spend(2);
            }
        for (auto& stone : Data().GetActiveBattletowerSoulSkills())
            if (stones_.insert(stone->Code()).second && stones_.size() > 1) report(stone->Name());
        for (auto& skill : Data().PlayerSkills.GetAll()) {
            DMServerHandler::UpgradeSkill(skill->ID, {});
            spend(0);
        }
    }
    void fillTeam() {
        auto all = heroes();
        auto tricks = Data().PlayerSkills.GetCommonSkills(false);
        FightCardAssemblly team{.Id = 1, .Order = 1};
        for (std::size_t i = 0; i < std::min<std::size_t>(all.size(), 6); ++i)
            team.Sets.push_back({int(i), all[i]->ID, i < tricks.size() ? tricks[i]->ID : -1});
        if (std::exchange(cards_, all.size() + tricks.size()) == all.size() + tricks.size()) return;
        DMServerHandler::SetTeamRoles(team, {});
        spend(15);
    }
    static constexpr int story = 15010000;
    bool teach() {  // whoever knows least hears the next stories
        auto stories = Data().PlayerBackpack.GetGoodsByCode(story);
        auto all = heroes();
        auto pupil = *std::ranges::min_element(all, {}, &Data_Role::RecordCurrentLevel);
        auto need = Data().Tables.BasicSoldierUpgradeNeeds.GetNeedAttr(pupil->Code(), pupil->RecordCurrentLevel());
        int count = (need->NeedExpPoint - pupil->CurrentLevelExperience() + 99) / 100;
        bool hasStories = !stories.empty() && stories[0]->Amount() >= count;
        if (PGGlobal.PlayerLevel <= need->LimitedPlayerLevel || !hasStories) return false;

        DMServerHandler::UpgradeSoldierLevel(pupil->ID, std::vector<UsePropertyQtyVo>{{stories[0]->ID, count}}, {});
        return true;
    }

    void print(const Data_WorldMap_Stage& stage, int samples) {
        bool hasLearnt = lost_.contains(stage.ID);
        std::vector<Outcome> all;
        for (int i = 0; i < samples; ++i)
            all.push_back(fight(stage, kind_.fighter, 1000 + i, usesStones(), hasLearnt));

        float seconds = 0, stars = 0;
        for (auto& one : all) {
            seconds += one.seconds;
            stars += float(one.isWon * one.stars);
        }
        auto wins = std::ranges::count(all, true, &Outcome::isWon);
        std::printf("%s at %2.0f min: wins %d of %d, %.1f stars, %3.0f s; ", stage.AssemblyCode.c_str(), minutes,
                    int(wins), samples, stars / float(std::max<std::ptrdiff_t>(wins, 1)), seconds / float(samples));

        std::string levels;
        for (auto& hero : heroes()) {
            std::string phase(std::size_t(hero->Phase() - 1), '*');
            levels += std::to_string(hero->RecordCurrentLevel()) + phase + " ";
        }
        std::printf("player %d, heroes %spluck %d, shells %d, stories %d%s\n", PGGlobal.PlayerLevel, levels.c_str(),
                    Data().PlayerAction(), Data().PlayerShellCoin(), amountOf(own(), story),
                    std::exchange(news_, "").c_str());
    }

    const Kind& kind_;
    NewPlayer player_;
    std::set<int> met_, stones_, lost_;
    std::string news_;
    std::size_t cards_ = 3;
    int seed_ = 100 * numberFrom("LUCK");
};

TEST(FirstHour, IsFunForEverybody) {
    int samples = numberFrom("HOUR"), defeats = 0;
    for (auto& kind : kinds) {
        SCOPED_TRACE(kind.name);
        chance() = Random(1);  // the servers' gifts
        Career career(kind);
        EXPECT_TRUE(career.live(samples)) << "there is a wall";
        EXPECT_EQ(career.earlyDefeats, 0) << "nobody knows yet what to do about it";
        EXPECT_LE(career.defeats, 10);
        defeats += career.defeats;
        EXPECT_LT(career.longestWait, 12) << "minutes without anything new";
        EXPECT_GT(career.minutes, 35);  // a lucky one, who is never beaten; others need ten more
        EXPECT_LT(career.minutes, 100);
        if (samples)
            std::printf("%.0f minutes, %d defeats, something new at least every %.0f minutes\n", career.minutes,
                        career.defeats, career.longestWait);

        if (!kind.usesStones) continue;
        EXPECT_EQ(career.collectStars(), 36) << "who comes back stronger wins them all";
        if (samples) std::printf("all stars after %.0f minutes\n", career.minutes);
    }
    EXPECT_GT(defeats, 2) << "nobody has to look for help";
}

}  // namespace
}  // namespace pelagor
