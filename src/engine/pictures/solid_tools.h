// What the card needs for solid things: programs, and what they read. For solids.cpp alone.
#pragma once
#include "engine/pictures/solids.h"

namespace pelagor {

struct CopyProgram : Program {  // draws many copies of one mesh with one call
    using Program::Program;
    GLint copies = value("copies");
};

class SolidTools {
public:
    SolidTools();
    void read(const Shot::Look& look, std::vector<Shot::Four> table) const;  // from now on
    void beginShadows(int side);
    void drawSky(const Shot::Backdrop& backdrop) const;
    void drawVeils(const std::vector<Veil::Corner>& corners) const;

    const CopyProgram things, shadows, outlines;

private:
    Program sky_, veils_;
    GLint turn_ = sky_.value("turn");
    Numbered<glGenTextures, glDeleteTextures> table_, depths_;
    Numbered<glGenFramebuffers, glDeleteFramebuffers> shadowed_;
    Numbered<glGenVertexArrays, glDeleteVertexArrays> array_;
    Numbered<glGenBuffers, glDeleteBuffers> look_, corners_;
    int side_ = 0;
};

}  // namespace pelagor
