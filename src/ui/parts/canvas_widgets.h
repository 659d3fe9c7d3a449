// Small parts that give elements of a canvas one behaviour each.
#pragma once
#include "engine/objects/pointer.h"
#include "engine/pictures/veils.h"
#include "engine/screens/mesh_graphic.h"

#include <string>
#include <vector>

namespace pelagor {

// A chart of strengths: as many corners as values, the first one at the top and the others clockwise.
class CanvansPolygon : public MeshGraphic {
public:
    static const Fields fields;
    void SetPolygon(std::vector<float> radius);
    void SetPolygon(int sides, float radius) { SetPolygon(std::vector(std::size_t(sides), radius)); }

protected:
    void Rebuild(Mesh& mesh, const Box& rect) const override;

private:
    std::vector<float> RadiusList_;
};

// Stands in the order that the game's table of canvases gives for its use.
class CanvasSortOrder : public Component {
public:
    std::string Type;
    static const Fields fields;
    void started() override;
};

// Covers the outermost canvas, wherever its parent stands.
class AlwaysCanvansCenter : public Component {
public:
    void started() override;
    void lateUpdate() override;
};

// A hole in something that takes presses: what lies behind it can be reached there.
class Hole : public Component, public IHitFilter {
public:
    bool catches(Vec2 pixel) const override;
    void created() override;
};

// A control of any shape: it is met where the flat collider on its object lies.
class UI_PolygonBtn : public Component, public IHitFilter {
public:
    bool catches(Vec2 pixel) const override;
};

// Sparks where the screen is tapped, in every scene. The canvas holds an effect, and that one the particles.
class TapParticle : public Component {
public:
    static constexpr auto Asset = "TapParticle";
    void created() override;
    void update() override;

private:
    Ref<Object> effect_;
    Ref<ParticleSystem> particles_;
};

// A picture that is seen only while its animation plays.
class uiAni_PopEffect : public Component {
public:
    void created() override;
    void DoAction();
};

}  // namespace pelagor
