// How screens show what is only a number elsewhere: the scenes of the menus, and the resources.
#pragma once
#include "core/codes.h"
#include "ui/scene/navigation.h"

#include <string>
#include <vector>

namespace pelagor {

struct ENUM_UISceneExtention {
    static std::string_view GetName(ENUM_UIScene scene);  // of its buttons: "Mail"; empty if no menu offers it
    static std::string_view GetSprite(ENUM_UIScene scene);
    static std::string GetTitle(ENUM_UIScene scene);
    static std::vector<ENUM_UIScene> All();               // that have a name, in the order of their ids
};

struct ENUM_ResourcesType_Extention {
    // "14-01-0004"; empty for what only activities count.
    static std::string GetResourcesTypeCodeStr(ENUM_UIResourcesType type);
    static std::string GetResourcesPictureStr(ENUM_UIResourcesType type);
    static ENUM_UIResourcesType GetResourcesTypeByCode(int code);  // None_ for anything else
    static bool ShowsMaximum(ENUM_UIResourcesType type);           // "now/max"; the others show what there is
    static void Sort(std::vector<ENUM_UIResourcesType>& types);    // as all bars show them
};

struct ENUMTypeExtensions {
    static std::string ToName(int enhanceCode);  // what an enhancement changes: "Life"; empty for an unknown one
};

}  // namespace pelagor
