// A picture book in which all chapters are open and most pictures are known, and whether game and servers agree about
// it.
#pragma once
#include "data/data_center.h"
#include "data/player_illustrations.h"
#include "servers/things.h"
#include "tests/app/same_things.h"
#include "tests/servers/new_player.h"

namespace pelagor {

inline void fillBook(NewPlayer& player) {  // load() it afterwards
    constexpr int won = int(ENUM_WorldMap_StageStatus::Pass), notes = 15040036, shells = 14010007;
    auto& own = player.judged();
    own.Stages = {{"1-1", "1-1-1", won}, {"1-3", "1-3-4", won}, {"101-2", "101-2-3", won}};
    player.line.signIn();
    // The level starts again at 3 in every chapter and falls with each picture: 3, 2, 1, then 0
    // for all the rest, as max() stops it from going below. So up to three pictures of a chapter
    // are known, each at another level.
    for (auto& chapter : own.Illustrations)
        for (int level = 3; auto& picture : chapter.Atlas)
            attribute(picture, IlluAttr::CurrentLevel) = std::to_string(std::max(level--, 0));
    gain(own, player.line.world, {{notes, 90}, {shells, 500}});
}

// The server's record is the measure: each of its pictures and groups is looked up in the game by
// ID and has to exist there, as the results are used unchecked.
inline void compareBook(Player& known) {
    compareThings(known);
    for (auto& chapter : known.Illustrations) {
        for (auto& picture : chapter.Atlas) {
            auto shown = Data().PlayerIllus.FindIllu(picture.ID);
            int level = numberOf(picture, IlluAttr::CurrentLevel);
            int progress = numberOf(picture, IlluAttr::CurrentResearchProgress);
            EXPECT_EQ(shown->CurrentLevel(), level) << picture.TypeCode;
            EXPECT_EQ(shown->CurrentResearchProgress(), progress) << picture.TypeCode;
        }
        for (auto& group : chapter.Atlas_sets)
            for (int cell = 0; cell < 4; ++cell) {
                int shown = Data().PlayerIllus.FindIlluAsm(group.ID)->GetCellBindedIlluID(cell);
                // Relies on the attributes of the four cells following one another in the enum.
                int judged = numberOf(group, IlluAsmAttr::Cell1_BindedIlluID + cell);
                // Zero and negative IDs both count as an empty cell, so they are made equal before
                // comparing.
                EXPECT_EQ(std::max(shown, 0), std::max(judged, 0)) << group.TypeCode;
            }
    }
}

}  // namespace pelagor
