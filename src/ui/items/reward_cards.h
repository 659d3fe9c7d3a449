// What is new and gets the screen for itself: a hero, a battle tower or a trick. A tap takes the card away.
#pragma once
#include "ui/user_interface.h"

#include <optional>

namespace pelagor {

class Data_Role;
class UIObj_RoleSnapshot;

struct DataUI_ReceiveReward {
    std::string Name, Description;
    std::shared_ptr<const Data_Role> Role;  // none: it is a skill
    std::string Picture;                    // of a skill
    static std::optional<DataUI_ReceiveReward> Build(int code);  // none for other things
};

class UIMenu_ReceiveReward : public IUserInterface_Window {
public:
    UIMenu_ReceiveReward();
    void Initial() override { on(btn_Main->OnClick, &IUserInterface::DestroyMe); }
    virtual void SetData(const DataUI_ReceiveReward& reward);

protected:
    virtual void OnShown() {}

private:
    Routine takePresses();
    Ref<Text> txt_Name = child("txt_Name");
    Ref<Button> btn_Main = object()->get<Button>();
};

class UIMenu_ReceiveReward_Role : public UIMenu_ReceiveReward {
public:
    static constexpr auto Asset = "uiMenu_ReceiveReward_Role";
    void Initial() override;
    void SetData(const DataUI_ReceiveReward& reward) override;

private:
    void OnShown() override;
    void Release() override;
    Ref<UIObj_RoleSnapshot> roleSnapshot_;
};

class UIMenu_ReceiveReward_Skill : public UIMenu_ReceiveReward {
public:
    static constexpr auto Asset = "uiMenu_ReceiveReward_Skill";
    void SetData(const DataUI_ReceiveReward& reward) override;

private:
    Ref<Image> img_Skill = child("img_Skill");
};

}  // namespace pelagor
