// The game's window: shows the stage in it and tells the stage what the player does.
#pragma once
#include "base/living.h"
#include "engine/objects/geometry.h"

#include <memory>
#include <string>

namespace pelagor {

class Window : public Living {
public:
    // None where there is no display; the log says why. The icon is a sprite that shows a figure.
    static std::unique_ptr<Window> open(const std::string& title, const std::string& icon);
    ~Window() override;

    bool frame();  // what the player did, one step, the new picture; false once the game has ended

private:
    struct Inside;
    explicit Window(std::unique_ptr<Inside> inside);
    void draw();
    std::unique_ptr<Inside> in_;
};

}  // namespace pelagor
