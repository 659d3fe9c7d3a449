// Things whose names have parts: "AdjustColor_0@Mask" is a Mask. Those of loaded assets count, too.
#pragma once
#include "engine/objects/object.h"

#include <string_view>
#include <vector>

namespace pelagor {

struct Tool_SceneObject {
    static Ref<Object> Find(std::string_view name);
    static std::vector<Ref<Object>> FindType(std::string_view type, std::size_t part, std::string_view delimiter);
};

}  // namespace pelagor
