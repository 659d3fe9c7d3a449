/*
 * Plays a story line by line. TellStory loads the screen and hands over the lines; play shows each
 * one and runs two routines beside it, one for the size of the box and one for the letters.
 * Presses and calls from animations set flags, which the routines look at in each frame. due_ and
 * second_ grow together by what a line lasts, so the story's second can be reckoned from the
 * game's time. Both the last line and a confirmed question end in Skip(true), which destroys the
 * object.
 */
#include "ui/story/story.h"

#include "config/all_tables.h"
#include "config/heroes/models.h"
#include "config/heroes/roles.h"
#include "core/audio_manager.h"
#include "core/clock.h"
#include "core/messages.h"
#include "data/data_center.h"
#include "engine/motion/armature.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/entrance.h"
#include "engine/screens/layout.h"
#include "engine/screens/text_layout.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/escape_handler.h"
#include "ui/story/person_dialogue.h"

#include <algorithm>

namespace pelagor {

// All lines without a film share this asset, so the persons' picture isn't loaded anew from one
// speech to the next.
constexpr auto personsAsset = "ui_Story_Persons";

const Fields DB_AnimatorPlay::fields{FIELDS(DB_AnimatorPlay, TextDelay, TextSpeed, AniEndGoText, TextBoxTime,
                                            TextBoxEasing, TextBoxFadeTime, Punctuation)};
const Operations DB_AnimatorPlay_OnEvent::operations{{"OnPlayText", &DB_AnimatorPlay_OnEvent::OnPlayText}};

Ref<DB_AnimatorPlay> TellStory(Object* canvas, std::string_view code) {
    auto setting = Data().Tables.BasicStories.GetStory(std::string(code));
    if (!setting) return {};

    auto story = LoadScreen(canvas, "uiForm_Story")->get<DB_AnimatorPlay>();
    // Has to be set before started runs, which plays nothing without it.
    story->AnimationFrame = setting;
    return story;
}

// Leaves out the size, which play fills in before the first line.
DB_AnimatorPlay::TextBox DB_AnimatorPlay::boxNamed(std::string_view name) const {
    Ref<Object> box = child(name);
    auto words = findUi<Text>(box, "txt_Words", Among::SwitchedOn);
    Ref<Object> frame = words->object()->parent();
    return {box, words, findChild(box, "img_Next", Among::SwitchedOn), frame};
}

// ---- from line to line ----

Routine DB_AnimatorPlay::play() {
    for (auto* box : {&film_, &speech_}) box->size = box->frame->rect.sizeDelta + chosenSize(*box->frame);

    for (auto& line : AnimationFrame->Lines) {
        // isNext_ is true at first, so the first line starts the clock and reports second 0.
        // Without a press due_ goes on from the last due time, and late frames don't add up. If
        // line one lasts 4 s from time 100 and is pressed away at 102, line two counts from 102
        // and OnJump gets 4.
        if (std::exchange(isNext_, false)) {
            due_ = stage().gameTime();
            OnJump(second_);
        }
        due_ += line.Lasts;
        second_ += line.Lasts;

        show(line);
        auto growing = start(grow(line));
        auto typing = start(type(line));
        while (!isNext_ && (line.Lasts == 0 || stage().gameTime() < due_)) co_await nextFrame();
        // Either may still be under way after a press, and would go on changing the box during the
        // next line. A line that lasts 0 ends by Next alone.
        growing->stop();
        typing->stop();
    }

    Skip(true);
}

void DB_AnimatorPlay::OnPointerClick(PointerData&) {
    AudioManager::Instance()->PlayOneShot("glove");
    if (isTyping_) textPlaySkip_ = true;
    else Next();
}

// ---- what is seen ----

void DB_AnimatorPlay::show(const StoryLine_XML& line) {
    bool isFilm = !line.Film.empty();
    box_ = isFilm ? film_ : speech_;
    film_.object->setOn(isFilm);
    speech_.object->setOn(!isFilm);
    // The fade of an earlier line may have left it at 0.
    box_.object->getOrAdd<CanvasGroup>()->alpha = 1;

    std::string asset = isFilm ? line.Film : personsAsset;
    bool isNew = asset != asset_;  // what is seen already just stays
    if (isNew) changePicture(asset);
    if (isNew && isFilm) film_.object->get<Entrance>()->turn();  // its bars fade together with the last picture

    if (!line.Plays.empty()) {
        // Otherwise the routine of the line before could start its loop in the middle of this
        // animation.
        animation_->stop();
        animation_ = start(animateLine(line));
    }
    if (!isFilm) showPersons(line);
}

void DB_AnimatorPlay::changePicture(const std::string& asset) {
    stage().destroy(picture_);
    picture_ = LoadScreen(obj_Stage, asset);
    db_Armature_ = picture_->get<Armature>();
    asset_ = asset;
}

// Sizes are reckoned as sizeDelta, so span, the part of the real size that doesn't come from it,
// is taken off. A frame 500 wide with a sizeDelta of 100 has a span of 400; a line that wants 450
// gets 50.
Routine DB_AnimatorPlay::grow(const StoryLine_XML& line) {
    auto frame = box_.frame;
    Vec2 own = box_.size;
    Vec2 span = ownRect(*frame).size - frame->rect.sizeDelta;
    auto sized = [&](Vec2 size) {  // a line says how large it is to be, or 0 for its own size
        return Vec2{size.x > 0 ? size.x - span.x : own.x, size.y > 0 ? size.y - span.y : own.y};
    };

    Vec2 from = sized(line.BoxStart), to = sized(line.BoxEnd);
    for (float time = 0; from != to && time < TextBoxTime; time += stage().frameTime()) {
        resize(*frame, ease(TextBoxEasing, from, to, time / TextBoxTime));
        co_await nextFrame();
    }
    // The loop ends short of the full time, or doesn't run when both sizes are equal or
    // TextBoxTime is 0; this sets the exact size in each case.
    resize(*frame, to);
}

// Ends as soon as the loop has begun, since type may be waiting for animation_ and a loop is never
// over.
Routine DB_AnimatorPlay::animateLine(const StoryLine_XML& line) {
    auto picture = db_Armature_;
    picture->play(line.Plays, 1);
    while (picture->isPlaying()) co_await nextFrame();
    if (!line.Loops.empty()) picture->play(line.Loops, 0);
}

void DB_AnimatorPlay::showPersons(const StoryLine_XML& line) {
    StoryPerson left(line.Left), right(line.Right);
    bool isRight = line.Speaks == "right" || line.Left.empty();
    int speaker = isRight ? 1 : 0;  // whoever stands alone is found by either

    SO_PersonDialogueSetting setting{
        .HighlightPerson = {speaker},
        .JitterPerson = {speaker},
        .JitterTimes = line.Shakes,
        .SignName = isRight ? right.Name : left.Name,
        .SignLocation = isRight ? Reference::TopRight : Reference::TopLeft};
    // Left goes in before right because speaker counts by this order: with two persons 0 is the
    // left one and 1 the right.
    if (!line.Left.empty()) setting.FramePerson.push_back({"img_Left", left.Picture});
    if (!line.Right.empty()) setting.FramePerson.push_back({"img_Right", right.Picture});
    picture_->get<PersonDialogueHighlight>()->Show(std::move(setting));
}

// Splits at the last space, so "Old Pip glum" is "Old Pip" with the mood "glum". Without a space
// all of it is the name and the mood is empty. Soldiers are searched before monsters, and the
// first role of that name decides, even if it has no model.
StoryPerson::StoryPerson(std::string_view written) {
    auto space = written.rfind(' ');
    Name = written.substr(0, space);
    auto mood = space < written.size() ? written.substr(space + 1) : "";

    auto& tables = Data().Tables;
    for (auto* persons : {&tables.BasicSoldiers, &tables.BasicMonsters})
        for (auto& role : persons->GetAllRoles()) {
            if (role->Name() != Name) continue;
            auto model = tables.BasicModels.GetModel(role->ModelCode());
            if (model) Picture = model->ModelCodeStr() + '@' + std::string(mood);
            return;
        }
}

// ---- the words ----

static int lettersOf(const Text& text) {
    float width = ownRect(*text.object()).size.x;
    return int(text.laidOut(width).characters.size());
}

// The letters that aren't shown yet have their places already, so that nothing jumps.
static void showLetters(Text& text, int shown) {
    for (int i = lettersOf(text); i > 0; --i) text.tint(i - 1, (*text.color).with(i <= shown ? 1 : 0));
}

Routine DB_AnimatorPlay::type(const StoryLine_XML& line) {
    auto text = box_.TextSetting;
    // Must be counted before the text is replaced in the next step.
    int first = line.Adds ? lettersOf(*text) : 0;  // so many are seen already
    text->text = line.Adds ? *text->text + Punctuation + line.Say : line.Say;
    int all = lettersOf(*text);
    box_.ButtonNext->setOn(false);
    showLetters(*text, first);

    // Set before the waits below, so that a press meanwhile doesn't go on to the next line.
    isTyping_ = true;
    textPlaySkip_ = false;
    while (line.Waits && !std::exchange(isCalled_, false)) co_await nextFrame();
    while (AniEndGoText && animation_) co_await nextFrame();

    // A line that waits for its call can't be hurried: a press while it is typing has no effect.
    auto isSkipped = [&] { return textPlaySkip_ && !line.Waits; };
    float pace = std::max(TextSpeed, 0.001f);       // 0: all at once
    // With 0.15 and 0.03 the delay is worth 5 letters: after 10 old ones shown starts at 5, is at
    // 10 after 0.15 s, and the eleventh letter comes 0.03 s later.
    float shown = float(first) - TextDelay / pace;  // it takes so long to reach the first new one
    for (; int(shown) < all && !isSkipped(); shown += stage().frameTime() / pace) {
        // During the delay shown is below first, and the old letters would vanish without the max.
        showLetters(*text, std::max(first, int(shown)));
        if (shown > float(first)) AudioManager::Instance()->PlayOneShot("typing");
        co_await nextFrame();
    }

    if (isSkipped()) text->text = line.Say;
    showLetters(*text, all);
    isTyping_ = false;
    box_.ButtonNext->setOn(true);
    if (TextBoxFadeTime > 0) co_await fade();
}

Routine DB_AnimatorPlay::fade() {
    auto box = box_.object->getOrAdd<CanvasGroup>();
    for (float time = 0; time < TextBoxFadeTime; time += stage().frameTime()) {
        box->alpha = 1 - time / TextBoxFadeTime;
        co_await nextFrame();
    }
    // The last step of the loop stays just above 0.
    box->alpha = 0;
}

// ---- skipping ----

void DB_AnimatorPlay::created() {
    for (auto& box : {film_, speech_}) box.object->setOn(false);
    // Bound in the same way as in destroyed, which takes it off again.
    MonoUI_System_EscapeHandler::Instance->AddAction(bind(this, &DB_AnimatorPlay::Ask));
}

// Time stands still while the question is open. A yes calls Skip(true); once the question is gone,
// goOnAfterQuestion lets time run again.
void DB_AnimatorPlay::Ask() {
    PGTime::FreezeTimeScale();
    auto skip = bind(this, &DB_AnimatorPlay::Skip, true);
    question_ = UIWin_DialogSystem::Ask({Message::SkipStoryTitle, Message::SkipStory}, skip);
    start(goOnAfterQuestion());
}

Routine DB_AnimatorPlay::goOnAfterQuestion() {
    while (question_) co_await nextFrame();
    Skip(false);
}

void DB_AnimatorPlay::Skip(bool end) {
    PGTime::ResetNormalTimeScale();
    // second_ belongs to the end of the line, so what is left of it is taken off: with second_ 12,
    // due_ 104 and the time at 101, the story goes on at 9.
    if (!end) return OnJump(second_ - float(due_ - stage().gameTime()));

    // The event is a member of the object destroyed next, so a copy is called.
    auto isOver = OnCallBake;
    stage().destroy(object());
    isOver();
}

void DB_AnimatorPlay::destroyed() {
    MonoUI_System_EscapeHandler::Instance->RemoveLastAction(bind(this, &DB_AnimatorPlay::Ask));
    // If the story goes while its question is open, the question must go too and time must be
    // released, or it would stay frozen.
    if (!question_) return;
    question_->DestroyMe();
    PGTime::ResetNormalTimeScale();
}

void DB_AnimatorPlay_OnEvent::OnPlayText() {
    // A call that comes early isn't lost: isCalled_ stays set until a line that waits uses it up.
    for (auto& story : stage().allOfKind<DB_AnimatorPlay>()) story->PlayText();
}

void RegisterStory() {
    REGISTER(DB_AnimatorPlay, DB_AnimatorPlay_OnEvent, PersonDialogueHighlight, ReferenceParentLocation,
             Event_AnimatoinPlay);
}

}  // namespace pelagor
