// A stage with the screens of the way in, a device and a place for the player's files.
#pragma once
#include "account/bundles/download_handler.h"
#include "account/signin/sign_in_handler.h"
#include "core/global_state.h"
#include "core/settings.h"
#include "data/data_center.h"
#include "engine/driver/driver.h"
#include "platform/device.h"
#include "tests/ui/screens.h"

#include <unistd.h>

#include <filesystem>

namespace pelagor {

// A test may change name to appear as another device; keeping the id and copying text succeed
// without doing anything.
struct ToyDevice : Device {
    std::string name = "k1";
    std::string id() const override { return name; }
    bool keepId() override { return true; }
    bool copyText(const std::string&) override { return true; }
};

struct AccountTest : Screens {
    ToyDevice device;
    // The process number keeps test programs that run side by side out of each other's files.
    std::string folder = "build/test_account_" + std::to_string(::getpid());

    AccountTest() {
        RegisterScreen<MonoUI_BundleDownloadHandler>();
        RegisterScreen<MonoUI_SignInHandler>();
        // Cleared at the start as well, since a run that broke off may have left files behind.
        std::filesystem::remove_all(folder);
        PGGlobal.ApplicationPersistentDataPath = folder;
        PGGlobal.ClientVer = "1.0.6";
    }
    ~AccountTest() override {
        // These stores outlive a single test, so each is let go here. The AudioManager has to go
        // before StoredSettings, and the folder last, so that nothing written on the way out
        // remains for the next test.
        PGDataCenter::Release();
        stage().destroy(stage().findAnywhere("AudioManager"));  // it writes its settings at the end
        StoredSettings::Release();
        PGPlayerPrefs::Release();
        PGPlayerPrefs_WithPlayer::SignOut();
        std::filesystem::remove_all(folder);
    }
    std::string text(std::string_view name) { return getBelow<Text>(stage().findAnywhere(name))->text; }
    void type(std::string_view field, const char* typed) {
        stage().findAnywhere(field)->get<InputField>()->text = typed;
    }
    // Waits for the notice to appear, reads it and lets it go, so a call takes 3.2 seconds of
    // play.
    std::string notice() {
        play(0.2f);
        std::string text = getBelow<Text>(stage().findAnywhere("monoUI_Dialog_Center(copy)"))->text;
        play(3);  // the notice goes by itself
        return text;
    }
};

}  // namespace pelagor
