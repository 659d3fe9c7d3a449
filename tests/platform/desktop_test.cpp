/*
 * Checks the desktop side of the platform in a temporary folder: which addresses are passed on to
 * the browser and in what form, and how the device id outlives damage to its files. The folder is
 * removed after each test, so no id is carried from one to the next.
 */
#include "base/files.h"
#include "base/log.h"
#include "platform/application.h"
#include "platform/device.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <thread>

namespace pelagor {
namespace {

namespace fs = std::filesystem;

class DesktopTest : public testing::Test {
protected:
    // The process number keeps test runs at the same time apart.
    std::string folder = (fs::temp_directory_path() / ("pelagor_desktop_" + std::to_string(::getpid()))).string();
    ~DesktopTest() override { fs::remove_all(folder); }
};

TEST_F(DesktopTest, TheBrowserGetsTheAddressAsItStands) {
    std::string told = folder + "/told", address = "https://example.org/?a=1&b=$(touch x)';\"";
    // The test waits for this file, so it appears whole.
    auto script = "#!/bin/sh\nprintf '%s|%s' \"$#\" \"$1\" > " + told + ".new && mv " + told + ".new " + told + "\n";
    // Takes the place of the real xdg-open through PATH. It also writes the number of arguments,
    // so an address split by a shell would show.
    writeFile(folder + "/xdg-open", script);
    fs::permissions(folder + "/xdg-open", fs::perms::owner_all);

    std::string path = std::getenv("PATH");
    ::setenv("PATH", (folder + ":" + path).c_str(), 1);
    auto application = desktopApplication({});
    EXPECT_TRUE(application->openAddress(address));
    ::setenv("PATH", path.c_str(), 1);
    for (int i = 0; i < 5000 && !fs::exists(told); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(readFile(told), "1|" + address);

    for (auto bad : {"", "file:///etc/passwd", "javascript:alert(1)", "--help", "https", "http:/x", "/bin/sh"})
        EXPECT_FALSE(application->openAddress(bad)) << bad;
    for (auto good : {"http://a", "HTTPS://a", "market://details?id=x"}) EXPECT_TRUE(isPageOrStore(good)) << good;
}

TEST_F(DesktopTest, TheDeviceKeepsItsId) {
    auto id = desktopDevice(folder)->id();
    EXPECT_EQ(id.size(), 32u);
    EXPECT_EQ(desktopDevice(folder)->id(), id);
    for (auto file : {"/device", "/device.copy"}) {
        // Without its first 9 characters a file is spoiled, and the id must come from the other
        // one. The second round works only if the first file was repaired.
        writeFile(folder + file, id.substr(9));
        EXPECT_EQ(desktopDevice(folder)->id(), id) << file;
    }
    EXPECT_EQ(fs::status(folder + "/device").permissions(), fs::perms::owner_read | fs::perms::owner_write);

    LogCapture log;
    EXPECT_EQ(desktopDevice(folder + "/device/no folder")->id().size(), 32u);  // can't be written: good for this run
    EXPECT_FALSE(log.lines.empty());
}

}  // namespace
}  // namespace pelagor
