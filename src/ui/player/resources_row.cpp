/*
 * Builds a row of resource cells and passes amounts in and presses out. The row creates a cell per
 * type in Initial, and from then on SetCount and GetCounter find it by type. A cell turns short
 * and long presses into events that carry its type, which the row repeats to its own subscribers.
 */
#include "ui/player/resources_row.h"

#include "ui/parts/presses.h"
#include "ui/player/display_names.h"

namespace pelagor {

void UI_Cell_Resources::Initial() {
    // The counter is attached here, so SetData and SetCount, which use it, must come after
    // Initial.
    txt_Count = Ref<Object>(child("txt_Count"))->getOrAdd<MonoUI_TxtNumber_NowMax>();
    Ref<Image>(child("img_Touch"))->catchesPointers = true;  // the whole pill reacts

    auto press = btn_Main->object()->getOrAdd<ButtonStayLongPress>();
    // The type is read at the moment of the press, so this can be connected before SetData has set
    // it.
    auto clicked = [this] { OnClick(type_); };
    on(press->onShortPress, clicked);
    on(press->onLongPress, &UI_Cell_Resources::stayLongClick, true);
    // The release reports the end of a hold through the same event, with false, so a subscriber
    // can take away what it showed at the beginning.
    on(press->onUp, &UI_Cell_Resources::stayLongClick, false);
}

void UI_Cell_Resources::SetData(ENUM_UIResourcesType type) {
    type_ = type;
    btn_Main->sprite = ENUM_ResourcesType_Extention::GetResourcesPictureStr(type);
    txt_Count->ShowKMB = type != ENUM_UIResourcesType::Mall;  // nobody likes to guess how many gems there are
}

void UI_Cell_Resources::SetCount(int now, int max, MonoUI_TxtNumber::Subject of) {
    // Whether a maximum is shown depends on the type, so SetData has to come before the first
    // count.
    txt_Count->Use_NowMax = ENUM_ResourcesType_Extention::ShowsMaximum(type_);
    txt_Count->MaxNumber = max;
    txt_Count->SetNumber_Animation(now, of);
}

void UITool_Resources::Initial() {
    for (auto type : types_) {
        auto& cell = cells_[type];
        // The lookup above adds an empty entry for a new type. A type listed twice finds its cell
        // already there: two of one and one of another make two cells, not three.
        if (cell) continue;

        cell = CreateNewScreen<UI_Cell_Resources>(RootUI());
        cell->SetData(type);
        cell->OnClick += bind(this, &UITool_Resources::OnClick);
        cell->OnStayLongClick += bind(this, &UITool_Resources::OnStayLongClick);
    }
}

void UITool_Resources::SetCount(ENUM_UIResourcesType type, int now, int max, MonoUI_TxtNumber::Subject of) {
    // An amount for a type that this row doesn't have is dropped, so callers may report more types
    // than it shows.
    if (auto cell = cells_.find(type); cell != cells_.end()) cell->second->SetCount(now, max, of);
}

Ref<Object> UITool_Resources::GetCounter(ENUM_UIResourcesType type) const {
    auto cell = cells_.find(type);
    // Null for a type without a cell; callers have to check before they use it.
    return cell != cells_.end() ? cell->second->GetIcon() : nullptr;
}

}  // namespace pelagor
