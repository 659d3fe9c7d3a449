#include "screens/buildings/requirements.h"

#include "ui/dialogs/description.h"
#include "ui/parts/presses.h"

namespace pelagor {

void UI_Building_Requirement::Initial() {
    UIWin_Description::ShowWhileHeld(object().get(), bind(this, &UI_Building_Requirement::showDescription));
}

void UI_Building_Requirement::SetShowData(const DataUI_Building_Requirement& data) {
    data_ = data;
    img_Icon->sprite = data.Icon;
    txt_Requirement->text = data.GetShowString();
}

void UI_Building_Requirement::showDescription() {
    UIWin_Description::ShowDescription(data_.Name, data_.Description, object(), {.icon = data_.Icon, .playercount = data_.CurrentValue});
}

}  // namespace pelagor
