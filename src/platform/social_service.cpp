/*
 * Signs the player in on a desktop under an id made from the service's name and the device's,
 * which succeeds only with local servers.
 */
#include "platform/social_service.h"

#include "base/main_thread.h"
#include "platform/device.h"

namespace pelagor {

namespace {

class DesktopSocialService : public SocialService {
public:
    DesktopSocialService(std::string name, bool serversAreHere)
        : name_(std::move(name)), serversAreHere_(serversAreHere) {}

    bool isSignedIn() const override { return signedIn_; }
    void signIn(Answer answer) override {
        signedIn_ = serversAreHere_;
        // Reads the state when it runs, not when signIn() was called: a signOut() in between makes
        // the answer a failure with an empty id.
        auto tell = [this, answer] { answer(signedIn_, signedIn_ ? name_ + "-" + Device::instance->id() : ""); };
        after(0, bind(this, tell));
    }
    void signOut() override { signedIn_ = false; }

private:
    std::string name_;
    bool serversAreHere_, signedIn_ = false;
};

}  // namespace

std::unique_ptr<SocialService> desktopSocialService(std::string name, bool serversAreHere) {
    return std::make_unique<DesktopSocialService>(std::move(name), serversAreHere);
}

}  // namespace pelagor
