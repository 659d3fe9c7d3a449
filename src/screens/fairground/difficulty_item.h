// A difficulty in a drop-down list: shut until the one before it has been won.
#pragma once
#include "config/world/world_map.h"
#include "ui/parts/drop_down.h"
#include "ui/parts/focus.h"

namespace pelagor {

struct DataUI_Activity_DifficultDropdownItem : DataUI_CustomUIDropdownItem {
    using DataUI_CustomUIDropdownItem::DataUI_CustomUIDropdownItem;
    // Must be set before the entry goes into a list, as the row asks it for its status without a
    // null check.
    std::shared_ptr<Data_WorldMap_Stage> StageData;
};

class MonoUI_Activity_DifficultDropdownItem : public ICustomUIDropdownItem {
public:
    void SetData(Ref<ToggleGroup> group, Record data) override {
        ICustomUIDropdownItem::SetData(group, data);

        // A null entry or one of another type gives null here, and the row is switched off. The
        // same call switches it on again when a fitting entry follows.
        auto difficulty = std::dynamic_pointer_cast<const DataUI_Activity_DifficultDropdownItem>(data);
        object()->setOn(difficulty != nullptr);
        if (!difficulty) return;

        // Asked at each filling, so a stage won since then shows as open only after the next
        // SetData.
        bool isLocked = difficulty->StageData->Status() == ENUM_WorldMap_StageStatus::Locked;
        toggleLock_Main->SetIsLock(isLocked);
    }

private:
    Ref<ToggleFocusLockMain> toggleLock_Main = object()->get<ToggleFocusLockMain>();
};

}  // namespace pelagor
