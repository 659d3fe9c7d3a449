// Shows on a screen what a camera draws into a picture.
//
//     camera->texture = image->texture = std::make_shared<Pixels>(512, 512);
#pragma once
#include "engine/pictures/pixels.h"
#include "engine/pictures/screen_painter.h"
#include "engine/screens/controls.h"

namespace pelagor {

class RawImage : public Graphic, public DrawsItself {
public:
    std::shared_ptr<Pixels> texture;
    static const Fields fields;
    void draw(Painter& painter, const Element& element) const override;
};

}  // namespace pelagor
