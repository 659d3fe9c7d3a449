/*
 * Fills a list with one toggle per record and keeps SelectData and the caption in step with the
 * choice. InitialDatas builds the items, selects the default, tells the listeners and leaves the
 * list closed. Later the main button opens it through showGroup, and an item's click reaches
 * onSelectEvent, which closes, selects and tells. While isShowingWindow_ is true, onSelectEvent
 * ignores the toggles.
 */
#include "ui/parts/drop_down.h"

#include "base/log.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"
#include "engine/screens/layout.h"
#include "ui/escape_handler.h"
#include "ui/parts/blocker.h"

namespace pelagor {

constexpr int listOrder = 30;  // above the canvas

const Fields CustomUIDropdown::fields{
    FIELDS(CustomUIDropdown, OnDropdownSelectData, Btn_Main, Txt_CorrectName, Group_Parent, ChildItemSource)};

static bool complete(bool isComplete) {
    if (!isComplete) logError("初始設定錯誤");
    return isComplete;
}

// ---- an item ----

bool ICustomUIDropdownItem::initialCompoent() {
    if (!complete(bool(mainToggle_))) return false;

    // Reads Data at the moment of the click, so the handler is hooked once and still hands over
    // the record set last.
    auto valueChanged = [this](bool isOn) { OnClick(isOn, Data); };
    if (!std::exchange(isInitial_, true)) on(mainToggle_->OnChange, valueChanged);
    return InitialCompoent_Other();
}

void ICustomUIDropdownItem::SetData(Ref<ToggleGroup> group, Record data) {
    if (!initialCompoent()) return;
    mainToggle_->group = group;
    Data = std::move(data);
    mainShowText_->text = Data ? Data->ShowText : "";
}

void ICustomUIDropdownItem::SetFocus() { mainToggle_->setAgain(); }

// ---- the list ----

bool CustomUIDropdown::initialCompoent() {
    if (!complete(Btn_Main && Group_Parent && ChildItemSource)) return false;
    // Later calls stop here with success; wiring again would run showGroup twice per click.
    if (std::exchange(isInitial_, true)) return true;

    on(Btn_Main->OnClick, &CustomUIDropdown::showGroup);
    // The blocker sits on the list, so its sheet comes and goes with it, and a press beside the
    // list closes it.
    MakeBlocker(*Group_Parent->object(), listOrder)->OnPress += bind(this, &CustomUIDropdown::hideGroup);

    ChildItemSource->setOn(false);
    ChildItemSource->setParent(object());  // out of the list, which is emptied each time
    return true;
}

void CustomUIDropdown::InitialDatas(int defaultIndex, std::vector<Record> datas) {
    if (!initialCompoent()) return;

    auto list = Group_Parent->object();
    list->setOn(false);
    while (!list->children().empty()) stage().destroy(list->children().back().get());
    Datas = std::move(datas);
    Childs.clear();
    // Without records the caption is empty, the list stays off and nobody is told, as tell reads
    // data->Index.
    if (Datas.empty()) return SetSelect({});

    list->setOn(true);
    isShowingWindow_ = true;  // nothing counts as chosen while it is filled
    for (auto& data : Datas) addItem(data);

    auto chosen = std::size_t(defaultIndex);
    // An index of -1 has become a huge one, and at throws std::out_of_range before the unchecked
    // Childs[chosen] is reached.
    SetSelect(Datas.at(chosen));
    Childs[chosen]->SetFocus();
    // The toggle's own event is ignored while isShowingWindow_ is true, so listeners hear of the
    // default from here.
    tell(SelectData);
    hideGroup_End();
}

void CustomUIDropdown::addItem(const Record& data) {
    auto made = stage().instantiate(ChildItemSource, Group_Parent->object());
    made->setOn(true);

    auto item = Childs.emplace_back(made->getOrAdd<ICustomUIDropdownItem>());
    item->OnClick += bind(this, &CustomUIDropdown::onSelectEvent);
    item->SetData(Group_Parent, data);
}

void CustomUIDropdown::SetSelect(Record data) {
    SelectData = std::move(data);
    Txt_CorrectName->text = SelectData ? SelectData->ShowText : "";
}

void CustomUIDropdown::tell(const Record& data) {
    OnSelectData(data);
    OnDropdownSelectData(data->Index);
}

void CustomUIDropdown::onSelectEvent(bool, Record data) {
    if (isShowingWindow_) return;
    hideGroup();
    // Before tell, so that a listener who reads SelectData finds the new record.
    SetSelect(data);
    tell(data);
}

// ---- open and closed ----

Ref<Mono_Animation_Window> CustomUIDropdown::motion() const {
    auto motion = Group_Parent->object()->get<Mono_Animation_Window>();
    // A window of type None counts as no motion: opening and closing then end at once.
    return motion && motion->An_Type != Mono_Animation_Window::None ? motion : nullptr;
}

// A list may be wider than its button, which may stand at the edge of the screen.
static void keepInSight(Object& list) {
    rebuildNow(&list);
    auto element = elementOf(list);
    if (!element) return;

    constexpr float margin = 28;  // its frame is wider than its entries
    Vec2 screen = stage().input.screen;
    float unit = unitOf(screen);
    float left = element->bounds().corner.x, right = left + element->bounds().size.x;
    // With unit 2 and the left edge at pixel 10, below 56, the list moves by 28 - 5 = 23 units and
    // ends at pixel 56.
    if (left < margin * unit) list.rect.position.x += margin - left / unit;
    if (right > screen.x - margin * unit) list.rect.position.x -= margin - (screen.x - right) / unit;
}

void CustomUIDropdown::showGroup() {
    isShowingWindow_ = true;
    Group_Parent->object()->setOn(true);
    keepInSight(*Group_Parent->object());
    MonoUI_System_EscapeHandler::Instance->AddAction(bind(this, &CustomUIDropdown::hideGroup));

    if (auto motion = this->motion()) motion->ShowWindow({}, bind(this, &CustomUIDropdown::showGroup_End));
    else showGroup_End();
}

void CustomUIDropdown::hideGroup() {
    if (auto motion = this->motion()) motion->HideWindow(bind(this, &CustomUIDropdown::hideGroup_End));
    else hideGroup_End();
}

// The list stays on until here, so that the closing motion can be seen; the escape action added by
// showGroup goes with it.
void CustomUIDropdown::hideGroup_End() {
    MonoUI_System_EscapeHandler::Instance->RemoveLastAction(bind(this, &CustomUIDropdown::hideGroup));
    Group_Parent->object()->setOn(false);
    isShowingWindow_ = false;
}

}  // namespace pelagor
