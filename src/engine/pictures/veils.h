// What glows and fades in a scene or on a screen: particles, trails and lines.
//
//   "Sparks": { "with": { "ParticleSystem": { "count": 12, "lasts": 0.6, "speed": 2, "size": 0.15, "tint": "gold" } } }
#pragma once
#include "engine/objects/component.h"
#include "engine/objects/space.h"
#include "engine/pictures/painter.h"

#include <vector>

namespace pelagor {

class Veil : public Component, public DrawsItself {
public:
    struct Vertex {
        Vec3 at;
        Color color;
        friend bool operator==(const Vertex&, const Vertex&) = default;
    };
    struct Spark {  // one particle: the card makes its triangles
        Vec3 at, along, aside;  // the middle, and how far it reaches
        Color color;
        float spikes = 0;       // of a star; 0 for a light with soft edges
        friend bool operator==(const Spark&, const Spark&) = default;
    };
    struct Cloth {
        std::vector<Vertex> vertices;  // three make a triangle
        std::vector<Spark> sparks;
        friend bool operator==(const Cloth&, const Cloth&) = default;
    };

    // Adds what an eye sees that has these directions to its right and upwards.
    virtual void weave(Cloth& cloth, const Transform& transform, Vec3 right, Vec3 up) const = 0;
    void draw(Painter& painter, const Element& element) const override;
};

// On a screen, its units are pixels of the reference screen.
class ParticleSystem : public Veil {
public:
    int count = 10;                 // that come at once
    float rate = 0;                 // that follow in a second, as long as it plays
    float lasts = 1;                // seconds that one is seen
    float speed = 1, fall = 0;      // units in a second; how much faster they sink in each
    float size = 0.1f, area = 0;    // how far from the middle they may begin
    float stretch = 0;              // each is longer by so many seconds of its way, like a spark
    int spikes = 0;                 // if there are any, each is a star
    bool ring = false;              // each is a ring that widens on the ground
    Color tint;
    bool loop = false, playsAtStart = true;
    bool inPauses = false;          // goes on while the game stands still
    static const Fields fields;

    void play();
    void stop() { playing_ = false; }
    bool isPlaying() const { return playing_ || !all_.empty(); }
    void started() override { if (playsAtStart) play(); }
    void animate() override;
    void weave(Cloth& cloth, const Transform& transform, Vec3 right, Vec3 up) const override;

private:
    struct Particle { Vec3 at, way; float age, lasts, size; };
    void add();
    Spark sparkOf(const Particle& p, const Transform& transform, Vec3 right, Vec3 up) const;
    void weaveRing(std::vector<Vertex>& vertices, const Transform& transform, const Particle& p) const;

    std::vector<Particle> all_;
    bool playing_ = false;
    float due_ = 0, time_ = 0;
};

// A line through its points, which are places in the world.
class LineRenderer : public Veil {
public:
    std::vector<Vec3> points;
    float startWidth = 0.1f, endWidth = 0.1f;
    Color startColor, endColor;
    static const Fields fields;

    void weave(Cloth& cloth, const Transform& transform, Vec3 right, Vec3 up) const override;
};

// Follows its object, from its present place back to where it was some time ago.
class TrailRenderer : public LineRenderer {
public:
    TrailRenderer() {
        endWidth = 0;
        endColor = Color().with(0);
    }
    float time = 0.4f;
    static const Fields fields;

    void clear() {
        points.clear();
        times_.clear();
    }
    void disabled() override { clear(); }
    void lateUpdate() override;

private:
    std::vector<double> times_;
};

}  // namespace pelagor
