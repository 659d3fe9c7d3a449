/*
 * Answers the sign-in screens' questions from global data: progress is passed straight on, while
 * being a guest is worked out from the bound accounts.
 */
#include "account/signin/sign_in_info.h"

#include "account/signin/sign_in_type.h"
#include "core/global_state.h"
#include "data/data_center.h"

#include <algorithm>

namespace pelagor {

float SignInGameInfo::BasicDataLoadingProgress() const { return Data().BasicDataLoadingProgress(); }
float SignInGameInfo::EntityDataLoadingProgress() const { return Data().EntityDataLoadingProgress(); }

bool SignInGameInfo::GetIsGuest() const {
    auto opensElsewhere = [](int number) {
        auto type = ENUM_SignInType(number);
        return SignInTypeExtention::IsKnown(type) && type != ENUM_SignInType::Guest;
    };
    // An empty list makes a guest, and so do numbers this game doesn't know. With 155 (Guest)
    // alone the player is a guest; with 155 and 157 (Google) not.
    return std::ranges::none_of(PGGlobal.PlayerAccountBindList, opensElsewhere);
}

}  // namespace pelagor
