// Stories: whatever the tables tell can be shown, and however the player gets through them, the game goes on as before.
#include "config/stories.h"
#include "core/audio_manager.h"
#include "engine/motion/clip_player.h"
#include "engine/objects/container_file.h"
#include "engine/objects/space.h"
#include "engine/pictures/sprites.h"
#include "engine/screens/canvases.h"
#include "engine/screens/text_layout.h"
#include "engine/sound/audio_source.h"
#include "tests/config/game_tables.h"
#include "tests/ui/screens.h"
#include "ui/story/person_dialogue.h"
#include "ui/story/story.h"
#include "ui/user_interface.h"

using namespace pelagor;

namespace {

// Tells stories on a canvas of its own, with the tables loaded from the packs. told collects the
// second of each jump and then "over", so one string shows the whole way through a story.
struct Stories : Screens {
    Ref<Object> screen = stage().create("Canvas");
    // Turns false once the story is gone, which the tests take as the sign of its end.
    Ref<DB_AnimatorPlay> story;

    Stories() {
        screen->add<Canvas>();
        GameMessageStatics::LoadResource = [](const std::string& name) { return readFile(PACKS "/" + name); };
        for (auto& entry : Data().Tables.Queue()) entry.Table.LoadNow(*entry.Source, entry.FileName);
    }
    // The callbacks are set before any time passes, so the first jump, to second 0, is recorded as
    // well.
    void tell(const char* code) {
        story = TellStory(screen, code);
        story->OnJump = always([this](float second) { told += numberText(second) + ' '; });
        story->OnCallBake = always([this] { told += "over"; });
        play(0.1f);
    }
    // Wraps the given lines into a table with one story and tells it, so a test needs to write
    // just the lines it is about.
    void tellRows(const char* lines) {
        load(Data().Tables.BasicStories, R"({"stories": [{"code": "mine", "do": )" + std::string(lines) + "}]}");
        tell("mine");
    }
    void tapAnywhere() { tap(*stage().findAnywhere("obj_Press")); }
    // The whole line is laid out from the start and its letters are still transparent until their
    // turn, so the text itself doesn't tell how far the player can read. This gathers the letters
    // with some alpha. Letters are cut down to char, so lines compared with it must be plain
    // ASCII.
    static std::string words() {  // as far as they can be read
        for (auto& element : elementsOnScreen())
            if (auto text = element.object->get<Text>(); text && element.object->name() == "txt_Words") {
                std::string seen;
                // Laid out at the width it has on the screen, since tintOf goes by the place of a
                // letter in this layout.
                auto& letters = text->laidOut(element.rect.size.x).characters;
                for (int i = 0; i < int(letters.size()); ++i)
                    if (text->tintOf(i).a > 0) seen += char(letters[size_t(i)].character);
                return seen;
            }
        return "";
    }
};

}  // namespace

TEST_F(Stories, EachCanBeTold) {
    // Without this, an empty table would pass the loops below unchecked.
    EXPECT_FALSE(Data().Tables.BasicStories.GetAllStories().empty());
    for (auto& story : Data().Tables.BasicStories.GetAllStories())
        for (auto& line : story->Lines) {
            EXPECT_FALSE(line.Say.empty()) << story->Code;
            EXPECT_TRUE(line.Film.empty() || stage().assets.load<Object>(line.Film)) << line.Film;
            // A side may be empty, but whoever is named needs a picture.
            for (auto& person : {line.Left, line.Right})
                EXPECT_TRUE(person.empty() || sprites().find(StoryPerson(person).Picture).figure) << person;
        }
}

TEST_F(Stories, TheirScreenCanBeLookedAtWithoutAny) {
    auto form = LoadScreen(screen, "uiForm_Story");
    play(0.1f);
    EXPECT_TRUE(form);
}

TEST_F(Stories, APressShowsTheLineAndTheNextOneGoesOn) {
    tell("opening");
    play(0.5f);
    // After 0.6 s a part of the line is out, so what can be read must be its beginning.
    EXPECT_TRUE(std::string("Some islands lie in the sea.").starts_with(words())) << words();
    // The line is still being written, so this tap completes it; the next one finds it complete
    // and goes on.
    tapAnywhere();
    EXPECT_EQ(words(), "Some islands lie in the sea. This one had other plans.");
    tapAnywhere();
    EXPECT_EQ(told, "0 5 ") << "so does its music";
    play(8);
    EXPECT_EQ(words().substr(0, 3), "The") << "by itself";
    // Time passing calls no OnJump, a tap that goes on does. That is why the list below has 17.5
    // right after 5.
    EXPECT_EQ(told, "0 5 ");
    while (story) tapAnywhere();
    EXPECT_EQ(told, "0 5 17.5 20 22.5 30 37.5 40 45 over");
}

TEST_F(Stories, TheBackKeyAsksWhetherToSkip) {
    auto before = escape->Count();
    tell("area 2");
    play(2);
    // There are two ways to say no, the cancel button and the back key once more, and after both
    // the story must go on.
    for (bool answers : {true, false}) {
        back();
        // The question stops the time of the whole game, so every way out of it has to set the
        // scale back to 1.
        EXPECT_EQ(PGTime::TimeScale(), 0);
        answers ? press("ui_DialogWindow_Button_Cancel") : back();
        play(0.1f);
        EXPECT_EQ(PGTime::TimeScale(), 1);
    }
    ASSERT_TRUE(story);
    play(0.5f);
    back();
    press("ui_DialogWindow_Button_Confirm");
    // Gone with the press itself, before any more time passes.
    EXPECT_FALSE(story);
    EXPECT_EQ(PGTime::TimeScale(), 1);

    escape->AddAction({});  // forgets what has ended
    EXPECT_EQ(escape->Count(), before);
}

TEST_F(Stories, TheirSceneMayEndAtAnyMoment) {
    auto before = escape->Count();
    // Ten runs: five moments, each without and with the question open.
    for (bool asks : {false, true})
        for (float time : {0.0f, 0.4f, 2.0f, 20.3f, 21.0f}) {
            tell("opening");
            play(time);
            if (asks) back();
            // Takes the story away from outside, without Skip or an answer. If the question was
            // open, it must go too and let time run again, or the game would stand still with
            // nothing left to press.
            stage().destroy(screen);
            play(0.5f);
            EXPECT_EQ(PGTime::TimeScale(), 1) << time;
            EXPECT_FALSE(stage().findAnywhere("uiMenu_DialogWindow(copy)")) << time;
            // The old canvas is gone, and the next story needs one to stand on.
            screen = stage().create("Canvas");
            screen->add<Canvas>();
        }
    escape->AddAction({});  // forgets what has ended
    EXPECT_EQ(escape->Count(), before);
}

TEST_F(Stories, MusicStepsBackWhileSomebodySpeaks) {
    auto audio = AudioManager::Instance();
    audio->PlayBGM("music_map");
    auto volume = [&] { return audio->object()->get<AudioSource>()->volume; };
    // Lets the music settle first, so that the volume taken as the measure is no longer changing.
    play(1);
    float before = volume();
    tell("area 2");
    // Holds as long as the story does: half the volume now, and the full one again after Skip has
    // ended it.
    audio->StepBackFor(story);
    play(1);
    EXPECT_FLOAT_EQ(volume(), before / 2);
    story->Skip(true);
    play(2);
    EXPECT_FLOAT_EQ(volume(), before);
}

TEST_F(Stories, APictureMayWaitForAnotherOne) {
    auto other = stage().create("other", screen)->add<Image>(), wave = stage().create("wave", screen)->add<Image>();
    other->setOn(false);
    auto clips = wave->object()->add<ClipPlayer>();
    // Otherwise the clip could start by itself and prove nothing about the waiting.
    clips->playsAtStart = false;
    clips->first = "wave";
    clips->add("wave", {.name = "wave", .length = 9});
    auto waits = wave->object()->add<Event_AnimatoinPlay>();
    waits->targetImage = other;
    waits->delay = 0.5f;
    play(2);
    EXPECT_FALSE(clips->isPlaying());
    other->setOn(true);
    // Shorter than the delay of 0.5 s, which has already run out during the two seconds of
    // waiting.
    play(0.2f);
    EXPECT_TRUE(clips->isPlaying());
}

TEST_F(Stories, LinesMayBeAddedAndWaitForTheirPicture) {
    // "adds" puts a line behind the words already there instead of replacing them; "waits" holds
    // it back until a picture calls for it.
    tellRows(R"([{"film": "Story_Kettle", "say": "One."}, {"film": "Story_Kettle", "say": "Two.", "adds": true},
                 {"film": "Story_Kettle", "say": "Three.", "adds": true, "waits": true}])");
    play(1);
    tapAnywhere();
    play(1);
    EXPECT_EQ(words(), "One. Two.");
    tapAnywhere();
    tapAnywhere();  // hurries nothing
    play(1);
    EXPECT_EQ(words(), "One. Two.");
    // The call comes from an object outside the story, so whichever picture sends it releases the
    // waiting words.
    stage().create("Picture")->add<DB_AnimatorPlay_OnEvent>()->OnPlayText();
    play(1);
    EXPECT_EQ(words(), "One. Two. Three.");
}

TEST_F(Stories, WordsMayComeAtOnce) {
    tellRows(R"([{"left": "Pip calm", "say": "One."}, {"left": "Pip calm", "say": "Two."}])");
    // With both at zero there is neither a pause nor a letter after letter. The first line has
    // already begun, so the second shows the effect.
    story->TextDelay = story->TextSpeed = 0;
    story->Next();
    play(0.2f);
    EXPECT_EQ(words(), "Two.");
}

TEST_F(Stories, WordsThatWaitForAPictureComeWhenItGoesOnInALoop) {
    // A film made up for this test: 0.5 s of "Starts", then "Turns" in a loop. It is packed into a
    // container so that the story finds it among the assets by name.
    auto wheel = R"({ "Wheel": { "with": { "Armature": { "clips": [
        { "name": "Starts", "length": 0.5 }, { "name": "Turns", "length": 9 }] } } } })";
    stage().assets.add(Container::open("toys", packFiles({{"screens/Wheel.json", wheel}})));
    tellRows(R"([{"left": "Pip", "say": "One."},
                 {"film": "Wheel", "plays": "Starts", "loops": "Turns", "say": "Two."}])");

    // Makes words wait for the end of the first clip. At 0.4 s it still runs, at 1.4 s the loop
    // has taken over. Waiting for the loop to end would leave the player without words.
    story->AniEndGoText = true;
    story->Next();
    play(0.4f);
    EXPECT_EQ(words(), "");
    play(1);
    EXPECT_EQ(words(), "Two.");
}

TEST_F(Stories, APersonWithoutAMoodKeepsNobodyFromTelling) {
    // Other stories here name a mood as well, as in "Pip calm".
    tellRows(R"([{"left": "Pip", "say": "One."}])");
    play(1);
    EXPECT_EQ(words(), "One.");
}

TEST_F(Stories, OnlyWhoIsNamedIsSeen) {
    tellRows(R"([{"left": "Pip calm", "right": "Nell calm", "say": "One."}, {"left": "Pip calm", "say": "Two."},
                 {"right": "Nell calm", "say": "Three."}, {"say": "Four."}])");
    // What should be seen with each of the four lines: first the pictures that are on, then the
    // signs with names, in the fixed order of the loops below.
    for (auto* seen : {"img_Left img_Right Pip ", "img_Left Pip ", "img_Right Nell ", ""}) {
        play(0.1f);
        std::string found;
        for (auto person : {"img_Left", "img_Right"})
            if (stage().findAnywhere(person)->get<Image>()->isOn()) found += std::string(person) + ' ';
        for (auto sign : {"Pip", "Nell"})
            if (stage().findAnywhere(sign)) found += std::string(sign) + ' ';
        EXPECT_EQ(found, seen);
        story->Next();
    }
}

TEST_F(Stories, TheBoxOfTheWordsMayGrow) {
    tellRows(R"([{"left": "Pip talk", "say": "One."},
                 {"left": "Pip talk", "say": "Two.", "boxStart": [900, 100]},
                 {"left": "Pip talk", "say": "Three.", "boxEnd": [0, 400]},
                 {"left": "Pip talk", "say": "Four."}])");
    auto size = [] { return ownRect(*stage().findAnywhere("img_Speech")).size; };
    // The size the screen gives the box, to which it returns after each change.
    Vec2 own = size();
    EXPECT_EQ(own.y, 270);
    story->Next();
    play(0.05f);
    // The box starts near 900 by 100 and grows: caught early it is smaller than its own size in
    // both directions, and within a second it has reached it.
    EXPECT_TRUE(size().x < own.x && size().y < own.y);
    play(0.1f);
    EXPECT_TRUE(size().x > 900 && size().y > 100) << size().x << ' ' << size().y;
    play(1);
    EXPECT_EQ(size(), own);
    story->Next();
    play(1);
    // A 0 in boxEnd leaves that side as it is, so just the height changes, from 270 to 400.
    EXPECT_EQ(size(), Vec2(own.x, 400));
    story->Next();
    play(0.1f);
    EXPECT_EQ(size(), own) << "without a size, as the screen has it";
}

TEST_F(Stories, WhoeverSpeaksIsSeenBest) {
    auto persons = stage().create("Persons", screen);
    for (auto name : {"Pip", "Nell", "Tom"}) persons->addChild(name)->add<Image>();
    auto dialogue = persons->add<PersonDialogueHighlight>();
    struct Case {
        std::vector<SO_PersonDialogueSetting::Person> persons;
        std::vector<int> speak;
        const char* seen;
    };
    // speak holds places in the list of persons. Place 5 is nobody's, so all three are dim.
    // "Nobody" has no child and is passed over, and Tom is lit for place 0. An empty list hides
    // everyone.
    const Case cases[] = {{{{"Pip", ""}, {"Nell", ""}}, {0}, "Nell dim Pip "},
                          {{{"Pip", ""}, {"Nell", ""}, {"Tom", ""}}, {5}, "Nell dim Pip dim Tom "},
                          {{{"Nobody", ""}, {"Tom", ""}}, {0}, "Tom "},
                          {{}, {0}, ""}};
    for (auto& [who, speak, seen] : cases) {
        dialogue->Show({.FramePerson = who, .HighlightPerson = speak, .JitterPerson = speak});
        play(0.1f);

        std::string found;
        // Goes in the order of the children, so the first case also shows that Pip, who speaks,
        // has moved behind Nell in it although he was added first.
        for (auto& child : persons->children()) {
            auto image = child->get<Image>();
            if (image->isOn()) found += child->name() + (image->color->r < 1 ? " dim " : " ");
        }
        EXPECT_EQ(found, seen);
    }
}
