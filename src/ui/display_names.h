// How screens show what is only a number elsewhere: the scenes of the menus, and the resources.
#pragma once
#include "core/codes.h"
#include "ui/scene/navigation.h"

#include <string>
#include <vector>

namespace pelagor {

struct ENUM_UISceneExtention {
    static std::string_view GetName(ENUM_UIScene scene);    // of its buttons: "Mail"; empty for a scene that no menu offers
    static std::string_view GetSprite(ENUM_UIScene scene);
    static std::string GetTitle(ENUM_UIScene scene);
};

struct ENUM_ResourcesType_Extention {
    static std::string GetResourcesPictureStr(ENUM_UIResourcesType type);
    static bool ShowsMaximum(ENUM_UIResourcesType type);    // "now/max"; the others show what there is
    static void Sort(std::vector<ENUM_UIResourcesType>& types);  // as all bars show them
};

}  // namespace pelagor
