// The screen of the mail. It hands what the player asks for to the scene's manager, and shows what came of it.
#pragma once
#include "requests/request.h"
#include "screens/mail/mail_form.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

struct MailGameInfo {};  // the screen asks the data center itself

class MonoUI_MailHandler : public SceneHandler<MonoUI_MailHandler, MailGameInfo> {
public:
    Event<const std::vector<int>&, Callback<GainedThings>> OnReciveMails;
    Event<int, Callback<>> OnDeleteMail, OnReadMail;

    void SetupData(MailGameInfo&);
    void RefreshMail() { form_->SetData(); }  // when new letters have come

private:
    void reciveEvent(const std::vector<int>& ids);
    void deleteEvent(const MailRef& mail);
    void readEvent(const MailRef& mail);

    Ref<UIForm_Mail> form_;
};

}  // namespace pelagor
