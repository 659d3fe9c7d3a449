// With lessons, which tests do without unless they ask:   struct WildPupil : Taught, WildPlayer {};
#pragma once
#include "presentation/lessons/teaching_system.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

struct Taught {
    Taught() { IMonoUIHandler::Rigest = &TeachingSystem::Rigest; }
    ~Taught() { IMonoUIHandler::Rigest = nullptr; }
};

}  // namespace pelagor
