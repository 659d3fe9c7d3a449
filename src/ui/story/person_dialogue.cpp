/*
 * Puts the persons of a talk on show. Show first takes away the old sign, then enter hides every
 * picture and brings back, dimmed, those the setting names; only after that are the speakers lit
 * and raised, shakes scheduled and the sign loaded. The later steps reach persons by their index
 * in debutPerson_, so enter has to come before them.
 */
#include "ui/story/person_dialogue.h"

#include "engine/motion/clip_player.h"
#include "engine/objects/stage.h"
#include "engine/screens/placing.h"
#include "ui/user_interface.h"
#include "ui/world/scene_widgets.h"

namespace pelagor {

const Fields PersonDialogueHighlight::fields{FIELDS(PersonDialogueHighlight, SignParentName)};
const Fields ReferenceParentLocation::fields{FIELDS(ReferenceParentLocation, AddWorld)};
const Fields Event_AnimatoinPlay::fields{FIELDS(Event_AnimatoinPlay, aniPlayEvent, targetImage, targetObject, delay)};

static void light(Image& person, float part) { person.color = Color{part, part, part, 1}; }

void PersonDialogueHighlight::Show(SO_PersonDialogueSetting setting) {
    stopRoutines();
    stage().destroy(sign_);
    dialogueSetting_ = std::move(setting);
    enter();
    // With nobody in the list personAt would have no last entry to fall back on, so nothing below
    // may run.
    if (debutPerson_.empty()) return;

    for (int index : dialogueSetting_.HighlightPerson) {
        light(*personAt(index), 1);
        personAt(index)->object()->moveToFront();
    }
    for (float time : dialogueSetting_.JitterTimes) schedule(&PersonDialogueHighlight::jitter, time);
    showSign();
}

// debutPerson_ follows the order of FramePerson, not that of the children. A name without a
// matching picture leaves no entry, and those after it move up by one.
void PersonDialogueHighlight::enter() {
    debutPerson_.clear();
    for (auto& child : object()->children())
        if (auto picture = child->get<Image>()) picture->setOn(false);

    // About a fifth of full brightness; alpha stays 1, so a dim person isn't transparent.
    constexpr float dim = 50 / 255.0f;
    for (auto& [name, picture] : dialogueSetting_.FramePerson)
        for (auto& child : object()->children()) {
            auto person = child->get<Image>();
            if (!person || child->name() != name) continue;
            if (!picture.empty()) person->sprite = picture;
            person->setOn(true);
            light(*person, dim);
            debutPerson_.push_back(person);
        }
}

void PersonDialogueHighlight::jitter() {
    auto [decay, intensity] = dialogueSetting_.Decay_Intensity;
    for (int index : dialogueSetting_.JitterPerson) Tool_Transform::Shake(personAt(index)->object(), decay, intensity);
}

void PersonDialogueHighlight::showSign() {
    auto parent = stage().findAnywhere(SignParentName);
    if (!parent) return;

    sign_ = LoadScreen(parent, "ui_Story_Sign");
    sign_->rename(dialogueSetting_.SignName);
    getBelow<Text>(sign_)->text = dialogueSetting_.SignName;
    sign_->get<ReferenceParentLocation>()->Place(dialogueSetting_.SignLocation);
}

// The sign hangs below an object found anywhere on the stage, so it needn't vanish together with
// this one.
void PersonDialogueHighlight::destroyed() { stage().destroy(sign_); }

void ReferenceParentLocation::Place(Reference location) {
    if (location == Reference::None) return;

    if (location == Reference::TopLeft) {
        SetPivot(*object(), PivotPresets::BottomLeft);
        // AddWorld.x is negated on the right only, so a positive x leads inwards on both sides: 20
        // gives 20 at the left corner and -20 at the right.
        SetAnchor(*object(), AnchorPresets::TopLeft, AddWorld.x, AddWorld.y);
    } else {
        SetPivot(*object(), PivotPresets::BottomRight);
        SetAnchor(*object(), AnchorPresets::TopRight, -AddWorld.x, AddWorld.y);
    }
    touch();
}

Routine Event_AnimatoinPlay::play() {
    // The delay runs first and the target is looked at afterwards; without a target this waits on.
    if (delay > 0) co_await seconds(delay);
    while (!isShown()) co_await nextFrame();
    object()->get<ClipPlayer>()->setOn(true);
    object()->get<ClipPlayer>()->play();
}

}  // namespace pelagor
