/*
 * Draws each requirement as a cell with its icon and text, and opens a description of it while it
 * is held.
 */
#include "screens/buildings/requirements.h"

#include "ui/cells.h"
#include "ui/dialogs/description.h"
#include "ui/parts/presses.h"

namespace pelagor {

void UI_Building_Requirement::Initial() {
    // Registered once for the life of the cell; explain reads data_ only when called, so a reused
    // cell describes its latest requirement.
    UIWin_Description::ShowWhileHeld(object().get(), bind(this, &UI_Building_Requirement::explain));
}

void UI_Building_Requirement::SetShowData(const DataUI_Building_Requirement& data) {
    data_ = data;
    img_Icon->sprite = data.Icon;
    txt_Requirement->text = data.GetShowString();
}

void UI_Building_Requirement::explain() {
    UIWin_Description::How how{.Icon = data_.Icon, .PlayerCount = data_.CurrentValue};
    UIWin_Description::ShowDescription(data_.Name, data_.Description, object(), how);
}

// The caller owns the cells and passes the same vector each time.
void ShowRequirements(std::vector<Ref<UI_Building_Requirement>>& cells, Object* parent,
                      const std::vector<DataUI_Building_Requirement>& requirements) {
    FillCells(cells, parent, requirements, &UI_Building_Requirement::SetShowData);
}

}  // namespace pelagor
