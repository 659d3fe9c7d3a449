// The settings on the island: what they change holds at once, at the next start, and on the servers.
#include "account/settings/audio_volume.h"
#include "account/settings/setting_pages.h"
#include "account/signin/sign_in_files.h"
#include "core/audio_listener.h"
#include "core/audio_manager.h"
#include "core/global_state.h"
#include "core/number_format.h"
#include "core/settings.h"
#include "core/user_data.h"
#include "data/player_goods.h"
#include "engine/pictures/quality.h"
#include "engine/screens/canvases.h"
#include "platform/social_service.h"
#include "tests/app/played_game.h"
#include "tests/config/attributes.h"
#include "ui/scene/navigation.h"
#include "ui/sounds/scene_sounds.h"

using namespace pelagor;

namespace {

// Reaches the controls of the settings by the name of their row. All but open(), isOpen() and
// says() need the window to be open already.
struct Settings : PlayedGame {
    void open(std::string_view tab) {
        // A second tab is opened in the same window. Changing the scene again is only for when
        // none is there.
        if (!isOpen()) UISystem_Scene::ChangeScene(ENUM_UIScene::Setting);
        pressOnce(tab);
    }
    bool isOpen() { return bool(stage().findAnywhere("uiForm_Setting(copy)")); }
    // Searches below scroll_Main only, as short names such as "Main" or "Battle" could be met
    // elsewhere on the stage.
    static Ref<Object> rowOf(std::string_view name) { return findChild(stage().findAnywhere("scroll_Main"), name); }
    template <class Control> static Ref<Control> in(std::string_view row) { return getBelow<Control>(rowOf(row)); }
    void flip(std::string_view row) { press(in<Toggle>(row)->object()); }
    // Looks at the notices again and again until one contains the words, so it also catches a
    // notice that comes later.
    bool says(std::string_view part) {
        return until([=] {
            auto notices = stage().findAnywhere("monoUI_Dialog_Center(copy)");
            auto has = [=](auto& text) { return text->text->find(part) != std::string::npos; };
            return notices && std::ranges::any_of(allBelow<Text>(notices), has);
        });
    }
};

}  // namespace

TEST_F(Settings, EverySwitchHoldsAtOnceAndAfterTheNextStart) {
    // All that the switches touch, in its two states: as a new player finds it, and after the
    // changes below. The same list is checked before, right after, after the next start, and after
    // the page has been looked at.
    auto expect = [&](bool changed) {
        SCOPED_TRACE(changed);
        using Page = UIToolbar_Setting_Battle;
        EXPECT_EQ(quality.renderScale, changed ? 0.8f : 1);
        EXPECT_EQ(quality.antiAliasing, changed ? 1 : 2);
        EXPECT_EQ(quality.has("Outline"), !changed);
        EXPECT_EQ(MultinationalUnit::LimitedSwitch(), !changed);
        EXPECT_EQ(PGGlobal.UnderBattleDebugMode_ShowBlood, !changed);
        EXPECT_EQ(PGPlayerPrefs::Instance().GetBool(Page::AutoSaveKey(), false), changed);
        EXPECT_EQ(AudioManager::Instance()->IsMusicOn(), !changed);

        float volume = changed ? 0.25f : 1;
        for (auto type : AllAudioTypes)
            EXPECT_FLOAT_EQ(AudioVolumeControll::GetAudio(type).Volume, volume) << int(type);
        EXPECT_FLOAT_EQ(Surrounding_Audio::FunMainVolume(), volume);
        // Volume above is the slider's figure, which a switch leaves alone, while GetVolume()
        // counts the switch too. Battle has its slider at 0.25 and is switched off, so the one
        // gives 0.25 and the other 0.
        EXPECT_FLOAT_EQ(AudioVolumeControll::GetVolume(ENUM_AudioType::Battle), changed ? 0 : 1);
    };

    play();
    signInAsGuest();
    enterIsland();
    // flip() presses and doesn't set, so the changes below come out right only from these
    // beginnings.
    expect(false);
    open("toggle_Normal");
    for (auto row : {"Main", "BGM", "Effect", "Surrounding", "Battle"}) in<Slider>(row)->set(0.25f);
    for (auto row : {"BGM", "Battle", "UINumber", "toggle_Quality_1"}) flip(row);
    open("toggle_Battle");
    for (auto row : {"Blood", "Auto", "OutLine"}) flip(row);
    expect(true);
    stage().input.back();
    stage().step(0.02f);
    EXPECT_FALSE(isOpen());

    // These live outside the game and would outlast it. Set back by hand, they can be right again
    // only if the next start reads what was saved.
    quality = {};
    MultinationalUnit::SetLimitedSwitch(true);
    PGGlobal = {};
    play();
    // No signing in this time: the saves are still in the folder, so the title comes by itself.
    ASSERT_TRUE(until("btn_Start"));
    enterIsland();
    expect(true);
    open("toggle_Normal");
    // The page has to show what holds: two switches that were flipped are off, and Effect, of
    // which only the slider was moved, is still on.
    EXPECT_FALSE(in<Toggle>("BGM")->isSet() || in<Toggle>("UINumber")->isSet());
    EXPECT_TRUE(in<Toggle>("Effect")->isSet() && in<Toggle>("toggle_Quality_1")->isSet());
    EXPECT_FLOAT_EQ(in<Slider>("Main")->value(), 0.25f);
    expect(true);  // looking changes nothing
}

TEST_F(Settings, AVolumeIsStoredWhenTheSliderIsLetGo) {
    play();
    signInAsGuest();
    enterIsland();
    open("toggle_Normal");
    // Opens the file anew each time, so it tells what is stored and not what the running game
    // knows. As long as nothing is stored it gives 1.
    auto stored = [] {
        PGPlayerPrefs_Base file(UserFilePath("StoredSettings.json").value_or(""));
        return file.GetFloat("AudioListener_Volume", 1);
    };
    auto slider = in<Slider>("Main");
    // Moves the slider without a finger letting go: the volume follows at once, but the file still
    // says 1.
    slider->set(0.25f);  // on the way
    EXPECT_EQ(AudioListener_Controller::Volume(), 0.25f);
    EXPECT_EQ(stored(), 1);

    auto isStored = [&] {  // once the window stands still
        // Touches the middle of the slider and lets go, which stands for about 0.5, hence the room
        // of 0.1. The place is worked out anew at each try, since a touch misses while the window
        // is moving.
        auto element = elementOf(*slider->object());
        for (auto phase : {Touch::Began, Touch::Ended}) {
            stage().input.touch(1, phase, element->toPixels(element->rect.center()));
            stage().step(0.02f);
        }
        return std::abs(stored() - 0.5f) < 0.1f;
    };
    EXPECT_TRUE(until(isStored));
}

TEST_F(Settings, TheFirstNewNameIsFree) {
    play();
    signInAsGuest();
    enterIsland();
    open("toggle_Account");
    // Says yes to the question, writes the name and confirms. The name's window must be there as
    // soon as the question is answered, and the button is looked up below it because other windows
    // may have a btn_Confirm too.
    auto rename = [&](const char* name) {
        pressOnce("btn_ChangePlayerName");
        pressOnce("ui_DialogWindow_Button_Confirm");
        stage().findAnywhere("txtInput_Name")->get<InputField>()->text = name;
        press(findChild(stage().findAnywhere("uiToolbar_Setting_GiveName(copy)"), "btn_Confirm"));
    };
    rename("Nemo");
    EXPECT_TRUE(until([&] { return in<Text>("txt_Name")->text == "Nemo"; }));
    EXPECT_TRUE(until([&] { return stage().findAnywhere("txt_UserName")->get<Text>()->text == "Nemo"; }));
    stage().input.back();
    stage().step(0.02f);
    EXPECT_FALSE(isOpen()) << "the key meant the question that had gone";
    open("toggle_Account");

    // The second name costs a pot of paint, which the player lacks. He gets a notice instead of
    // the question, so rename() can't be used here.
    press(stage().findAnywhere("btn_ChangePlayerName"));
    EXPECT_TRUE(says("Pot of name paint"));
    EXPECT_FALSE(stage().findAnywhere("ui_DialogWindow_Button_Confirm"));

    auto paint = entity(900, {{30000, "1"}}, "15-01-5011");
    Data().PlayerBackpack.Update(std::vector{paint});  // the server knows nothing of it
    // With the paint the game believes in, it asks its question and sends the name. The refusal
    // has to close the settings and leave the old name standing.
    rename("Ahab");
    pressOnce("ui_DialogWindow_Button_Confirm");  // it says so
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(PGGlobal.PlayerNickname, "Nemo");

    open("toggle_Account");
    pressOnce("btn_ChangePlayerName");
    pressOnce("ui_DialogWindow_Button_Confirm");
    // Happens while the name's window is open. Neither that window nor the settings may be left
    // over the title.
    UISystem_Scene::ReturnToSignIn();  // the line was lost meanwhile
    EXPECT_TRUE(until("btn_Start"));
    EXPECT_FALSE(isOpen() || stage().findAnywhere("uiToolbar_Setting_GiveName(copy)"));
}

TEST_F(Settings, AnAccountIsBoundAndThePlayerSignsOut) {
    // Says no before signIn() has even returned, so what follows the second bind() can be checked
    // without waiting.
    struct NoService : SocialService {
        bool isSignedIn() const override { return false; }
        void signIn(Answer answer) override { answer(false, ""); }
        void signOut() override {}
    } broken;
    play();
    signInAsGuest();
    enterIsland();
    open("toggle_Account");
    auto bind = [](std::string_view row) { press(findChild(rowOf(row), "btn_Bind")); };
    auto isBound = [](std::string_view row) { return bool(findChild(rowOf(row), "img_Binded")); };
    EXPECT_FALSE(isBound("Google"));
    bind("Google");
    EXPECT_TRUE(says("Google"));
    EXPECT_TRUE(isBound("Google") && !isBound("FB"));
    EXPECT_TRUE(in<Text>("txt_SignInType")->text == "guest");  // of this visit

    SocialServices::facebook = &broken;
    bind("FB");
    EXPECT_FALSE(isOpen());
    pressOnce("ui_DialogWindow_Button_Confirm");  // it says why
    // The failure closed the settings, so they are opened again to see that it bound nothing and
    // left the first account bound.
    open("toggle_Account");
    EXPECT_TRUE(isBound("Google") && !isBound("FB"));

    pressOnce("btn_Logout");
    pressOnce("ui_DialogWindow_Button_Confirm");
    EXPECT_TRUE(until("btn_Guest"));
    EXPECT_FALSE(isOpen());
    // Going back to the sign-in is not enough: the account has to be forgotten as well.
    EXPECT_EQ(SignIn_ClientDataFile().ClientID, "");
    EXPECT_FALSE(SignIn_UserID::TryGet());
}
