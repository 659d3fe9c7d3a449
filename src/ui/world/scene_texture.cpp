/*
 * Carries presses on a picture over into the scene that a camera draws there. PixelBehind turns a
 * screen position into a camera pixel; UI3D_SceneTexture casts from it through its casters and
 * sends the event to the foremost hit, while RT_Raycast follows one ray and clicks or calls what
 * it meets.
 */
#include "ui/world/scene_texture.h"

#include "engine/objects/object_files.h"
#include "engine/objects/operations.h"
#include "engine/screens/canvases.h"

#include <algorithm>

namespace pelagor {

const Fields UI3D_SceneTexture::fields{FIELDS(UI3D_SceneTexture, baseRaycasters)};
const Fields RT_Raycast::fields{FIELDS(RT_Raycast, miniMapCam, MethodString)};

std::optional<Vec2> PixelBehind(const RawImage& image, Vec2 screenPixel, const Camera& camera) {
    auto element = elementOf(*image.object());
    if (!element) return {};

    Vec2 size = element->rect.size;
    Vec2 way = element->toOwn(screenPixel) - element->rect.corner;
    constexpr float inside = 0.999f;  // the far edges lie outside a picture
    // A press 50 from the corner of an image 200 wide gives 0.25, which is 256 in a camera picture
    // 1024 wide. A press 10 before the corner gives 0.
    Vec2 part{std::clamp(way.x / size.x, 0.0f, inside), std::clamp(way.y / size.y, 0.0f, inside)};

    Box picture = camera.pixels();
    return picture.corner + picture.size * part;
}

std::vector<Hit> UI3D_SceneTexture::hitsBehind(Vec2 screenPixel) const {
    auto image = object()->get<RawImage>();
    std::vector<Hit> hits;
    for (auto& caster : baseRaycasters) {
        if (!caster || !caster->running()) continue;
        auto pixel = PixelBehind(*image, screenPixel, *caster->object()->get<Camera>());
        if (pixel) std::ranges::copy(caster->hitsAt(*pixel), std::back_inserter(hits));
    }

    // The hits were appended caster by caster, so they need an order across cameras; equal ones
    // keep that of baseRaycasters.
    std::ranges::stable_sort(hits, isInFront);
    return hits;
}

Ref<Object> UI3D_SceneTexture::send(PointerKind kind, PointerData& data) {
    auto hits = hitsBehind(data.position);
    if (hits.empty()) return {};

    // Receivers see the hit in the scene; afterwards the caller gets back the outer one.
    auto outer = std::exchange(data.hit, hits.front());
    sendUp(hits.front().object, kind, data);
    data.hit = outer;
    return hits.front().object;
}

void UI3D_SceneTexture::OnPointerDown(PointerData& data) {
    if (auto control = send(PointerKind::Down, data)->get<Control>()) selectObject_ = control;
}

void UI3D_SceneTexture::OnPointerUp(PointerData& data) {
    send(PointerKind::Up, data);
    // The control pressed earlier hears Exit and Up wherever the finger is now. selectObject_ is
    // emptied first, so a later release doesn't reach it again.
    auto pressed = std::exchange(selectObject_, {});  // it may be elsewhere by now, or the finger is
    for (auto kind : {PointerKind::Exit, PointerKind::Up}) sendUp(pressed->object(), kind, data);
}

void RT_Raycast::OnPointerDown(PointerData& data) {
    if (!miniMapCam) return;
    auto pixel = PixelBehind(*object()->get<RawImage>(), data.position, *miniMapCam);
    if (!pixel) return;

    auto way = miniMapCam->rayThrough(*pixel);
    auto hit = ray(way.origin, way.direction).object;
    if (MethodString.empty()) sendUp(hit, PointerKind::Click, data);
    for (auto& method : MethodString) send(hit, method);
}

}  // namespace pelagor
