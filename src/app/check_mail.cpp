/*
 * One shared handler asks for new mail and calls the latest caller's refresh after an accepted
 * answer, unless the same player was checked moments ago.
 */
#include "app/check_mail.h"

#include "data/data_center.h"
#include "data/player_mails.h"
#include "ui/dialogs/server_bridge.h"

#include <cmath>

namespace pelagor {

CheckMailHandler& CheckMailHandler::Instance() {
    static CheckMailHandler instance;
    return instance;
}

void CheckMailHandler::CheckMail(Delegate<void()> refresh) {
    refresh_ = std::move(refresh);
    double since = std::abs(PGGlobal.CurrentServerTime() - lastCheckTime_);  // the clock may have been set back
    // For the same player, 59 seconds after the last check nothing is sent; at 60 the mail is
    // asked for again.
    bool isChecked = player_ == PGGlobal.PlayerID && since < CheckSpaceTime;
    if (isChecked || !UI_DMServerHandler::ConnectBefore(InBackground)) return;

    Data().PlayerMails.LoadNewMail(bind(this, &CheckMailHandler::checked));
}

void CheckMailHandler::checked(DMServerResultStatus status) {
    if (!UI_DMServerHandler::ConnectAfter(status, InBackground)) return;
    // Only an accepted answer sets the time, so after a failed check the next call asks again.
    lastCheckTime_ = PGGlobal.CurrentServerTime();
    player_ = PGGlobal.PlayerID;
    refresh_();
}

}  // namespace pelagor
