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
    Vec2 way = element->toOwn(screenPixel) - element->rect.corner, size = element->rect.size;
    Box picture = camera.pixels();
    constexpr float inside = 0.999f;  // the far edges belong to nobody
    return picture.corner + picture.size * Vec2{std::clamp(way.x / size.x, 0.0f, inside), std::clamp(way.y / size.y, 0.0f, inside)};
}

Ref<Object> UI3D_SceneTexture::send(PointerKind kind, PointerData& data) {
    auto image = object()->get<RawImage>();
    std::vector<Hit> hits;
    for (auto& caster : baseRaycasters) {
        if (!caster || !caster->running()) continue;
        if (auto pixel = PixelBehind(*image, data.position, *caster->object()->get<Camera>()))
            std::ranges::copy(caster->hitsAt(*pixel), std::back_inserter(hits));
    }
    std::ranges::stable_sort(hits, isInFront);
    if (hits.empty()) return {};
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
    auto pressed = std::exchange(selectObject_, {});  // it may be elsewhere by now, or the finger is
    for (auto kind : {PointerKind::Exit, PointerKind::Up}) sendUp(pressed->object(), kind, data);
}

void RT_Raycast::OnPointerDown(PointerData& data) {
    auto pixel = miniMapCam ? PixelBehind(*object()->get<RawImage>(), data.position, *miniMapCam) : std::nullopt;
    if (!pixel) return;
    auto way = miniMapCam->rayThrough(*pixel);
    auto hit = ray(way.origin, way.direction).object;
    for (auto& method : MethodString) send(hit, method);
}

}  // namespace pelagor
