/*
 * Implements the application and the device for a desktop with SDL and POSIX calls.
 * DesktopApplication answers from its settings, looks for a network and hands pages to the
 * browser. DesktopDevice settles the machine's id while it is constructed, from either of two
 * files or from random digits, and writes it back to both. The two classes share no state; their
 * factories at the end are the way in.
 */
#include "base/files.h"
#include "base/log.h"
#include "base/text.h"
#include "platform/application.h"
#include "platform/device.h"

#include <SDL_clipboard.h>
#include <SDL_error.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>

#include <cstdlib>
#include <cstring>
#include <random>
#include <thread>

extern char** environ;

namespace pelagor {

namespace {

constexpr auto gameVersion = "1.0.0";

std::string fromEnvironment(const char* name) {
    auto value = std::getenv(name);
    return value ? value : "";
}

std::string ownPlace() {
    auto shared = fromEnvironment("XDG_DATA_HOME");
    // An empty XDG_DATA_HOME counts as unset, and the usual default below the home directory takes
    // its place.
    if (shared.empty()) shared = fromEnvironment("HOME") + "/.local/share";
    return shared + "/pelagor";
}

// Whether this machine is connected to a network. That need not lead to the internet: friends' servers may be near.
bool hasNetwork() {
    ifaddrs* all = nullptr;
    if (::getifaddrs(&all) != 0) return false;

    bool isFound = false;
    for (auto at = all; at; at = at->ifa_next) {
        // An interface can be listed without an address, so the pointer is checked before the
        // family is read. Only IPv4 counts here: an interface contributes nothing through its IPv6
        // entries.
        bool hasAddress = at->ifa_addr && at->ifa_addr->sa_family == AF_INET;
        bool leadsOut = (at->ifa_flags & IFF_RUNNING) && !(at->ifa_flags & IFF_LOOPBACK);
        isFound |= hasAddress && leadsOut;
    }
    ::freeifaddrs(all);
    return isFound;
}

class DesktopApplication : public Application {
public:
    explicit DesktopApplication(DesktopSettings settings) : settings_(std::move(settings)) {
        if (settings_.persistentDataPath.empty()) settings_.persistentDataPath = ownPlace();
    }

    std::string dataPath() const override { return settings_.dataPath; }
    std::string persistentDataPath() const override { return settings_.persistentDataPath; }
    std::string version() const override { return gameVersion; }
    bool isNetworkReachable() const override { return settings_.serversAreHere || hasNetwork(); }

    bool openAddress(const std::string& address) override {
        if (!isPageOrStore(address)) return false;

        std::string browser = "xdg-open", text = address;
        // The spawn call wants writable strings, hence the local copies. No shell is involved, so
        // characters such as & or ; in the address reach the program as they are.
        char* arguments[] = {browser.data(), text.data(), nullptr};
        pid_t child = 0;
        // The error number is the return value, not errno. Success means that the program was
        // started, not that a page is showing.
        int problem = ::posix_spawnp(&child, browser.c_str(), nullptr, nullptr, arguments, environ);
        if (problem) {
            logError("no browser: " + std::string(std::strerror(problem)));
            return false;
        }

        // A child that has ended stays a zombie until someone waits for it. The detached thread
        // does so without holding up the game.
        std::thread([child] { ::waitpid(child, nullptr, 0); }).detach();
        return true;
    }

    void quit() override { settings_.quit(); }

private:
    DesktopSettings settings_;
};

class DesktopDevice : public Device {
public:
    explicit DesktopDevice(const std::string& path) : files_{path + "/device", path + "/device.copy"} {
        for (auto& file : files_) {
            auto kept = readFile(file);
            // The first file with a valid id wins; the second matters only when the first is
            // missing or damaged.
            if (id_.empty() && kept && isId(*kept)) id_ = *kept;
        }

        std::random_device random;
        while (id_.size() < length) id_ += digits[random() % digits.size()];
        // Writing both files at each start also restores a copy that was lost or damaged.
        keepId();
    }

    std::string id() const override { return id_; }
    bool keepId() override {
        bool isKept = false;
        for (auto& file : files_)
            if (writeFile(file, id_, Access::Owner)) isKept = true;
        return isKept;
    }
    bool copyText(const std::string& text) override {
        if (SDL_SetClipboardText(text.c_str()) == 0) return true;
        logWarning(std::string("clipboard: ") + SDL_GetError());
        return false;
    }

private:
    static constexpr std::string_view digits = "0123456789abcdef";
    static constexpr std::size_t length = 32;
    static bool isId(const std::string& text) {
        return text.size() == length && text.find_first_not_of(digits) == text.npos;
    }

    std::string files_[2];  // guests are known by this id alone: a damaged file must not cost them the island
    std::string id_;
};

}  // namespace

bool isPageOrStore(std::string_view address) {
    auto scheme = address.substr(0, address.find(':'));
    if (!address.substr(scheme.size()).starts_with("://")) return false;

    for (auto known : {"http", "https", "market"})
        if (isSameIgnoringCase(scheme, known)) return true;
    return false;
}

std::unique_ptr<Application> desktopApplication(DesktopSettings settings) {
    return std::make_unique<DesktopApplication>(std::move(settings));
}
std::unique_ptr<Device> desktopDevice(const std::string& path) { return std::make_unique<DesktopDevice>(path); }

}  // namespace pelagor
