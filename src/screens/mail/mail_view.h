// A letter that has been opened, with what came in its parcel.
#pragma once
#include "screens/mail/mail_cell.h"
#include "ui/items/goods_cells.h"

namespace pelagor {

// Differs from its base in the asset alone; the view fills it through the inherited SetData.
class UI_Cell_Mail_DetailItem : public UI_Cell_Home_AdsItem {
public:
    static constexpr auto Asset = "ui_Cell_Mail_DetailItem";
};

class UIToolbar_MailView : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_MailView";
    Event<MailRef> OnRecive, OnDelete;  // the window has closed by then

    void Initial() override;
    void SetShowData(MailRef mail);

private:
    void showGains(const MailRecord& record);
    void onUrlClickEvent(const std::string& link);

    // Empty until the first SetShowData, which also shows the window; the form hides it right
    // after creating it.
    MailRef data_;
    std::vector<Ref<UI_Cell_Mail_DetailItem>> cells_;
    Ref<Image> img_MailIcon = child("img_MailIcon");
    Ref<Text> txt_Sender = child("txt_Sender"), txt_MailTitle = child("txt_MailTitle");
    Ref<Text> txt_Detail = child("txt_Detail");
    Ref<Object> txtTitle_Subtitle = child("txtTitle_Subtitle"), obj_LayoutGroup = child("obj_LayoutGroup");
    // Held as plain objects, since SetShowData only switches them on and off; Initial binds their
    // clicks by name.
    Ref<Object> btn_Delete = child("btn_Delete"), btn_Recive = child("btn_Recive");
};

}  // namespace pelagor
