// Every dialog, notice and loading picture as the player sees it: in pictures/, and nothing may stick out of the screen.
#include "screens.h"

#include "engine/pictures/picture.h"
#include "engine/screens/canvases.h"
#include "ui/connect_hold.h"
#include "ui/dialog_system.h"
#include "ui/normal_dialog.h"
#include "ui/scene/scene_change_form.h"
#include "ui/toasts.h"

#include <filesystem>

using namespace pelagor;
using enum ENUM_DialogButtonType;

namespace {

const std::string sentence = "The harbour master asks whether the three old boats behind the lighthouse may be taken apart. ";

struct Looks : Screens {
    std::string longText;
    // Six sentences in a row make a text that has to wrap, so the looks below meet both a short
    // and a long text.
    Looks() { for (int i = 0; i < 6; ++i) longText += sentence; }

    // Lays the current screen out at 1920 x 1080 and then at 960 x 540, and checks its texts at
    // both sizes. The picture is saved after the loop, so it shows the smaller size. Each call
    // also moves time on by 0.1 seconds, which counts for notices that go by themselves.
    void look(const std::string& name) {
        std::filesystem::create_directories("pictures");
        for (float height : {1080.0f, 540.0f}) {
            stage().input.screen = {height * 16 / 9, height};
            // One step after the change of size, so that the layout follows before the boxes are
            // measured.
            play(0.05f);
            for (auto& element : elementsOnScreen()) {
                auto text = element.object->get<Text>();
                if (!text || text->text->empty() || element.clip.size != stage().input.screen) continue;  // what a mask cuts off may
                Box box = element.bounds();
                // One unit of slack on each side keeps rounding from failing a box that ends right
                // at the edge.
                EXPECT_TRUE(box.corner.x >= -1 && box.corner.y >= -1 && box.corner.x + box.size.x <= stage().input.screen.x + 1 &&
                            box.corner.y + box.size.y <= stage().input.screen.y + 1)
                    << name << ": " << element.object->name() << " sticks out";
                EXPECT_GE(text->fit(text->inside(element.rect).size), 0.6f) << name << ": " << element.object->name() << " is too small to read";
            }
        }
        EXPECT_TRUE(savePicture("pictures/" + name + ".png"));
    }
};

}  // namespace

TEST_F(Looks, Questions) {
    escape->ExitGame();
    look("dialog_quit");
    // Each dialog is closed before the next one opens, or the next picture would show both.
    press("ui_DialogWindow_Button_Cancel");
    auto close = UIWin_DialogSystem::Dialog_Window({"", sentence}, tell<>(""), true, {OK});
    look("dialog_untitled");
    close->DestroyMe();
    auto button = [](int answer) { return DataUI_DialogWindow_Button::Preset(answer); };
    close = UIWin_DialogSystem::Dialog_Window({"A letter from the harbour master", longText}, tell<>(""), true, {button(5), button(6), button(4)});
    look("dialog_long");
}

TEST_F(Looks, Messages) {
    auto window = UIWin_DialogWindow_Normal::Create(nullptr, "Oops", "Something went wrong.", {}, {.contentType = ENUM_DialogContentType::ClickConfirm});
    look("message_short");
    // Messages are appended, so the window now holds its first sentence and eighteen more.
    for (int i = 0; i < 3; ++i) window->AddMessage(longText);
    look("message_long");
    window->DestroyMe();
    PGDialogBridgeNew bridge;
    // Four lines is as many as the window shows together; a fifth would wait its turn and be
    // missing from the picture.
    for (auto text : {"Wood has arrived", "The mill is ready", "Somebody knocks at the gate", "A letter came"}) bridge.StaticLineMarqueeDialog(text, {});
    play(1.8f);
    look("message_lines");
}

TEST_F(Looks, Notices) {
    UIWin_DialogSystem::Dialog_Center({"Not enough wood", "Opens at level 12", sentence});
    // The three notices are up by now and go after about two seconds, so the picture has to be
    // taken in between.
    play(1.7f, 1 / 100.0f);
    look("notices");
    // Long enough for the centre notices to be gone before the next picture.
    play(3);
    UIWin_DialogSystem::Dialog_System({"The servers rest tonight from 2 to 3 o'clock."});
    auto banner = MonoUI_Dialog_Marquee::Create(rootCanvas());
    banner->ShowDialog({longText});
    play(2);
    look("notice_and_banner");
}

TEST_F(Looks, Waiting) {
    MonoUI_ConnectHold::Instance()->ShowConnect();
    play(1.2f);
    look("waiting");
    MonoUI_ConnectHold::Instance()->HideConnect();
    MonoUI_ConnectHold_Center::Instance()->ShowConnect();
    play(1.2f);
    look("waiting_centre");
    MonoUI_ConnectHold_Center::Instance()->HideConnect();
    auto form = createScreen<UIForm_SceneChange>(rootCanvas());
    form->Show_SignIn();
    look("loading_signin");
    // The same form goes from one look to the other, so this also shows that nothing of the
    // sign-in look stays behind.
    form->Show_Random();
    play(1.2f);
    look("loading");
}
