// The screen of the mail: the list, and the letter that is open.
#pragma once
#include "screens/mail/mail_menu.h"
#include "screens/mail/mail_view.h"
#include "ui/player/common_top.h"

namespace pelagor {

class UIForm_Mail : public IUserInterface {
public:
    static constexpr auto Asset = "uiForm_Mail";
    static constexpr std::size_t MostAtOnce = 50;

    Event<std::vector<int>> OnRecive;  // parcels, by the number of their delivery
    Event<MailRef> OnDelete, OnRead;

    void Initial() override;
    void SetData();
    void OnOpenMailData(const MailRef& mail);

private:
    void onMailReadEvent(const MailRef& mail);
    void onReciveEvent(const std::vector<MailRef>& parcels);
    void onReciveAllEvent();

    Ref<UIMenu_CommonTop_Style2> uiMenu_CommonTop_;
    Ref<UIMenu_Mail> menu_Mail_;
    Ref<UIToolbar_MailView> toolbar_MailView_;
};

}  // namespace pelagor
