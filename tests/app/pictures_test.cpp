// Every screen and scene as the player has it: pictured at three shapes of window, and nothing may be out of place. A
// new screen gets its line in the table below. What has none is pictured as its file says.
#include "account/bundles/download_handler.h"
#include "account/bundles/slideshow.h"
#include "account/settings/setting_handler.h"
#include "account/signin/give_name.h"
#include "account/signin/own_account.h"
#include "app/own_films.h"
#include "core/messages.h"
#include "data/player_ads.h"
#include "engine/driver/driver.h"
#include "screens/home/ads_info.h"
#include "tests/app/blemishes.h"
#include "tests/app/played_game.h"
#include "tests/requests/scripted_sender.h"
#include "ui/dialogs/connect_hold.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/normal_dialog.h"
#include "ui/dialogs/toasts.h"
#include "ui/items/stage_info.h"
#include "ui/player/quick_menu.h"
#include "ui/root_canvas.h"
#include "ui/scene/navigation.h"
#include "ui/scene/scene_change_form.h"

#include <filesystem>

using namespace pelagor;
using enum ENUM_DialogButtonType;

namespace {

// Takes the first such part below the Canvas. The screen has to be open already and have one, as
// an empty list is not caught here.
template <class Part> Ref<Part> partOf() { return allBelow<Part>(stage().findRoot("Canvas"), Among::All)[0]; }
template <class Part> Ref<Part> shownPart() {
    auto part = partOf<Part>();
    part->Show();
    return part;
}

// Pictures what is over too soon while the test plays.
void lookAtShortMoments() {
    // A stage without a game, so nothing moves these screens on by itself and each moment can be
    // set up by hand. The caller ends its game first.
    Stage bare(CONTENT);
    RegisterComponents();
    open("BundleDownload");
    stage().step(0.1f);
    shownPart<UIToolbar_BundleDownload_Background>();
    shownPart<UIToolbar_BundleDownload_Progress>()->SetProgress(18, 43, 0.7f);
    lookAt("downloading");

    open("SignIn");
    stage().step(0.1f);
    shownPart<UIToolbar_SignIn_End>()->btn_Logout->setOn(false);
    shownPart<UIToolbar_SignIn_Message>()->ShowMessage(PGGameMessage::GetMessage(Message::WakingIsland));
    shownPart<UIToolbar_SignIn_Progress>()->SetProgress(1, 0.45f);
    stage().step(2);
    lookAt("waking");

    open("SignIn");
    stage().step(0.1f);
    std::vector<GameServerRef> servers;
    for (auto name : {"Morning Breeze", "Evening Tide", "First Light", "High Noon", "Half Moon"}) {
        // size() is taken before the server is added, so the five get 1, 2, 3, 4 and 1 again: the
        // list shows each of the four states, and only the third server, First Light, is marked as
        // new.
        int state = int(servers.size()) % 4 + 1;
        GameServerVo server{.ID = state, .Server_name = name, .Busy_Status_code = state, .IsNew = state == 3};
        servers.push_back(std::make_shared<Data_GameServer>(0, server));
    }
    partOf<UIMenu_SignIn>()->Show(servers, 2);
    stage().step(2);
    lookAt("servers");
}

// Remembers all that has been pictured during the game, so that the loop over the files at the end
// pictures only the rest.
struct Pictures : PlayedGame {
    std::set<std::string> seen;

    void look(const std::string& name, const char* drawer = "") {
        lookAt(name, drawer);
        seen.insert(stage().activeScene()->name);
        // Counts whatever is loaded at this moment, not just the screen that gave the picture its
        // name. The cells and windows it brought along need no picture of their own later.
        for (auto& asset : stage().assets.loadedObjects()) seen.insert(asset->name());
    }
    void wait(float seconds) {
        // Goes in steps of 0.05 and rounds up: 0.12 seconds take three steps.
        for (; seconds > 0; seconds -= 0.05f) playOn(0.05f);
    }
};

std::string sentence = "The harbour master asks whether the three old boats behind the lighthouse may be taken apart. ";
// Six times the sentence, to show what a window does with far more text than usual. It must stay
// below `sentence`, as globals of one file are set up from top to bottom.
std::string letter = sentence + sentence + sentence + sentence + sentence + sentence;

// `open` shows a screen over the island, as the game does, and returns what ends it; none when it goes by itself.
using End = std::function<void()>;
// One row of the table below. `open` is a plain function pointer, so the lambdas there can't
// capture anything: what they need is global, static or made on the spot.
struct Shown {
    const char* name;
    End (*open)();
    float comes = 0.5f;  // seconds until it looks as it does for long
    float goes = 0.1f;   // and until nothing is left
    const char* drawer = "";  // is partly outside on purpose
};
// The End holds a Ref to the screen, so the screen can still be reached when the picture has been
// taken and it is time to destroy it.
template <class Screen> End ending(const Ref<Screen>& screen) {
    return [screen] { stage().destroy(screen->object()); };
}
// Each tab gets a window of its own, since the End destroys the whole window and not just the
// page.
End settings(std::string_view tab) {
    UISystem_Scene::OpenSetting();
    press(stage().findAnywhere(tab));
    return ending(stage().findAnywhere("MonoUI_SettingHandler")->get<MonoUI_SettingHandler>());
}

// Made for the pictures only: it adds the name of the screen's file and a way to fill it. The 72
// is fixed, so the picture doesn't depend on what the player happens to have.
struct AnyStage : UIMenu_StageInfo_Base {
    static constexpr auto Asset = "uiMenu_WorldMap_StageInfo";
    void show(Stage stage) {
        SetData(stage);
        ShowActionCount(72, stage->ActionCost);
    }
};

// The rows are opened one after the other over the same island, so each has to be gone before the
// next one comes: either its End removes it, or `goes` is long enough for it to leave by itself.
const Shown overTheIsland[] = {
    {"dialog_long", [] {
        std::vector<DataUI_DialogWindow_Button::Ref> buttons;
        for (int answer : {5, 6, 4}) buttons.push_back(DataUI_DialogWindow_Button::Preset(answer));
        DialogText text{"A letter from the harbour master", letter};
        return ending(UIWin_DialogSystem::Dialog_Window(text, {}, MayLeave, buttons));
    }},
    {"dialog_untitled", [] {
        return ending(UIWin_DialogSystem::Tell({"", sentence}, OK));
    }},
    {"message", [] {
        using Window = UIWin_DialogWindow_Normal;
        constexpr auto click = ENUM_DialogContentType::ClickConfirm;
        return ending(Window::Create(nullptr, "Oops", letter, {}, {.ContentType = click}));
    }},
    {"notices", [] {
        // These leave by themselves, so the End is empty and the row waits 5 seconds afterwards
        // instead of the usual 0.1.
        UIWin_DialogSystem::Dialog_Center({"Not enough wood", "Opens at level 12", sentence});
        return End();
    }, 1.7f, 5},
    {"banner", [] {
        UIWin_DialogSystem::Dialog_System({"The servers rest tonight from 2 to 3 o'clock."});
        return End();
    }, 1, 5},
    {"waiting", [] {
        MonoUI_ConnectHold::Instance()->ShowConnect();
        return End([] { MonoUI_ConnectHold::Instance()->HideConnect(); });
    }, 1.2f},
    {"waiting_center", [] {
        MonoUI_ConnectHold_Center::Instance()->ShowConnect();
        return End([] { MonoUI_ConnectHold_Center::Instance()->HideConnect(); });
    }, 1.2f},
    {"loading", [] {
        auto form = CreateScreen<UIForm_SceneChange>(RootCanvas());
        form->Show_Random();
        return ending(form);
    }, 1.2f},
    {"settings", [] { return settings("toggle_Normal"); }},
    {"settings_battle", [] { return settings("toggle_Battle"); }},
    {"settings_account", [] { return settings("toggle_Account"); }},
    {"places", [] { return ending(CreateScreen<UIMenu_QuickMenu>(RootCanvas())); }},
    {"stage", [] {
        auto window = CreateScreen<AnyStage>(RootCanvas());
        window->show(Data().GetWorldMapStage(1, 1, 2));
        return ending(window);
    }},
    {"film_station", [] {
        auto window = CreateScreen<UIMenu_Home_AdsInfo>(RootCanvas());
        window->SetData(Data().PlayerAds.GetAds(5), Data().GetDataExchangeListWithOpened(5).at(0));
        return ending(window);
    }},
    {"film", [] {
        auto film = CreateScreen<UIWin_Film>(RootCanvas());
        film->Play("film_tops");
        return ending(film);
    }, 5},
    {"new_name", [] { return ending(CreateScreen<UIToolbar_Setting_GiveName>(RootCanvas())); }},
    {"message_lines", [] {
        // Static because the lines are still coming when this function has returned: the picture
        // is taken 1.8 seconds later.
        static PGDialogBridgeNew bridge;
        for (auto text : {"Wood has arrived", "The mill is ready", "Somebody knocks at the gate", "A letter came"})
            bridge.StaticLineMarqueeDialog(text, {});
        // Nothing ends the lines, and only the usual 0.1 seconds follow. That will do as long as
        // this row stands last, because the game itself is ended next.
        return End();
    }, 1.8f},
};

}  // namespace

// Goes the way of a new player once, from the first start to the island, and pictures each stop.
// The table follows over the island, then the short moments, then each file that none of these has
// loaded, except those skipped by name.
TEST_F(Pictures, EveryScreenIsTidy) {
    play();
    look("start");
    ASSERT_TRUE(until("ui_DialogWindow_Button_0"));
    // until() returns as soon as the name can be found, which may be while the window is still
    // coming. The waits before the pictures let it settle.
    wait(0.5f);
    look("download");
    pressOnce("ui_DialogWindow_Button_0");
    ASSERT_TRUE(until("btn_Guest"));
    wait(1);
    look("sign_in");
    auto own = shownPart<UIToolbar_SignIn_Pelagor>();  // which nobody is offered yet
    press(stage().findAnywhere("toggle_NewAccount"));
    wait(0.5f);
    look("own_account");
    // Was shown by hand, so it has to be hidden by hand before the guest's way goes on.
    own->Hide();
    pressOnce("btn_Guest");
    pressOnce("ui_DialogWindow_Button_Confirm");
    ASSERT_TRUE(until("btn_Start"));
    wait(1.5f);
    look("guest");
    // Answers what a guest is told over the title, so that the next picture shows the title alone.
    pressOnce("ui_DialogWindow_Button_Confirm");
    wait(1);
    look("title");
    pressOnce("btn_Start");
    ASSERT_TRUE(until("obj_Press"));
    wait(2);
    look("opening");
    skipOpening();
    ASSERT_TRUE(until("ui_Home_MenuItem_Mail"));
    wait(3);
    look("island");
    ScriptedSender nobody;  // time runs faster here than servers can answer
    for (auto& [name, open, comes, goes, drawer] : overTheIsland) {
        auto end = open();
        wait(comes);
        look(name, drawer);
        // Empty for what goes by itself, and calling an empty std::function throws.
        if (end) end();
        wait(goes);
    }

    // The game ends before bare stages are made. `seen` belongs to the test and not to the game,
    // so it is still there for the loop below.
    game.reset();
    lookAtShortMoments();

    for (auto folder : {"/screens", "/scenes"})
        for (auto& file : std::filesystem::recursive_directory_iterator(std::string(CONTENT) + folder)) {
            // Without folder and ending, as the names in `seen` are: uiForm_Mail.json becomes
            // uiForm_Mail.
            std::string name = file.path().stem();
            if (!file.is_regular_file() || seen.contains(name)) continue;
            if (name.starts_with("ui_")) continue;  // an empty cell: its list will show it
            if (name.starts_with("monoUIForm_Battle_")) continue;  // its pages overlap: see battle_ends_test.cpp
            if (name == "uiForm_Building") continue;  // likewise: see buildings_test.cpp
            if (name == "uiForm_Mail" || name.find("Backpack") != name.npos || name == "uiToolbar_ItemView")
                continue;  // and backpack_test.cpp

            // A new stage for each file, so that nothing of the one before gets into the picture.
            Stage bare(CONTENT);
            RegisterComponents();
            EXPECT_TRUE(pelagor::open(name)) << name;
            // Not look(), so nothing is added to `seen`: a file gets its picture here even if one
            // before it has loaded it too.
            lookAt(name);
        }
}
