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
    constexpr float dim = 50 / 255.0f;
    stopRoutines();
    DialogueSetting_ = std::move(setting);
    DebutPerson_.clear();
    for (auto& child : object()->children())
        if (auto picture = child->get<Image>()) picture->setOn(false);
    for (auto& [name, picture] : DialogueSetting_.FramePerson)
        for (auto& child : object()->children()) {
            auto person = child->get<Image>();
            if (!person || child->name() != name) continue;
            if (!picture.empty()) person->sprite = picture;
            person->setOn(true);
            light(*person, dim);
            DebutPerson_.push_back(person);
        }
    if (DebutPerson_.empty()) return;
    for (int index : DialogueSetting_.HighlightPerson) {
        light(*Person(index), 1);
        Person(index)->object()->moveToFront();
    }
    for (float time : DialogueSetting_.JitterTimes) schedule(&PersonDialogueHighlight::Jitter, time);
    ShowSign();
}

void PersonDialogueHighlight::Jitter() {
    auto [decay, intensity] = DialogueSetting_.Decay_Intensity;
    for (int index : DialogueSetting_.JitterPerson) Tool_Transform::Shake(Person(index)->object(), decay, intensity);
}

void PersonDialogueHighlight::ShowSign() {
    stage().destroy(Sign_);
    auto parent = stage().findAnywhere(SignParentName);
    if (!parent) return;
    Sign_ = loadScreen(parent, "ui_Story_Sign");
    Sign_->rename(DialogueSetting_.SignName);
    getBelow<Text>(Sign_)->text = DialogueSetting_.SignName;
    Sign_->get<ReferenceParentLocation>()->Place(DialogueSetting_.SignLocation);
}

void PersonDialogueHighlight::destroyed() { stage().destroy(Sign_); }

void ReferenceParentLocation::Place(Reference location) {
    if (location == Reference::None) return;
    if (location == Reference::TopLeft) {
        SetPivot(*object(), PivotPresets::BottomLeft);
        SetAnchor(*object(), AnchorPresets::TopLeft, AddWorld.x, AddWorld.y);
    } else {
        SetPivot(*object(), PivotPresets::BottomRight);
        SetAnchor(*object(), AnchorPresets::TopRight, -AddWorld.x, AddWorld.y);
    }
    touch();
}

Routine Event_AnimatoinPlay::Play() {
    if (delay > 0) co_await seconds(delay);
    while (!IsShown()) co_await nextFrame();
    object()->get<ClipPlayer>()->setOn(true);
    object()->get<ClipPlayer>()->play();
}

}  // namespace pelagor
