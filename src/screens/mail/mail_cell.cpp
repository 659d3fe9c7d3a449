/*
 * Fills a cell with one mail and counts down the time left to it. SetData can be called again for
 * another mail: it resets what the earlier one changed and replaces the running countdown, which
 * at its end makes the cell unpressable.
 */
#include "screens/mail/mail_cell.h"

#include "core/clock.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "ui/items/time_left.h"

namespace pelagor {

std::string IconOf(const Mail& mail) {
    switch (mail.Record().Category) {
        case ENUM_Data_MailCategory::GoodsStuff: return "15_img_PropMail";
        case ENUM_Data_MailCategory::Important: return "15_img_MajorMail";
        default: return "15_img_GeneralMail";
    }
}

void UI_Mail_Cell::Initial() {
    // Reads data_ at the click, so a refilled cell reports the mail it shows now.
    on(btn_Main->OnClick, [this] { OnClick(data_); });
}

void UI_Mail_Cell::SetData(MailRef mail) {
    data_ = std::move(mail);
    auto& record = data_->Record();
    img_MailIcon->sprite = IconOf(*data_);
    img_New->setOn(!data_->Readed);
    txt_Sender->text = record.SenderName;
    txt_MailTitle->text = record.Subject;
    // The countdown of an earlier mail may have switched this off.
    btn_Main->interactable = true;

    bool waits = record.HasGains() && data_->ExpiredTime.HasValue();
    img_CountdownTime->setOn(waits);
    // Otherwise the old routine would go on beside the new one, both writing the same text.
    countdown_->stop();
    if (waits) countdown_ = start(ie_UpdateCountdown());
}

Routine UI_Mail_Cell::ie_UpdateCountdown() {
    auto timeLeft = [this] { return data_->ExpiredTime.LocalShiftTime() - PGTime::RealtimeSinceStartup(); };
    // The time left is taken from the clock each round, not counted down, so late wake-ups do not
    // add up. A mail already past its time skips the loop.
    for (float left = timeLeft(); left > 0; left = timeLeft()) {
        txt_CountdownTime->text = TimeLeftText(left);
        co_await seconds(1);
    }

    txt_CountdownTime->text = PGGameMessage::GetMessage(Message::LetterTooOld);
    btn_Main->interactable = false;
}

}  // namespace pelagor
