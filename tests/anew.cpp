// The tests of a layer share one program, but each begins as on a new device: with no settings, and nobody signed in.
#include "core/audio_listener.h"
#include "core/clock.h"
#include "core/global_state.h"
#include "core/number_format.h"
#include "core/settings.h"
#include "engine/pictures/quality.h"

#include <gtest/gtest.h>

using namespace pelagor;

namespace {

void closeSettings() {
    StoredSettings::Release();
    PGPlayerPrefs::Release();
    PGPlayerPrefs_WithPlayer::SignOut();
}

struct Anew : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        closeSettings();
        PGGlobal = {};
        quality = {};
        PGTime::IsPaused = false;
        MultinationalUnit::Language = MultinationalUnit::Language_::English;
        MultinationalUnit::SetLimitedSwitch(false);
        AudioListener_Controller::SetListener(true, 1);
        closeSettings();  // the lines above have stored some
    }
};

const Anew* begin() {
    auto* anew = new Anew;  // the listeners own it
    testing::UnitTest::GetInstance()->listeners().Append(anew);
    return anew;
}
const auto* listener = begin();

}  // namespace
