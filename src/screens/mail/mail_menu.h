// The list of letters: all of them, or those of one kind. Unread ones stand first.
#pragma once
#include "engine/screens/recycling_list.h"
#include "screens/mail/mail_cell.h"
#include "ui/parts/drop_down.h"

namespace pelagor {

class UIMenu_Mail : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_Mail";
    Event<> OnReciveAll;
    Event<MailRef> OnCellClick;

    void Initial() override;
    void SetData(std::vector<MailRef> mails);
    void Refresh() { Scroll_Main->refresh(); }  // each stays in its place

private:
    void selectKind(const CustomUIDropdown::Record& kind);
    void showSelectData();
    void showBtnReciveAll();
    void provideDataEvent(Object* object, int index);

    std::vector<MailRef> datas_, selectDatas_;
    ENUM_Data_MailCategory selectMailType_{};  // 0: all
    Ref<RecyclingList> Scroll_Main = child("Scroll_Main");
    Ref<CustomUIDropdown> drop_Kind = child("drop_Kind");
    Ref<Text> txt_TotalCount = child("txt_TotalCount"), txtTitle_ReciveAll = child("txtTitle_ReciveAll");
    Ref<Object> txtTitle_NoMail = child("txtTitle_NoMail");
    Ref<Button> btn_ReciveAll = child("btn_ReciveAll");
};

}  // namespace pelagor
