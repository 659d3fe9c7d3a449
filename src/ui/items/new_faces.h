// Heroes who have joined and whom the player hasn't looked at since. The device remembers them.
#pragma once

namespace pelagor {

struct NewFaces {
    static bool IsNew(int code);
    static void Join(int code);
    static void LookAt(int code);
    static void CountCrew();  // at sign-in: the servers may have added heroes meanwhile
};

}  // namespace pelagor
