/*
 * Puts random input into the stage. doAnything picks a finger and a deed, anything finds the place
 * for it, and type and interrupt do the rarer things. Two memories steer this: tried_ counts the
 * visits to controls, and fingers_ holds the fingers that are down with their last places, so that
 * a lift ends where the finger was. Chance comes from random alone, so the same seed on the same
 * stage gives the same deeds. wayOut leaves nothing to chance and looks for a button that leads
 * away.
 */
#include "tests/app/wild_hands.h"

#include "engine/objects/collider.h"
#include "engine/objects/space.h"
#include "engine/pictures/camera.h"
#include "engine/screens/canvases.h"
#include "engine/screens/controls.h"

namespace pelagor {

// The upper bound of below is not reached, so the index stays inside the list, which must not be
// empty.
template <class List> static auto& oneOf(const List& list, Random& random) {
    return list[size_t(random.below(0, int(std::size(list))))];
}

Vec2 WildHands::middle(const Object& element) {
    auto shown = elementOf(element);
    return shown->toPixels(shown->rect.center());
}

// What is hit first may be a label or picture inside the element, so the search climbs from there
// through the parents. With no hit at all the answer is no.
bool WildHands::isInFront(const Object& element) {
    auto hits = castAll(middle(element));
    const Object* front = hits.empty() ? nullptr : hits[0].object.get();
    while (front && front != &element) front = front->parent();
    return front;
}

Ref<Object> WildHands::wayOut() {
    constexpr std::string_view exits[] = {
        "ui_DialogWindow_Button_Cancel", "ui_DialogWindow_Button_Confirm", "ui_DialogWindow_Button_0",
        "btn_BackToScreen", "btn_Guest", "btn_Abstain", "btn_ConfirmationReward", "btn_Return",
        "btn_Cancel", "btn_Back", "btn_Skip"};
    // The reward cards come first, as their button has a name too common for the list of exits.
    for (auto card : {"uiMenu_ReceiveReward_Role(copy)", "uiMenu_ReceiveReward_Skill(copy)"})
        if (auto found = stage().findAnywhere(card)) return findChild(found, "btn_Main");

    Ref<Object> exit;
    // There is no stop at the first match: where several exits are in front, the last on the
    // screen wins.
    for (auto& element : elementsOnScreen())
        if (std::ranges::count(exits, element.object->name()) && isInFront(*element.object)) exit = element.object;
    return exit;
}

// Where to touch next: half of the time what he has tried least, so that he comes far, otherwise any place.
Vec2 WildHands::anything() {
    // The first entry is any point of the screen, so the list is not empty even when the stage is.
    std::vector<Vec2> all{stage().input.screen * Vec2{random.between(0, 1), random.between(0, 1)}};
    int* leastTried = nullptr;
    Vec2 newest;
    for (auto& element : elementsOnScreen()) {
        auto& name = element.object->name();
        if (name.starts_with("ui") || name.starts_with("mono")) seen.insert(name.substr(0, name.find("(copy)")));
        if (element.alpha == 0 || !element.catchesPointers) continue;
        all.push_back(middle(*element.object));
        if (!element.object->get<Control>() || !element.interactable) continue;
        // A control met for the first time starts at zero. Entries of a map stay where they are,
        // so the pointer kept below survives later insertions.
        int& tried = tried_[{name, element.object->index()}];
        // Equal counts pass, so among controls tried equally often the last one is taken.
        if (leastTried && tried > *leastTried) continue;
        leastTried = &tried;
        newest = all.back();
    }

    if (leastTried && random.flip()) {
        ++*leastTried;
        return newest;
    }
    // One in four of the remaining turns goes to a thing in the world. With controls and things
    // present that makes 1/2 for the least tried control, 1/8 for a thing and 3/8 for the list.
    if (auto things = stage().allOfKind<Collider>(); !things.empty() && random.below(0, 4) == 0) {
        auto& thing = oneOf(things, random);
        if (auto pixel = pixelOf(toWorld(*thing->object(), thing->center))) return *pixel;
    }
    return oneOf(all, random);
}

void WildHands::type() {
    constexpr const char* texts[] = {
        "Ada", "\b\b\b", "7", "99999999999", "-1", "Zo\u00eb \U0001F986", "\n", "<color=red>", "{0}\\n", " "};
    stage().input.type(oneOf(texts, random));
}

// The window may have any shape that it allows.
static void reshape(Vec2 size) {
    stage().input.screen = size;
    for (auto& scene : stage().scenes())
        for (auto& root : scene->roots) root->touch();
}

void WildHands::interrupt() {
    constexpr Vec2 shapes[] = {{1280, 720}, {1024, 768}, {1560, 720}, {640, 360}, {2560, 1080}, {700, 1400}};
    int what = random.below(0, 4);
    if (what == 0) return reshape(oneOf(shapes, random));
    if (what == 1) {
        stage().setPaused(true);
        stage().step(random.below(0, 100));
        return stage().setPaused(false);
    }
    if (what == 2) return stage().input.turn(random.between(-3, 3));
    stage().setFocus(false);
    stage().setFocus(true);
    // Forgotten without a lift, so the next deed of these fingers begins a new touch.
    fingers_.clear();
}

// Of 100 turns, 1 is the back key, 2 interrupt and 2 type. In the other 95 a finger that is up
// goes down; one that is down moves in 25 and lifts in 70.
void WildHands::doAnything() {
    int finger = random.below(0, 3), what = random.below(0, 100);
    auto touch = [&](Touch::Phase phase) { stage().input.touch(finger, phase, fingers_[finger] = anything()); };
    if (what < 1) stage().input.back();
    else if (what < 3) interrupt();
    else if (what < 5) type();
    else if (!fingers_.contains(finger)) touch(Touch::Began);
    else if (what < 30) touch(Touch::Moved);
    else {
        stage().input.touch(finger, Touch::Ended, fingers_[finger]);
        fingers_.erase(finger);
    }
}

void WildHands::letGo() {
    for (auto& [finger, place] : fingers_) stage().input.touch(finger, Touch::Ended, place);
    fingers_.clear();
}

}  // namespace pelagor
