// A letter in the list.
#pragma once
#include "config/trade/mails.h"
#include "ui/user_interface.h"

namespace pelagor {

using MailRef = std::shared_ptr<Mail>;

// UIToolbar_MailView takes the icon of the opened letter from here as well.
std::string IconOf(const Mail& mail);

class UI_Mail_Cell : public IUserInterface {
public:
    // Assigned, not added to, whenever UIMenu_Mail provides a row, so a cell used again for
    // another letter keeps a single listener.
    Event<MailRef> OnClick;

    void Initial() override;
    void SetData(MailRef mail);

private:
    Routine ie_UpdateCountdown();

    MailRef data_;
    Ref<Running> countdown_;
    Ref<Button> btn_Main = child("btn_Main");
    Ref<Image> img_MailIcon = child("img_MailIcon");
    Ref<Object> img_New = child("img_New"), img_CountdownTime = child("img_CountdownTime");
    Ref<Text> txt_Sender = child("txt_Sender"), txt_MailTitle = child("txt_MailTitle");
    Ref<Text> txt_CountdownTime = child("txt_CountdownTime");
};

}  // namespace pelagor
