// Sprites that show a model or a thing: posed, lit and outlined, as a picture of any size.
//
//     "12-0*@cheer": { "figure": { "model": "12-0*@skin", "pose": "cheer 0.1", "turn": [18, 8], "ground": true } }
//     "flag": { "figure": { "solid": ["cylinder 0.1 1 wood", "box 0.6 0.4 0.04 red at 0.3 0.6 0"], "turn": [20, 6] } }
//
// With both a model and a solid, the model stands among the solid things. Seen from the front, x grows to the left.
#pragma once
#include "engine/pictures/painter.h"
#include "engine/pictures/shapes.h"

#include <string>

namespace pelagor {

struct Figure {
    enum class Show { Whole, Head, Bust, Scene };  // all but the whole one fill their frame and are cut to its corners

    std::string model, pose;  // an asset; the name of a clip and the second of it: "walk 0.2"
    Shapes solid;
    Show show = Show::Whole;
    Vec2 turn;                // to the left, and downwards, in degrees: its top comes nearer
    Vec3 view;                // of a scene: the picture's middle, to the right and up, and what its shorter side shows
    bool ground = false;      // it throws a shadow on what it stands on
    float edge = 1;           // how strong the dark line around it is
    float fade = 0;           // it is gone at this part of the way to the picture's edge; 0: it doesn't fade
    static const Fields fields;

    bool fillsFrame() const { return show != Show::Whole; }
    Pixels draw(int width, int height, float corner) const;  // cut to corners of that radius
};
inline constexpr std::string_view figureShows[] = {"whole", "head", "bust", "scene"};
template <> inline constexpr std::span<const std::string_view> enumValues<Figure::Show> = figureShows;

// What was drawn is kept under `name`. A figure that takes long may come some pictures later; a scene is waited for.
void paintFigure(Painter& painter, const std::string& name, const Figure& figure, const Box& box, float corner,
                 Tint tint = {}, const Material* material = nullptr);

}  // namespace pelagor
