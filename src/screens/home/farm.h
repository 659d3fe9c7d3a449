// The farm on the island: its crops grow while the player is away, and a sign above it says what can be harvested.
#pragma once
#include "engine/motion/clip_player.h"
#include "engine/objects/collider.h"
#include "engine/screens/controls.h"
#include "requests/island.h"
#include "ui/parts/simple_click.h"
#include "ui/world/growth_stages.h"

namespace pelagor {

struct HomeGameInfo;
enum class ENUM_BuildingCodeType;

class Farm : public Component {
public:
    using Collected = Callback<DMServerHandler::Harvested>;
    Event<ENUM_BuildingCodeType, int, Collected> OnCollect;
    Event<GainedThings, int, std::vector<Vec3>> OnHarvested;  // how many units, and where they stood
    Event<> OnRefresh;

    void Initial(const HomeGameInfo& info, bool usable);  // the scene's manager keeps the info
    void RefreshCollect();
    void SetCollider(bool reacts) { spr_FarmCollect->object()->get<Collider>()->setOn(reacts); }

private:
    Routine farmUpdate();
    void collectEvent();
    Routine burst();  // of the sign, once all is harvested
    void collectEvent_Callback(DMServerResultStatus status, const DMServerHandler::Harvested& harvest);

    Ref<statusPlay> crops_ = child("obj_Crops");
    Ref<SimpleClick> spr_FarmCollect = child("spr_FarmCollect");
    Ref<Text> txt_FarmcollectCount = child("txt_FarmcollectCount");
    Ref<ClipPlayer> bubble_ = child("Bubble");
    const HomeGameInfo* info_ = nullptr;
    int collectCount_ = 0;  // units asked for
};

}  // namespace pelagor
