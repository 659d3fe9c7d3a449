#include "ui/items/new_faces.h"

#include "config/all_tables.h"
#include "config/trade/upgrade_needs.h"
#include "core/settings.h"
#include "data/data_center.h"
#include "data/player_roles.h"

#include <algorithm>

namespace pelagor {

static std::string keyOf(int code) { return "NewFace_" + std::to_string(code); }

bool NewFaces::IsNew(int code) { return PGPlayerPrefs_WithPlayer::Instance().GetBool(keyOf(code), false); }

static void remember(int code, bool isNew) {
    auto& settings = PGPlayerPrefs_WithPlayer::Instance();
    settings.SetBool(keyOf(code), isNew);
    settings.Save();
}

void NewFaces::Join(int code) { remember(code, true); }

void NewFaces::LookAt(int code) {
    if (IsNew(code)) remember(code, false);
}

// On a device that has never seen this crew, nobody is new. A hero with one more star has another code, but is known.
void NewFaces::CountCrew() {
    constexpr auto counted = "CrewCounted";
    auto& settings = PGPlayerPrefs_WithPlayer::Instance();
    bool isFirst = !settings.HasKey(counted);

    for (auto& hero : Data().PlayerSoldiers.GetAll()) {
        auto phases = Data().Tables.BasicRoleVisualUpgradeNeeds.GetVisualChain(hero->Code());
        phases.push_back(hero->Code());  // the chain may be empty
        bool isKnown = std::ranges::any_of(phases, [&](int code) { return settings.HasKey(keyOf(code)); });
        if (!isKnown) settings.SetBool(keyOf(hero->Code()), !isFirst);
    }

    settings.SetBool(counted, true);
    settings.Save();
}

}  // namespace pelagor
