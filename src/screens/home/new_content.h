// Whether something waits for the player behind a building or a button that only the tables can tell.
#pragma once

namespace pelagor {

struct UISystem_Home_WorldMapIsNew {
    static bool GetIsNew();  // a reward to be had
};
struct UISystem_Home_CampIsNew {
    static bool GetIsNew();  // somebody who can become better, or who has no place in a team that has room
};
struct UISystem_Home_PictureIsNew {
    static bool GetIsNew();  // an illustration that can be researched
};

}  // namespace pelagor
