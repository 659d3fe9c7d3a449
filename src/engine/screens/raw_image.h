// Shows on a screen what a camera draws into a picture.
//
//     camera->texture = image->texture = std::make_shared<CameraPicture>(512, 512);
#pragma once
#include "engine/pictures/camera_picture.h"
#include "engine/pictures/painter.h"
#include "engine/screens/controls.h"

namespace pelagor {

class RawImage : public Graphic, public DrawsItself {
public:
    std::shared_ptr<CameraPicture> texture;
    static const Fields fields;
    void draw(Painter& painter, const Element& element) const override;
};

}  // namespace pelagor
