/*
 * Stands around each request: ConnectBefore checks whether anything can be sent and puts up the
 * hold, and ConnectAfter takes it down and turns a failure into a dialog. The code of the result
 * selects the text, and the handle selects what the button does. Changes of the connection arrive
 * separately through the handler of ConnSvr. Both ways share aboutLine, aboutRequest and
 * toldOfLine, which keep one broken line from piling up dialogs.
 */
#include "ui/dialogs/server_bridge.h"

#include "base/log.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/global_state.h"
#include "core/messages.h"
#include "data/player_info.h"
#include "net/conn_svr.h"
#include "platform/application.h"
#include "ui/dialogs/connect_hold.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/player/power_popup.h"
#include "ui/scene/navigation.h"
#include "ui/scene/scene_state_controller.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace pelagor {

// Requests without an answer: one never left, the other's answer never came.
constexpr int notSent = int(ErrorMsgCode::Client_Timeout_Not_Sented_To_Server),
              notAnswered = int(ErrorMsgCode::Client_Timeout_Sented_To_Server);

static void errorHandle_SignIn(ENUM_DialogButtonType) {
    if (UISystem_Scene::ReturnToSignIn) UISystem_Scene::ReturnToSignIn();
}
static void errorHandle_QuitGame(ENUM_DialogButtonType) { Mono_SceneStateController::Instance->DoQuitGame(); }
static void errorHandle_Window(ENUM_DialogButtonType) {}

// Counts the trouble along with showing it, so a caller can compare Troubles before and after to
// learn whether the player has heard of something.
static UIWin_DialogSystem::Window tellOfTrouble(const DialogText& text, UIMenu_DialogWindow::OnKind then) {
    ++UI_DMServerHandler::Troubles;
    return UIWin_DialogSystem::Dialog_Window(text, std::move(then), MustAnswer, {ENUM_DialogButtonType::Confirm});
}

// Both refusals come before the hold is shown, so after false there is nothing to take down and
// ConnectAfter isn't needed. ErrorNonShow silences only the missing network, not the new day.
bool UI_DMServerHandler::ConnectBefore(int option, float waitBreakTime) {
    auto application = Application::instance;
    // Without an application object the network counts as reachable.
    if (application && !application->isNetworkReachable()) {
        logError("沒有網路連線能力");
        if (!(option & ErrorNonShow)) tellOfTrouble(Message::NoConnection, errorHandle_Window);
        return false;
    }
    // Requests in the background skip this check, so a new day doesn't interrupt the player on
    // their account.
    if ((option & ShowConnect) && TellOfNewDay()) return false;

    if (option & ShowConnect) {
        auto hold = MonoUI_ConnectHold::Instance();
        hold->ShowConnect(hold->WaitShowConnectTime, waitBreakTime > 0 ? waitBreakTime : hold->WaitBreakTime);
    }
    if (option & PlayerPowerReady) MonoUI_PlayerPowerAnimation::Instance()->Ready();
    return true;
}

// While the line to the servers is broken, one dialog says so. The dialog of a failed request takes its place. Beside
// either, further attempts that fail alike open none.
static UIWin_DialogSystem::Window aboutLine, aboutRequest;
// Keeps its value after the dialog has gone, so it means something only together with a test of
// aboutLine.
static ClientStatusCode toldOfLine{};

static void tellOfLine(ClientStatusCode status, const DialogText& text) {
    // Only the failed attempt to connect is held back by a request's dialog. Any other status
    // still opens its own, as it tells something new.
    if (aboutRequest && status == ClientStatusCode::ExceptionOnConnect) return;
    if (aboutLine && status == toldOfLine) return;
    // A different status replaces the dialog: ExceptionOnConnect twice leaves one standing, and
    // DisconnectByServer after that takes its place.
    if (aboutLine) aboutLine->DestroyMe();
    aboutLine = tellOfTrouble(text, errorHandle_Window);
    toldOfLine = status;
}

static void replaceAboutLine(UIWin_DialogSystem::Window window) {
    // The new dialog has been made by now, as it is the argument. From here on aboutRequest keeps
    // tellOfLine from reporting a failed connect beside it.
    if (aboutLine) aboutLine->DestroyMe();
    aboutRequest = window;
}

// ---- the daily renewal ----

bool UI_DMServerHandler::IsNewDaySince(DateTime signedIn) {
    constexpr auto day = DateTime::ticksPerDay;
    auto now = PGGlobal.CurrentServerTime().ticks();
    auto renewal = DataUI_PlayerInfo::ReSignInTimeSpan().ticks();
    // The time since the last renewal; adding a day keeps it from going negative. At 3:00 with a
    // renewal at 5:00 it is (3 - 5 + 24) % 24 = 22 hours. Someone who signed in 23 hours ago must
    // do so again, someone from 21 hours ago needn't. A sign-in at the very moment of the renewal
    // counts as before it.
    auto sinceRenewal = (now % day - renewal % day + day) % day;
    return now - signedIn.ticks() >= sinceRenewal;
}

bool UI_DMServerHandler::TellOfNewDay() {
    // Before any sign-in there is no time to compare with, so this is false and no dialog opens.
    bool hasCome = CheckReSignIn();
    if (hasCome) tellOfTrouble(Message::NewDay, errorHandle_SignIn);
    return hasCome;
}

// ---- what went wrong ----

DialogText UI_DMServerHandler::GetErrorMessage(int errorCode, const DialogText& otherwise) {
    if (errorCode == notSent) return Message::NoConnection;
    if (errorCode == notAnswered) return Message::NoAnswer;
    // Only 1 to 9999 are looked up as refusals; the codes of this side begin at 10000 and get the
    // caller's text.
    if (errorCode <= 0 || errorCode >= ClientFailure::SignIn_Facebook) return otherwise;

    // For code 42 the text at Refused + 42 is tried first, then the general one at Refused. An
    // empty text passes on to the next, while "0" ends the search with the caller's text. If both
    // are empty, the bare number is all that is shown.
    for (auto code : {Message::Refused + errorCode, Message::Refused}) {
        auto both = PGGameMessage::GetMessage(code);
        if (both == "0") return otherwise;
        if (both.empty()) continue;

        DialogText text(both);
        text.Words = fill(text.Words, {numberText(errorCode)});
        return text;
    }
    return {"", numberText(errorCode)};
}

struct OwnText {
    int failure;
    Message text;
};
// Only these failures take the detail along; for all others it is dropped.
constexpr OwnText ownTexts[] = {
    {ClientFailure::Advertisement, Message::FilmBrokeOff},
    {ClientFailure::Purchase, Message::NothingBought},
    {ClientFailure::Binding_Facebook, Message::AccountNotConnected},
    {ClientFailure::Binding_Google, Message::AccountNotConnected},
    {ClientFailure::Binding_iOS, Message::AccountNotConnected},
};

// None for numbers that stand for nothing, such as 3 to 9: no server sends them.
static std::optional<DialogText> textOf(int code, const std::string& detail) {
    bool isUnanswered = code == notSent || code == notAnswered;
    bool isFailure = code >= int(ErrorMsgCode::Front_Svr_Validation) && code <= ClientFailure::Binding_iOS;
    if (!isUnanswered && !isFailure) return {};

    // 10004, a purchase, is found here and gets the detail on a new line. 10001 is a failure too
    // but has no entry, so GetErrorMessage hands back the general text.
    auto own = std::ranges::find(ownTexts, code, &OwnText::failure);
    if (own == std::end(ownTexts))
        return UI_DMServerHandler::GetErrorMessage(code, {Message::WentWrongTitle, Message::WentWrong});

    DialogText text(own->text);
    if (!detail.empty()) text.Words += "\n" + detail;
    return text;
}

static UIMenu_DialogWindow::OnKind handlerOf(ENUM_ConnectAfterError_Handle handle, DMServerResultStatus status,
                                             const UI_DMServerHandler::AssignHandle& assigned) {
    using enum ENUM_ConnectAfterError_Handle;
    switch (handle) {
        // The button is pressed long after ConnectAfter has returned, so the callback and the
        // status are captured as copies.
        case Assign: return always([assigned, status](ENUM_DialogButtonType button) { assigned(button, status); });
        case QuitGame: return errorHandle_QuitGame;
        case SignIn: return errorHandle_SignIn;
        // A request that was never sent can't have changed anything on the servers, so there the
        // button only closes.
        case Default: return status.ResultCode == notAnswered ? errorHandle_SignIn : errorHandle_Window;
        default: return errorHandle_Window;
    }
}

bool UI_DMServerHandler::ConnectAfter(DMServerResultStatus status, int other, ENUM_ConnectAfterError_Dialog dialog,
                                      ENUM_ConnectAfterError_Handle handle, AssignHandle assignhandle,
                                      const std::string& detail) {
    // Done before the result is looked at, so that the hold goes away after a failure too.
    if (other & HideConnect) MonoUI_ConnectHold::Instance()->HideConnect();
    if (status.Success) {
        if (other & ShowPlayerPower) MonoUI_PlayerPowerAnimation::Instance()->ShowAnimation();
        return true;
    }

    logError("ErrorCode:" + numberText(status.ResultCode));
    bool isTold = status.ResultCode == 0;  // in the servers' own words
    // Counted by hand, since no dialog is opened here and tellOfTrouble, which counts otherwise,
    // isn't called.
    if (isTold) ++Troubles;
    if (isTold || dialog != ENUM_ConnectAfterError_Dialog::Default) return false;

    auto text = textOf(status.ResultCode, detail);
    // A code without a text is only logged. The caller gets false all the same, so its own
    // handling of the failure still runs.
    if (text) replaceAboutLine(tellOfTrouble(*text, handlerOf(handle, status, assignhandle)));
    else logError("定義不明");
    return false;
}

void UI_DMServerHandler::OfferToAskAgain(Message why, Delegate<void()> ask) {
    using Button = DataUI_DialogWindow_Button;
    // Takes the preset of CloseGame under another caption: this button leads to the sign-in and
    // doesn't quit the game.
    auto leave = Button::Preset(Button::CloseGame, Message::SignIn);
    std::vector<Button::Ref> buttons{leave, Button::Preset(Button::ReConnect)};

    auto answer = always([ask](Button::Ref button) {
        // Any button but ReConnect counts as leaving.
        if (button->Data == Button::ReConnect) ask();
        else UISystem_Scene::ReturnToSignIn();
    });
    replaceAboutLine(UIWin_DialogSystem::Dialog_Window(why, answer, MustAnswer, buttons));
}

// ---- the line to the servers ----

void UI_DMServerHandler_Peer::RegisteSvrStatus() {
    auto connections = ConnSvr::Instance;
    if (!connections) return;
    // Each call adds a handler to the present instance only, so a later ConnSvr reports nothing
    // until this is called again.
    connections->OnEv.OnConnSvrStatusChangeEvent += [](const ConnSvrBase&, ClientStatusCode status) {
        OnConnServerStatusChangeHandler(status);
    };
}

struct LineText {
    ClientStatusCode status;
    Message title;  // the text comes right after it
};
// A status that isn't listed opens no dialog. Each title's number must be followed directly by
// that of its text, because the handler reads the text at title + 1.
constexpr LineText lineTexts[] = {
    {ClientStatusCode::SecurityExceptionOnConnect, Message::LineNotSecure},
    {ClientStatusCode::ExceptionOnConnect, Message::LineNotConnected},
    {ClientStatusCode::Exception, Message::LineException},
    {ClientStatusCode::SendError, Message::LineSendError},
    {ClientStatusCode::InternalReceiveException, Message::LineReceiveError},
    {ClientStatusCode::DisconnectByServer, Message::LineClosed},
    {ClientStatusCode::DisconnectByServerUserLimit, Message::LineFull},
    {ClientStatusCode::DisconnectByServerLogic, Message::LineSignInAgain},
    {ClientStatusCode::TcpRouterResponseOk, Message::LineMoved},
    {ClientStatusCode::TcpRouterResponseNodeIdUnknown, Message::LineIslandUnknown},
    {ClientStatusCode::TcpRouterResponseEndpointUnknown, Message::LineIslandOutOfReach},
    {ClientStatusCode::TcpRouterResponseNodeNotReady, Message::LineIslandNotReady},
    {ClientStatusCode::EncryptionEstablished, Message::LineSecured},
    {ClientStatusCode::EncryptionFailedToEstablish, Message::LineNotSecured},
};

void UI_DMServerHandler_Peer::OnConnServerStatusChangeHandler(ClientStatusCode statusCode) {
    // Once the line is back, "not connected" isn't true any more, and would hide the answers behind it.
    bool isBack = statusCode == ClientStatusCode::Connect && toldOfLine == ClientStatusCode::ExceptionOnConnect;
    // Only the dialog about a failed connect is withdrawn. One about a closed or full server
    // stays, as a new connection doesn't make it untrue.
    if (isBack && aboutLine) aboutLine->DestroyMe();

    auto known = std::ranges::find(lineTexts, statusCode, &LineText::status);
    if (known == std::end(lineTexts)) return;

    constexpr int toldAhead = 123;  // the player is told a number that much higher
    // A status with the value 1 is told as 124. The number goes into the words only, not into the
    // title.
    auto number = numberText(int(statusCode) + toldAhead);
    auto title = PGGameMessage::GetMessage(known->title);
    auto words = PGGameMessage::GetMessage(known->title + 1, {number});
    tellOfLine(statusCode, {title, words});
}

}  // namespace pelagor
