// Spare: a scene that a camera draws into a picture on the screen, to be touched there as if it were the scene itself.
//
//     "img_Stage": { "with": { "RawImage": {}, "UI3D_SceneTexture": { "baseRaycasters": ["RenderCamera"] } } }
#pragma once
#include "engine/objects/collider.h"
#include "engine/pictures/camera.h"
#include "engine/screens/raw_image.h"

#include <string>
#include <vector>

namespace pelagor {

// Where a press on the image lies in the camera's own picture. What is beside the image counts as its edge.
std::optional<Vec2> PixelBehind(const RawImage& image, Vec2 screenPixel, const Camera& camera);

// Whatever the cameras show hears of presses, clicks and releases.
class UI3D_SceneTexture : public Component, public IPointerDown, public IPointerUp, public IPointerClick {
public:
    std::vector<Ref<SceneCaster>> baseRaycasters;  // on the cameras that draw the scene
    static const Fields fields;

    void OnPointerDown(PointerData& data) override;
    void OnPointerUp(PointerData& data) override;
    void OnPointerClick(PointerData& data) override { send(PointerKind::Click, data); }

private:
    std::vector<Hit> hitsBehind(Vec2 screenPixel) const;    // what is in front first
    Ref<Object> send(PointerKind kind, PointerData& data);  // returns what lies in front under the finger
    Ref<Control> selectObject_;  // pressed, and not yet released
};

// Calls operations of the thing that was pressed, by their names. Without any, the thing is clicked.
class RT_Raycast : public Component, public IPointerDown {
public:
    Ref<Camera> miniMapCam;
    std::vector<std::string> MethodString;
    static const Fields fields;
    void OnPointerDown(PointerData& data) override;
};

}  // namespace pelagor
