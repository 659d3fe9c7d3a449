// How finger and mouse reach the things on the screen and in the scene.
//
// An event goes to the hit object or its nearest ancestor with a running handler of that kind, and there to all of them.
// A component handles a kind by being one of the interfaces below.
#pragma once
#include "engine/object.h"

#include <vector>

namespace pelagor {

class Camera;

struct Hit {
    Ref<Object> object;
    float distance = 0;
    Vec3 point;           // in the world, where a ray met it
};

struct PointerData {
    int finger = 0;
    Vec2 position;        // in pixels
    Vec2 movement;        // since the last event; for the first one of a drag, since the press
    Ref<Camera> camera;   // under which it was pressed; none on an overlay canvas
    Hit hit;              // may be overwritten before the event is sent on
    Ref<Object> pressed, dragged;
};

enum class PointerKind { Enter, Exit, Down, Up, Click, BeginDrag, Drag, EndDrag };

struct IPointerEnter { virtual void OnPointerEnter(PointerData&) = 0; };
struct IPointerExit { virtual void OnPointerExit(PointerData&) = 0; };
struct IPointerDown { virtual void OnPointerDown(PointerData&) = 0; };
struct IPointerUp { virtual void OnPointerUp(PointerData&) = 0; };
struct IPointerClick { virtual void OnPointerClick(PointerData&) = 0; };
struct IBeginDrag { virtual void OnBeginDrag(PointerData&) = 0; };
struct IDrag { virtual void OnDrag(PointerData&) = 0; };
struct IEndDrag { virtual void OnEndDrag(PointerData&) = 0; };

// Sends the event to the object or its nearest ancestor that handles it, and says who that was.
Ref<Object> sendUp(Object* object, PointerKind kind, PointerData& data);
std::vector<Hit> castAll(Vec2 position);  // everything under a pixel, what is in front first

}  // namespace pelagor
