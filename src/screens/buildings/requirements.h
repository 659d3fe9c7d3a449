// What the next level of a building or an idea takes, each thing with what there is of it.
// Each explains itself when it is held for a moment.
#pragma once
#include "screens/buildings/building_records.h"
#include "ui/user_interface.h"

namespace pelagor {

class UI_Building_Requirement : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Building_Requirement";
    void Initial() override;
    void SetShowData(const DataUI_Building_Requirement& data);

private:
    void explain();

    DataUI_Building_Requirement data_;
    Ref<Image> img_Icon = child("img_Icon");
    Ref<Text> txt_Requirement = child("txt_Requirement");
};

void ShowRequirements(std::vector<Ref<UI_Building_Requirement>>& cells, Object* parent,
                      const std::vector<DataUI_Building_Requirement>& requirements);

}  // namespace pelagor
