// The game as a program on this machine: where its files lie, whether it has a network, how it opens pages.
#pragma once
#include "base/delegate.h"

#include <memory>
#include <string>
#include <string_view>

namespace pelagor {

class Application : public Living {
public:
    static inline Ref<Application> instance;
    Application() { instance = this; }

    virtual std::string dataPath() const = 0;            // what came with the game
    virtual std::string persistentDataPath() const = 0;  // the player's own
    virtual std::string version() const = 0;
    virtual bool isNetworkReachable() const = 0;
    virtual bool openAddress(const std::string& address) = 0;  // false for anything but a page or the store
    virtual void quit() = 0;
};

// Only these may be opened: addresses come from servers and messages, and might name a file instead.
bool isPageOrStore(std::string_view address);

struct DesktopSettings {
    std::string dataPath;
    std::string persistentDataPath;  // empty: the user's own place for such things
    bool serversAreHere = false;     // then the game needs no network
    Delegate<void()> quit;
};
std::unique_ptr<Application> desktopApplication(DesktopSettings settings);

}  // namespace pelagor
