#include "screens/buildings/requirements.h"

#include "ui/dialogs/description.h"
#include "ui/parts/presses.h"

namespace pelagor {

void UI_Building_Requirement::Initial() {
    UIWin_Description::ShowWhileHeld(object().get(), bind(this, &UI_Building_Requirement::ShowDescription));
}

void UI_Building_Requirement::SetShowData(const DataUI_Building_Requirement& data) {
    Data_ = data;
    img_Icon->sprite = data.Icon;
    txt_Requirement->text = data.GetShowString();
}

void UI_Building_Requirement::ShowDescription() {
    UIWin_Description::ShowDescription(Data_.Name, Data_.Description, object(), {.icon = Data_.Icon, .playercount = Data_.CurrentValue});
}

}  // namespace pelagor
