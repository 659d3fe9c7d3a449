// A list that opens below the button that shows what is chosen. Its parts are those that "drop_" brings along; a screen
// may have an item of its own kind.
//
//     auto all = std::make_shared<DataUI_CustomUIDropdownItem>(0, "All letters");
//     drop_Kind->InitialDatas(0, {all, gifts, news});
//     drop_Kind->OnSelectData += bind(this, &UIMenu_Mail::ShowKind);
#pragma once
#include "engine/screens/controls.h"
#include "ui/parts/animation.h"

#include <memory>
#include <string>
#include <vector>

namespace pelagor {

struct DataUI_CustomUIDropdownItem {  // screens derive their own
    int Index = 0;
    std::string ShowText;
    DataUI_CustomUIDropdownItem(int index, std::string showText) : Index(index), ShowText(std::move(showText)) {}
    virtual ~DataUI_CustomUIDropdownItem() = default;
};

class ICustomUIDropdownItem : public Component {
public:
    using Record = std::shared_ptr<const DataUI_CustomUIDropdownItem>;
    Event<bool, Record> OnClick;
    Record Data;

    virtual void SetData(Ref<ToggleGroup> group, Record data);
    void SetFocus();

protected:
    virtual bool InitialCompoent_Other() { return true; }  // for parts of its own; without them the item stays blank
    Ref<Toggle> mainToggle_ = object()->get<Toggle>();
    Ref<Text> mainShowText_ = getBelow<Text>(object());

private:
    bool initialCompoent();
    bool isInitial_ = false;
};

class CustomUIDropdown : public Component {
public:
    using Record = ICustomUIDropdownItem::Record;
    Event<Record> OnSelectData;              // a new choice first tells the old record, then the new one
    StoredEvent<int> OnDropdownSelectData;   // the same for operations that files name, by the record's index
    Record SelectData;
    std::vector<Ref<ICustomUIDropdownItem>> Childs;
    std::vector<Record> Datas;
    static const Fields fields;

    void InitialDatas(int defaultIndex, std::vector<Record> datas);  // and tells of the chosen one
    virtual void SetSelect(Record data);                             // silently

private:
    void created() override { if (!isInitial_) InitialDatas(0, {}); }
    void disabled() override { hideGroup_End(); }
    bool initialCompoent();
    void addItem(const Record& data);
    void onSelectEvent(bool isOn, Record data);
    void tell(const Record& data);
    void showGroup();
    void showGroup_End() { isShowingWindow_ = false; }
    void hideGroup();
    void hideGroup_End();
    Ref<Mono_Animation_Window> motion() const;

    Ref<Button> Btn_Main = findUi<Button>(object(), "btn_Main", Among::All);
    Ref<Text> Txt_CorrectName = findUi<Text>(object(), "txt_Selected", Among::All);
    Ref<ToggleGroup> Group_Parent = findUi<ToggleGroup>(object(), "obj_Group", Among::All);
    Ref<Object> ChildItemSource = findChild(object(), "ui_Item", Among::All);
    bool isInitial_ = false;
    bool isShowingWindow_ = false;  // while the list opens: nothing can be chosen yet
};

}  // namespace pelagor
