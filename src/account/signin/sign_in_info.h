// What the screens on the way in may ask.
#pragma once

namespace pelagor {

struct SignInGameInfo {
    float BasicDataLoadingProgress() const;   // of the tables
    float EntityDataLoadingProgress() const;  // of the player's own things
    bool GetIsGuest() const;                  // no account would let the player in on another device
};

}  // namespace pelagor
