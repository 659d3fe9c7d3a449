#include "ui/items/new_faces.h"

#include "core/settings.h"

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

}  // namespace pelagor
