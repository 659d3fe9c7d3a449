/*
 * Wires a pressable building to its sign and to whoever listens for its clicks. Initial sets the
 * handlers and creates the sign that SetData fills, so it has to come first. One condition, data
 * present and open, decides both whether the collider is on and whether a press darkens the
 * building.
 */
#include "screens/home/building_operation.h"

#include "engine/objects/collider.h"
#include "engine/pictures/renderers.h"
#include "ui/tints.h"

namespace pelagor {

using Building = MonoUI_FloatingIsland_BuildingOperation;

const Fields Building::fields{FIELDS(Building, BuildingType, SignageAt)};

void Building::Initial() {
    OnDownEffect = bind(this, &Building::focusBuilding, true);
    OnUpEffect = bind(this, &Building::focusBuilding, false);
    OtherCondition = bind(this, &Building::otherConditionEvent);
    OnClick = bind(this, [this] { OnBuildingClick(BuildingType); });

    auto place = findChild(object(), "Sign");  // it goes up with a building that grows
    Signage = Mono2D_Home_Signage::Create(place ? place : object(), SignageAt);
}

void Building::SetData(const std::optional<DataUI_Home_Building>& data, GetIsNew getIsNew) {
    data_ = data;
    // The type is copied and the query moved in, so the sign gets a question that needs no
    // arguments.
    auto isNew = [type = BuildingType, getIsNew = std::move(getIsNew)] { return getIsNew(type); };
    Signage->SetData(data, bind(this, isNew));
    object()->get<Collider>()->setOn(otherConditionEvent());
}

// A pressed building lies in the shade.
void Building::focusBuilding(bool pressed) {
    if (!otherConditionEvent()) return;

    Color light = pressed ? DisabledTint : Color();
    for (auto& solid : allBelow<SolidRenderer>(object()))
        for (auto& material : solid->materials()) material->set("_EmissionColor", light);
}

}  // namespace pelagor
