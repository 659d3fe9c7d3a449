// The small words that solid things are written in. Each shape stands on its origin; sizes are width, height, depth.
//
//   "House": { "solid": ["box 2 1.5 2 wall round 0.1", "roof 2.4 1 2.4 tile at 0 1.5 0", "fir 2 at 2 0 1 at -2 0 0"] }
//
//   box W H D      block W          cylinder W H [upper W]    cone W H        ball W [H]     dome W [H]
//   ring W THICK   plate W [D]      roof W H D                rock W [H D]    turned R Y R Y …, a profile from below
//   path W X Z X Z …, a way along these points        cut D X Y X Y …, an outline sawn from a board
//
// Then, in any order: a tint of the theme, "at X Y Z" (again for each further copy), "turn X Y Z", "scale S",
// "round R" for the edges of a box, "rough R" for an uneven surface, "coast R" for a winding outline, "sides N",
// "soft" for a turned profile that bends through its points, and "glows" for what has light of its own. Other first
// words are groups of shapes from content/data/Shapes.json, with their height.
//
// Where there are too many copies to place by hand, "scatter N W H D SEED" puts N of them anywhere in a box of that
// size. There is a box at each "at", and all are filled alike, so rain falls from one into the next without a seam.
#pragma once
#include "engine/objects/assets.h"
#include "engine/objects/geometry.h"
#include "engine/pictures/material.h"

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

struct Shape {
    std::string kind, tint;
    std::vector<float> size;
    std::vector<Vec3> at;
    Vec3 turn;
    float scale = 1, round = 0, rough = 0, coast = 0;
    int sides = 0;
    bool soft = false, glows = false;
    std::string text;  // as it was written

    static bool parse(Shape& shape, std::string_view text);
};
template <> inline constexpr Type typeOf<Shape>{
    .kind = Kind::Written, .size = sizeof(Shape), .assign = assignAs<Shape>,
    .parse = [](void* shape, std::string_view text) { return Shape::parse(*static_cast<Shape*>(shape), text); },
    .print = [](const void* shape) { return static_cast<const Shape*>(shape)->text; }};

struct Mesh {
    struct Vertex { Vec3 at, normal; int material = 0; float shade = 1; };  // darker near the ground
    std::vector<Vertex> vertices;
    std::vector<int> triangles;                        // three vertices each, clockwise when seen from outside
    std::vector<std::shared_ptr<Material>> materials;  // named by their tints
    Bounds bounds;
    mutable struct { int meshes = 0, place = 0; } onCard;  // see meshes.h
};

enum class Detail { Scene, Portrait, Crowd };  // a single figure is seen from near, one of a hundred hardly

struct ShapeGroups;

// What a thing is made of. Copies share the meshes, which are made when they are first needed.
class Shapes : public std::vector<Shape> {
public:
    const Mesh& mesh(Detail detail = Detail::Scene) const;
    bool hasMesh(Detail detail) const;  // if not, another thread makes it, and some frames later it is there
    void changed() { meshes_ = std::make_shared<Meshes>(); }

private:
    friend class MeshMaker;
    struct Slot {
        std::shared_ptr<const Mesh> mesh;
        bool comes = false;
    };
    using Meshes = std::array<Slot, 3>;  // by the detail
    std::shared_ptr<const Mesh> make(Detail detail, const ShapeGroups& groups) const;

    std::shared_ptr<Meshes> meshes_ = std::make_shared<Meshes>();
};
template <> inline constexpr Type typeOf<Shapes> = listType<Shapes, Shape>(Kind::List);

// Waits for the thread that makes meshes, and forgets those that it hasn't begun. The theme calls this before it
// changes, because that thread reads its tints.
void finishMeshes();

struct ShapeGroups {
    std::map<std::string, Shapes, std::less<>> groups;

    const Shapes* find(std::string_view name) const {
        auto found = groups.find(name);
        return found == groups.end() ? nullptr : &found->second;
    }
};
template <> struct AssetKind<ShapeGroups> {
    static constexpr std::string_view folders[] = {"data"};
    static std::shared_ptr<void> read(const std::string& bytes, const std::string& file);
};

}  // namespace pelagor
