// What a screen, a model or a scene says wrongly is left out of it, and otherwise only the log tells.
#include "base/log.h"
#include "engine/objects/object_files.h"
#include "engine/pictures/sprites.h"
#include "tests/app/shown_scene.h"

#include <filesystem>

namespace pelagor {

TEST_F(ShownScene, NothingIsLeftOutOfScreensModelsAndScenes) {
    LogCapture mistakes;
    Container content(CONTENT);
    for (auto& file : content.names()) {
        tellAuthor = [&](const std::string& what) { logError(file + ": " + what); };
        auto name = std::filesystem::path(file).stem().string();
        if (auto scene = content.load<Json>(name))
            for (auto& object : scene->items) makeTree(object, file);

        for (auto& image : allBelow<Image>(content.load<Object>(name), Among::All)) {
            auto& sprite = *image->sprite;
            bool isKnown = sprite.empty() || sprites().find(sprite).known;
            EXPECT_TRUE(isKnown) << file << ": " << image->object()->name() << ": no picture is called " << sprite;
        }
    }
    tellAuthor = {};
    for (auto& line : mistakes.lines) ADD_FAILURE() << line;
}

}  // namespace pelagor
