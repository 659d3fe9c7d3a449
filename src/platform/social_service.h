// Services that know the player by an account of theirs, such as Facebook or Google.
#pragma once
#include "base/delegate.h"

#include <memory>
#include <string>

namespace pelagor {

class SocialService : public Living {
public:
    using Answer = Delegate<void(bool success, const std::string& socialID)>;  // once, in a later frame

    virtual bool isSignedIn() const = 0;
    virtual void signIn(Answer answer) = 0;
    virtual void signOut() = 0;
};

struct SocialServices {
    static inline Ref<SocialService> facebook, google;
};

// This machine has no such service. On servers of its own the player is let in under a name that this device keeps;
// elsewhere nobody would believe it, so the sign-in fails.
std::unique_ptr<SocialService> desktopSocialService(std::string name, bool serversAreHere);

}  // namespace pelagor
