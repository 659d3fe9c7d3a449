// Tells a story of content/tables/Stories.json over everything that stands on a canvas:
// pictures and persons, and their words letter by letter.
//
//     auto story = TellStory(canvas, "area 2");  // none when there is no such story
//     while (story) co_await nextFrame();
//
// A press shows the whole line, the next one goes on; the back key asks whether to skip the rest.
// However it ends, time runs as before.
#pragma once
#include "config/stories.h"
#include "engine/motion/easing.h"
#include "engine/screens/controls.h"
#include "ui/dialogs/dialog_window.h"

namespace pelagor {

class Armature;

class DB_AnimatorPlay : public Component, public IPointerClick {
public:
    std::shared_ptr<const SO_DB_AnimationSetting> AnimationFrame;
    Event<> OnCallBake;            // it is over
    Event<float> OnJump;           // it begins, or goes on, at this second: whatever accompanies it must, too

    float TextDelay = 0.15f;       // seconds until the first letter
    float TextSpeed = 0.03f;       // from each letter to the next
    bool AniEndGoText = false;     // but not before the picture's animation is over
    float TextBoxTime = 0.3f;      // in which the text box grows, where a line says so
    Easing TextBoxEasing = Easing::BackOut;
    float TextBoxFadeTime = 0;     // in which the text box fades once all letters are there; 0: it stays
    std::string Punctuation = " "; // between a line and what is added to it
    static const Fields fields;

    void StartPlay() { start(play()); }  // the story calls this itself, in the next frame
    void Next() { isNext_ = true; }
    void PlayText() { isCalled_ = true; }
    void Ask();                    // whether to skip the rest
    void Skip(bool end);           // ends the story, or lets it go on

private:
    struct TextBox {
        Ref<Object> object;
        Ref<Text> TextSetting;
        Ref<Object> ButtonNext;
        Ref<Object> frame;         // around the words
        Vec2 size;                 // of the frame, as the screen has it
    };
    TextBox boxNamed(std::string_view name) const;
    void created() override;
    void started() override { if (AnimationFrame) StartPlay(); }
    void destroyed() override;
    void OnPointerClick(PointerData&) override;

    Routine play();
    void show(const StoryLine_XML& line);
    void changePicture(const std::string& asset);
    void showPersons(const StoryLine_XML& line);
    Routine animateLine(const StoryLine_XML& line);
    Routine grow(const StoryLine_XML& line);
    Routine type(const StoryLine_XML& line);
    Routine fade();
    Routine goOnAfterQuestion();

    TextBox film_ = boxNamed("obj_Film"), speech_ = boxNamed("obj_Speech"), box_;
    Ref<Object> obj_Stage = child("obj_Stage");
    Ref<Object> picture_;          // on the stage
    std::string asset_;            // which it came from
    Ref<Armature> db_Armature_;
    Ref<Running> animation_;       // until it goes on in a loop
    Ref<UIMenu_DialogWindow> question_;
    bool isTyping_ = false, isNext_ = true;
    bool textPlaySkip_ = false;    // the rest of the line comes at once
    bool isCalled_ = false;        // an animation has called for the words
    double due_ = 0;               // the game's time at which the line is over
    float second_ = 0;             // of the story, at that moment
};

// Spare: a clip of a story's picture calls for the words.
class DB_AnimatorPlay_OnEvent : public Component {
public:
    static const Operations operations;
    void OnPlayText();
};

Ref<DB_AnimatorPlay> TellStory(Object* canvas, std::string_view code);

struct StoryPerson {
    explicit StoryPerson(std::string_view written);  // "Pip glum"
    std::string Name;
    std::string Picture;           // none when nobody in the tables of heroes and monsters is called so
};

void RegisterStory();

}  // namespace pelagor
