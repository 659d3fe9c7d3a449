// The bar along the top of the island: who the player is, and what there is of each resource.
#pragma once
#include "core/codes.h"
#include "ui/user_interface.h"

#include <map>
#include <vector>

namespace pelagor {

// Shows what the player has along the top of the screen: a cell for the count of one resource, a
// panel for the player's own values, and a bar that holds one such panel and its cells by resource
// type. The parts are looked up by name in the member initialisers, so they are there before a
// constructor's body runs, and the names given to child() have to match those in the asset.
class UI_Cell_Resources : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Cell_Resources";
    void SetData(ENUM_UIResourcesType type);
    void SetCount(int now, int max);

private:
    Ref<Image> btn_Main = child("btn_Main");
    Ref<Text> txt_Count = child("txt_Count");
    ENUM_UIResourcesType type_{};
};

// Level, name, experience and action points.
class UIMenu_UserCommonInfo : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_UserCommonInfo";
    void SetLevel(int level) { txt_Level->text = std::to_string(level); }
    void SetUserName(const std::string& name) { txt_UserName->text = name; }
    void SetPlayerPower(int power) { txt_PlayerPower->text = std::to_string(power); }
    void SetExpPercent(float part);
    void SetAction(int now, int max);

private:
    Ref<Text> txt_Level = child("txt_Level"), txt_UserName = child("txt_UserName"), txt_ExpPercentNum = child("txt_ExpPercentNum"),
              txt_PlayerPower = child("txt_PlayerPower"), txt_Action = child("txt_Action");
    Ref<Image> img_ExpLineBar = child("img_ExpLineBar"), img_ActionLineBar = child("img_ActionLineBar");
};

class UIMenu_CommonTop_Style1 : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_CommonTop_Style1";

    // Explicit, so a plain list of types does not turn into a bar unasked.
    explicit UIMenu_CommonTop_Style1(std::vector<ENUM_UIResourcesType> resources = {});
    void Initial() override;
    void RefreshData();
    void RefreshResourcesCount();

private:
    Ref<Object> uiTool_Resources = child("uiTool_Resources"), uiMenu_UserCommonInfo_Position = child("uiMenu_UserCommonInfo_Position");
    std::vector<ENUM_UIResourcesType> resources_;
    // Keyed by type: a type that stands twice in resources_ still has one entry here.
    std::map<ENUM_UIResourcesType, Ref<UI_Cell_Resources>> cells_;
    Ref<UIMenu_UserCommonInfo> uiMenu_UserCommonInfo_;
};

}  // namespace pelagor
