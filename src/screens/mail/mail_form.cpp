/*
 * Joins the list of letters with the window of the opened one and turns what the player does in
 * either into events for the form's owner. A click on a letter opens it at once or goes out as
 * OnRead, which the owner answers with OnOpenMailData. Taking one parcel and taking all of them
 * both end in onReciveEvent, which cuts the request down to what the backpack can hold.
 */
#include "screens/mail/mail_form.h"

#include "core/messages.h"
#include "data/backpack_capacity.h"
#include "data/data_center.h"
#include "data/player_mails.h"
#include "ui/dialogs/dialog_system.h"

namespace pelagor {

void UIForm_Mail::Initial() {
    using enum ENUM_UIResourcesType;
    auto canvas = RootUI()->parent();
    uiMenu_CommonTop_ = UIMenu_CommonTop_Style2::Create(canvas, {Food, Mall, Mine, Wood});

    menu_Mail_ = CreateScreen<UIMenu_Mail>(RootUI());
    on(menu_Mail_->OnCellClick, &UIForm_Mail::onMailReadEvent);
    on(menu_Mail_->OnReciveAll, &UIForm_Mail::onReciveAllEvent);

    toolbar_MailView_ = CreateScreen<UIToolbar_MailView>(RootUI());
    toolbar_MailView_->Hide();
    on(toolbar_MailView_->OnRecive, [this](const MailRef& mail) { onReciveEvent({mail}); });
    on(toolbar_MailView_->OnDelete, &UIForm_Mail::OnDelete);

    SetData();
}

void UIForm_Mail::SetData() {
    uiMenu_CommonTop_->RefreshResourcesCount();
    menu_Mail_->SetData(Data().PlayerMails.GetMailList());
}

void UIForm_Mail::OnOpenMailData(const MailRef& mail) {
    toolbar_MailView_->SetShowData(mail);
    menu_Mail_->Refresh();
}

void UIForm_Mail::onMailReadEvent(const MailRef& mail) {
    // Only an unread letter without gains goes out as OnRead; it is shown when OnOpenMailData is
    // called.
    if (mail->Readed || mail->Record().HasGains()) toolbar_MailView_->SetShowData(mail);
    else OnRead(mail);
}

void UIForm_Mail::onReciveAllEvent() {
    toolbar_MailView_->Hide();  // the letter that is open may be among them

    // This is a copy, so erasing and cutting below leave the player's own list as it is.
    auto parcels = Data().PlayerMails.GetMailList();
    std::erase_if(parcels, [](auto& mail) { return !mail->Record().HasGains(); });
    // Of 60 parcels the first 50 go on; the other 10 aren't part of this request.
    if (parcels.size() > MostAtOnce) parcels.resize(MostAtOnce);
    onReciveEvent(parcels);
}

static std::size_t howManyFit(const std::vector<MailRef>& parcels) {
    std::vector<Things> contents;
    for (auto& mail : parcels) {
        // One entry for each parcel, in the same order, so that the count returned can be used as
        // a count of parcels.
        auto& content = contents.emplace_back();
        for (auto& gain : mail->Record().Gains) content.push_back({gain.TypeCode, gain.Qty});
    }
    return DataUI_BackpackCapacity_Handler::CountFitting(contents);
}

// Takes as many parcels as find room, from the first one on.
void UIForm_Mail::onReciveEvent(const std::vector<MailRef>& parcels) {
    auto fitting = howManyFit(parcels);
    if (!fitting) return UIWin_DialogSystem::Dialog_Center(Message::NoRoomForPurchase);

    std::vector<int> ids;
    for (std::size_t i = 0; i < fitting; ++i) ids.push_back(parcels[i]->ReceivingID);
    OnRecive(ids);
}

}  // namespace pelagor
