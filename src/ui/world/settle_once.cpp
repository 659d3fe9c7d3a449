/*
 * Puts details of maps and models right, mostly once in started(): a colour over the mask, open
 * lanes, placed parts and coloured materials. Each component works from its own fields, but
 * GetChildWorld loads its settings from an asset and relies on GetChild_EffectsSize for the
 * particles. AudioPlay does nothing until it is called.
 */
#include "ui/world/settle_once.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/audio_manager.h"
#include "core/game_message.h"
#include "engine/objects/stage.h"
#include "engine/pictures/material.h"
#include "engine/pictures/renderers.h"
#include "engine/screens/controls.h"
#include "ui/world/named_objects.h"
#include "ui/world/scene_widgets.h"

namespace pelagor {

// ---- a sound ----

const Fields AudioPlay::fields{FIELDS(AudioPlay, AudioXmlName)};

void AudioPlay::AudioPlayOne(int value) {
    // "99-09-000012" becomes 9909000012, which doesn't fit into 32 bits. Text that is no number
    // gives no code and so no sound.
    auto code = parseNumber<std::int64_t>(replaceAll(AudioXmlName, "-", ""));
    if (value && code) AudioManager::Instance()->PlayOneShot_Other(PGGameMessage::GetMessage(*code), 1);
}

// ---- a picture over the scene ----

const Fields Data_AdjustColor::fields{FIELDS(Data_AdjustColor, DataName, Type, Scene, _Color, _Sprite)};
const Fields AdjustColor::fields{FIELDS(AdjustColor, Data)};

void AdjustColor::started() {
    auto mask = Tool_SceneObject::Find("AdjustColor_0@Mask");
    if (!mask || Data.empty()) return;
    // Colour and sprite go to a copy placed below the mask, so the mask keeps its own look.
    auto image = stage().instantiate(mask, mask)->getOrAdd<Image>();
    image->color = Data.front()._Color;
    image->sprite = Data.front()._Sprite;
}

// ---- lanes ----

const Fields PathColose::Soldier::fields{FIELDS(Soldier, SoldierSpawner, Fence)};
const Fields PathColose::fields{FIELDS(PathColose, True, PathBlue, PathRed, PathPurple, SoldierPath)};

void PathColose::started() {
    if (!True) return;

    const bool open[] = {PathBlue, PathRed, PathPurple};
    // The shorter list counts: with two entries in SoldierPath purple is left out, and entries
    // after the third stay as they are.
    auto lanes = std::min(std::size(open), SoldierPath.size());
    for (std::size_t lane = 0; lane < lanes; ++lane) {
        SoldierPath[lane].SoldierSpawner->setOn(open[lane]);
        SoldierPath[lane].Fence->setOn(!open[lane]);
    }
}

// ---- parts of a model ----

using Setting = SO_GetChildWorld::ChildSetting;
const Fields Setting::fields{FIELDS(Setting, ID, ChildHierarchy, LP, LR, LS)};
const Fields SO_GetChildWorld::fields{FIELDS(SO_GetChildWorld, childName)};
const Fields GetChildWorld::fields{FIELDS(GetChildWorld, SO)};

// Joins the names for childAt: "Body" and "Arm" become "Body/Arm", and an empty list gives an
// empty path.
static std::string pathOf(const Setting& setting) {
    std::string path;
    for (auto& name : setting.ChildHierarchy) path += (path.empty() ? "" : "/") + name;
    return path;
}

void GetChildWorld::Initialization() {
    auto effects = getBelow<GetChild_EffectsSize>(object());
    // Has to note the particles' sizes before parts are scaled, since PS_Size multiplies these at
    // the end. Without settings nothing is rescaled.
    effects->Initialization();
    auto settings = stage().assets.load<SO_GetChildWorld>(SO);
    if (!settings) return;

    for (auto& setting : settings->childName) {
        auto part = childAt(object(), pathOf(setting));
        // A value that isn't given leaves that of the part.
        if (setting.LP) part->position = *setting.LP;
        if (setting.LR) part->rotation = *setting.LR;
        if (setting.LS) part->scale = *setting.LS;
    }
    effects->PS_Size();
}

// ---- surfaces ----

const Fields Mono_ChangeMaterialsColor::CM::fields{FIELDS(CM, color, Name)};
const Fields Mono_ChangeMaterialsColor::fields{FIELDS(Mono_ChangeMaterialsColor, Change)};

void Mono_ChangeMaterialsColor::started() {
    auto renderer = object()->get<SolidRenderer>();
    for (auto& change : Change) {
        if (change.Name.empty()) return;
        // Changes all materials of that name on this renderer; where two entries share a name, the
        // later one wins.
        for (auto& material : renderer->materials())
            if (material->name == change.Name) material->set("_BaseColor", change.color);
    }
}

}  // namespace pelagor
