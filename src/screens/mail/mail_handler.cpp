#include "screens/mail/mail_handler.h"

#include "ui/dialogs/server_bridge.h"
#include "ui/items/rewards.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

void MonoUI_MailHandler::SetupData(MailGameInfo&) {
    form_ = createScreen<UIForm_Mail>(object());
    on(form_->OnRecive, &MonoUI_MailHandler::ReciveEvent);
    on(form_->OnDelete, &MonoUI_MailHandler::DeleteEvent);
    on(form_->OnRead, &MonoUI_MailHandler::ReadEvent);
    InitialEnd();
}

void MonoUI_MailHandler::ReciveEvent(const std::vector<int>& ids) {
    auto received = [this](const GainedThings& gains) {
        form_->SetData();
        playInterface("letter_taken");
        UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
    };
    UI_DMServerHandler::Ask(this, OnReciveMails, received, ids);
}

void MonoUI_MailHandler::DeleteEvent(const MailRef& mail) {
    UI_DMServerHandler::Ask(this, OnDeleteMail, [this] { form_->SetData(); }, mail->ID);
}

void MonoUI_MailHandler::ReadEvent(const MailRef& mail) {
    UI_DMServerHandler::Ask(this, OnReadMail, [this, mail] { form_->OnOpenMailData(mail); }, mail->ID);
}

}  // namespace pelagor
