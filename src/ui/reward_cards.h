// What is new and gets the screen for itself: a hero, a battle tower or a trick. A tap takes the card away.
#pragma once
#include "ui/user_interface.h"

#include <optional>

namespace pelagor {

struct DataUI_ReceiveReward {
    std::string Name, Description, Picture;
    bool IsSkill = false;
    static std::optional<DataUI_ReceiveReward> Build(int code);  // none for all else
};

class UIMenu_ReceiveReward : public IUserInterface_Window {
public:
    UIMenu_ReceiveReward();
    void Initial() override { on(btn_Main->OnClick, &IUserInterface::DestroyMe); }
    virtual void SetData(const DataUI_ReceiveReward& reward);

private:
    void OnShown() { btn_Main->interactable = true; }
    Ref<Text> txt_Name = child("txt_Name");
    Ref<Button> btn_Main = object()->get<Button>();
};

class UIMenu_ReceiveReward_Role : public UIMenu_ReceiveReward {
public:
    static constexpr auto Asset = "uiMenu_ReceiveReward_Role";
    void SetData(const DataUI_ReceiveReward& reward) override;

private:
    Ref<Image> rimg_Main = child("rimg_Main");
};

class UIMenu_ReceiveReward_Skill : public UIMenu_ReceiveReward {
public:
    static constexpr auto Asset = "uiMenu_ReceiveReward_Skill";
    void SetData(const DataUI_ReceiveReward& reward) override;

private:
    Ref<Image> img_Skill = child("img_Skill");
};

}  // namespace pelagor
