/*
 * Gives a renderer its own copies of the shared materials when they are first asked for, so that
 * outlining one figure leaves others with the same asset alone.
 */
#include "engine/pictures/renderers.h"

namespace pelagor {

const Fields SolidRenderer::fields{{"solid", &SolidRenderer::shapes}};

Renderer::Materials& Renderer::materials() {
    if (own_.empty())
        for (auto& material : sharedMaterials()) own_.push_back(std::make_shared<Material>(*material));
    return own_;
}

// The first material alone carries the line's colour; RenderPass::Copy reads it there.
void outline(Object& figure, Color color) {
    for (auto& solid : allBelow<SolidRenderer>(&figure, Among::All))
        if (auto& materials = solid->materials(); !materials.empty()) materials.front()->set("_OutlineColor", color);
}

}  // namespace pelagor
