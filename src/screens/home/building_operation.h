// A building of the island that leads to a screen.
#pragma once
#include "screens/home/signage.h"
#include "ui/parts/simple_click.h"
#include "ui/scene/navigation.h"

namespace pelagor {

// Common base of the island's buildings and the film stations. It takes its lock state through
// SetData and reports a press with its BuildingType. SetData and RefreshIsNew use the sign that
// Initial creates.
class MonoUI_FloatingIsland_BuildingOperation : public SimpleClick {
public:
    using GetIsNew = Delegate<bool(ENUM_UIScene)>;
    MonoUI_FloatingIsland_BuildingOperation() { UIAudioEffect = ENUM_UIAudio_Effect::Home; }

    ENUM_UIScene BuildingType{};
    Vec3 SignageAt;  // from the building
    Ref<Mono2D_Home_Signage> Signage;
    Event<ENUM_UIScene> OnBuildingClick;
    static const Fields fields;

    void Initial();
    void SetData(const std::optional<DataUI_Home_Building>& data, GetIsNew getIsNew);
    void RefreshIsNew() { Signage->RefreshIsNew(); }

private:
    // No data counts as closed.
    bool otherConditionEvent() const { return data_ && data_->IsOpen; }
    void focusBuilding(bool pressed);

    // Empty until SetData, and when no limit is known.
    std::optional<DataUI_Home_Building> data_;
};

}  // namespace pelagor
