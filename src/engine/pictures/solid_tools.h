// What the card needs for solid things: programs, and what they read. For render_pass.cpp alone.
#pragma once
#include "engine/pictures/render_pass.h"

namespace pelagor {

struct CopyProgram : Program {  // draws many copies of one mesh with one call
    using Program::Program;
    GLint copies = value("copies");
};

class SolidTools {
public:
    SolidTools();

    // Sets what the card's programs read from now on.
    void read(const RenderPass::Uniforms& uniforms, const std::vector<RenderPass::Four>& table) const;
    void beginShadows(int side);
    void drawSky(const RenderPass::Backdrop& backdrop) const;
    void drawVeils(const Veil::Cloth& veils) const;

    const CopyProgram things, shadows, outlines;

private:
    Program sky_, veils_, sparks_;
    GLint turn_ = sky_.value("turn");
    GlHandle<glGenTextures, glDeleteTextures> table_, depths_;
    GlHandle<glGenFramebuffers, glDeleteFramebuffers> shadowed_;
    GlHandle<glGenVertexArrays, glDeleteVertexArrays> veilArray_, sparkArray_;
    GlHandle<glGenBuffers, glDeleteBuffers> uniforms_, veilVertices_, sparkRecords_;
    int side_ = 0;
};

}  // namespace pelagor
