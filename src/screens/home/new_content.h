// Whether something new waits behind a building, worked out from the tables and from what the player owns.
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
