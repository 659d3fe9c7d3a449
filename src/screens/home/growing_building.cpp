#include "screens/home/growing_building.h"

#include "config/trade/buildings.h"
#include "core/clock.h"
#include "core/settings.h"
#include "data/data_center.h"
#include "data/growth.h"
#include "engine/motion/clip_player.h"
#include "engine/objects/collider.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

const Fields GrowingBuilding::fields{FIELDS(GrowingBuilding, model, kind, level, works)};

static std::shared_ptr<Data_Building> playersOne(int kind) {
    return kind > 0 ? Data().GetPlayerBuildingByCodeType(BuildingOfKind(ENUM_BuildingCategory(kind))) : nullptr;
}

static bool isWorkedOn(const Data_Building& building) {
    return building.CooldownEndTime() > PGTime::RealtimeSinceStartup();
}

// The servers count the new level from the first stroke of the hammer on, the island only when the last one is done.
static int levelBuilt(const Data_Building& building) {
    int level = building.CurrentLevel();
    return isWorkedOn(building) ? level - 1 : level;
}

// Shows the building as the player has seen it last. What was finished since then waits until the island can be seen.
void GrowingBuilding::created() {
    body_ = stage().instantiate(model, object());
    if (auto building = playersOne(kind)) {
        level = PGPlayerPrefs_WithPlayer::Instance().GetInt(seenKey(), levelBuilt(*building));
        works = level < building->CurrentLevel();
        schedule(&GrowingBuilding::follow, 2, 1);
    }

    Show(level);
    Work(works);
}

void GrowingBuilding::follow() {
    auto building = playersOne(kind);
    if (!building || growing_) return;

    int built = levelBuilt(*building);
    PGPlayerPrefs_WithPlayer::Instance().SetInt(seenKey(), built);
    if (built > level) return Finish(built);

    if (built < level) Show(built);
    if (works != isWorkedOn(*building)) Work(!works);
}

void GrowingBuilding::Show(int level) {
    this->level = level;
    stand(float(level));
}

void GrowingBuilding::stand(float high) {
    auto clip = body_->get<ClipPlayer>();
    clip->state(model)->time = high;
    clip->play();
    clip->stop();  // it stays as it was shown last

    auto top = findChild(body_, "Top");
    auto collider = object()->get<Collider>();
    if (!top || !collider) return;

    collider->size.y = toOwn(*object(), worldPosition(*top)).y;
    collider->center.y = collider->size.y / 2;
}

void GrowingBuilding::Work(bool works) {
    this->works = works;
    if (scaffold_) stage().destroy(scaffold_);
    scaffold_ = works ? stage().instantiate("home_scaffold", findChild(body_, "Site")) : nullptr;
    sendTom();
}

float GrowingBuilding::workBegan() const {
    auto building = playersOne(kind);
    if (!building) return 0;

    auto work = Data().GetBasicBuildingUpgradeNeedAttr(building->Code(), building->CurrentLevel() - 1);
    float time = float(work ? work->UpgradeTime : 0);
    return building->CooldownEndTime() - time;
}

// There is only one Tom. He hammers where work began last.
void GrowingBuilding::sendTom() {
    auto sites = allBelow<GrowingBuilding>(object()->parent());
    std::erase_if(sites, [](auto& site) { return !site->scaffold_; });
    if (sites.empty()) return;

    auto newest = *std::ranges::max_element(sites, {}, [](auto& site) { return site->workBegan(); });
    for (auto& site : sites) {
        auto tom = findChild(site->scaffold_, "Tom", Among::All);
        tom->setOn(site == newest);
    }
}

void GrowingBuilding::Finish(int level) {
    growing_->stop();
    growing_ = start(grow(level));
}

Routine GrowingBuilding::grow(int level) {
    constexpr float crouches = 0.25f, rises = 0.5f, falls = 1.7f;  // in seconds; the scaffold falls all the while
    int before = this->level;

    if (!works) Work(true);
    playClip(*scaffold_, "home_scaffold_falls");
    stage().instantiate("home_confetti", scaffold_);
    playClip(*object(), "home_grown");
    PlayInterface("building_done");
    co_await seconds(crouches);

    letPlay("cheer");
    for (float t = 0; t < rises; t += stage().frameTime()) {
        stand(blend(float(before), float(level), t / rises));
        co_await nextFrame();
    }
    Show(level);
    co_await seconds(falls - crouches - rises);

    Work(false);
    letPlay("idle");
}

// Lets Tom and the crew at the pier play a clip.
void GrowingBuilding::letPlay(std::string_view clip) {
    std::vector<Ref<Object>> places{findChild(scaffold_, "Tom")};
    for (int i = 0; i < 5; ++i) places.push_back(findChild(object()->parent(), "Solider_" + std::to_string(i)));

    for (auto& place : places) {
        bool isTaken = place && !place->children().empty();
        if (isTaken) playClip(*place->children().front(), clip);
    }
}

}  // namespace pelagor
