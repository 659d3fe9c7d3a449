// Draws solid things on the card as one camera sees them, with their light and their shadows.
#pragma once
#include "engine/objects/space.h"
#include "engine/pictures/camera.h"
#include "engine/pictures/gl.h"
#include "engine/pictures/scenery.h"
#include "engine/pictures/shapes.h"
#include "engine/pictures/veils.h"

#include <optional>
#include <span>
#include <vector>

namespace pelagor {

struct Solid {
    const Mesh* mesh;
    const std::vector<std::shared_ptr<Material>>* materials;
    Transform transform;
};

struct Sight {
    View view;
    float nearest = 0.1f, farthest = 1000;  // units from the eye; `farthest` counts only without perspective
    Vec2 size;                              // of the picture, in pixels
    Box part{{}, size};                     // of it that is drawn
};

struct CopyProgram;  // see solid_tools.h

// All that decides about one camera's part of a picture. When two are equal, nothing needs to be drawn again.
class RenderPass {
public:
    struct Four {
        float x = 0, y = 0, z = 0, w = 0;
        Four() = default;
        Four(float x, float y, float z, float w) : x(x), y(y), z(z), w(w) {}
        Four(Vec3 v, float w = 0) : x(v.x), y(v.y), z(v.z), w(w) {}
        Four(Color c) : x(c.r), y(c.g), z(c.b), w(c.a) {}
        friend bool operator==(const Four&, const Four&) = default;
    };
    struct Backdrop {
        Color color{0, 0, 0, 0};
        std::shared_ptr<const Texture> sky;
        float turn = 0;  // in widths of the picture
        friend bool operator==(const Backdrop&, const Backdrop&) = default;
    };

    RenderPass(std::span<const Solid> solids, const Sight& sight, const Lighting& lighting);
    friend bool operator==(const RenderPass&, const RenderPass&) = default;

    void draw(const RenderTarget& target) const;
    static void prepare();  // what the card needs for the first one

    Veil::Cloth veils;                 // over all solid things
    bool hollow = false;               // things may be seen from their inside
    std::optional<Backdrop> backdrop;  // none: what was drawn before shows behind it all

    // These are for the drawing itself.
    struct Uniforms {  // as the programs on the card read them
        Four view[4], shadow[3];
        Four sun, glow, sky, ground, haze, rim, behind, up, eye, forward, amounts, size;
        friend bool operator==(const Uniforms&, const Uniforms&) = default;
    };
    struct Copy;

private:
    void see(std::vector<Copy>& copies, const Sight& sight);
    void shine(const Lighting& lighting);
    void castShadows(const std::vector<Copy>& copies, Vec3 sun);
    void list(std::vector<Copy>& copies, float figures);
    void addRows(const Copy& copy, float figures);

    struct Group {  // copies of one mesh
        int order, length;  // its triangles
        int first, step;    // in the table
        int count = 0, seen = 0, outlined = 0;
        friend bool operator==(const Group&, const Group&) = default;
    };
    void beginPart(const RenderTarget& target) const;
    void drawCopies(const CopyProgram& program, int Group::*count) const;

    Uniforms uniforms_;
    Box part_;
    std::vector<Four> table_;
    std::vector<Group> groups_;
    int meshes_ = 0;  // Meshes::number() when the groups got their places
    int side_ = 0;    // of the picture of the shadows; 0 for none
};

}  // namespace pelagor
