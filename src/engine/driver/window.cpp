#include "engine/driver/window.h"

#include "base/json.h"
#include "base/log.h"
#include "engine/objects/stage.h"
#include "engine/pictures/gl.h"
#include "engine/pictures/render_pass.h"
#include "engine/pictures/sprites.h"
#include "engine/screens/screen_painter.h"

#include <SDL2/SDL.h>

#include <chrono>
#include <thread>

namespace pelagor {

using Clock = std::chrono::steady_clock;

struct Window::Inside {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    std::unique_ptr<Painter> painter;
    Clock::time_point last = Clock::now();                       // when this picture began
    Clock::time_point touched = last + std::chrono::seconds(3);  // by the player; at first the game still opens
    bool minimised = false, typing = true, changed = false;
    SDL_Rect field{};                                            // the edited one, as the system knows it

    ~Inside() {
        painter.reset();
        if (context) cardCloses();
        SDL_GL_DeleteContext(context);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    // A window counts from its top, and in units that are several pixels each on a dense screen.
    Vec2 unit() const {
        int width = 1, height = 1;
        SDL_GetWindowSize(window, &width, &height);
        return {stage().input.screen.x / float(width), stage().input.screen.y / float(height)};
    }
    Vec2 pixel(int x, int y) const { return Vec2{0, stage().input.screen.y} + unit() * Vec2{float(x), -float(y)}; }

    void showField() {
        auto& [corner, size] = stage().input.field;
        float top = stage().input.screen.y - corner.y - size.y;
        Vec2 unit = this->unit();
        SDL_Rect place{int(corner.x / unit.x), int(top / unit.y), int(size.x / unit.x), int(size.y / unit.y)};
        if (SDL_RectEquals(&place, &field)) return;

        field = place;
        SDL_SetTextInputRect(&field);
    }

    void measure() {
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(window, &width, &height);
        Vec2 size{float(width), float(height)};
        if (width > 0 && height > 0) stage().input.screen = size;
    }

    void openCard() {
        cardOpens();
        RenderPass::prepare();
        painter = std::make_unique<Painter>(Painter::Shows::Motion);
    }

    void hear(const SDL_Event& event);
    void hear(const SDL_WindowEvent& event);
    void press(const SDL_KeyboardEvent& event);
    void offerKeyboard();
    void rest() const;
};

static Touch::Phase phaseOf(Uint32 type) {
    if (type == SDL_MOUSEBUTTONDOWN || type == SDL_FINGERDOWN) return Touch::Began;
    return type == SDL_MOUSEBUTTONUP || type == SDL_FINGERUP ? Touch::Ended : Touch::Moved;
}

void Window::Inside::press(const SDL_KeyboardEvent& event) {
    auto& input = stage().input;
    SDL_Keycode key = event.keysym.sym;
    if (key == SDLK_BACKSPACE) {
        input.type("\b");
    } else if (event.repeat) {  // held letters come again as text; of all other keys, only the erase key does
        return;
    } else if (key == SDLK_RETURN || key == SDLK_KP_ENTER) {
        input.type("\n");
    } else if (key == SDLK_v && event.keysym.mod & KMOD_CTRL) {
        char* text = SDL_GetClipboardText();
        input.type(text);
        SDL_free(text);
    } else if (key == SDLK_ESCAPE || key == SDLK_AC_BACK) {
        input.back();
    } else if (key == SDLK_F11) {
        bool isFull = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP;
        SDL_SetWindowFullscreen(window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
    }
}

void Window::Inside::hear(const SDL_Event& event) {
    auto& input = stage().input;
    if (event.type != SDL_WINDOWEVENT) touched = Clock::now();

    switch (event.type) {
        case SDL_QUIT: stage().quit(); break;
        case SDL_WINDOWEVENT: hear(event.window); break;
        case SDL_RENDER_DEVICE_RESET: openCard(); break;  // a phone took it away meanwhile

        case SDL_MOUSEMOTION: {
            Vec2 place = pixel(event.motion.x, event.motion.y);
            if (event.motion.state & SDL_BUTTON_LMASK) input.touch(Input::mouse, Touch::Moved, place);
            else input.move(place);
            break;
        }
        case SDL_MOUSEBUTTONDOWN: case SDL_MOUSEBUTTONUP: {
            Vec2 place = pixel(event.button.x, event.button.y);
            if (event.button.button == SDL_BUTTON_LEFT) input.touch(Input::mouse, phaseOf(event.type), place);
            break;
        }
        case SDL_MOUSEWHEEL: input.turn(event.wheel.preciseY); break;
        case SDL_FINGERDOWN: case SDL_FINGERMOTION: case SDL_FINGERUP: {
            Vec2 place = Vec2{event.tfinger.x, 1 - event.tfinger.y} * input.screen;
            int finger = 1 + int(event.tfinger.fingerId % 1000);  // 0 is the mouse
            input.touch(finger, phaseOf(event.type), place);
            break;
        }

        case SDL_KEYDOWN: {
            bool belongsToText = !input.composed.empty();  // it chooses among the letters that are being composed
            if (!belongsToText) press(event.key);
            break;
        }
        case SDL_TEXTEDITING: input.composed = event.edit.text; break;
        case SDL_TEXTEDITING_EXT:
            input.composed = event.editExt.text;
            SDL_free(event.editExt.text);
            break;
        case SDL_TEXTINPUT:
            input.composed.clear();
            input.type(event.text.text);
            break;
    }
}

void Window::Inside::hear(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_EXPOSED:  // a new painter draws the picture again even if it looks the same
            painter = std::make_unique<Painter>(Painter::Shows::Motion);
            break;
        case SDL_WINDOWEVENT_FOCUS_GAINED: stage().setFocus(true); break;
        case SDL_WINDOWEVENT_FOCUS_LOST: stage().setFocus(false); break;
        case SDL_WINDOWEVENT_MINIMIZED:
            minimised = true;
            stage().setPaused(true);
            break;
        case SDL_WINDOWEVENT_RESTORED:
            if (std::exchange(minimised, false)) stage().setPaused(false);
            break;
    }
}

// ---- its opening ----

static void setIcon(SDL_Window* window, const std::string& sprite) {
    constexpr int size = 128;
    auto& figure = sprites().find(sprite).figure;
    if (!figure) return;

    Pixels picture = figure->draw(size, size, 0);
    void* pixels = picture.data.data();
    auto icon = SDL_CreateRGBSurfaceWithFormatFrom(pixels, size, size, 32, size * 4, SDL_PIXELFORMAT_ARGB8888);
    SDL_SetWindowIcon(window, icon);
    SDL_FreeSurface(icon);
}

static void setHints() {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // a finger is a finger, the mouse a mouse
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_VIDEO_HIGHDPI_DISABLED, "0");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // or else a long sentence comes in pieces
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
}

static bool findDisplay() {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    return std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen";  // SDL's way to say that there is none
}

static SDL_Window* makeWindow(const std::string& title) {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);

    SDL_Rect room{0, 0, 1280, 720};
    SDL_GetDisplayUsableBounds(0, &room);
    int highest = std::min(room.h, room.w * 9 / 16);
    int height = std::min(1080, highest * 9 / 10);  // a little of the desktop stays in sight
    int width = height * 16 / 9;

    constexpr int centered = SDL_WINDOWPOS_CENTERED;
    constexpr auto flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    return SDL_CreateWindow(title.c_str(), centered, centered, width, height, flags);
}

std::unique_ptr<Window> Window::open(const std::string& title, const std::string& icon) {
    setHints();
    auto in = std::make_unique<Inside>();
    bool hasDisplay = findDisplay();
    if (hasDisplay) in->window = makeWindow(title);
    if (!in->window) {
        logWarning(std::string("no window: ") + (hasDisplay ? SDL_GetError() : "no display"));
        return nullptr;
    }

    SDL_SetWindowMinimumSize(in->window, 640, 360);
    cardCloses();
    in->context = SDL_GL_CreateContext(in->window);
    if (!in->context)
        throw DataError(std::string("This game needs a graphics driver with OpenGL ES 3: ") + SDL_GetError());

    SDL_GL_SetSwapInterval(1);
    in->openCard();
    setIcon(in->window, icon);
    in->measure();
    return std::unique_ptr<Window>(new Window(std::move(in)));
}

Window::Window(std::unique_ptr<Inside> inside) : in_(std::move(inside)) { stage().draw += bind(this, &Window::draw); }
Window::~Window() = default;

void Window::draw() {
    in_->painter->begin(stage().input.screen);
    paintStage(*in_->painter);
    drawOnWindow(stage().input.screen);
    in_->changed = in_->painter->end();
}

// ---- its frames ----

// A phone shows a keyboard on its screen while a field is being edited.
void Window::Inside::offerKeyboard() {
    bool isNeeded = stage().input.typing;
    bool isThere = std::exchange(typing, isNeeded);
    if (isNeeded && !isThere) SDL_StartTextInput();
    if (isThere && !isNeeded) SDL_StopTextInput();
    if (isNeeded) showField();
}

bool Window::frame() {
    SDL_Event event;
    if (in_->minimised && SDL_WaitEvent(&event)) in_->hear(event);
    while (SDL_PollEvent(&event)) in_->hear(event);

    auto now = Clock::now();
    std::chrono::duration<float> passed = now - std::exchange(in_->last, now);
    if (in_->minimised) {  // only real time goes on
        stage().step(passed.count());
        return !stage().quits();
    }

    constexpr float longest = 1;  // of the game in one frame: on a very slow machine nobody could react otherwise
    in_->measure();
    in_->offerKeyboard();
    stage().step(std::min(passed.count(), longest));
    if (stage().quits()) return false;  // without a picture: drivers can wait for ever for a display that has gone

    if (in_->changed) SDL_GL_SwapWindow(in_->window);
    if (!in_->painter->lacks()) in_->rest();
    return true;
}

// Waits until the next picture is due: the screen's next one, or, where the processor has to draw them, a later one as
// long as the player only looks on.
void Window::Inside::rest() const {
    using namespace std::chrono;
    SDL_DisplayMode screen{};
    SDL_GetWindowDisplayMode(window, &screen);
    int rate = screen.refresh_rate > 0 ? screen.refresh_rate : 60;
    duration<double> untilNext(0.95 / rate);  // a little less, as swapping may wait by itself
    std::this_thread::sleep_until(last + untilNext);

    bool onlyLooksOn = Clock::now() - touched >= 1s;
    if (!cardIsImitated() || !onlyLooksOn) return;

    duration<double> untilLater(1.0 / 20);
    auto left = duration_cast<milliseconds>(last + untilLater - Clock::now());
    if (left.count() > 0) SDL_WaitEventTimeout(nullptr, int(left.count()));
}

}  // namespace pelagor
