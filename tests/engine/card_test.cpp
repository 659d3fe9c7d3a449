// The game on a real graphics card that is as poor as OpenGL ES 3 allows. Calls to the driver come by here first.
#include "engine/driver/driver.h"
#include "engine/driver/picture.h"
#include "engine/pictures/quality.h"
#include "engine/screens/controls.h"
#include "engine/screens/scene_painter.h"
#include "tests/engine/stage_fixture.h"

#include <GLES3/gl3.h>
#include <dlfcn.h>

using namespace pelagor;

static bool isPoor = false;
constexpr GLint longest = 2048;  // side of a picture

// The first parameter is there only for its type, which gives the found address the right
// signature. RTLD_NEXT skips the definitions in this program; without it the functions below would
// find and call themselves without end.
template <class Function> static Function* driver(Function&, const char* name) {
    return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}

const GLubyte* glGetString(GLenum what) {
    static auto* ask = driver(glGetString, "glGetString");
    return isPoor && what == GL_RENDERER ? reinterpret_cast<const GLubyte*>("poor") : ask(what);
}

void glGetIntegerv(GLenum what, GLint* value) {
    static auto* ask = driver(glGetIntegerv, "glGetIntegerv");
    ask(what, value);
    // The driver answers first, and only these two limits are then replaced.
    if (isPoor && (what == GL_MAX_TEXTURE_SIZE || what == GL_MAX_RENDERBUFFER_SIZE)) *value = longest;
}

void glTexStorage2D(GLenum target, GLsizei levels, GLenum format, GLsizei width, GLsizei height) {
    static auto* make = driver(glTexStorage2D, "glTexStorage2D");
    // A picture that is too large gets no storage at all, so code that ignores the limit shows up
    // in the comparison below.
    if (!isPoor || std::max(width, height) <= longest) make(target, levels, format, width, height);
}

TEST_F(Engine, TheFinestPicturesFitOnAnyCard) {
    registerControls();
    registerScene();
    stage().input.screen = {1200, 300};
    open("Solids");
    // A copy, since takePicture() returns a reference and the second call could change what it
    // refers to.
    auto usual = takePicture();
    isPoor = true;
    // Twice 1200 is 2400, more than the 2048 that the poor card allows.
    quality.renderScale = 2;
    auto& fine = takePicture();
    // Both switches outlive this test, so they are put back before anything is compared.
    isPoor = false;
    quality.renderScale = 1;
    double apart = 0;
    for (size_t i = 0; i < usual.data.size(); ++i) apart += std::abs(unpack(usual.data[i]).g - unpack(fine.data[i]).g);
    // The mean difference in green, where 1 is the full range. An empty picture fails as well,
    // because 0 / 0 is not less than anything.
    EXPECT_LT(apart / double(usual.data.size()), 0.01);
}
