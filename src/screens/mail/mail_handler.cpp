/*
 * Passes the form's events on to the scene's manager through Ask, each with a callback that
 * updates the form. Taking and deleting fill the list anew with SetData, while reading opens the
 * letter and only refreshes the rows, so a letter just read keeps its place until the next
 * SetData.
 */
#include "screens/mail/mail_handler.h"

#include "ui/dialogs/server_bridge.h"
#include "ui/items/rewards.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

void MonoUI_MailHandler::SetupData(MailGameInfo&) {
    form_ = CreateScreen<UIForm_Mail>(object());
    on(form_->OnRecive, &MonoUI_MailHandler::reciveEvent);
    on(form_->OnDelete, &MonoUI_MailHandler::deleteEvent);
    on(form_->OnRead, &MonoUI_MailHandler::readEvent);
    InitialEnd();
}

void MonoUI_MailHandler::reciveEvent(const std::vector<int>& ids) {
    auto received = [this](const GainedThings& gains) {
        form_->SetData();
        PlayInterface("letter_taken");
        UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
    };

    UI_DMServerHandler::Ask(this, OnReciveMails, received, ids);
}

void MonoUI_MailHandler::deleteEvent(const MailRef& mail) {
    auto deleted = [this] { form_->SetData(); };
    UI_DMServerHandler::Ask(this, OnDeleteMail, deleted, mail->ID);
}

void MonoUI_MailHandler::readEvent(const MailRef& mail) {
    // The lambda holds its own share of the letter, which therefore lives until the answer comes.
    auto opened = [this, mail] { form_->OnOpenMailData(mail); };
    UI_DMServerHandler::Ask(this, OnReadMail, opened, mail->ID);
}

}  // namespace pelagor
