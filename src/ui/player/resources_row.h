// What there is of each resource, side by side.
#pragma once
#include "core/codes.h"
#include "ui/parts/counting_number.h"
#include "ui/user_interface.h"

#include <map>
#include <vector>

namespace pelagor {

// One resource with its picture and amount. It needs Initial first, which attaches the counter,
// then SetData, which fixes the type that both the count and the events rely on. SetCount may
// follow as often as the amount changes.
class UI_Cell_Resources : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Cell_Resources";
    Event<ENUM_UIResourcesType> OnClick;
    Event<bool, ENUM_UIResourcesType, Ref<Object>> OnStayLongClick;  // whether it begins, and on which cell

    void Initial() override;
    void SetData(ENUM_UIResourcesType type);
    void SetCount(int now, int max, MonoUI_TxtNumber::Subject of);  // counts only while `of` stays the same
    Ref<Object> GetIcon() const { return btn_Main->object(); }

private:
    void stayLongClick(bool begins) { OnStayLongClick(begins, type_, btn_Main->object()); }
    Ref<Image> btn_Main = child("btn_Main");
    // Null until Initial attaches it to the text object.
    Ref<MonoUI_TxtNumber_NowMax> txt_Count;
    ENUM_UIResourcesType type_{};
};

// A row of such cells for the types given to the constructor. Initial makes the cells, so amounts
// set earlier find none and are lost. Presses on a cell come out again through the events of the
// row, with the type to tell them apart.
class UITool_Resources : public IUserInterface {
public:
    static constexpr auto Asset = "uiTool_Resources";
    Event<ENUM_UIResourcesType> OnClick;
    Event<bool, ENUM_UIResourcesType, Ref<Object>> OnStayLongClick;

    explicit UITool_Resources(std::vector<ENUM_UIResourcesType> types = {}) : types_(std::move(types)) {}
    void Initial() override;
    // The type's own number serves as the subject, so later amounts of one resource share a
    // subject and can count from one to the next.
    void SetCount(ENUM_UIResourcesType type, int now, int max) { SetCount(type, now, max, int(type)); }
    void SetCount(ENUM_UIResourcesType type, int now, int max, MonoUI_TxtNumber::Subject of);
    Ref<Object> GetCounter(ENUM_UIResourcesType type) const;

private:
    // The order in which the cells are created; the map below is sorted by the value of the type
    // instead.
    std::vector<ENUM_UIResourcesType> types_;
    std::map<ENUM_UIResourcesType, Ref<UI_Cell_Resources>> cells_;
};

}  // namespace pelagor
