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

// A desktop computer has no such service. The local servers let the player in under a name that is made from this
// device's id; others wouldn't believe that name, so with them the sign-in fails.
std::unique_ptr<SocialService> desktopSocialService(std::string name, bool serversAreHere);

}  // namespace pelagor
