/*
 * Gives single elements of a canvas a behaviour that runs from the engine's calls: a chart that
 * rebuilds its mesh, an element kept over the outermost canvas, filters that decide pixel by pixel
 * whether a press is caught, and effects that start on demand. The parts share no state; they find
 * what they need around their own object.
 */
#include "ui/parts/canvas_widgets.h"

#include "engine/motion/clip_player.h"
#include "engine/objects/collider.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"
#include "engine/screens/layout.h"
#include "ui/rectangles.h"
#include "ui/tools.h"

#include <cmath>

namespace pelagor {

// ---- a chart ----

const Fields CanvansPolygon::fields{{"color", &CanvansPolygon::color}};

void CanvansPolygon::SetPolygon(std::vector<float> radius) {
    RadiusList_ = std::move(radius);
    markDirty();
    touch();
}

void CanvansPolygon::Rebuild(Mesh& mesh, const Box&) const {
    int sides = int(RadiusList_.size());
    // Fewer than three values enclose no area, so nothing is added to the mesh.
    if (sides < 3) return;
    mesh.vertices = {{0, 0}};
    mesh.uvs = {{0.5f, 0.5f}};
    for (int i = 0; i < sides; ++i) {
        double angle = i * 2 * M_PI / sides;
        Vec2 way{float(std::sin(angle)), float(std::cos(angle))};
        mesh.vertices.push_back(way * RadiusList_[std::size_t(i)]);
        mesh.uvs.push_back((way + Vec2{1, 1}) / 2);
        // Each triangle joins the centre, vertex 0, to two neighbours on the rim; with 3 sides the
        // last one is 0, 3, 1, where the remainder closes the ring.
        for (int corner : {0, i + 1, (i + 1) % sides + 1}) mesh.triangles.push_back(corner);
    }
}

// ---- its place on the canvas ----

const Fields CanvasSortOrder::fields{FIELDS(CanvasSortOrder, Type)};

void CanvasSortOrder::started() { Tool_ScreenUI::Canvas_SortOrder(Type, object()->get<Canvas>()); }

void AlwaysCanvansCenter::started() {
    if (auto canvas = GetTopmostCanvas(object())) resize(*object(), ownRect(*canvas->object()).size);
}

void AlwaysCanvansCenter::lateUpdate() {
    auto canvas = GetTopmostCanvas(object());
    // Taking away the offset from the canvas cancels it, whichever parent moved since the last
    // frame.
    if (canvas) moveTo(*object(), object()->rect.position - GetLocalRelativePosition(*object(), *canvas->object()));
}

void Hole::created() { if (auto own = object()->get<Graphic>()) own->color = own->color->with(0); }

bool Hole::catches(Vec2 pixel) const {
    auto element = elementOf(*object());
    // Inside the rectangle the answer is false, which lets the press through; without an element
    // it is caught everywhere.
    return !element || !element->rect.has(element->toOwn(pixel));
}

bool UI_PolygonBtn::catches(Vec2 pixel) const {
    auto element = elementOf(*object());
    return element && object()->get<Collider>()->has(toWorld(*object(), element->toOwn(pixel)).xy());
}

// ---- effects ----

void TapParticle::created() {
    effect_ = childAt(object(), 0);
    particles_ = childAt(effect_, 0)->get<ParticleSystem>();
    stage().survive(object());
}

void TapParticle::update() {
    auto& input = stage().input;
    if (!input.down || !particles_) return;
    moveTo(*effect_, ScreenToCanvasPosition(*object(), input.position));
    particles_->play();
}

void uiAni_PopEffect::created() {
    auto image = object()->get<Image>();
    image->color = image->color->with(0);
}

void uiAni_PopEffect::DoAction() { object()->get<ClipPlayer>()->play("BoxAnim@effect"); }

}  // namespace pelagor
