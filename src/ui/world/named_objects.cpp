/*
 * Finds objects by the parts of their names among all that the stage knows; Find narrows them down
 * by the second part and then compares whole names.
 */
#include "ui/world/named_objects.h"

#include "base/text.h"
#include "engine/objects/stage.h"

namespace pelagor {

std::vector<Ref<Object>> Tool_SceneObject::FindType(std::string_view type, std::size_t part,
                                                    std::string_view delimiter) {
    auto all = stage().allKnown();
    std::erase_if(all, [&](auto& object) {
        auto parts = split(object->name(), delimiter);
        return parts.size() <= part || parts[part] != type;
    });
    return all;
}

Ref<Object> Tool_SceneObject::Find(std::string_view name) {
    auto parts = split(name, "@");
    // Without an "@" there is no second part to search by, so nothing is found.
    if (parts.size() < 2) return {};
    for (auto& object : FindType(parts[1], 1, "@"))
        if (object->name() == name) return object;
    return {};
}

}  // namespace pelagor
