#include "battle/logic/battle_ai.h"

#include "battle/manager/battle.h"
#include "config/heroes/fight_cards.h"
#include "tests/battle/battle_fixture.h"
#include "tests/config/table_files.h"

namespace pelagor {
namespace {

// Plays the four cards of a prepared team, whose cells are 1 to 4.
class BattleAITest : public BattleTest {
protected:
    std::shared_ptr<Data_FightCardAssembly> team = tables().BasicSpecifiedTroops.GetSpecifiedTroop(0);

    // The cells that it plays in so many of its turns, "-" for none.
    std::string play(const std::string& troop, const std::string& charged, int turns) {
        BattleAITroopTable troops;
        EXPECT_TRUE(TableFiles().load(troops, "{\"ai_troops\":[" + troop + "]}"));
        IPelagorBattleSystemManager battle(context, {.Type = ENUM_BattleType::PlayerFight, .Teammates = team});
        battle.SetBattleMapHandler(&map);

        auto& camp = battle.Camp(0);
        System_BattleAI mind(battle, 0, troops.GetTroop(0));
        context.Clock.Frame = 60;
        for (char cell : charged) camp.Deck.GetCardByCell(cell - '0')->UpdateCharge();

        std::string played;
        for (int i = 0; i < turns; ++i) {
            context.BeginFrame(0.5f);
            camp.SupplyShip.AddResource(1000);
            int before = camp.Roster.DispatchedCount();
            mind.Update();
            played += camp.Roster.DispatchedCount() == before ? '-' : cellOf(*camp.Roster.AllRoles().items().back());
        }
        return played;
    }
    char cellOf(const IRole& role) const {
        for (auto& [cell, card] : team->Cards)
            if (card.AppliedRole() && card.AppliedRole()->Code() == role.RoleCode()) return char('0' + cell);
        return '?';
    }
};

TEST_F(BattleAITest, PlaysItsCardsByTheirRules) {
    auto card = [](int cell, const char* plays, const char* passes = "") {
        return "{\"index\":" + std::to_string(cell) + ",\"dispatch_condition\":\"" + plays +
               "\",\"abort_dispatch_condition\":\"" + passes + "\"}";
    };
    auto troop = [](const std::vector<std::string>& cards, const std::string& common = "") {
        std::string list;
        for (auto& card : cards) list += (list.empty() ? "" : ",") + card;
        return "{\"index\":0,\"common_dispatch_condition\":\"" + common + "\",\"ai_cards\":[" + list + "]}";
    };
    const char *always = "@100 >= 0", *never = "@100 < 0", *whenNobodyIsThere = "@1 < 1";
    struct {
        const char* what;
        std::string troop;
        const char *charged, *played;
    } cases[] = {
        {"in the order of their cells", troop({card(3, always), card(1, always), card(2, always)}), "123", "123---"},
        {"one that isn't charged holds up the others", troop({card(1, always), card(2, always)}), "2", "---"},
        {"one that is to be passed doesn't", troop({card(1, never, always), card(2, always)}), "2", "-2-"},
        {"the next one whose time has come", troop({card(1, never), card(2, never), card(3, always)}), "123", "-3--"},
        {"unknown cells, and no rules", troop({card(8, always)}), "1234", "---"},
        {"any of them while no rule fits", troop({card(1, never), card(2, never)}, always), "2", "2--"},
        {"before any of them, whoever's time has come",
         troop({card(1, never), card(2, whenNobodyIsThere)}, always), "12", "-21-"},
    };
    for (auto& [what, rules, charged, played] : cases)
        EXPECT_EQ(play(rules, charged, int(std::string_view(played).size())), played) << what;

    team = std::make_shared<Data_FightCardAssembly>(*team);
    team->Cards.find(2)->Troop.reset();
    auto allThree = troop({card(1, always), card(2, always), card(3, always)});
    EXPECT_EQ(play(allThree, "13", 3), "13-") << "an empty place holds up nobody";
}

}  // namespace
}  // namespace pelagor
