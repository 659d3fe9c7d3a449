/*
 * Keeps a list of places, one to a toggle, and tells OnSelect when the chosen ID changes. Use
 * takes toggles by name, while SetData gathers or copies as many as the entries need and gives
 * them IDs. The player's choice and Select both go through the toggle's OnChange to changed(),
 * which drops repeats.
 */
#include "ui/parts/toggle_strip.h"

#include "engine/objects/stage.h"
#include "ui/parts/focus.h"
#include "ui/sounds/ui_sounds.h"

#include <algorithm>

namespace pelagor {

void ToggleStrip::add(int id, Ref<Toggle> toggle) {
    auto place = places_.size();
    places_.push_back({id, toggle});
    if (!toggle->group) toggle->group = RootUI()->getOrAdd<ToggleGroup>();

    // The handlers hold the place's index, not its ID or address: SetData hands out new IDs, and
    // places_ moves its elements as it grows.
    toggle->OnChange += bind(this, [this, place](bool on) { changed(place, on); });
    auto presses = toggle->object()->getOrAdd<EventTrigger>();  // a locked toggle doesn't hear them
    (*presses)[PointerKind::Click] += bind(this, [this, place] { pressed(place); });
}

void ToggleStrip::Use(const std::vector<Named>& toggles) {
    for (auto& [id, name] : toggles)
        if (auto toggle = findUi<Toggle>(RootUI(), name, Among::All)) add(id, toggle);
}

void ToggleStrip::SetData(const std::vector<Entry>& entries) {
    makeToggles(entries.size());
    for (std::size_t i = 0; i < places_.size(); ++i) {
        bool isUsed = i < entries.size();
        // The ID comes before show(), whose SetNew and SetLocked look the toggle up by it. Toggles
        // left over get None and are switched off.
        places_[i].ID = isUsed ? entries[i].ID : None;
        places_[i].toggle->object()->setOn(isUsed);
        if (isUsed) show(entries[i], places_[i].toggle->object());
    }

    // Forgets the old choice, else changed() would drop a first entry with the same ID as before.
    selected_ = None;
    if (!entries.empty()) Select(entries[0].ID);
}

void ToggleStrip::makeToggles(std::size_t count) {
    if (places_.empty())
        for (auto& toggle : allBelow<Toggle>(RootUI(), Among::All)) add(None, toggle);
    // The first toggle is the pattern for the copies, so with none in the asset there is nothing
    // to copy.
    if (places_.empty()) return;

    Object* first = places_[0].toggle->object();
    while (places_.size() < count) {
        auto copy = stage().instantiate(first, first->parent());
        add(None, copy->get<Toggle>());
    }
}

void ToggleStrip::show(const Entry& entry, Object* toggle) {
    if (!entry.Title.empty()) getBelow<Text>(toggle, Among::All)->text = entry.Title;
    if (!entry.Icon.empty()) findUi<Image>(toggle, "img_Icon", Among::All)->sprite = entry.Icon;
    SetNew(entry.ID, entry.IsNew);
    SetLocked(entry.ID, entry.IsLocked);
}

auto ToggleStrip::find(int id) -> Place* {
    auto place = std::ranges::find(places_, id, &Place::ID);
    // Several places can carry None, so asking for it finds nothing.
    return id == None || place == places_.end() ? nullptr : &*place;
}

void ToggleStrip::Select(int id) {
    SilentControls silent;
    if (auto* place = find(id)) place->toggle->setAgain();
}

void ToggleStrip::changed(std::size_t place, bool on) {
    int id = places_[place].ID;
    if (!on || id == selected_) return;
    // Set before the event, so that a listener reads the new ID from Selected().
    selected_ = id;
    OnSelect(id);
}

void ToggleStrip::pressed(std::size_t place) {
    if (places_[place].isLocked) OnLockedPress(places_[place].ID);
}

Ref<Object> ToggleStrip::ToggleOf(int id) {
    auto* place = find(id);
    return place ? place->toggle->object() : nullptr;
}

void ToggleStrip::SetActive(int id, bool active) {
    if (auto* place = find(id)) place->toggle->object()->setOn(active);
}

void ToggleStrip::SetNew(int id, bool isNew) {
    auto* place = find(id);
    if (!place) return;
    if (auto mark = findChild(place->toggle->object(), "img_New", Among::All)) mark->setOn(isNew);
}

void ToggleStrip::SetLocked(int id, bool isLocked) {
    auto* place = find(id);
    if (!place) return;
    place->isLocked = isLocked;
    if (auto look = place->toggle->object()->get<ToggleFocusLockMain>()) look->SetIsLock(isLocked);
    else place->toggle->interactable = !isLocked;
}

}  // namespace pelagor
